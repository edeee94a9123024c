/*
 * Drives the component through its dialogs and checks what reaches the simulated platform, and
 * what the store says afterwards. Every test goes through openFor, which opens a page for one
 * group and hands back load, so that a test decides when the details arrive. Rules pushed to the
 * platform change its answers and have to be there before the request they are meant for. A
 * decision counts as known here once the channel's move-channel-content is 0.
 */
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { open } from '@tests/open'
import { complaints } from '@/core/notices/notices'
import { channels, getDetails } from '@/models/chat/channels'
import ContentMove from './ContentMove.vue'

// the German lessons of last year and of this one wait for a decision
const old = 18
const fresh = 19
/**
 * The channel is looked up while rendering, so the component appears as soon as the store has the
 * group. Until then nothing is rendered.
 */
const host = (id: number) =>
  defineComponent(() => () => {
    const channel = channels.find(id)
    return channel && h(ContentMove, { channel })
  })

async function openFor(id: number) {
  const page = await open(host(id), { as: 'anna', at: '/nowhere' })
  // Loading is left to the test, since some of them have to set up a failing answer first.
  return { ...page, load: () => getDetails(id) }
}

// Whoever asks in group 18, whose content goes away, ends at the list of chats. In group 19 he
// stays where he is.
it.each([
  [old, 'channels'],
  [fresh, undefined],
])('moves what was chosen from the old group into the new one, asked in group %i', async (id, screenAfter) => {
  const { screen, user, router, sent, load } = await openFor(id)
  await load()
  await user.click(await screen.findByRole('button', { name: 'Ja, Umzug einrichten' }))
  // Both kinds of content are chosen to begin with, so this press takes the cloud out: the request
  // below has cloud false and chat true.
  await user.click(await screen.findByRole('checkbox', { name: /Cloud/ }))
  await user.click(await screen.findByRole('button', { name: 'Weiter zur letzten Prüfung' }))
  await screen.findByText('40 Nachrichten aus dem Chat')
  await user.click(await screen.findByRole('button', { name: 'Jetzt umziehen' }))
  // The checks of the request don't wait, so the question has to be gone before them.
  await expect.poll(() => screen.queryByText(/mitnehmen\?/)).toBeNull()
  // The direction is the same from either group: 18 gives and 19 receives.
  const move = { old_channel_id: old, new_channel_id: fresh, cloud: false, chat: true }
  expect(sent('POST', '/channels/content-move/move')).toEqual([move])
  if (screenAfter) await expect.poll(() => router.currentRoute.value.name).toBe(screenAfter)
  else expect(router.currentRoute.value.path).toBe('/nowhere')
})

it('asks nothing before it knows whether there is a group to move with', async () => {
  const { screen, user, platform, sent, load } = await openFor(fresh)
  const path = `/channels/${fresh}/content-move/related-channels/single`
  // The first lookup fails with 500, and the later ones find no related group, which the platform
  // says with an empty object.
  platform.rules.push({ path, status: 500, times: 1 }, { path, status: 200, body: { data: {}, meta: {} } })
  await load()
  // Without this wait, the missing button would prove nothing, as the lookup might not have been
  // sent yet.
  await expect.poll(() => platform.received.filter((request) => request.path === path)).toHaveLength(1)
  expect(screen.queryByRole('button')).toBeNull()

  // The second load thus brings a channel that differs from the one in the store.
  platform.channels.find(({ id }) => id === fresh)!.name = 'Deutsch 7b (neu)'
  await load()
  // With no group to take content from, the button lacks the "Nein" that it has where there is a
  // choice.
  await user.click(await screen.findByRole('button', { name: 'Diese Gruppe leer starten' }))
  expect(screen.queryByRole('button', { name: 'Ja, Umzug einrichten' })).toBeNull()
  await user.click(await screen.findByRole('button', { name: 'Gruppe leer starten' }))
  await expect.poll(() => sent('PUT', `/channels/${fresh}/content-move/start`)).toHaveLength(1)
  await expect.poll(() => channels.find(fresh)!.can['move-channel-content']).toBe(0)
})

// The path comes first, then the buttons in the order of the dialogs. The last one sends the
// request, and it is the one that is pressed again.
it.each([
  ['/channels/content-move/move', 'Ja, Umzug einrichten', 'Weiter zur letzten Prüfung', 'Jetzt umziehen'],
  [`/channels/${fresh}/content-move/start`, 'Nein, diese Gruppe leer starten', 'Gruppe leer starten'],
])('learns with the next try that the group was decided on: %s', async (path, ...presses) => {
  const { screen, user, platform, load } = await openFor(fresh)
  await load()
  // With status 0 and arrives, the platform carries the request out, but its answer gets lost. The
  // client sees a failure although the group is decided on.
  platform.rules.push({ path, status: 0, arrives: true, times: 1 })
  // The list of complaints is shared by the tests of this file, so only its growth counts.
  const told = complaints.length
  for (const name of presses) await user.click(await screen.findByRole('button', { name }))
  const again = await screen.findByRole('button', { name: presses.at(-1)! })
  // The second press has to wait until the first try has failed.
  await expect.poll(() => complaints.length).toBe(told + 1)
  await user.click(again)
  await expect.poll(() => channels.find(fresh)!.can['move-channel-content']).toBe(0)
  // The next try finds out what was decided without sending the same request again.
  expect(platform.received.filter((request) => request.path === path)).toHaveLength(1)
})

it('does not say that content has moved when the group was started without it by a try that got no answer', async () => {
  const { screen, user, platform, sent, load } = await openFor(fresh)
  await load()
  // Only the start loses its answer. The platform has then started the group empty, while the
  // client still offers both ways.
  platform.rules.push({ path: `/channels/${fresh}/content-move/start`, status: 0, arrives: true, times: 1 })
  const told = complaints.length
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await press('Nein, diese Gruppe leer starten')
  await press('Gruppe leer starten')
  await expect.poll(() => complaints.length).toBe(told + 1)
  // This leads back to the first question, where the other way can be chosen.
  await press('Abbrechen')
  await press('Ja, Umzug einrichten')
  await press('Weiter zur letzten Prüfung')
  await press('Jetzt umziehen')
  await expect.poll(() => sent('POST', '/channels/content-move/move')).toHaveLength(1)
  // The first complaint was about the lost answer. This second one tells that the move did not
  // happen, though the group is decided on as well.
  await expect.poll(() => complaints.length).toBe(told + 2)
  await expect.poll(() => channels.find(fresh)!.can['move-channel-content']).toBe(0)
})

it('asks no more once another admin has decided', async () => {
  const { screen, user, platform, load } = await openFor(fresh)
  await load()
  await user.click(await screen.findByRole('button', { name: 'Nein, diese Gruppe leer starten' }))
  // This changes the group on the platform alone. The store still has the former right, so the
  // dialog stays open and can be confirmed.
  platform.channels.find(({ id }) => id === fresh)!.is_movable = false
  await user.click(await screen.findByRole('button', { name: 'Gruppe leer starten' }))
  await expect.poll(() => channels.find(fresh)!.can['move-channel-content']).toBe(0)
})
