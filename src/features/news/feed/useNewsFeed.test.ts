import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { open } from '@tests/open'
import { useNewsFeed } from './useNewsFeed'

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
  expect(feed.lastUpdateDate.value).toBe('')
  // who comes back to a feed that could not be loaded gets it after all
  dispatchEvent(new Event('focus'))
  await expect.poll(() => feed.list.state.value).toBe('ready')
  expect(feed.lastUpdateDate.value).not.toBe('')
})
