/*
 * Checks what surrounds the screens: header, menus, tabs, page title, focus, notices and signing
 * out. Each test signs in anew and goes through the chat list. Two of them also steer the sandbox
 * platform from outside, one by delivering a message and one by letting a request fail, and then
 * look at how the page reacts.
 */
import { expect, it } from 'vitest'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('frames the screens with a header, tabs and menus that the back button closes', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  await anna.getByRole('heading', { name: 'Chats', level: 1 }).waitFor()

  await anna.getByRole('button', { name: 'Menü' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('menuitem', { name: 'Abmelden' }).click()
  const question = anna.getByRole('dialog', { name: 'Möchten Sie sich abmelden?' })
  await question.waitFor()
  await expectNoBarriers(anna)
  await anna.goBack()
  await question.waitFor({ state: 'detached' })
  // Path and query are compared together, so that no trace of the closed dialog may stay in the
  // address.
  expect(new URL(anna.url()).pathname + new URL(anna.url()).search).toBe('/channels')

  const tabs = anna.getByRole('navigation', { name: 'Hauptmenü' })
  await tabs.getByRole('button', { name: 'Neu erstellen' }).click()
  await anna.getByRole('button', { name: 'News schreiben' }).waitFor()
  await expectNoBarriers(anna)
  await anna.keyboard.press('Escape')

  await tabs.getByRole('link', { name: 'News' }).click()
  await anna.getByRole('heading', { name: 'News', level: 1 }).waitFor()
  // Comparing the whole list also fails when a second tab is still marked as current.
  expect(await tabs.locator('[aria-current=page]').allInnerTexts()).toEqual([expect.stringContaining('News')])
})

it('names the screen in the title, and moves the focus to its heading, or back to the row that led there', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  await expect.poll(() => anna.title()).toBe('Chats – FENRA Duvozav')
  const focused = () => anna.evaluate(() => document.activeElement?.textContent.trim())

  await anna.getByRole('link', { name: /Klasse 7b/ }).click()
  await expect.poll(() => anna.title()).toBe('Chat: Klasse 7b – FENRA Duvozav')
  await anna.goBack()
  await expect.poll(() => anna.title()).toBe('Chats – FENRA Duvozav')
  // The text alone could also come from a container around the row, so the tag is checked next:
  // the focus has to be on the link itself.
  await expect.poll(focused).toContain('Klasse 7b')
  await expect.poll(() => anna.evaluate(() => document.activeElement?.tagName)).toBe('A')

  await anna.getByRole('navigation').getByRole('link', { name: 'News' }).click()
  await expect.poll(focused).toBe('News')
  await expect.poll(() => anna.evaluate(() => document.activeElement?.tagName)).toBe('H1')
  // the heading that goes must not take the focus along
  await anna.getByRole('button', { name: 'Geplante News' }).click()
  await expect.poll(focused).toBe('Geplante News')
})

it('tells of a message below the header, in two lines at most', async () => {
  const [anna] = await signIn('anna')
  // not loaded anew: her line would have to stand once more
  await anna.locator('a[href="/channels"]').first().click()
  await anna.getByRole('link', { name: /Klasse 7b/ }).waitFor()
  // Delivered before the page has joined, the message might reach nobody, so the test waits for a
  // JOIN on the platform.
  await expect.poll(() => sandbox.platform.received.some(({ method }) => method === 'JOIN')).toBe(true)
  sandbox.platform.deliver('user.7', 'notification', {
    notification: {
      title: 'Elternbeirat der Klasse 7b und der Klasse 7c',
      body: 'Eine lange Nachricht. '.repeat(20),
      uri: '/channels/12/chat',
    },
  })
  const notice = anna.getByRole('status').getByRole('link', { name: /Elternbeirat/ })
  await notice.waitFor()
  const header = (await anna.getByRole('banner').boundingBox())!
  // The notice may still be moving when it appears, so its place is polled until its top edge is
  // at or below the bottom of the header.
  await expect.poll(async () => (await notice.boundingBox())!.y).toBeGreaterThanOrEqual(header.y + header.height)
  // The body repeats one sentence twenty times; shown in full, it would be far higher than 60
  // pixels.
  expect((await notice.boundingBox())!.height).toBeLessThan(60)
  // While the notice has come up, the menu in the header must still open.
  await anna.getByRole('button', { name: 'Menü' }).click()
  await anna.getByRole('menuitem', { name: 'Abmelden' }).waitFor()
})

it('says so when the platform does not sign somebody out', async () => {
  expectErrors(/status of 502/)
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  // Added after the page has loaded and before the button is pressed, so that the request to sign
  // out meets it.
  sandbox.platform.rules.push({ path: '/logout', status: 502 })
  await anna.getByRole('button', { name: 'Menü' }).click()
  await anna.getByRole('menuitem', { name: 'Abmelden' }).click()
  await anna.getByRole('dialog').getByRole('button', { name: 'Abmelden' }).click()
  await anna.locator('.toasts--default .toast-error').waitFor()
  // A failed attempt must leave the user on the screen he was on.
  expect(new URL(anna.url()).pathname).toBe('/channels')
})
