import { TrackFactory } from '@/app/reports/tracking'

/*
 * Events of articles and their readers.
 */

const newTracker = (name: string) => new TrackFactory(name, {}, true, undefined, false)

/** `source` says where the reader came from. */
export function reportArticle(source: Record<string, string>, title: string, id: string): void {
  newTracker('view_news_page').track('act', { ...source, page_title: title, news_id: id })
}

export interface Answers {
  userName: string
  phoneNumber: string
  city: string
}

/** Events of the form below an article. Only the last one contains the answers; the others contain their number. */
export function useFormReports(articleId: string, title: () => string) {
  const tracker = newTracker('servey_commit')
  const questions = ['姓名', '联系方式', '所在城市']

  const about = (answers: Answers) => ({
    type: '线索收集',
    item_id: articleId,
    item_name: title(),
    question_count: questions.length,
    question_num: Object.values(answers).filter(Boolean).length,
    question_ids: questions,
  })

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
    return { ...about({ userName, phoneNumber, city }), ...Object.fromEntries(fields) }
  }

  return {
    opened: (answers: Answers) => tracker.track('show', about(answers)),
    answered: (answers: Answers) => tracker.track(50, about(answers)),
    sent: (answers: Answers) => tracker.track('act', answersOf(answers)),
    taken: (answers: Answers) => tracker.track('succeed', answersOf(answers)),
    closed: (answers: Answers) => tracker.track(101, about(answers)),
  }
}
