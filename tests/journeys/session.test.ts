/*
 * Checks what becomes of a session, of unsent text and of kept addresses when a token expires or
 * someone signs out. The tests steer the shared `sandbox.platform`: `expire` ends the token of a
 * user, `rules` answer a path with a chosen status, and `hold` keeps answers back until the
 * function it returned is called. What the platform received and what the browser stored then
 * serve as proof. Errors that a test provokes are announced with `expectErrors` before the steps
 * that cause them.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectErrors, sandbox, signIn, signInHere, visit } from '../support/journey.ts'

const chats = (page: Page) => page.getByRole('link', { name: /Klasse 7b/ })
/**
 * Compares the whole path, query included, and reads `received` anew at each call, so it can be
 * polled.
 */
const sent = (path: string) => sandbox.platform.received.filter((request) => request.path === path)

it('shows the user again before the platform has said a word, and without a connection too', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  await chats(anna).waitFor()
  await expect.poll(() => sent('/users/self/activity-summary').length).toBeGreaterThan(0)

  // With each answer held back, the link after the reload can come only from what the browser has
  // kept. Releasing before that check would prove nothing.
  const reply = sandbox.platform.hold('*')
  await anna.reload()
  await chats(anna).waitFor()
  reply()

  expectErrors(/status of (401|503)/)
  sandbox.platform.signIns.expire(7)
  sandbox.platform.rules.push({ path: '/auth/refresh', status: 503 })
  await anna.reload()
  await chats(anna).waitFor()
  // The stored token is looked at only after a refresh was tried. Before that it would be there
  // anyway, and the 503 would not be tested.
  await expect.poll(() => sent('/auth/refresh').length).toBeGreaterThan(0)
  expect(await anna.evaluate(() => localStorage.getItem('auth_token'))).toMatch(/^7\./)
})

it('gets one new token for two tabs, and ends both when there is none', async () => {
  expectErrors(/status of 401/)
  const [first] = await signIn('anna')
  // A page of the same context shares `localStorage` and the locks with the first. Pages of two
  // contexts would never compete for one refresh.
  const second = await first.context().newPage()
  await Promise.all([first, second].map((page) => page.goto('/channels')))
  await Promise.all([first, second].map((page) => chats(page).waitFor()))
  // what a page still asks for would renew the token before it is loaded anew
  await Promise.all([first, second].map((page) => page.waitForLoadState('networkidle')))

  // Taken before the token expires, so that a later request whose header is not in this set must
  // carry a renewed one.
  const known = new Set(sandbox.platform.received.map(({ headers }) => headers['authorization']))
  sandbox.platform.signIns.expire(7)
  // Keeps the first refresh open until the other tab queues behind it. A quick answer could end it
  // before the two ever meet.
  const token = sandbox.platform.hold('/auth/refresh')
  await Promise.all([first, second].map((page) => page.reload()))
  // one has asked for it, and the other waits for its turn
  const waiting = () => first.evaluate(async () => (await navigator.locks.query()).pending?.length)
  await expect.poll(waiting).toBeGreaterThan(0)
  token()
  const renewed = () =>
    sent('/users/self/activity-summary').filter(({ headers }) => !known.has(headers['authorization']))
  // Two tabs should send at least two requests with the new token. `received` was not emptied
  // since the start, so the single refresh below counts for the whole test so far.
  await expect.poll(() => renewed().length).toBeGreaterThanOrEqual(2)
  expect(sent('/auth/refresh')).toHaveLength(1)

  sandbox.platform.signIns.expire(7)
  sandbox.platform.rules.push({ path: '/auth/refresh', status: 401 })
  // A reload rejects when the page moves elsewhere meanwhile. That is no failure here, as the
  // waits below decide.
  await Promise.all([first, second].map((page) => page.reload().catch(() => {})))
  // the quicker one may have ended the sign-in before the other has read whose it was
  for (const page of [first, second])
    await page
      .getByRole('button', { name: 'Einloggen', exact: true })
      .or(page.getByRole('link', { name: 'Meine Schule finden' }))
      .waitFor()
})

it('leaves all windows of a browser with who signs out, and takes his unsent text along', async () => {
  // a request may still be on its way
  expectErrors(/status of 401/)
  const [anna] = await signIn('anna')
  const other = await anna.context().newPage()
  await Promise.all([anna, other].map((page) => page.goto('/channels')))
  // The text is written in one window and the sign-out happens in the other, so clearing must not
  // depend on the window that holds the text.
  await chats(other).click()
  await other.getByLabel('Neue Nachricht').fill('Noch nicht fertig')
  await chats(anna).waitFor()

  await anna.getByRole('button', { name: 'Menü' }).click()
  await anna.getByRole('menuitem', { name: 'Abmelden' }).click()
  await anna.getByRole('dialog').getByRole('button', { name: 'Abmelden' }).click()
  for (const page of [anna, other]) await page.getByRole('button', { name: 'Einloggen' }).waitFor()
  await expect
    .poll(() => anna.evaluate(() => Object.keys(localStorage).filter((key) => key.includes('unsent'))))
    .toEqual([])
})

it('leaves no address behind that tells who was here and where', async () => {
  // a request may still be on its way
  expectErrors(/status of 401/)
  const anna = await visit({ serviceWorkers: 'allow' })
  await signInHere(anna)
  await anna.goto('/')
  // the worker notes when it kept an answer, and under which address
  const noted = () =>
    anna.evaluate(async () => {
      await navigator.serviceWorker.ready
      // Opened without a version, the database is taken as it stands. If there were none, this
      // would create an empty one, and the transaction below would throw for want of its store.
      const opening = indexedDB.open('workbox-expiration')
      await new Promise((open) => (opening.onsuccess = open))
      const kept = opening.result.transaction('cache-entries').objectStore('cache-entries').getAllKeys()
      await new Promise((read) => (kept.onsuccess = read))
      // `noted` is polled, and a connection left open would block whoever wants to delete or
      // upgrade the database.
      opening.result.close()
      // Keys that start with `static_chunks` do not count, so the list can be empty while such
      // entries remain.
      return kept.result.map(String).filter((key) => !key.startsWith('static_chunks'))
    })
  await anna.evaluate(() => navigator.serviceWorker.ready)
  await anna.goto('/timetable')
  // Shows that there is something to remove. Without it, the empty list after signing out could
  // mean that nothing was ever noted.
  await expect.poll(noted).toContainEqual(expect.stringContaining('/users/7/'))
  await anna.goto('/channels')
  await chats(anna).click()
  await anna.getByLabel('Neue Nachricht').waitFor()
  await anna.goto('/')

  await anna.getByRole('button', { name: 'Menü' }).click()
  await anna.getByRole('menuitem', { name: 'Abmelden' }).click()
  await anna.getByRole('dialog').getByRole('button', { name: 'Abmelden' }).click()
  await anna.getByRole('button', { name: 'Einloggen' }).waitFor()
  await expect.poll(noted).toEqual([])
  // `getItem` gives null for a missing entry, which `toContain` cannot search. The empty string
  // lets a missing entry pass.
  await expect
    .poll(() => anna.evaluate(() => sessionStorage.getItem('vue-router:scroll') ?? ''))
    .not.toContain('channels')
})

it('keeps an unsent text for its author when the platform ends the sign-in, also one on its way', async () => {
  expectErrors(/status of 401/)
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  await chats(anna).click()
  await anna.getByLabel('Neue Nachricht').fill('Wichtig')
  // Expires only once the text is in the field, so that sending it meets a 401 and then a refused
  // refresh.
  sandbox.platform.signIns.expire(7)
  sandbox.platform.rules.push({ path: '/auth/refresh', status: 401 })
  await anna.getByLabel('Neue Nachricht').press('Enter')
  await anna.getByRole('button', { name: 'Einloggen' }).waitFor()
  await anna.getByRole('status').getByText('Die Anmeldung ist abgelaufen.').waitFor()
  // The rule would go on refusing each refresh, also for the new sign-in. That one happens in the
  // same page, so what the browser stored is still there.
  sandbox.platform.rules = []
  await signInHere(anna)
  await anna.goto('/channels')
  await chats(anna).click()
  await expect.poll(() => anna.getByLabel('Neue Nachricht').inputValue()).toBe('Wichtig')
})
