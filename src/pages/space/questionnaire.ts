import {
  getQuestionnaireList,
  getQuestionnaireRecord,
  type AnsweredQuestion,
  type SpaceQuestion,
  type SpaceRating,
} from '@/apis/flexibleSpace'

/** A question with the user's answer. */
export interface Question {
  id: string
  confId: string
  isChoice: boolean
  text: string
  options: { id: string; text: string }[]
  value: string
}

const CHOICE = 0
const FREE_TEXT = 2

/** Other kinds of questions can't be shown, so they aren't required either. */
const isKnown = ({ fieldType }: { fieldType: number }) => fieldType === CHOICE || fieldType === FREE_TEXT

export async function openQuestions(projectId: string): Promise<Question[]> {
  return (await getQuestionnaireList(projectId)).filter(isKnown).map(toAnswer)
}

function toAnswer({ id, questionnaireConfId, fieldType, question, answers }: SpaceQuestion): Question {
  return {
    id,
    confId: questionnaireConfId,
    isChoice: fieldType === CHOICE,
    text: question,
    options: answers.map((answer) => ({ id: answer.id, text: answer.answer })),
    value: '',
  }
}

export async function answeredQuestions(orderNo: string): Promise<Question[]> {
  return (await getQuestionnaireRecord(orderNo)).filter(isKnown).map(answered)
}

function answered(record: AnsweredQuestion): Question {
  const ids = record.answerId.split(',')
  const isChoice = record.fieldType === CHOICE
  return {
    id: record.questionId,
    confId: record.questionId,
    isChoice,
    text: record.questionValue,
    options: isChoice
      ? record.answerValue.split(',').map((text, index) => ({ id: ids[index] ?? '', text }))
      : [],
    value: record.fillValue,
  }
}

/** Free text is optional. */
export const isComplete = (questions: readonly Question[]) =>
  questions.length > 0 && questions.every(({ isChoice, value }) => !isChoice || value !== '')

export function ratingOf(questions: readonly Question[]): SpaceRating['questionnaireList'] {
  return questions.map(({ id, confId, isChoice, text, options, value }) => ({
    answerId: options.map((option) => option.id).join(),
    answerValue: options.map((option) => option.text).join(),
    fillValue: value,
    questionId: id,
    fieldType: isChoice ? CHOICE : FREE_TEXT,
    questionValue: text,
    questionnaireConfId: confId,
  }))
}
