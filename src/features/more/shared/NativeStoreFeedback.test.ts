/*
 * Checks the card that asks for a review, from the choice of schools to its end. One path goes
 * through a complaint that is refused at first, the other through the review dialog of the iOS
 * app. Both read localStorage, where the card keeps per user that it is done, and both need
 * `openAsked`, because Ben's school has to be one that is asked.
 */
import { expect, it, vi } from 'vitest'
import { me_id } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { isAsked } from '../rating/storeFeedback'
import NativeStoreFeedback from './NativeStoreFeedback.vue'

/**
 * Written out instead of taken from `keyFor`: a changed key would show the card again to users who
 * have hidden it.
 */
const hidden = 'hideAppStoreFeedbackCard-2.0-8'
/** As if Ben went to one of the schools that are asked. */
async function openAsked() {
  // The school changes after the page is open, so the card has to follow the stored user.
  const page = await open(NativeStoreFeedback, { as: 'ben' })
  users.update(8, { school_id: 70800 })
  return page
}

it('asks some schools only', () => {
  // The range includes 70800 and ends before 80600. 22231 is outside it and can pass only as
  // `settings.internalSchoolId`.
  expect([70799, 70800, 80599, 80600, 50261, 22231, 3, null].filter(isAsked)).toEqual([70800, 80599, 50261, 22231])
})

it('keeps a complaint until the platform has it, and asks that user no more', async () => {
  const { screen, user, platform, sent } = await openAsked()
  const path = '/services/support/feedback'
  // Refuses the first sending only, so the same text gets through at the second try.
  platform.rules.push({ path, status: 500, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'Nicht hilfreich' }))
  await user.click(screen.getByRole('button', { name: 'konstruktives Feedback.' }))
  const field = await screen.findByLabelText('Feedback')
  const send = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Feedback senden' })
  // Nine characters are too few; the "m" makes ten and frees the button.
  await user.type(field, 'Zu langsa')
  await expect.poll(() => send().disabled).toBe(true)
  await user.type(field, 'm')
  await expect.poll(() => send().disabled).toBe(false)

  await user.click(send())
  await screen.findByText(/nicht angekommen/)
  // The refused text stays in the field, and the card isn't marked as hidden before a sending
  // succeeds.
  expect([field, localStorage.getItem(hidden)]).toEqual([expect.objectContaining({ value: 'Zu langsam' }), null])

  // as if he looked something up
  users.update(8, { school_id: 3 })
  // School 3 isn't asked, so card and dialog go. The text has to outlive them.
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  users.update(8, { school_id: 70800 })
  // No second "Nicht hilfreich" is needed, as the answer is kept in localStorage.
  await user.click(await screen.findByRole('button', { name: 'konstruktives Feedback.' }))
  expect((await screen.findByLabelText<HTMLTextAreaElement>('Feedback')).value).toBe('Zu langsam')
  await user.click(await screen.findByRole('button', { name: 'Feedback senden' }))
  await screen.findByText('Vielen Dank!')
  const feedback = { content: 'Zu langsam', email: '', label: 'app-review', type: 'feedback' }
  expect(sent('POST', `${path}?no-email=true`)).toEqual([feedback, feedback])
  expect(screen.queryByRole('button', { name: 'Hinweis ausblenden' })).toBeNull()
  expect(localStorage.getItem(hidden)).toBe('true')

  // Keys end with the user's id, so what Ben has hidden and answered doesn't count for user 9.
  users.update(9, { school_id: 70800 })
  me_id.value = 9
  await screen.findByRole('button', { name: 'Nicht hilfreich' })
})

it('leaves the review to the phone app where that can ask for it', async () => {
  const postMessage = vi.fn()
  // `praise` turns to the app only if `isIOS()` holds and this handler exists; otherwise it opens
  // the rating dialog.
  Object.assign(window, {
    webkit: { messageHandlers: { triggerAppStoreReview: { postMessage } } },
    iosAppVersion: '3.0.0',
  })
  const { screen, user } = await openAsked()
  // Must come before the click, which starts the timer that hides the card. The faked clock also
  // runs on with real time, so waiting for elements doesn't hang.
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
  await user.click(await screen.findByRole('button', { name: 'Hilfreich' }))
  expect(postMessage).toHaveBeenCalledWith([expect.any(Number), 0, 250, 1])
  expect(screen.queryByRole('dialog')).toBeNull()
  vi.advanceTimersByTime(10_000)
  expect(localStorage.getItem(hidden)).toBe('true')
  vi.useRealTimers()
  Object.assign(window, { webkit: undefined, iosAppVersion: undefined })
})
