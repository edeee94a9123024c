import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { changeQuery } from './changeQuery'

it('keeps the changes of all who make one, and what stood there', async () => {
  const { router } = await open(() => null, { at: '/help/start?a=1&b=2#part' })
  const address = () => router.currentRoute.value.fullPath
  const first = changeQuery(router, { a: undefined, page: 3 })
  await Promise.all([first, changeQuery(router, { view: 'week' })])
  expect(address()).toBe('/help/start?b=2&page=3&view=week#part')

  const slow = router.beforeEach(() => new Promise((passed) => setTimeout(passed, 20)))
  const earlier = changeQuery(router, { b: undefined })
  await new Promise((passed) => setTimeout(passed, 5))
  await Promise.all([earlier, changeQuery(router, { page: 4 })])
  expect(address()).toBe('/help/start?page=4&view=week#part')
  slow()
})
