/*
 * Walks through the marketing pages against a simulated platform and checks what they send. A
 * visit as a parent is counted, a later one as a student is not, and a parent's application
 * arrives with the address and the school name.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { leadsOf } from '../../../../sandbox/records/lead'

const page = { template: '<RouterView />' }

it('counts an interest once for each device, and takes the wish of a parent', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { screen, user, router, platform, sent } = await open(page, { at: '/select-school' })
  const lead = leadsOf(platform).leads[0]!
  await router.push(`/school/info/user-type/${lead.uuid}?name=Schiller`)
  await user.click(await screen.findByRole('button', { name: 'Elternteil' }))
  await screen.findByText(/24/)
  await router.push('/select-school')
  await router.push(`/school/page/info/student/${lead.uuid}`)
  await screen.findByText(/24/)
  // countInterest remembers the school by its uuid alone, so the student page sends nothing more,
  // although its type differs.
  expect(sent('POST', `/leads/${lead.uuid}/visited`)).toEqual([{ type: 'PARENT' }])

  await router.push('/select-school')
  await router.push(`/school/page/info/parent/${lead.uuid}?name=Schiller`)
  await user.type((await screen.findAllByPlaceholderText('E-Mail-Adresse'))[0]!, 'a@b.de{Enter}')
  await expect.poll(() => router.currentRoute.value.name).toBe('marketing-register-confirmed')
  expect(sent('POST', '/applications/apply')[0]).toMatchObject({
    email: 'a@b.de',
    type: 'PARENT',
    api_name: 'Schiller',
  })
})
