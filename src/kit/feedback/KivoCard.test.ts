/*
 * Follows a card from the press on its closing button to its `close` event. The event is due after
 * four seconds, can be called off until then, and comes at once when the card leaves the page.
 * `openCard` shows the card while `here` is true and collects the keys of its analytics events.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { analytics } from '@/native/analytics/analytics'
import { open } from '@tests/open'
import KivoCard from './KivoCard.vue'

afterEach(() => void vi.useRealTimers())

async function openCard() {
  const close = vi.fn()
  const here = ref(true)
  const addEvent = vi.spyOn(analytics, 'addEvent').mockReturnValue()
  // The spy sits on a shared object, so calls from an earlier test could still be counted.
  addEvent.mockClear()
  const page = await open(
    defineComponent(
      () => () =>
        here.value &&
        h(KivoCard, { title: 'Filme', buttonText: 'Ansehen', trackingTitle: 'video-tips', onClose: close }),
    ),
  )
  // From here on time passes just when a test advances it.
  vi.useFakeTimers()
  const press = async (name: string) => {
    page.screen.getByText(name).click()
    // Advancing by nothing still lets waiting promises run, so that Vue has drawn the result of
    // the click.
    await vi.advanceTimersByTimeAsync(0)
  }
  const events = () => addEvent.mock.calls.map(([key]) => key)
  return { ...page, close, here, press, events }
}

it('says goodbye, then tells that it has gone', async () => {
  const { press, close, events, screen } = await openCard()
  await press('Ansehen')
  await press('Schließen')
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Rückgängig' }))
  // One millisecond short of the four seconds, to pin the limit from both sides.
  await vi.advanceTimersByTimeAsync(3999)
  expect(close).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(close).toHaveBeenCalledOnce()
  expect(events()).toEqual(['view-video-tips-hint', 'close-video-tips-hint'])
  expect(screen.queryByText('Filme')).toBeNull()
})

it.each([2000, 3500])('stays when that is undone after %i ms', async (wait) => {
  const { press, close, screen } = await openCard()
  await press('Schließen')
  await vi.advanceTimersByTimeAsync(wait)
  await press('Rückgängig')
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Schließen' }))
  // Goes far beyond the four seconds, so a timer that survived the undoing would show.
  await vi.advanceTimersByTimeAsync(9000)
  expect(close).not.toHaveBeenCalled()
  expect(screen.queryByText('Filme')).not.toBeNull()
})

it('tells it at once, and only once, when the user leaves the screen', async () => {
  const { press, close, here } = await openCard()
  await press('Schließen')
  here.value = false
  await vi.advanceTimersByTimeAsync(0)
  expect(close).toHaveBeenCalledOnce()
  // The timer must have ended with the card, or `close` would come a second time.
  await vi.advanceTimersByTimeAsync(9000)
  expect(close).toHaveBeenCalledOnce()
})
