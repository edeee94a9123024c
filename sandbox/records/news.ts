/*
 * Keeps news items and decides who reads, sees and edits them. An item stores only ids of
 * channels, files and a survey; newsRecord resolves them against the platform for one viewer.
 * Readers are worked out from channel members at each call, so a change of membership shows at
 * once, while confirmations are stored with the item itself.
 */
import type { Platform } from '../platform.ts'
import { now } from '../times.ts'
import { membershipOf, nameFor } from './channel.ts'
import { fileRecord } from './file.ts'
import { renderedArticle } from './markup.ts'
import { personRow, type Person } from './person.ts'
import { surveyRecord } from './survey.ts'

export interface News {
  id: number
  user_id: number
  title: string | null
  content: string
  created_at: string
  updated_at: string
  /** not seen by its readers before */
  publish_at: string | null
  is_pinned: boolean
  is_official: boolean
  is_confirmable: boolean
  is_notifiable: boolean
  has_translations: boolean
  has_emergency_sms: boolean
  channel_ids: number[]
  file_ids: number[]
  /**
   * Has to be one of file_ids as well, since newsRecord looks for the preview among the
   * attachments and otherwise gives null.
   */
  preview_id: number | null
  survey_id: number | null
  /** who has confirmed that he read it */
  confirmed: Set<number>
  /** opens the exported list of readers */
  key: string
}

/**
 * Each item gets its own Set and key, because the defaults are built anew on every call. The
 * details are spread last and win.
 */
export const createNews = (
  id: number,
  details: Pick<News, 'user_id' | 'content' | 'created_at' | 'channel_ids'> & Partial<News>,
): News => ({
  id,
  title: null,
  updated_at: details.created_at,
  publish_at: null,
  is_pinned: false,
  is_official: false,
  is_confirmable: false,
  is_notifiable: true,
  has_translations: false,
  has_emergency_sms: false,
  file_ids: [],
  preview_id: null,
  survey_id: null,
  confirmed: new Set(),
  key: crypto.randomUUID(),
  ...details,
})

const channelsOf = (platform: Platform, { channel_ids }: News) =>
  platform.channels.filter(({ id }) => channel_ids.includes(id))

/**
 * The Set counts somebody in several channels once, and the author is left out: channels with
 * members 1, 2 and 2, 3 and author 1 give the readers 2 and 3.
 */
export function readersOf(platform: Platform, news: News): Person[] {
  const ids = new Set(channelsOf(platform, news).flatMap(({ members }) => members.map(({ user_id }) => user_id)))
  return platform.people.filter(({ id }) => ids.has(id) && id !== news.user_id)
}

/**
 * Times are compared as strings, so publish_at must have the same format as now(). Without one, an
 * item is out at once.
 */
export const isPublished = ({ publish_at }: News) => !publish_at || publish_at <= now()

/**
 * The author sees his item even before it is published; others need that and a membership in at
 * least one of its channels.
 */
export const maySee = (platform: Platform, news: News, person: Person) =>
  news.user_id === person.id ||
  (isPublished(news) && channelsOf(platform, news).some((channel) => membershipOf(channel, person)))

export const mayEdit = (news: News, { id, can }: Person) => news.user_id === id || can['manage-users'] === 1

export function statisticsOf(platform: Platform, news: News) {
  return { confirmed: { total: readersOf(platform, news).length, current: news.confirmed.size } }
}

/** A news item as one of its readers sees it. */
export function newsRecord(platform: Platform, news: News, viewer: Person) {
  // What is named here stays out of the spread below: channel_ids returns as `channels`,
  // `confirmed` as a flag and a count, and `key` only within the address of the list.
  const { channel_ids: _, file_ids, preview_id, survey_id, confirmed, key, ...fields } = news
  // One number for four rights; it also decides whether statistics and the export addresses are
  // filled in or null.
  const edits = mayEdit(news, viewer) ? 1 : 0
  // Attachments follow the order of the platform's files, not that of file_ids.
  const files = platform.files.filter(({ id }) => file_ids.includes(id))
  const attachments = files.map((file) => {
    const { meta, ...record } = fileRecord(platform, file, viewer)
    return { ...record, cloud_id: null, source_id: news.id, token: file.key, meta: { ...meta, medium_uri: meta.uri } }
  })
  // A survey that is found fills either survey_uuid or survey_form_id, depending on is_form; the
  // other one stays null.
  const survey = platform.surveys.find(({ id }) => id === survey_id)
  const list = `${platform.origin}/v1/exports/news/${key}`
  return {
    ...fields,
    content_rendered: renderedArticle(news.content),
    user: personRow(platform.person(news.user_id)!),
    channels: channelsOf(platform, news).map((channel) => ({
      id: channel.id,
      type: channel.type,
      target: channel.target,
      meta: { displayname: nameFor(platform, channel, viewer) },
    })),
    attachments,
    preview: attachments.find(({ id }) => id === preview_id) ?? null,
    survey: survey ? surveyRecord(platform, survey, viewer) : null,
    survey_uuid: survey && !survey.is_form ? survey.uuid : null,
    survey_form_id: survey?.is_form ? survey.id : null,
    can: {
      update: edits,
      delete: edits,
      pin: edits,
      'view-statistics': edits,
      confirm: news.is_confirmable && news.user_id !== viewer.id && !confirmed.has(viewer.id) ? 1 : 0,
    },
    meta: {
      uri: `/news/${news.id}`,
      is_confirmed: confirmed.has(viewer.id),
      statistics: edits ? statisticsOf(platform, news) : null,
      csv: edits ? list : null,
      xls: edits ? list : null,
      languages: [{ code: 'EN-GB' }, { code: 'TR' }, { code: 'UK' }, { code: 'AR' }],
    },
  }
}
