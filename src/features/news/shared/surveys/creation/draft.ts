/*
 * Builds, edits, checks and finally converts the draft of a survey, without changing the arrays it
 * is given. Answer rows are told apart by their order and questions by their key, so both can be
 * found after others were removed. Editing keeps an empty row ready at the end; validation and
 * sending ignore such rows.
 */
import { appConstants } from '@/core/settings/appConstants'
import { uuid } from '@/core/utils/uuid'
import { newSurvey, type NewQuestion, type NewSurvey } from '@/models/chat/surveys'

type Option = NewQuestion['options'][number]

/**
 * Counts the waiting row too: once the twentieth row is filled, no other follows.
 */
export const MAX_OPTIONS = 20
const { question_type, maxCharacters: MAX_CHARACTERS } = appConstants.survey
export { MAX_CHARACTERS }

const isBlank = (text: string) => !text.trim()
/**
 * Measures the trimmed text, which is also what asSent passes on.
 */
const fits = (text: string) => text.trim().length <= MAX_CHARACTERS

/**
 * Goes one past the highest order instead of using the length, because removed rows leave gaps: 0,
 * 3, 4 gives 5, where the length would give 3 a second time. The -1 lets an empty list begin at 0.
 */
const nextOrder = (options: Option[]) => Math.max(-1, ...options.map(({ order }) => order)) + 1
const withRow = (options: Option[]): Option[] => [...options, { name: '', order: nextOrder(options) }]

export const newQuestion = (order: number): NewQuestion => ({
  question: '',
  options: withRow(withRow([])),
  order,
  has_user_option: false,
  type: question_type.SINGLE_CHOICE,
  key: uuid(),
})
export const startSurvey = (): NewSurvey => ({ ...newSurvey(), questions: [newQuestion(0)] })

/** One empty row waits at the end for the next answer. */
const withWaitingRow = (options: Option[]): Option[] =>
  options.length < MAX_OPTIONS && !isBlank(options.at(-1)!.name) ? withRow(options) : options

/**
 * Finds the row by its order, not by its index, as the two differ once rows are gone. The list
 * must not be empty, since withWaitingRow reads its last row.
 */
export const writeOption = (options: Option[], order: number, name: string): Option[] =>
  withWaitingRow(options.map((option) => (option.order === order ? { order, name } : option)))

/** Takes away the empty rows between the others. Two rows always stay. */
export const dropEmptyOptions = (options: Option[]): Option[] =>
  options.length > 2
    ? withWaitingRow(options.filter(({ name }, index) => !isBlank(name) || index === options.length - 1))
    : options

/**
 * Free text is accepted before the answers are looked at. Otherwise blank rows do not count, and
 * two named answers are needed unless has_user_option is set.
 */
export function isValidQuestion({ question, type, options, has_user_option }: NewQuestion): boolean {
  if (isBlank(question) || !fits(question)) return false
  if (type === question_type.FREE_TEXT) return true
  const named = options.filter(({ name }) => !isBlank(name))
  return named.every(({ name }) => fits(name)) && (has_user_option || named.length >= 2)
}

/**
 * Orders of questions are closed up from 0, unlike those of answers, which keep their gaps.
 */
export const removeQuestion = (questions: NewQuestion[], key: string): NewQuestion[] =>
  questions.filter((question) => question.key !== key).map((question, order) => ({ ...question, order }))

/**
 * Trims before filtering, so a name of mere spaces is dropped as well. The remaining answers keep
 * their orders.
 */
function asSent(question: NewQuestion) {
  const isFreetext = question.type === question_type.FREE_TEXT
  const options = question.options
    .map(({ name, order }) => ({ name: name.trim(), order }))
    .filter(({ name }) => name && !isFreetext)
  return {
    ...question,
    question: question.question.trim(),
    options,
    has_user_option: question.has_user_option && !isFreetext,
    isValid: true,
  }
}

/** What the platform gets to hear. Schools without surveys of several questions have another form. */
export function surveyBody(survey: NewSurvey, hasSeveralQuestions: boolean, channels: string[]): object {
  // Splits off the questions so that the form for one question does not carry the list; channels
  // replaces what the survey had under that name.
  const { questions, ...settings } = { ...survey, channels }
  const sent = questions.map(asSent)
  if (hasSeveralQuestions) return { ...settings, questions: sent }
  // Needs at least one question, which startSurvey provides.
  const { question, options, has_user_option, type } = sent[0]!
  return {
    ...settings,
    question,
    options,
    has_user_option,
    is_multi_answerable: type === question_type.MULTIPLE_CHOICE,
  }
}
