/*
 * Serves the news of a school: listing, writing, pinning, confirming, reminding, translating and
 * exporting who has confirmed. Except for the export by key, a request for a single item goes
 * through newsOf, which looks only among what the caller may see, and editing goes on through
 * ownNewsOf. Creating and changing share write, which checks the fields and then fills the given
 * object in place. The confirmed set of each item feeds the reader list, the reminders, the
 * statistics and the export.
 */
import { File } from 'node:buffer'
import { Hono } from 'hono'
import { conversation, tellPeople } from '../chat.ts'
import type { Platform } from '../platform.ts'
import { membershipOf } from '../records/channel.ts'
import { fileRecord, storeFile } from '../records/file.ts'
import {
  createNews,
  isPublished,
  mayEdit,
  maySee,
  newsRecord,
  readersOf,
  statisticsOf,
  type News,
} from '../records/news.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { surveyRecord } from '../records/survey.ts'
import { channelOf, owner } from '../access.ts'
import {
  caller,
  fieldsOf,
  matches,
  numbers,
  one,
  page,
  refuse,
  reply,
  table,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { now } from '../times.ts'
import { mayWrite } from './members.ts'
import { translated, translatedSurvey } from './translations.ts'

/**
 * Visibility is part of the lookup, so there is no separate message for news that exists but is
 * hidden from the caller.
 */
function newsOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const news = one(c, platform.news, 'news', 'Diese News gibt es nicht mehr.', (item) => maySee(platform, item, person))
  return { platform, person, news }
}

/**
 * Sight is tested before the right to edit, so the 403 only reaches people who may see the news
 * anyway.
 */
function ownNewsOf(c: Request) {
  const found = newsOf(c)
  if (!mayEdit(found.news, found.person)) refuse(403, 'Das darf nur, wer die News geschrieben hat.')
  return found
}

/**
 * Takes exactly what newsOf returns, so handlers can hand its result straight on; creating news
 * builds the same three by hand.
 */
const answer = ({ platform, person, news }: ReturnType<typeof newsOf>, c: Request) =>
  c.json(reply(newsRecord(platform, news, person)))

/**
 * Pinned news comes first: if only the other is pinned, 1 - 0 = 1 moves it ahead. Equal pins give
 * 0 and fall through to the dates, newest first, compared as text, with created_at standing in
 * where publish_at is null.
 */
const latestFirst = (one: News, other: News) =>
  Number(other.is_pinned) - Number(one.is_pinned) ||
  (other.publish_at ?? other.created_at).localeCompare(one.publish_at ?? one.created_at)

/** A page of news. Its etag tells whether it is still the same. */
function list(c: Request, person: Person, isWanted: (news: News) => boolean) {
  const { platform } = c.var
  // filter makes a new array, so sorting it leaves the order of platform.news alone.
  const wanted = platform.news
    .filter((news) => maySee(platform, news, person) && !person.blocked.includes(news.user_id) && isWanted(news))
    .sort(latestFirst)
  // Covers the whole wanted list and not just one page: an edit, another confirmation or a new
  // order each change this text.
  const state = wanted.map((news) => `${news.id}.${news.updated_at}.${news.confirmed.size}`).join()
  let sum = 0
  // A rolling hash; "| 0" folds it to 32 bits at each step so that the sum stays exact. The text
  // "12" gives 49, then 49 * 31 + 50 = 1569, which is "17l" in base 36. An empty list stays at 0.
  for (const sign of state) sum = (sum * 31 + sign.charCodeAt(0)) | 0
  // The sum can be negative after folding; ">>> 0" reads it as unsigned, which keeps a minus sign
  // out of the etag.
  c.header('etag', `"${(sum >>> 0).toString(36)}"`)
  return page(c, wanted, (news) => newsRecord(platform, news, person))
}

const notify = (platform: Platform, news: News, people: Person[]) => {
  const author = displayname(platform.person(news.user_id)!)
  tellPeople(platform, people, 'notification', () => ({
    type: 'news.published',
    notification: { name: 'news.published', title: news.title ?? 'News', body: author, uri: `/news/${news.id}` },
  }))
}

/** Takes what an author wrote. Whom he names alone, he reaches in the conversation of the two. */
async function write(c: Request, person: Person, news: News): Promise<void> {
  const { platform } = c.var
  const fields = await fieldsOf(c)
  // Unknown channels and those the writer does not administer drop out silently. The request is
  // refused only if no channel and no partner is left.
  const channels = numbers(fields['channels']).map((id) => platform.channels.find((channel) => channel.id === id))
  const own = channels
    .filter((channel) => channel && membershipOf(channel, person)?.is_admin)
    .map((channel) => channel!.id)
  const partners = platform.people.filter(
    (other) => mayWrite(person)(other) && numbers(fields['users']).includes(other.id),
  )
  // News is addressed to channels alone, so a person named singly is stored as the id of the
  // conversation with the writer.
  const channel_ids = [...own, ...partners.map((partner) => conversation(platform, person, partner).id)]
  if (!text(fields['content']).trim()) refuse(422, 'Der Text fehlt.')
  if (!channel_ids.length) refuse(422, 'Es fehlt, wer die News bekommt.')

  const uuids = Array.isArray(fields['attachments']) ? (fields['attachments'] as unknown[]) : []
  // New news has no file_ids yet, so only files the writer uploaded count. Their order follows
  // platform.files, not the request.
  const files = platform.files.filter(
    ({ uuid, user_id }) => uuids.includes(uuid) && (user_id === person.id || news.file_ids.length),
  )
  // A survey already attached is found even if somebody else made it, so another editor can save
  // without losing it. A missing number becomes NaN and matches no id; a missing uuid is ruled out
  // before the comparison.
  const survey = platform.surveys.find(
    ({ id, uuid, user_id }) =>
      (user_id === person.id || id === news.survey_id) &&
      (id === Number(fields['survey_form_id']) || (fields['survey_uuid'] && uuid === fields['survey_uuid'])),
  )
  // Assigned only after both refusals above, so a refused change leaves the news as it was. Fields
  // left out are reset, flags to false for example, so a change has to send the whole item. Pin
  // and confirmations are not touched.
  Object.assign(news, {
    channel_ids,
    title: text(fields['title']).trim() || null,
    content: text(fields['content']),
    publish_at: text(fields['publish_at']) || null,
    is_confirmable: Boolean(fields['is_confirmable']),
    is_notifiable: Boolean(fields['is_notifiable']),
    has_translations: Boolean(fields['has_translations']),
    has_emergency_sms: Boolean(fields['has_emergency_sms']),
    file_ids: files.map(({ id }) => id),
    preview_id: files.find(({ uuid }) => uuid === fields['preview'])?.id ?? null,
    survey_id: survey?.id ?? null,
    updated_at: now(),
  })
  // The survey goes to the same channels as the news that carries it.
  if (survey) survey.channel_ids = channel_ids
}

export default new Hono<Sandbox>()
  .get('/users/:user/feed/news', (c) => {
    const { is_scheduled, updated_at = '' } = c.req.query()
    const person = owner(c)
    // Scheduled news is shown to its author alone. Otherwise updated_at asks for what is new since
    // then, and the second comparison catches news that was edited earlier but came out later:
    // edited on 1 May for 10 May, it still counts for somebody asking since 5 May. Without
    // updated_at the first comparison is true for each item.
    const isWanted = (item: News) =>
      is_scheduled === 'true'
        ? !isPublished(item) && item.user_id === person.id
        : isPublished(item) && (item.updated_at >= updated_at || (item.publish_at ?? '') >= (updated_at || '9'))
    return list(c, person, isWanted)
  })
  .get('/channels/:channel/news', (c) => {
    const { channel, member } = channelOf(c)
    return list(c, member, (item) => isPublished(item) && item.channel_ids.includes(channel.id))
  })
  .post('/channels/news/upload', async (c) => {
    const { platform } = c.var
    const person = caller(c)
    const { file } = await fieldsOf(c)
    if (!(file instanceof File)) refuse(422, 'Die Datei fehlt.')
    // The stored user_id is what write compares later, when the upload is named as an attachment.
    const stored = await storeFile(platform, file as unknown as globalThis.File, { cloud_id: 0, user_id: person.id })
    return c.json(reply(fileRecord(platform, stored, person)))
  })
  .post('/channels/news', async (c) => {
    const { platform } = c.var
    const person = caller(c)
    if (!person.can['create-news']) refuse(403, 'News schreiben dürfen hier nur andere.')
    // Starts empty and is filled by write. It joins platform.news only afterwards, so a refusal
    // there leaves no half-written item behind.
    const news = createNews(platform.nextId(), { user_id: person.id, content: '', created_at: now(), channel_ids: [] })
    await write(c, person, news)
    platform.news.push(news)
    // News that is not published yet tells nobody at this point, and neither does a later change
    // through PUT.
    if (news.is_notifiable && isPublished(news)) notify(platform, news, readersOf(platform, news))
    return answer({ platform, person, news }, c)
  })
  .get('/channels/news/:news', (c) => answer(newsOf(c), c))
  .put('/channels/news/:news', async (c) => {
    const found = ownNewsOf(c)
    await write(c, found.person, found.news)
    return answer(found, c)
  })
  .delete('/channels/news/:news', (c) => {
    const { platform, news } = ownNewsOf(c)
    // Puts a new array in place, so other code has to read platform.news afresh instead of keeping
    // the old one.
    platform.news = platform.news.filter((other) => other !== news)
    return c.json(reply(null))
  })
  .put('/channels/news/:news/pin', async (c) => {
    const found = ownNewsOf(c)
    found.news.is_pinned = Boolean((await fieldsOf(c))['is_pinned'])
    return answer(found, c)
  })
  .put('/channels/news/:news/confirm', (c) => {
    const { platform, person, news } = newsOf(c)
    // who confirms in a second window confirms the same
    if (!news.is_confirmable || news.user_id === person.id) refuse(422, 'Hier gibt es nichts zu bestätigen.')
    news.confirmed.add(person.id)
    // Those at the confirmer's school who may edit the news get the new statistics; the
    // confirmation has to be added before they are counted.
    const editors = platform.people.filter((other) => other.school_id === person.school_id && mayEdit(news, other))
    tellPeople(platform, editors, 'news.confirmed', () => ({
      news_id: news.id,
      statistics: statisticsOf(platform, news),
    }))
    return c.json(reply(null))
  })
  .get('/channels/news/:news/users', (c) => {
    const { platform, news } = ownNewsOf(c)
    // Anything but "true" lists those who have not confirmed yet. The filter leaves one kind only,
    // so is_confirmed can be the same for each row.
    const hasRead = c.req.query('read') === 'true'
    const readers = readersOf(platform, news).filter(
      (reader) => news.confirmed.has(reader.id) === hasRead && matches(c, displayname(reader)),
    )
    return page(
      c,
      readers,
      (reader) => ({ ...personRow(reader), meta: { ...personRow(reader).meta, is_confirmed: hasRead } }),
      30,
    )
  })
  .post('/channels/news/:news/notify', (c) => {
    // The same message as on publishing, but only for readers missing from confirmed, and whether
    // or not is_notifiable is set.
    const { platform, news } = ownNewsOf(c)
    notify(
      platform,
      news,
      readersOf(platform, news).filter(({ id }) => !news.confirmed.has(id)),
    )
    return c.json(reply(null, [], ['Alle, die noch nicht bestätigt haben, wurden erinnert.']))
  })
  .get('/channels/news/:news/translate', (c) => {
    const { platform, person, news } = newsOf(c)
    const { lang } = c.req.query()
    const inLanguage = (words: string) => translated(words, lang)
    // A shallow copy takes the translated words, so the stored news keeps its own. A title of null
    // stays null.
    const version = { ...news, title: news.title && inLanguage(news.title), content: inLanguage(news.content) }
    const asked = platform.surveys.find(({ id }) => id === news.survey_id)
    const survey = asked ? surveyRecord(platform, translatedSurvey(asked, lang), person) : null
    // survey stands after the spread so that the translated one wins over any the record brings
    // along.
    return c.json(reply({ ...newsRecord(platform, version, person), survey }))
  })
  .get('/exports/news/:key', (c) => {
    const { platform } = c.var
    const news =
      platform.news.find(({ key }) => key === c.req.param('key')) ?? refuse(404, 'Diese Datei gibt es nicht.')
    // A set keeps the order of insertion, so the rows appear in the order of confirming.
    const readers = [...news.confirmed].map((id) => platform.person(id)!)
    return table(c, 'Lesebestaetigungen.csv', [
      ['Name', 'Rolle'],
      ...readers.map((reader) => [displayname(reader), reader.role]),
    ])
  })
