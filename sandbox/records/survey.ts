/*
 * Makes surveys and turns a stored one into the answer for a single viewer. `createSurvey` derives
 * the ids and uuids of questions and options from the survey's id, and votes refer to them by
 * uuid. `surveyRecord` counts those votes at each call, hides counts from viewers who may not see
 * results, and picks one of two shapes by `is_form`.
 */
import type { Platform } from '../platform.ts'
import { now } from '../times.ts'
import { membershipOf } from './channel.ts'
import { personRow, type Person } from './person.ts'
import { uuid } from './uuid.ts'

interface Option {
  uuid: string
  name: string
}

interface Question {
  id: number
  uuid: string
  question: string
  type: 'single' | 'multiple' | 'freetext'
  has_user_option: boolean
  /** of a question for free texts, the answers given so far */
  options: Option[]
}

export interface Vote {
  user_id: number
  question_uuid: string
  option_uuid: string
}

export interface Survey {
  id: number
  uuid: string
  user_id: number
  /** Those of former years have one question, and another form on the wire. */
  is_form: boolean
  questions: Question[]
  /**
   * With `before` everybody sees the results, with `after` those who have voted themselves, with
   * `none` the author alone.
   */
  results_visibility: 'none' | 'before' | 'after'
  is_anonymous: boolean
  has_translations: boolean
  expires_at: string | null
  ended_at: string | null
  /** who may take part */
  channel_ids: number[]
  votes: Vote[]
  /** opens the exported results */
  key: string
}

export type QuestionDetails = Pick<Question, 'question'> &
  Partial<Pick<Question, 'type' | 'has_user_option'>> & { names?: string[] }

export function createSurvey(
  id: number,
  user_id: number,
  questions: QuestionDetails[],
  details: Partial<Omit<Survey, 'questions'>> = {},
): Survey {
  // Numbers nest by factors of 100: the question at index 1 of survey 3 has id 301, and its option
  // at index 2 the uuid of 30102. More than 100 questions or options would run into the numbers of
  // the next survey or question. `details` comes last, so it replaces defaults.
  return {
    id,
    uuid: uuid('survey', id),
    user_id,
    is_form: true,
    questions: questions.map(({ question, type = 'single', has_user_option = false, names = [] }, index) => ({
      id: id * 100 + index,
      uuid: uuid('question', id * 100 + index),
      question,
      type,
      has_user_option,
      options: names.map((name, order) => ({ uuid: uuid('option', (id * 100 + index) * 100 + order), name })),
    })),
    results_visibility: 'none',
    is_anonymous: false,
    has_translations: false,
    expires_at: null,
    ended_at: null,
    channel_ids: [],
    votes: [],
    key: crypto.randomUUID(),
    ...details,
  }
}

export const participantsOf = (platform: Platform, { channel_ids }: Survey): Person[] => {
  const channels = platform.channels.filter(({ id }) => channel_ids.includes(id))
  return platform.people.filter((person) => channels.some((channel) => membershipOf(channel, person)))
}

/**
 * Times are compared as strings, so `expires_at` must be written in the format of `now()`.
 */
export const isOver = ({ ended_at, expires_at }: Survey) => !!ended_at || (!!expires_at && expires_at < now())

/** A survey as one person may see it: with the votes of others only if its author wants that. */
export function surveyRecord(platform: Platform, survey: Survey, viewer: Person) {
  const { votes, questions, is_form, key, channel_ids: _, ended_at: __, ...fields } = survey
  const isAuthor = survey.user_id === viewer.id
  const hasVoted = votes.some(({ user_id }) => user_id === viewer.id)
  const seesResults =
    isAuthor || survey.results_visibility === 'before' || (survey.results_visibility === 'after' && hasVoted)
  const records = questions.map((question) => {
    // Counts people, not votes, as one person may choose several options. If one voter picks both
    // options and another just the first, the counts are 2 and 1, the percentages 100 and 50.
    const voters = new Set(votes.filter((vote) => vote.question_uuid === question.uuid).map(({ user_id }) => user_id))
    const options = question.options.map((option, order) => {
      const given = votes.filter(({ option_uuid }) => option_uuid === option.uuid)
      const count = seesResults ? given.length : 0
      // Taken from the votes and not from `count`, so viewers find their own choice even while
      // results are hidden.
      const is_chosen = given.some(({ user_id }) => user_id === viewer.id)
      return {
        id: question.id * 100 + order,
        ...option,
        count,
        percentage: count ? (count / voters.size) * 100 : 0,
        is_chosen,
      }
    })
    // The options of a free text question are what people wrote. Without results, viewers get back
    // just their own.
    const shown = question.type !== 'freetext' || seesResults
    return { ...question, options: options.filter(({ is_chosen }) => shown || is_chosen) }
  })
  const can = {
    vote: hasVoted || isOver(survey) ? 0 : 1,
    end: isAuthor && !isOver(survey) ? 1 : 0,
    results: isAuthor ? 1 : 0,
    download: isAuthor ? 1 : 0,
  }
  const file = `${platform.origin}/v1/exports/surveys/${key}`
  const languages = [{ code: 'EN-GB' }, { code: 'TR' }, { code: 'UK' }]
  if (is_form)
    return {
      ...fields,
      questions: records,
      can,
      xlsx: file,
      is_over: !!survey.ended_at,
      is_user_voted: hasVoted,
      languages,
    }

  // This form has room for one question: further ones are dropped, and a survey without any fails
  // here.
  const [{ question, options, type, has_user_option } = records[0]!] = records
  return {
    ...fields,
    question,
    has_user_option,
    is_multi_answerable: type === 'multiple',
    can,
    user: personRow(platform.person(survey.user_id)!),
    meta: { options, is_user_voted: hasVoted, is_over: !!survey.ended_at, csv: file, xls: file, languages },
  }
}
