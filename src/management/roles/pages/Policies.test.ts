/*
 * Tests the page on which rights are given per actor, from the dialog to the request. One test
 * lets saving fail and then succeed, the other holds the loading back while the user moves on.
 * Both read the address from the router, because the page itself redirects to an actor.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'

const page = { template: '<RouterView />' }
const policies = `/management/${uuid('school', 3)}/policies`
const address = `/management/schools/${uuid('school', 3)}/policies`

it('sends the whole policy, and keeps what was chosen when the platform refuses', async () => {
  const { screen, user, platform, sent, router } = await open(page, { as: 'ada', at: policies })
  // The address named no actor; the page adds the first one once the rights are loaded.
  await expect.poll(() => router.currentRoute.value.path).toBe(`${policies}/hasGradeTeacher`)
  await user.click(await screen.findByRole('button', { name: 'Als Schüler/in …' }))
  await user.click(await screen.findByRole('button', { name: 'Meine Abwesenheiten ändern' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(dialog.getByRole('switch', { name: 'exportieren' }))
  platform.rules.push({ method: 'POST', path: address, status: 500 })
  await user.click(dialog.getByRole('button', { name: 'Speichern' }))
  await expect.poll(() => sent('POST', address)).toHaveLength(1)
  // The button is marked as disabled while the request runs. Only after that does the switch show
  // whether the choice outlived the refusal.
  await vi.waitFor(() =>
    expect(dialog.getByRole('button', { name: 'Speichern' }).getAttribute('aria-disabled')).toBeNull(),
  )
  expect(dialog.getByRole<HTMLInputElement>('switch', { name: 'exportieren' }).checked).toBe(true)

  platform.rules = []
  await user.click(dialog.getByRole('button', { name: 'Speichern' }))
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The first body belongs to the refused attempt and is skipped.
  const [, body] = sent('POST', address) as { policies: { configuration_name: string; enabled: boolean }[] }[]
  expect(body!.policies.flatMap((policy) => (policy.enabled ? [policy.configuration_name] : []))).toEqual([
    'view_policy',
    'export_policy',
  ])
  // More entries than the two enabled ones prove that disabled rights are sent along, not just
  // what changed.
  expect(body!.policies.length).toBeGreaterThan(2)
  expect(screen.getByText('exportieren')).toBeTruthy()
})

it('stays where somebody went while the rights were on their way', async () => {
  const { platform, router, screen } = await open(page, { as: 'ada', at: '/nowhere' })
  const late = platform.hold(address)
  await router.push(policies)
  await router.push(`/management/${uuid('school', 3)}/roles`)
  late()
  await screen.findByText(/Wählen Sie eine Rolle aus/)
  // That no late redirect happens cannot be waited for, so the test gives it 100 ms to occur
  // before it looks at the address.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(router.currentRoute.value.path).toBe(`/management/${uuid('school', 3)}/roles`)
})
