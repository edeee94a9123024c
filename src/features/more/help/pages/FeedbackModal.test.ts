/*
 * Checks the support form against a simulated platform: what it sends, what stays in the field
 * after a failure, and when it lets its writer go. Entries in platform.rules decide how a request
 * is answered, and sent lists the bodies of those that were made. The last two tests need no page
 * and call feedbackOf directly.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { feedbackOf } from '../feedback'
import FeedbackModal from './FeedbackModal.vue'

const path = '/services/support/feedback'
const typed = { email: 'anna@goethe.example', content: 'Zu langsam' }

it('sends what somebody wrote with where he came from, and keeps it until the platform has it', async () => {
  const article = 'https://hilfe.kivo.example/a?b=c&d'
  // The article has a query of its own. Unencoded, its "&d" would end the value of code and become
  // a parameter of the help page.
  const at = `/help/send?category=Chats&code=${encodeURIComponent(article)}`
  const { screen, user, platform, sent, router } = await open(FeedbackModal, { as: 'anna', at })
  const text = screen.getByLabelText<HTMLTextAreaElement>('Ihr Feedback')
  const send = screen.getByRole<HTMLButtonElement>('button', { name: 'Absenden' })

  // These nine characters are refused before any request is made; the "m" typed later makes ten,
  // which go through.
  await user.type(text, 'Zu langsa')
  await user.click(send)
  await screen.findByRole('alert')
  expect(sent('POST', path)).toEqual([])

  // Fails one request only, so the next press succeeds with the same text.
  platform.rules.push({ path, status: 500, times: 1 })
  await user.type(text, 'm')
  await user.click(send)
  await screen.findByText(/nicht angekommen/)
  expect(send.disabled).toBe(false)
  expect([text.value, router.currentRoute.value.name]).toEqual(['Zu langsam', 'help-send-feedback'])

  await user.click(send)
  await expect.poll(() => router.currentRoute.value.name).not.toBe('help-send-feedback')
  // Index 1, because the failed attempt was recorded as well. No conference_uuid is expected: it
  // is undefined here.
  expect(sent('POST', path)[1]).toEqual({
    type: 'feedback',
    content: 'Zu langsam',
    email: platform.person(7)!.email,
    label: 'Feedback: Chats',
    faq_link: article,
    category: 'Chats',
    app_type: 'web',
    version: expect.any(String) as string,
    version_app: null,
  })
})

it('keeps a message while its writer looks something up, and asks before he leaves it behind', async () => {
  const { screen, user, router } = await open(RouterView, { as: 'anna', at: '/help/send' })
  await user.type(await screen.findByLabelText('Ihr Feedback'), 'Zu langsam')
  await router.push('/help/start')
  await router.push('/help/send')
  expect((await screen.findByLabelText<HTMLTextAreaElement>('Ihr Feedback')).value).toBe('Zu langsam')
  // Not awaited: the navigation stays open until the question is answered, so waiting here would
  // block the click that answers it.
  void router.push('/more')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect(router.currentRoute.value.name).toBe('help-send-feedback')
})

it('holds a writer back while his message is on its way, for it may fail', async () => {
  const { screen, user, router, platform, sent } = await open(RouterView, { as: 'anna', at: '/help/send' })
  // Replaced at once by the promise below, whose constructor runs its callback synchronously.
  // Calling answer later releases the 503.
  let answer = () => {}
  platform.rules.push({ path, status: 503, times: 1, until: new Promise((resolve) => (answer = resolve)) })
  await user.type(await screen.findByLabelText('Ihr Feedback'), 'Zu langsam')
  await user.click(screen.getByRole('button', { name: 'Absenden' }))
  await expect.poll(() => sent('POST', path).length).toBe(1)
  // Can be awaited, since push also resolves when a navigation is refused. The form is still there
  // afterwards.
  await router.push('/more')
  answer()
  await screen.findByText(/nicht angekommen/)
  expect(screen.getByLabelText<HTMLTextAreaElement>('Ihr Feedback').value).toBe('Zu langsam')
  await user.click(screen.getByRole('button', { name: 'Absenden' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('settings-overview-01')
})

// First case: "Feedback: " has 10 characters, "Benachrichtigungen" 18 and " und" 4, which makes
// 32, so the rest is cut. In the last one the conference wins over the category.
it.each([
  ['feedback', { category: 'Benachrichtigungen und Ruhezeiten' }, 'Feedback: Benachrichtigungen und'],
  ['report', { category: 'Push Notifications' }, 'Report: Push Notifications'],
  ['feedback', {}, 'Feedback: '],
  ['feedback', { category: 'Chats', conferenceUuid: 'c-1' }, 'Videokonferenz-feedback'],
] as const)('names a %s from %o', (type, query, label) => expect(feedbackOf(type, typed, query).label).toBe(label))

it('frames a prepared report', () => {
  const { content } = feedbackOf('report', typed, { report: 'App: 4.0' })
  const rule = '-'.repeat(42)
  expect(content).toBe(`\n        ${rule}\n        App: 4.0\n        ${rule}\n        Zu langsam\n      `)
})
