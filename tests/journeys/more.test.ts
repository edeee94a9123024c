/*
 * Changes a school's links as a teacher and checks what a student then sees on a page of his own.
 * The first test sorts the links by mouse and keyboard, adds one and deletes another; the second
 * adds a partner's offer. `links` reads the titles in the order of the page, so one comparison
 * covers both which links exist and how they are sorted. The student's page shares nothing with
 * hers but the platform, so his list proves that the changes were stored.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { expectNoBarriers, signIn } from '../support/journey.ts'

const links = (page: Page) => page.locator('.school-links strong').allInnerTexts()

it('lets a teacher sort the links of her school by mouse and by keyboard, which a student sees', async () => {
  const [ada, ben] = await signIn('ada', 'ben')
  await ada.getByRole('link', { name: 'Mehr' }).click()
  await ada.getByRole('link', { name: /Speiseplan/ }).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Bearbeiten' }).click()
  const card = (name: string) => ada.getByRole('listitem').filter({ hasText: name })
  await card('Speiseplan').waitFor()
  await expectNoBarriers(ada)

  const handle = card('Materialien').locator('.row-places__handle')
  await handle.scrollIntoViewIfNeeded()
  // `mouse.down` takes no target and presses wherever the pointer is, so the pointer has to be on
  // the handle first.
  await handle.hover()
  await ada.mouse.down()
  // the cards make room one after the other
  const top = (await card('Speiseplan').boundingBox())!
  let wiggle = 0
  const drag = async () => {
    // Goes back and forth between 10 and 11 pixels below the card's top, so that every poll sends
    // new pointer moves while the cards are still making room.
    await ada.mouse.move(top.x + 40, top.y + 10 + (wiggle++ % 2), { steps: 5 })
    return links(ada)
  }
  // The button is released only after the order is right, so the drop cannot come too early.
  await expect.poll(drag).toEqual(['Materialien', 'Speiseplan', 'Schulbücherei'])
  await ada.mouse.up()

  await ada.getByRole('button', { name: '„Schulbücherei“ nach oben schieben' }).focus()
  // Two presses take the card from third place to second and then to first. The focus must travel
  // with it, or the second press would miss.
  await ada.keyboard.press('Enter')
  await ada.keyboard.press('Enter')
  await expect.poll(() => links(ada)).toEqual(['Schulbücherei', 'Materialien', 'Speiseplan'])

  await ada.getByRole('button', { name: 'Neuen Link hinzufügen' }).click()
  await expectNoBarriers(ada)
  await ada.getByLabel('Name').fill('Schülerzeitung')
  await ada.getByLabel('Beschreibung').fill('Die neue Ausgabe')
  await ada.getByLabel('Link', { exact: true }).fill('https://zeitung.goethe.example')
  await ada.getByRole('button', { name: 'Link erstellen' }).click()
  await card('Schülerzeitung').waitFor()

  // by keyboard, which goes on with the next link
  await ada.getByRole('button', { name: 'Link löschen: Materialien' }).focus()
  await ada.keyboard.press('Enter')
  await ada.getByRole('button', { name: 'Ja, löschen' }).press('Enter')
  const focused = () => ada.evaluate(() => document.activeElement?.textContent)
  // „Speiseplan“ came right after the deleted „Materialien“, so the focus belongs there.
  await expect.poll(focused).toContain('Speiseplan')

  await ben.getByRole('link', { name: 'Mehr' }).click()
  await expect.poll(() => links(ben)).toEqual(['Schulbücherei', 'Speiseplan', 'Schülerzeitung'])
})

it("adds a partner's offer, which then stands among the links of everybody", async () => {
  const [ada, ben] = await signIn('ada', 'ben')
  await ada.goto('/more')
  // A bare plus would be read as a repetition of the letter before it, so it is escaped.
  await ada.getByRole('link', { name: /^Kivo\+/ }).click()
  await ada.getByRole('link', { name: /Lernkiste/ }).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('link', { name: /Lernkiste/ }).click()
  await ada.getByRole('button', { name: 'Unter „Mehr“ hinzufügen' }).click()
  await ada.getByText(/Ada Brandt hat dieses Angebot/).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Zurück' }).click()
  await ada.getByText('Hinzugefügt').waitFor()
  // The first way back led from the offer to the list of offers, and this one leads to the
  // school's links.
  await ada.getByRole('button', { name: 'Zurück' }).click()
  await ada.getByRole('link', { name: /Lernkiste/ }).waitFor()

  await ben.goto('/more')
  await ben.getByRole('link', { name: /Lernkiste/ }).waitFor()
  await ben.goto('/about-beta')
  await ben.getByRole('button', { name: 'Okay, zurück' }).waitFor()
  await expectNoBarriers(ben)
  await ada.goto('/more/administration')
  await ada.getByRole('link', { name: 'Das ist okay für mich' }).waitFor()
  await expectNoBarriers(ada)
})
