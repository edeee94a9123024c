/*
 * Runs the feed inside a bare component, since it registers a window listener, and plays a return
 * to the window by dispatching a focus event. One test checks that news found on return go ahead
 * of the pages already loaded, the other that a failed first load leaves no update time and is
 * made up for on return.
 */
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { open } from '@tests/open'
import { createNews } from '../../../../sandbox/records/news'
import { useNewsFeed } from './useNewsFeed'

const EVERYBODY = 11

it('keeps what somebody has loaded of a group’s news when he comes back to the window', async () => {
  let feed!: ReturnType<typeof useNewsFeed>
  const { platform } = await open(
    defineComponent(() => {
      feed = useNewsFeed(EVERYBODY)
      return () => null
    }),
    { as: 'ben' },
  )
  const publish = (id: number, created_at: string) =>
    platform.news.push(createNews(id, { user_id: 11, content: 'Neu', created_at, channel_ids: [EVERYBODY] }))
  for (let id = 101; id < 106; id++) publish(id, '2020-01-01 08:00:00')
  await feed.list.reload()
  await feed.list.next()
  const loaded = feed.items.value.map(({ id }) => id)
  expect(loaded).toContain(105)
  publish(106, '2099-01-01 08:00:00')
  dispatchEvent(new Event('focus'))
  // Only 106 is unknown to the feed, so it alone is put ahead. A reload from page one would fail
  // here, as it drops the pages after the first.
  await expect.poll(() => feed.items.value.map(({ id }) => id)).toEqual([106, ...loaded])
})

it('calls the feed as old as its last success', async () => {
  let feed!: ReturnType<typeof useNewsFeed>
  const { platform } = await open(
    defineComponent(() => {
      feed = useNewsFeed(null)
      return () => null
    }),
    { as: 'ben' },
  )
  platform.rules.push({ method: 'GET', path: '/users/*', status: 500, times: 1 })
  await feed.list.reload()
  expect(feed.list.state.value).toBe('failed')
  // The time is set before the request goes out and put back when it fails, here to the empty
  // string.
  expect(feed.lastUpdateDate.value).toBe('')
  // who comes back to a feed that could not be loaded gets it after all
  dispatchEvent(new Event('focus'))
  await expect.poll(() => feed.list.state.value).toBe('ready')
  expect(feed.lastUpdateDate.value).not.toBe('')
})
