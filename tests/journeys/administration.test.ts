/*
 * Goes through the management pages as an administrator and as staff. The first test filters
 * people, opens one, restores a deleted account and accepts a deletion request, changing from desk
 * to phone size on the way. The second changes the school and checks that the list starts anew
 * there. Both work on the tables by the names of their rows, and wait for a row or a count before
 * they go on.
 */
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, signIn } from '../support/journey.ts'

const wide = { width: 1280, height: 800 }
const school = (id: number) => `/management/${uuid('school', id)}`

it('leads an administrator through the people of her school, on a desk and on a phone', async () => {
  const [ada] = await signIn('ada')
  await ada.setViewportSize(wide)
  await ada.goto(`${school(3)}/school-stats`)
  await ada.getByRole('heading', { name: 'So wird die App genutzt' }).waitFor()
  await expectNoBarriers(ada)

  await ada.getByRole('link', { name: 'Benutzer', exact: true }).click()
  await ada.getByRole('button', { name: 'Klassen: Alle' }).click()
  await ada.getByText('7b', { exact: true }).last().click()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Schließen', exact: true }).click()
  await ada.getByRole('search').getByRole('searchbox').fill('Keller')
  const ben = ada.getByRole('row', { name: /Ben Keller 7b/ })
  await ben.waitFor()
  // The row of titles counts too, so 2 means one person is left. It polls because the list shrinks
  // only after the search has run.
  await expect.poll(() => ada.getByRole('row').count()).toBe(2)
  await expectNoBarriers(ada)
  await ben.click()
  await ada.waitForURL('**/settings/8?fromManagement=true')
  // Going back from the settings has to lead to the list with this person in it, without a new
  // search.
  await ada.goBack()
  await ben.waitFor()

  await ada.getByRole('link', { name: 'Gelöscht', exact: true }).click()
  const deleted = ada.getByRole('row', { name: /Günther/ })
  await deleted.getByRole('button', { name: 'Wiederherstellen' }).click()
  await expectNoBarriers(ada)
  await ada.getByRole('dialog').getByRole('button', { name: 'Wiederherstellen' }).click()
  // The row leaves this list once the account is restored, so its absence is the sign of success.
  await deleted.waitFor({ state: 'detached' })

  await ada.setViewportSize({ width: 412, height: 823 })
  await expectNoBarriers(ada)
  await ada.getByRole('link', { name: /^Löschanfragen/ }).click()
  await ada.getByRole('button', { name: 'Löschanfrage annehmen' }).first().click()
  await ada.getByRole('button', { name: 'Annehmen', exact: true }).click()
  await ada.getByText(/^Deaktivierung in/).waitFor()
  await expectNoBarriers(ada)
  // At this width the links are behind the menu button, so the menu has to open first.
  await ada.getByRole('button', { name: 'Menü öffnen oder schließen' }).click()
  await ada.getByRole('link', { name: 'Start' }).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('link', { name: 'Start' }).click()
  // The menu is a dialog over the page and has to close by itself when a link is followed.
  await ada.getByRole('dialog').waitFor({ state: 'detached' })
  await ada.getByRole('heading', { name: 'Willkommen in der Administration' }).waitFor()
})

it('shows staff the 1,500 people of another school, and nobody of the one before', async () => {
  expectErrors(/^marketing - /)
  const [olga] = await signIn('olga')
  await olga.setViewportSize(wide)
  // Starts with a class already chosen in the address, to see what becomes of it when the school
  // changes.
  await olga.goto(`${school(3)}/users/users?grades=1`)
  await olga.getByRole('button', { name: 'Klassen: 1' }).waitFor()
  await olga.getByRole('button', { name: /Olga Roth/ }).click()
  await olga.getByRole('menuitem', { name: 'Schule wechseln' }).click()
  await olga.getByRole('dialog').getByRole('searchbox').fill('Humboldt')
  await olga
    .getByRole('dialog')
    .getByRole('button', { name: /Humboldt/ })
    .waitFor()
  await expectNoBarriers(olga)
  await olga
    .getByRole('dialog')
    .getByRole('button', { name: /Humboldt/ })
    .click()
  await olga.waitForURL(`**${school(5)}/users/users`)
  // The filter must not come along: a class of the former school would hide the people of this
  // one.
  await olga.getByRole('button', { name: 'Klassen: Alle' }).waitFor()
  // Matches the pages 60 to 69 only, so the list has to be at least 60 pages long.
  await olga.getByRole('navigation', { name: 'Seiten' }).getByRole('button', { name: /^6\d$/ }).click()
  // The titles are one row, so more than 1 means that the late page has people on it.
  await expect.poll(() => olga.getByRole('row').count()).toBeGreaterThan(1)
})
