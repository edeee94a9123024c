/*
 * Walks through a sample wizard by its buttons and checks the route after each move. Steps hold
 * the user back while something is missing or the platform refuses, and what was entered survives
 * the way back. Navigation ends later than the click, so `at` polls the route, and `next` finds
 * the button under whichever label the step gives it.
 */
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'

it('goes on when a step is complete and the platform agrees, and keeps what was entered', async () => {
  const { screen, user, router } = await open(RouterView, { at: '/design-system/steps/foot' })
  const next = () => screen.getByRole('button', { name: /Weiter|Check|Ask again|Reserve/ })
  const at = (name: string) => vi.waitFor(() => expect(router.currentRoute.value.name).toBe(name))
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await screen.findByRole('alert')
  await at('sample-name')

  await user.type(screen.getByLabelText('Name'), 'Anna{Enter}')
  await at('sample-wait')
  await user.click(next())
  await vi.waitFor(() => expect(next().ariaDisabled).toBe('true'))
  // Pressed while the first question is still open; the refusal must show all the same, and only
  // the press after it leads on.
  await user.click(next())
  await screen.findByText('The platform has refused.')
  await user.click(next())
  await at('sample-reason')

  // No reason has been entered, so the last step must not finish.
  await user.click(next())
  expect(screen.queryByText('Done')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Zurück' }))
  await at('sample-wait')
  await user.click(screen.getByRole('button', { name: 'Zurück' }))
  await at('sample-name')
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Anna')

  // Opens the last step by its route, without passing the ones before again.
  await router.push({ name: 'sample-reason', params: { look: 'foot' } })
  await user.type(await screen.findByLabelText('Reason'), 'Chor')
  await user.click(next())
  await screen.findByText('Done')
})
