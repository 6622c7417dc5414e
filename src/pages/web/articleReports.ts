import { TrackFactory } from '@/app/tracking'

/*
 * What the analytics service learns of an article and its readers.
 */

const newTracker = (name: string) => new TrackFactory(name, {}, true, undefined, false)

/** `source` tells where the reader came from. */
export function reportArticle(source: Record<string, string>, title: string, id: string): void {
  newTracker('view_news_page').track(100, { ...source, page_title: title, news_id: id })
}

export interface Answers {
  userName: string
  phoneNumber: string
  city: string
}

/** The steps of the form under an article; sending it and its success tell what was answered. */
export function useFormReports(articleId: string, title: () => string) {
  const tracker = newTracker('servey_commit')
  const questions = ['姓名', '联系方式', '所在城市']

  const answersOf = ({ userName, phoneNumber, city }: Answers) => {
    const answers = [userName, phoneNumber, city]
    const fields = answers.flatMap((answer, index) => {
      const number = index + 1
      return [
        [`q_id_${number}`, number],
        [`q_title_${number}`, questions[index]],
        [`q_type_${number}`, 3],
        [`q_answer_${number}`, answer],
      ]
    })
    return {
      type: '线索收集',
      item_id: articleId,
      item_name: title(),
      question_count: questions.length,
      question_num: answers.filter(Boolean).length,
      question_ids: questions,
      ...Object.fromEntries(fields),
    }
  }

  return {
    opened: () => tracker.track(1),
    answered: () => tracker.track(50),
    sent: (answers: Answers) => tracker.track(100, answersOf(answers)),
    taken: (answers: Answers) => tracker.track(200, answersOf(answers)),
    closed: () => tracker.track(101),
  }
}
