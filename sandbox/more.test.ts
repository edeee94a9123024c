/*
 * Covers three separate areas through the platform's requests: a school's links, the public
 * monitor and the statistics of missed days. People ask through `as`, while the monitor has no
 * person and asks through `api` with its token. The monitor test also moves the sandbox's clock,
 * since its answer depends on the day.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { clock } from './clock.ts'

let { platform, api, as } = freshPlatform()
beforeEach(() => {
  ;({ platform, api, as } = freshPlatform())
})

it('shows links to those whom they are for, in the order that the school wants', async () => {
  const { uuid } = platform.schools.find(({ id }) => id === 3)!
  const names = async (who: string) => (await as(who)('GET', `/schools/${uuid}/links`)).list.map(({ name }) => name)
  // Materialien is shown to Anna but not to Ben, and both get the rest in the same order.
  expect([await names('ben'), await names('anna')]).toEqual([
    ['Speiseplan', 'Schulbücherei'],
    ['Speiseplan', 'Schulbücherei', 'Materialien'],
  ])
  const links = (await as('ada')('GET', `/schools/${uuid}/links`)).list
  // The order is sent as the whole list of uuids, here back to front.
  expect((await as('ada')('PUT', '/links/reorder', links.map((link) => link.uuid).reverse())).status).toBe(200)
  const [offer] = (await as('ada')('GET', '/kivo-plus?page=1')).list
  await as('ada')('POST', `/schools/${uuid}/partners/${offer!.uuid}`)
  // The partner's link comes after the sorted ones, and removing the partner leaves their new
  // order alone.
  expect(await names('ben')).toEqual(['Schulbücherei', 'Speiseplan', 'Lernkiste'])
  await as('ada')('DELETE', `/schools/${uuid}/partners/${offer!.uuid}`)
  expect(await names('ben')).toEqual(['Schulbücherei', 'Speiseplan'])
})

it('gives a monitor the plan of two school days, also on a Friday night, and nothing without its token', async () => {
  const look = async (token: string) => {
    const reply = await api.request('/v1/public/monitors/single', { headers: { authorization: `Bearer ${token}` } })
    const { data } = (await reply.json()) as { data: { parts: { type: string; options: { date: string[] } }[] } | null }
    return { status: reply.status, dates: data?.parts.find(({ type }) => type === 'GRADES')?.options.date }
  }
  // This is a Friday evening in local time. Friday still counts as the first day, and the weekend
  // is skipped, so Monday the 13th follows.
  clock.move(new Date('2027-09-10 20:00'))
  expect(await look('halle')).toEqual({ status: 200, dates: ['2027-09-10', '2027-09-13'] })
  expect((await look('keller')).status).toBe(401)
})

it('adds up what a pupil has missed', async () => {
  const { data } = await as('cora')('GET', '/classbooks/2/users/8/statistics?page=0')
  expect(data).toMatchObject({
    SUM: { days_missed_count: 1, whole_day_missed_count: 1 },
    EXCUSED: { whole_day_missed_count: 1 },
    UNEXCUSED: { days_missed_count: 0 },
  })
  expect((await as('cem')('GET', '/classbooks/2/users/8/statistics')).status).toBe(403)
})
