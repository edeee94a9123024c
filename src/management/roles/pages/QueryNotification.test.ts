/*
 * Covers the form that sends a push to the people a query finds, and the way back through the
 * administration's search. The form has two buttons, one for a trial and one for sending, and the
 * confirming switch decides which of them can be used.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'
import QueryNotification from './QueryNotification.vue'

it('only counts until the switch confirms the push, and sends nothing half-written', async () => {
  const { screen, user, sent } = await open(QueryNotification, { as: 'olga' })
  const test = await screen.findByRole<HTMLButtonElement>('button', { name: 'Test query' })
  const send = screen.getByRole<HTMLButtonElement>('button', { name: 'Senden' })
  await user.type(screen.getByRole('textbox', { name: 'Titel' }), 'Wartung')
  await user.type(screen.getByRole('textbox', { name: 'Query' }), 'type:TEACHER')
  // The body is still empty, so this click brings an alert and no request.
  await user.click(test)
  await screen.findByRole('alert')
  await user.type(screen.getByRole('textbox', { name: 'Body' }), 'Am Samstag')
  // All fields are filled by now; sending stays locked because the switch is off.
  expect(send.disabled).toBe(true)
  await user.click(test)
  await expect.poll(() => sent('POST', '/users/send-push')).toHaveLength(1)
  await user.click(screen.getByRole('switch', { name: 'Push wirklich senden' }))
  expect(test.disabled).toBe(true)
  await user.click(send)
  const body = { title: 'Wartung', query: 'type:TEACHER', body: 'Am Samstag' }
  // The complete list shows that the incomplete attempt never left, and that trial and push differ
  // in `is_confirmed` alone.
  await expect
    .poll(() => sent('POST', '/users/send-push'))
    .toEqual([
      { ...body, is_confirmed: false },
      { ...body, is_confirmed: true },
    ])
})

it('leads from a group to its members, from somebody to his profile, and back to where one was', async () => {
  const at = `/management/${uuid('school', 3)}/channels`
  const { screen, user, router } = await open({ template: '<RouterView />' }, { as: 'ada', at })
  const path = () => router.currentRoute.value.path
  await user.click(await screen.findByRole('button', { name: 'Goethe-Schule' }))
  await expect.poll(path).toMatch(/^\/channels\/\d+\/edit\/members$/)

  router.back()
  await user.click(await screen.findByRole('button', { name: 'Nutzer' }))
  await user.type(await screen.findByRole('searchbox'), 'Keller')
  await user.click(await screen.findByRole('button', { name: /Ben Keller/ }))
  await expect.poll(path).toBe('/settings/8')
  router.back()
  // Going back builds the page again, so the box is looked up anew. Both the search text and the
  // chosen tab must have survived.
  const box = await screen.findByRole<HTMLInputElement>('searchbox')
  expect(box.value).toBe('Keller')
  expect(screen.getByRole('button', { name: 'Nutzer' }).ariaPressed).toBe('true')
})
