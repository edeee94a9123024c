/*
 * Opens real addresses of the administration and checks what the frame around the pages shows: the
 * school's name, the links of the side bar and the way back to the app. Most checks wait, since
 * navigation and answers take their time.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { uuid } from '../../../sandbox/records/uuid'

const page = { template: '<RouterView />' }
const at = (id: number, path: string) => `/management/${uuid('school', id)}/${path}`

it('leaves nothing of a school when staff go to another one, whichever answer comes last', async () => {
  const { screen, user, platform, router } = await open(page, { as: 'olga', at: at(3, 'users/users?roles=5') })
  await screen.findByText('Goethe-Schule')
  // The answer about the first school is kept back until late() is called, after the second school
  // already shows.
  const late = platform.hold(`/schools/${uuid('school', 3)}`)
  await router.push(at(3, 'roles/5'))
  await router.push('/more')
  await router.push(at(3, 'periods/schoolyears/1?page=2'))
  await user.click(await screen.findByRole('button', { name: /Olga/ }))
  await user.click(await screen.findByRole('menuitem', { name: 'Schule wechseln' }))
  await user.type(await screen.findByRole('searchbox'), 'humboldt{Enter}')
  await user.click(await screen.findByRole('button', { name: /Humboldt/ }))
  // The id of the year and the page number belong to the old school, so
  // "periods/schoolyears/1?page=2" becomes "periods/schoolyears" for the new one.
  await expect.poll(() => router.currentRoute.value.fullPath).toBe(at(5, 'periods/schoolyears'))
  const bar = within(screen.getByRole('banner'))
  await bar.findByText(/Humboldt/)
  late()
  // Waiting for the absence of a name would succeed at once, so the late answer first gets 100 ms
  // in which it could do harm.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(bar.queryByText('Goethe-Schule')).toBe(null)
})

it('leads staff to the exports of the school that they administer, also while they activate another one', async () => {
  const { screen, router } = await open(page, { as: 'olga', at: at(3, 'school-stats') })
  const exports = () => screen.findByRole<HTMLAnchorElement>('link', { name: 'Exporte' })
  // Kept as a string, because the link itself may change with the route.
  const address = (await exports()).href
  await router.push(at(3, `activation/${uuid('school', 5)}/data/properties`))
  // Only once the activated school shows does the comparison mean anything; before, the link could
  // simply be the old one.
  await screen.findByText('(Humboldt-Berufskolleg)')
  expect((await exports()).href).toBe(address)
})

it('marks in the side bar where one is', async () => {
  const { screen, router } = await open(page, { as: 'ada', at: at(3, 'school-stats') })
  await expect.poll(() => screen.getByRole('link', { name: 'Start' }).ariaCurrent).toBe('page')
  await router.push(at(3, 'roles/5'))
  await expect.poll(() => screen.getByRole('link', { name: 'Rollen' }).ariaCurrent).toBe('page')
  // The start page must lose its mark, or two links would claim to be the current page.
  expect(screen.getByRole('link', { name: 'Start' }).ariaCurrent).not.toBe('page')
})

// Both menus contain "feed", at different places, and neither leads there: the first goes to
// "more", the second to the settings.
it.each([
  [['feed', 'more'], 'more'],
  [['settings', 'feed'], 'settings-overview-01'],
])('leads back from the administration of a school with the tabs %j to %s', async (footer_menu, name) => {
  const { screen, user, router } = await open(page, { as: 'ada', at: at(3, 'school-stats') })
  // The menu changes after the page has opened, so the link has to follow the stored school.
  schools.insertOrUpdate({ id: mySchool.value!.id, meta: { footer_menu } })
  await user.click(await screen.findByRole('link', { name: 'Zurück zur App' }))
  await expect.poll(() => router.currentRoute.value.name).toBe(name)
})
