/*
 * Changes the query while other changes or navigations are under way, and compares the address
 * that results. Guards that take 20 ms keep a navigation open, and a pause of 5 ms lets the next
 * call fall into the middle of it.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { changeQuery } from './changeQuery'

it('keeps the changes of all who make one, and what stood there', async () => {
  const { router } = await open(() => null, { at: '/help/start?a=1&b=2#part' })
  const address = () => router.currentRoute.value.fullPath
  const first = changeQuery(router, { a: undefined, page: 3 })
  // Both calls come before `write` goes on, so one replacement carries them; `a` has no value and
  // goes, `b` and the hash stay.
  await Promise.all([first, changeQuery(router, { view: 'week' })])
  expect(address()).toBe('/help/start?b=2&page=3&view=week#part')

  const slow = router.beforeEach(() => new Promise((passed) => setTimeout(passed, 20)))
  const earlier = changeQuery(router, { b: undefined })
  await new Promise((passed) => setTimeout(passed, 5))
  // The first replacement has already taken its changes along, so `page` waits for another round
  // of the loop.
  await Promise.all([earlier, changeQuery(router, { page: 4 })])
  expect(address()).toBe('/help/start?page=4&view=week#part')
  slow()
})

it('lets whoever leaves the page go, and keeps what the next page changes', async () => {
  const { router } = await open(() => null, { at: '/help/start' })
  const address = () => router.currentRoute.value.fullPath
  const pause = (time: number) => new Promise((passed) => setTimeout(passed, time))
  let answer: boolean | string = true
  router.beforeEach(async (to) => {
    await pause(20)
    return to.path === '/help/articles' ? answer : true
  })
  const press = router.push('/help/articles')
  await pause(5)
  // This is meant for the page that is being left. It waits, and is dropped once the path is
  // another.
  const late = changeQuery(router, { page: 2 })
  await press
  await Promise.all([late, changeQuery(router, { a: 1 })])
  expect(address()).toBe('/help/articles?a=1')

  // who has to stay, or is sent back, gets it all the same
  await router.push('/help/start')
  // Refused by `false`, or sent back by a redirect: either way the path stays, and the waiting
  // change is written.
  for (answer of [false, '/help/start']) {
    const refused = router.push('/help/articles')
    await pause(5)
    await Promise.all([refused, changeQuery(router, { page: 2 })])
    expect(address()).toBe('/help/start?page=2')
    await router.push('/help/start')
  }
})
