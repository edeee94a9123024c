/*
 * Makes blank survey drafts and passes votes, the end of voting and requests for details on to the
 * platform. Nothing is kept here: a draft belongs to whoever asked for it, and replies go straight
 * back to the caller.
 */
import { ChannelsApi } from '@/api/ChannelsApi'
import type { CallOptions } from '@/core/http/http'
import { uuid } from '@/core/utils/uuid'

export interface NewQuestion {
  question: string
  options: { name: string; order: number }[]
  order: number
  has_user_option: boolean
  type: string
  /** tells questions apart before the platform has named them */
  key: string
}

/** A survey that somebody is writing. */
export interface NewSurvey {
  id: string
  uuid: string
  questions: NewQuestion[]
  results_visibility: 'none' | 'before' | 'after'
  is_anonymous: boolean
  has_translations: boolean
  expires_at: string | null
  channels: (string | number)[]
}

/**
 * A function, so that drafts share no arrays and each gets its own `id` and question `key`. `uuid`
 * stays empty, and one single-choice question without options is there from the start.
 */
export const newSurvey = (): NewSurvey => ({
  id: uuid(),
  uuid: '',
  questions: [{ question: '', options: [], order: 0, has_user_option: false, type: 'single', key: uuid() }],
  results_visibility: 'none',
  is_anonymous: false,
  has_translations: false,
  expires_at: null,
  channels: [],
})

type Survey = string | number

export const endVoting = (survey: Survey) => ChannelsApi.putChannelEndSurveyById(survey)
export const vote = (survey: Survey, votes: object) => ChannelsApi.putChannelVoteSurveyById(survey, votes)
export const getDetails = (survey: Survey, options?: CallOptions) => ChannelsApi.getChannelSurveyById(survey, options)
