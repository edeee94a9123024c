/*
 * Tests the sign-in page as a person uses it, with a simulated platform that can hold back
 * replies, fail on request and record what was sent. Most cases start from openSignIn, which ends
 * at a visible password field, and then sign in through enter. They cover failed and repeated
 * sign-ins, the mailed code, the help after wrong passwords, the window of an identity provider
 * and the spelling of the school in the address.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { loaded } from '@tests/loadPage'
import * as notices from '@/core/notices/notices'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import { useRootStore } from '@/store/session/root'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'

const page = { template: '<RouterView />' }

async function openSignIn(at = '/goethe/login', app_branding = 'FENRA') {
  localStorage.setItem('app_branding', app_branding)
  const opened = await open(page, { at: '/select-school' })
  const { screen, user, platform, router } = opened
  // Each school gets the edition before the sign-in page is opened, so that the school found there
  // agrees with the one in storage.
  for (const school of platform.schools) Object.assign(school, { app_branding })
  await router.push(at)
  // In this edition the password form appears only after one more click.
  if (app_branding === 'YAX') await user.click(await screen.findByRole('button', { name: 'Einloggen mit Kivo' }))
  await screen.findByLabelText('Passwort')
  const enter = async (name: string, password: string) => {
    for (const [label, text] of [
      ['E-Mail oder Benutzername', name],
      ['Passwort', password],
    ] as const) {
      // A failed sign-in leaves its text in the fields. Without clearing, a second try would type
      // on behind it and send falschkivo in place of kivo.
      await user.clear(screen.getByLabelText(label))
      await user.type(await screen.findByLabelText(label), text)
    }
    await user.click(screen.getByRole('button', { name: 'Einloggen' }))
  }
  return { ...opened, enter }
}

it('sends a sign-in once, keeps what was typed when it fails, and goes on when it works', async () => {
  const { screen, user, sent, router, platform, enter } = await openSignIn()
  // Both fields are still empty, so the page itself stops this click: one alert for each field,
  // the focus on the first, and no request.
  await user.click(await screen.findByRole('button', { name: 'Einloggen' }))
  expect(screen.getAllByRole('alert')).toHaveLength(2)
  expect(document.activeElement).toBe(screen.getByLabelText('E-Mail oder Benutzername'))
  expect(sent('POST', '/auth/login')).toEqual([])

  await enter('anna', 'falsch')
  await expect.poll(() => screen.getByLabelText('Passwort').classList).toContain('is-invalid')
  expect(screen.getByLabelText<HTMLInputElement>('Passwort').value).toBe('falsch')

  // The reply is held back so that the Enter below falls into a sign-in that is still under way.
  const reply = platform.hold('/auth/login')
  await enter('anna', 'kivo')
  await user.type(screen.getByLabelText('Passwort'), '{Enter}')
  reply()
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // One request is for falsch and one for kivo; neither the empty form nor the extra Enter has
  // added a third.
  expect(sent('POST', '/auth/login')).toHaveLength(2)
  expect(localStorage.getItem('slink')).toBe('goethe')
})

it('says once that a sign-in found no connection', async () => {
  // Spying again on the same function gives back the same spy, so calls left by an earlier test
  // have to be dropped before counting.
  const told = vi.spyOn(notices, 'notice').mockClear()
  const { platform, enter } = await openSignIn()
  platform.rules.push({ path: '/auth/login', status: 0 })
  await enter('anna', 'kivo')
  await expect.poll(() => told.mock.calls).not.toEqual([])
  // The whole list of calls is compared, so a second notice for the same failure would break the
  // test.
  expect(told.mock.calls).toEqual([[{ type: 'error', text: 'Bitte überprüfen Sie Ihre Internetverbindung.' }]])
})

it('asks for the mailed code, with the name and password that it belongs to', async () => {
  const { screen, user, sent, router, platform, enter } = await openSignIn()
  platform.person(7)!.tfa_mode = 'email'
  await enter('anna', 'kivo')
  const code = await screen.findByLabelText('Code')
  await user.click(await screen.findByRole('button', { name: 'Neuen Code senden' }))
  // The sign-in has sent the first mail and the button the second.
  await expect.poll(() => platform.mails.length).toBe(2)

  await user.type(code, '10000')
  await user.click(await screen.findByRole('button', { name: 'Weiter zum Login' }))
  // Three requests so far: the sign-in, the one for a new code, and the one with the wrong code.
  // The field is emptied after that, ready for the next code.
  await expect.poll(() => sent('POST', '/auth/login').length).toBe(3)
  await expect.poll(() => screen.getByLabelText<HTMLInputElement>('Code').value).toBe('')
  // as it comes from the clipboard
  await user.type(code, `${platform.mails.at(-1)!.code} `)
  await user.click(await screen.findByRole('button', { name: 'Weiter zum Login' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  expect(sent('POST', '/auth/login').at(-1)).toMatchObject({ identifier: 'anna', password: 'kivo' })
})

// The first password has twelve characters and brings the help at the second try, the one with
// eleven only at the third. Infinity stands for an edition that does not show it within the three
// tries.
it.each([
  ['YAX', 'ab3k5678wxyz', 2],
  ['YAX', 'ab3k5678wxy', 3],
  ['FENRA', 'ab3k5678wxyz', Infinity],
])('explains in %s to who enters %s that the code is no password, from try %d on', async (edition, password, first) => {
  const { screen, sent, enter } = await openSignIn('/goethe/login', edition)
  for (let count = 1; count <= 3; count++) {
    await enter('anna', password)
    await expect.poll(() => sent('POST', '/auth/login').length).toBe(count)
    const submit = screen.getByText<HTMLButtonElement>('Einloggen', { selector: 'button' })
    // The next round has to wait for the button to be free again, since a click during a running
    // sign-in sends nothing and the count would not rise.
    await expect.poll(() => submit.getAttribute('aria-disabled')).toBe(null)
    const help = screen.queryByText('Zugangsdaten mehrmals nicht korrekt')
    if (count < first) expect(help).toBe(null)
    else return void (await screen.findByText('Zugangsdaten mehrmals nicht korrekt'))
  }
})

it('says of each wrong password that it is wrong, and of a wrong code too', async () => {
  const { screen, user, platform, enter } = await openSignIn('/goethe/login', 'YAX')
  const told = vi.spyOn(notices, 'notice').mockClear()
  // The right and the wrong password both have twelve characters, so in this edition the help
  // opens at the second failure, which is why the loop ends at two.
  Object.assign(platform.person(7)!, { tfa_mode: 'email', password: 'kivokivokivo' })
  for (const count of [1, 2]) {
    await enter('anna', 'falschfalsch')
    await expect.poll(() => told.mock.calls.length).toBe(count)
  }
  await user.click(await screen.findByRole('button', { name: 'Okay, zurück' }))
  // it keeps the focus until it is gone
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
  // it has explained once what may be wrong, and stays closed now
  await enter('anna', 'falschfalsch')
  // The third wrong password still gets its notice while the help stays closed.
  await expect.poll(() => told.mock.calls.length).toBe(3)
  await enter('anna', 'kivokivokivo')
  await user.type(await screen.findByLabelText('Code'), '00000')
  await user.click(screen.getByRole('button', { name: 'Weiter zum Login' }))
  await expect.poll(() => told.mock.calls.at(-1)).toEqual([{ type: 'error', text: 'Der Code ist falsch.' }])
  expect(screen.queryByText('Zugangsdaten mehrmals nicht korrekt')).toBe(null)
})

it('takes the sign-in of the window in which the provider was asked, and of no other page', async () => {
  await openSignIn()
  const message = { name: 'login-success', auth_token: '7.new', slink: 'goethe' }
  // The event is sent by hand because its origin can then be chosen, which a real message would
  // not allow.
  const say = (origin: string, data: object) => window.dispatchEvent(new MessageEvent('message', { origin, data }))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  say('https://evil.example', message)
  say(location.origin, { ...message, name: 'other' })
  say(location.origin, { ...message, auth_token: null })
  // None of the three messages may leave a token: one has a foreign origin, one another name, and
  // one no token.
  expect(localStorage.getItem('auth_token')).toBe(null)
  say(location.origin, message)
  expect(localStorage.getItem('auth_token')).toBe('7.new')
  // Of four messages, the last alone has loaded the page again.
  expect(loaded).toHaveLength(1)
})

it('offers to try again when the school cannot be loaded', async () => {
  const { screen, user, platform } = await open(page, { at: '/select-school?keyword=goethe' })
  // One request fails and the next gets through, so the same button press that a person would try
  // leads to the form.
  platform.rules.push({ path: '/find-schools', status: 500, times: 1 })
  await user.click(await screen.findByRole('button', { name: /Goethe-Schule/ }))
  await user.click(await screen.findByRole('button', { name: /Erneut versuchen|Neu laden/ }))
  await screen.findByLabelText('Passwort')
})

it('shows a school in its edition also when only the page itself has found it', async () => {
  const { screen, platform, router } = await open(page, { at: '/select-school' })
  for (const school of platform.schools) school.app_branding = 'QOZ'
  // the guard before the page has got no answer
  useRootStore().slink = 'goethe'
  await router.push('/goethe/login')
  await screen.findByRole('heading', { name: 'Qozanta Login' })
  expect(screen.queryByLabelText('Passwort')).toBeNull()
})

it('lets nobody ask the provider twice, unless its small window was closed without a sign-in', async () => {
  // The sign-in reads closed from its window and calls close on it, so the object needs no more
  // than these two.
  const small = { closed: false, close: () => {} }
  const opened = vi.spyOn(window, 'open').mockReturnValue(small as Window)
  const { screen, user } = await openSignIn()
  useSchoolBrandingStore().setBranding({ app_branding: 'SOLVANTIX' })
  const isDisabled = () => screen.getByRole('link', { name: /Schulkonto/ }).getAttribute('aria-disabled')
  await user.dblClick(screen.getByRole('link', { name: /Schulkonto/ }))
  // The window is looked at once a second. After 1.5 seconds that has happened at least once, and
  // the link must still be disabled because the window is open.
  await new Promise((passed) => setTimeout(passed, 1500))
  expect([isDisabled(), opened.mock.calls.length]).toEqual(['true', 1])
  // The next look finds the window closed and frees the link.
  small.closed = true
  await expect.poll(isDisabled).toBe(null)
})

it('offers no provider to who adds an account, since its answer would reach another window', async () => {
  const { screen } = await openSignIn()
  // The query throws if the link is missing. This proves that it was there before, without which
  // its absence below would say nothing.
  expect(screen.getByRole('link', { name: /Schulkonto/ }))
  useMultiUsersStore().useNewLogin = true
  await expect.poll(() => screen.queryByRole('link', { name: /Schulkonto/ })).toBe(null)
  await screen.findByLabelText('Passwort')
})

it('finds the school of an address that somebody has typed with capitals', async () => {
  const { sent, enter } = await openSignIn('/Goethe/login')
  await enter('anna', 'kivo')
  // The lists must also agree in length, so this shows a single request as well as the small
  // letters.
  await expect.poll(() => sent('POST', '/auth/login')).toMatchObject([{ slink: 'goethe' }])
})

it('asks for a new password at the school as the platform writes it', async () => {
  const { screen, user, sent } = await open(page, { at: '/login/Goethe/forgot' })
  await user.type(await screen.findByLabelText('E-Mail'), 'anna.weber@goethe.example')
  await user.click(screen.getByRole('button', { name: 'Passwort zurücksetzen' }))
  await expect.poll(() => sent('POST', '/auth/password-reset')).toMatchObject([{ slink: 'goethe' }])
})
