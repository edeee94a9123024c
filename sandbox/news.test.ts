/*
 * Follows news and surveys from their author to their readers, by replies and by the events noted
 * in `heard`. The platform and the three people are made anew before each test. Since events may
 * arrive after a reply, the tests poll for them instead of reading the list once.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform, messageForm } from '../tests/support/platform.ts'

let { platform, api, as, heard } = freshPlatform()
let anna = as('anna')
let ben = as('ben')
let cora = as('cora')
beforeEach(() => {
  ;({ platform, api, as, heard } = freshPlatform())
  // The people belong to the platform that made them, so they have to be renewed together with it.
  anna = as('anna')
  ben = as('ben')
  cora = as('cora')
})

const titles = async (person: typeof anna, path: string) =>
  (await person('GET', path)).list.map((news) => news['title'] as string)

it('brings news with its file to those it is for, and to nobody before its time', async () => {
  // The file is uploaded first, and the news item then names its uuid. Afterwards the attachment's
  // source_id is the id of that item.
  const form = messageForm('', new File(['Plan'], 'Plan.pdf', { type: 'application/pdf' }))
  const { uuid } = (await anna('POST', '/channels/news/upload', form)).data
  const written = {
    title: 'Ausflug',
    content: '**Morgen** <b>früh</b>',
    attachments: [uuid],
    channels: [13],
    is_notifiable: true,
  }
  const { data } = await anna('POST', '/channels/news', written)
  // Markdown becomes markup, but HTML typed by the author is escaped and shows as text.
  expect(data['content_rendered']).toBe('<p><strong>Morgen</strong> &lt;b&gt;früh&lt;/b&gt;</p>\n')
  expect(data['attachments']).toMatchObject([{ name: 'Plan.pdf', source_id: data.id }])
  expect([await titles(cora, '/users/9/feed/news'), await titles(ben, '/users/8/feed/news')]).toEqual([
    expect.arrayContaining(['Ausflug']),
    expect.not.arrayContaining(['Ausflug']),
  ])
  await expect.poll(() => heard.map(([channel]) => channel)).toContain('user.9')

  // A date far ahead keeps the item out of Cora's feed, while Anna finds it among her scheduled
  // news.
  await anna('POST', '/channels/news', { ...written, title: 'Später', publish_at: '2999-01-01 08:00:00' })
  expect(await titles(cora, '/users/9/feed/news')).not.toContain('Später')
  expect(await titles(anna, '/users/7/feed/news?is_scheduled=true')).toContain('Später')
  expect((await cora('POST', '/channels/news', written)).status).toBe(403)
})

it('counts who confirmed a news item, and tells its author', async () => {
  const { id } = platform.news.find(({ title }) => title === 'Elternabend der 7b')!
  // in two windows
  for (let window = 1; window <= 2; window++)
    expect((await cora('PUT', `/channels/news/${id}/confirm`)).status).toBe(200)
  // Gives undefined until the event is there, which lets the poll go on.
  const told = () => heard.find(([channel, event]) => channel === 'user.7' && event === 'news.confirmed')?.[2]
  await expect.poll(told).toMatchObject({ news_id: id, statistics: { confirmed: { current: 1 } } })
  // The array has to match in length too, so Cora's two confirmations make one entry.
  expect((await anna('GET', `/channels/news/${id}/users?read=true&page=1&search=`)).list).toMatchObject([{ id: 9 }])
  expect((await cora('GET', `/channels/news/${id}/users`)).status).toBe(403)
  const { csv } = (await anna('GET', `/channels/news/${id}`)).data.meta as { csv: string }
  expect(await (await api.request(csv)).text()).toContain('"Cora Keller"')
})

it('takes one vote from everybody, and shows each only what the author allows', async () => {
  const questions = [{ question: 'Wann?', type: 'single', options: [{ name: 'Montag' }, { name: 'Dienstag' }] }]
  const asked = { questions, channels: ['12'], results_visibility: 'after' }
  const { data } = await anna('POST', '/channels/surveys', asked)
  await anna('POST', '/channels/chats/1012/messages/survey', { content: 'survey', survey_form_id: data.id })
  const [message] = (await ben('GET', '/channels/chats/1012/messages')).list
  const [question] = (message!['target'] as { questions: { uuid: string; options: { uuid: string }[] }[] }).questions
  const path = `/channels/surveys/${data.id}`
  // Chooses the second option, Dienstag, which explains the counts of [0, 1] below.
  const vote = { votes: [{ question_uuid: question!.uuid, options: [question!.options[1]!.uuid] }] }

  const counts = async (name: string) => {
    const { data } = await as(name)('GET', path)
    return (data['questions'] as [{ options: { count: number }[] }])[0].options.map(({ count }) => count)
  }
  expect((await ben('PUT', `${path}/vote`, { votes: [] })).status).toBe(422)
  expect((await ben('PUT', `${path}/vote`, vote)).data['is_user_voted']).toBe(true)
  // The same vote that was just accepted is now refused, because Ben has already voted.
  expect((await ben('PUT', `${path}/vote`, vote)).status).toBe(422)
  // With results shown "after", Ben sees them because he has voted and Anna because she is the
  // author. Cem has not voted and gets zeros.
  expect([await counts('ben'), await counts('anna'), await counts('cem')]).toEqual([
    [0, 1],
    [0, 1],
    [0, 0],
  ])
  const heardBy = (id: number) => heard.find(([channel, event]) => channel === `user.${id}` && event === 'survey.voted')
  // The event is made for its receiver: after Ben's vote, user 10 is still told that he himself
  // has not voted.
  await expect.poll(() => heardBy(10)?.[2]).toMatchObject({ is_user_voted: false })

  expect((await ben('PUT', `${path}/end`)).status).toBe(403)
  expect((await anna('PUT', `${path}/end`)).data['is_over']).toBe(true)
  // Cem has no vote yet, so this refusal comes from the survey's end and not from voting twice.
  expect((await as('cem')('PUT', `${path}/vote`, vote)).status).toBe(422)
  expect((await cora('GET', path)).status).toBe(404)
})

it('translates a news item together with its survey', async () => {
  const { id } = platform.news.find(({ survey_id }) => survey_id)!
  const { data } = await anna('GET', `/channels/news/${id}/translate?lang=TR`)
  expect(data).toMatchObject({ content: expect.stringMatching(/^\[TR\]/), survey: expect.anything() })
  // Searches the whole survey as text, so the mark may stand at any depth.
  expect(JSON.stringify(data['survey'])).toContain('[TR]')
})

it('keeps surveys of one question in their own form', async () => {
  const asked = { question: 'Wann?', options: [{ name: 'Montag' }], has_user_option: true, channels: ['12'] }
  const { data } = await anna('POST', '/channels/surveys', asked)
  // No existing option is chosen. The new one is added to the survey and counts as Ben's choice at
  // once.
  const own = { options: [], new_options: [{ name: 'Mittwoch' }] }
  const voted = await ben('PUT', `/channels/surveys/${data.uuid}/vote`, own)
  expect(voted.data.meta).toMatchObject({
    is_user_voted: true,
    options: [{ name: 'Montag' }, { name: 'Mittwoch', is_chosen: true }],
  })
})
