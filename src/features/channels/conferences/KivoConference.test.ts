import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import type { Conference } from '@/api/replies/chat'
import { dayjs } from '@/core/utils/dates'
import { me_id } from '@/models/people/me'
import KivoConference from './KivoConference.vue'

/**
 * It ends an hour from now, since a saved link counts only while its conference is open. The final
 * 0 of the key matters too: it keeps the request for further feedback away.
 */
const conference: Conference = {
  uuid: 'a0',
  name: 'Elternabend',
  expires_at: dayjs().add(1, 'hour').format(),
  ended_at: null,
  participants_count: 0,
  moderator_id: 8,
  can: { 'submit-feedback': 1 },
}
const join = '/channels/20/conferences/a0/join'

it('opens the way in of an earlier visit when joining fails, but never that of another person', async () => {
  const opened: { opener: unknown; location: { href: string }; close: () => void }[] = []
  // Every call yields a fresh window and records it, so that `opened[n]` belongs to the click
  // number n, counted from 0.
  vi.spyOn(window, 'open').mockImplementation(() => {
    const meeting = { opener: window, location: { href: '' }, close: vi.fn() }
    opened.push(meeting)
    return meeting as never
  })
  const card = () => h(KivoConference, { conference, createdAt: dayjs().format() })
  const { screen, user, platform } = await open(card, { as: 'anna', at: '/channels/20/chat' })
  const data = { ...conference, conference_link: 'https://meet.example/anna' }
  // This rule answers once, and after it the one with status 500 takes over. Visit 0 gets the link
  // from the reply and saves it; visit 1 fails and must find the same link in what was saved.
  platform.rules.push({ path: join, status: 200, times: 1, body: { status: 'SUCCESS', data, meta: {} } })
  platform.rules.push({ path: join, status: 500 })
  const button = screen.getByRole('button', { name: /Teilnehmen/ })

  for (const visit of [0, 1]) {
    await user.click(button)
    await expect.poll(() => opened[visit]?.location.href).toBe('https://meet.example/anna')
  }
  expect(screen.queryByRole('button', { name: 'Konferenz beenden' })).toBeNull()

  // Somebody else now uses the device. The saved entry carries the first user's id, so it is not
  // found, and the window opened ahead of the request is closed without ever getting an address.
  me_id.value = 9
  await user.click(button)
  await expect.poll(() => vi.mocked(opened[2]!.close).mock.calls).toHaveLength(1)
  expect(opened[2]!.location.href).toBe('')
})

it('takes a rating, and takes it back', async () => {
  const card = () => h(KivoConference, { conference, createdAt: dayjs().format() })
  const { screen, user, platform, sent } = await open(card, { as: 'anna', at: '/channels/20/chat' })
  const path = '/channels/20/conferences/a0/feedback'
  platform.rules.push({ path, status: 200, body: { status: 'SUCCESS', data: null, meta: {} } })
  await user.click(screen.getByRole('button', { name: 'Schlecht' }))
  await screen.findByText('Das tut uns leid')
  expect(sent('PUT', path)).toEqual([{ feedback_quality: false }])
  // only those conferences ask for more whose key ends in a digit from 1 to 9
  expect(screen.queryByText('Mehr dazu schreiben')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Rückgängig' }))
  await screen.findByRole('button', { name: 'Gut' })
  expect(sent('DELETE', path)).toHaveLength(1)
})

it('asks people on phones who liked the call to review the application, until they have', async () => {
  const card = () => h(KivoConference, { conference, createdAt: dayjs().format() })
  const { screen, user, platform } = await open(card, { as: 'anna', at: '/channels/20/chat' })
  const path = '/channels/20/conferences/a0/feedback'
  platform.rules.push({ path, status: 200, body: { status: 'SUCCESS', data: null, meta: {} } })
  const rate = async (name: string, width: number) => {
    // The width alone changes nothing for listeners; the resize event makes them read it again.
    vi.stubGlobal('innerWidth', width)
    window.dispatchEvent(new Event('resize'))
    await user.click(await screen.findByRole('button', { name }))
    // The button to undo shows that the rating has been taken, so the next step doesn't overtake
    // it.
    await screen.findByRole('button', { name: 'Rückgängig' })
  }
  const undo = async () => user.click(screen.getByRole('button', { name: 'Rückgängig' }))
  // Each of these two misses one condition: 769 pixels are one too wide for a phone, and at 768
  // the rating is bad.
  await rate('Gut', 769)
  await undo()
  await rate('Schlecht', 768)
  await undo()
  expect(screen.queryByRole('dialog')).toBeNull()

  // Now both conditions hold, and the dialog comes. Once its link was followed, the same rating at
  // the same width must not bring it back.
  await rate('Gut', 768)
  await user.click(await screen.findByRole('link', { name: /Jetzt Bewertung schreiben/ }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await undo()
  await rate('Gut', 768)
  expect(screen.queryByRole('dialog')).toBeNull()
  vi.unstubAllGlobals()
})
