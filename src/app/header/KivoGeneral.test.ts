/*
 * Mounts the header for anna and checks it from outside: by keys and clicks, by the address and by
 * the requests that were sent. The question before signing out lives in the query of the address,
 * so the tests open and close it through the router as well as through the menu. Rights, school
 * and unread count are changed in the stores after mounting, and the header has to follow without
 * being mounted again.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { me } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { users } from '@/models/people/users'
import { keepFormDraft } from '@/store/formDrafts'
import { keepDraft } from '@/store/drafts'
import { useNotificationStore } from '@/store/notification'
import KivoGeneral from './KivoGeneral.vue'

it('lets the keyboard skip to the page', async () => {
  // The header has no main of its own to skip to here, so one is rendered beside it.
  const { screen, user } = await open(() => [h(KivoGeneral), h('main', 'Neuigkeiten')], { as: 'anna' })
  await user.tab()
  await user.keyboard('{Enter}')
  expect(document.activeElement).toBe(screen.getByRole('main'))
})

it('asks in the address before signing out, and keeps the page', async () => {
  const { screen, user, router, sent } = await open(KivoGeneral, { as: 'anna', at: '/settings?a=b' })
  // Read anew at each poll, as the router replaces its current route with every navigation.
  const address = () => router.currentRoute.value.fullPath
  await user.click(screen.getByRole('button', { name: 'Menü' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Abmelden' }))
  await expect.poll(address).toBe('/settings?a=b&logout=true')
  await user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  await expect.poll(address).toBe('/settings?a=b')

  // Over a timetable openLogout goes to the settings first, so here the path changes too. The
  // pattern leaves room for further parameters before logout=true.
  await router.push('/timetable')
  await user.click(await screen.findByRole('button', { name: 'Menü' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Abmelden' }))
  await expect.poll(address).toMatch(/^\/settings\?.*logout=true$/)
  await user.click(await screen.findByRole('button', { name: 'Abmelden' }))
  await expect.poll(() => loaded).toEqual(['/goethe/login'])
  // One press must send one request, even though the page is being left at the same time.
  expect(sent('POST', '/logout')).toHaveLength(1)
})

it.each([
  ['a chat', () => keepDraft(7, 12, 'Bis mor')],
  ['the class book', () => keepFormDraft(3, 'topic', 'Brüche')],
])('says before signing out that a text in %s would be lost', async (_, write) => {
  const { screen, router } = await open(KivoGeneral, { as: 'anna', at: '/settings?logout=true' })
  // queryByText gives null where findByText would throw, so the absence of the warning can be
  // checked as well.
  const warning = () => screen.queryByText(/gehen dabei verloren/)
  await screen.findByText('Möchten Sie sich abmelden?')
  expect(warning()).toBeNull()
  // The question is closed, the draft is written, and only then is it opened again. The warning
  // thus has to reflect the drafts there are at that opening, not those at mounting.
  await router.push('/settings')
  write()
  await router.push('/settings?logout=true')
  await expect.poll(warning).not.toBeNull()
})

it('names the screen as the school would, and counts news up to 99', async () => {
  const { screen } = await open(KivoGeneral, { as: 'anna', at: '/no-timetable' })
  users.insertOrUpdate({ id: me.value!.id, can: {} })
  await screen.findByRole('heading', { name: 'Stundenplan' })
  // Only the level of the school changes here. The route stays the same, so the new heading can
  // come from nothing but the record.
  schools.insertOrUpdate({ id: me.value!.school_id!, type: { level: 'COMPANY' } })
  await screen.findByRole('heading', { name: 'Tagesplan' })

  users.insertOrUpdate({ id: me.value!.id, can: { 'view-calendars': 1 } })
  const bell = await screen.findByRole('button', { name: /^Benachrichtigungen anzeigen/ })
  // 100 is the smallest count that no longer fits, and it shows as 99+.
  useNotificationStore().updateUnreadNotificationCount(100)
  await expect.poll(() => bell.textContent).toContain('99+')
})

it('closes the notifications below the bell when the window has no room for them any more', async () => {
  vi.stubGlobal('innerWidth', 1280)
  const { screen, user } = await open(KivoGeneral, { as: 'anna', at: '/settings' })
  await user.click(await screen.findByRole('button', { name: /^Benachrichtigungen anzeigen/ }))
  await screen.findByRole('dialog', { name: 'Benachrichtigungen' })
  vi.stubGlobal('innerWidth', 412)
  // Replacing innerWidth fires nothing by itself, so the event that a real window would send is
  // dispatched by hand.
  dispatchEvent(new Event('resize'))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})
