import { reactive, ref } from 'vue'
import type { Survey, SurveyOption, SurveyQuestion } from '@/api/replies/chat'
import { appConstants } from '@/core/settings/appConstants'
import { t } from '@/core/text/texts'
import { uuid } from '@/core/utils/uuid'
import { me_id } from '@/models/people/me'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'

/** An option as it is shown: one of the survey's, or the row for somebody's own words. */
export interface OptionRow extends Partial<SurveyOption> {
  uuid: string
  name: string
  /** made here; what people write into it is no option yet */
  isOwn?: boolean
  isWritten?: boolean
}
/** The chosen rows by question. A question without any is not answered. */
export type Selection = Record<string, string[]>
type Question = Pick<SurveyQuestion, 'uuid' | 'type'>

const { question_type, maxCharacters } = appConstants.survey

export const createNewUserOption = (): OptionRow => ({
  uuid: uuid(),
  name: t('survey.create.free_text.survey_placeholder'),
  is_chosen: false,
  isOwn: true,
})
export const createNewFreetextOption = (): OptionRow => ({ uuid: uuid(), name: '', isOwn: true })

export const isFreetextQuestion = ({ type }: Pick<Question, 'type'>) => type === question_type.FREE_TEXT
export const isMultiAnswerableQuestion = ({ type }: Pick<Question, 'type'>) => type === question_type.MULTIPLE_CHOICE

/** What is chosen after a press on an option. `keep` leaves a chosen option chosen. */
export function questionOptionChanged(
  selection: Selection,
  question: Question,
  option: string,
  keep = false,
): Selection {
  const { [question.uuid]: chosen = [], ...others } = selection
  const isChosen = chosen.includes(option)
  if (isChosen && keep) return selection
  const rest = isMultiAnswerableQuestion(question) ? chosen.filter((other) => other !== option) : []
  const now = isChosen ? rest : [...rest, option]
  // in its place, so that answers are sent in the order in which they were begun
  if (now.length) return { ...selection, [question.uuid]: now }
  return others
}

/** The answers that somebody is about to give. */
function createAnswers() {
  const selection = ref<Selection>({})
  const failed = ref(false)
  const ownRows = new Map<string, OptionRow>()

  /** The row for own words. It stays the same while the survey changes around it, and so does what stands in it. */
  function ownRow(question: Question): OptionRow {
    const row =
      ownRows.get(question.uuid) ??
      reactive(isFreetextQuestion(question) ? createNewFreetextOption() : createNewUserOption())
    ownRows.set(question.uuid, row)
    return row
  }
  const chosenOf = (question: Question) => selection.value[question.uuid] ?? []

  function change(question: Question, option: string, keep = false) {
    failed.value = false
    selection.value = questionOptionChanged(selection.value, question, option, keep)
  }

  /** What somebody says in his own words, if that counts at present. */
  function ownAnswer(question: Question): string | undefined {
    const row = ownRow(question)
    return row.isWritten && chosenOf(question).includes(row.uuid) ? row.name.trim() : undefined
  }

  return {
    selection,
    /** The last attempt to send them did not succeed. */
    failed,
    ownRow,
    chosenOf,
    change,
    ownAnswer,
    write(question: Question, answer: string) {
      const row = ownRow(question)
      row.name = answer
      row.isWritten = answer.trim() !== ''
      if (isFreetextQuestion(question)) keepFormDraft('surveys', question.uuid, row.isWritten ? answer : undefined)
      change(question, row.uuid, true)
    },
    /** An answer that was accepted before stays; without one the row is not chosen any more. */
    cancelUserOption(question: Question) {
      const row = ownRow(question)
      if (!row.isWritten && chosenOf(question).includes(row.uuid)) change(question, row.uuid)
    },
    clear(question: Question) {
      const { [question.uuid]: _, ...others } = selection.value
      selection.value = others
    },
    isAnswered(question: Question): boolean {
      const chosen = chosenOf(question)
      if (!chosen.includes(ownRow(question).uuid)) return chosen.length > 0
      const own = ownAnswer(question)
      return own !== undefined && own.length <= maxCharacters
    },
    /** The chosen options that the survey itself offers. */
    givenOptions: (question: Question) => chosenOf(question).filter((option) => option !== ownRow(question).uuid),
  }
}
export type Answers = ReturnType<typeof createAnswers>

/** The rows of a question. Own words can be added as long as it is open. Those of others show with the results. */
export function rowsOf(question: SurveyQuestion, answers: Answers, isOpen: boolean, showResults: boolean): OptionRow[] {
  const isFreetext = isFreetextQuestion(question)
  const options = question.options.filter(({ name, is_chosen }) => name && (!isFreetext || showResults || is_chosen))
  return isOpen && question.has_user_option && !isFreetext ? [...options, answers.ownRow(question)] : options
}

/** Hidden answers are not missing ones. */
export const isUnanswered = (question: SurveyQuestion, showResults: boolean) =>
  !question.options.length && (!isFreetextQuestion(question) || showResults)

const begun = new Map<string, Answers>()
const keyOf = ({ uuid }: Pick<Survey, 'uuid'>) => `${me_id.value}/${uuid}`

type Asked = Pick<Survey, 'uuid' | 'questions'>

/** The unsent answers to a survey. They outlive its card, and long texts the page too, so that nobody writes them twice. */
export function answersOf(survey: Asked): Answers {
  const known = begun.get(keyOf(survey))
  if (known) return known
  const answers = createAnswers()
  begun.set(keyOf(survey), answers)
  for (const question of survey.questions ?? []) {
    const text = readFormDraft<string>('surveys', question.uuid)
    if (text) answers.write(question, text)
  }
  return answers
}
export function forgetAnswers(survey: Asked): void {
  begun.delete(keyOf(survey))
  for (const { uuid } of survey.questions ?? []) keepFormDraft('surveys', uuid)
}
