/*
 * Follows news from the author's form to her readers and back to her as confirmations and answers.
 * Author and readers have pages of their own, so whatever passes between them goes through the
 * platform; a focus event makes a reader's open page look for new items. The form is a row of
 * steps joined by „Weiter“, which the tests have to take in order. The last test stays in the form
 * and checks that a draft survives hasty presses and the back button.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

/**
 * A click on a locator with several matches is an error, so the first article with the text is
 * taken.
 */
const article = (page: Page, title: string) => page.getByRole('article').filter({ hasText: title }).first()

it('brings news with a file from its author to the readers', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await article(ben, 'Schulfest: Wer hilft mit?').waitFor()
  await expectNoBarriers(ben)

  await anna.goto('/news/create')
  await anna.getByRole('button', { name: 'Klassen' }).click()
  // `force` skips the wait until the box itself can take a click, as when something is drawn over
  // it; that it ends up ticked is still verified.
  await anna.getByRole('checkbox', { name: 'Klasse 7b' }).check({ force: true })
  await expectNoBarriers(anna)
  // Without `exact`, any longer name that contains the word would match too, such as „Weiter
  // bearbeiten“.
  await anna.getByRole('button', { name: 'Weiter', exact: true }).click()
  await anna.getByRole('button', { name: 'Überschrift hinzufügen' }).click()
  await anna.getByLabel('Titel', { exact: true }).fill('Wandertag')
  await anna.getByLabel('Text', { exact: true }).fill('Bitte **feste Schuhe** mitbringen.')
  await anna.locator('#upload-input').setInputFiles({
    name: 'Packliste.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('Schuhe'),
  })
  // Goes on only when the file is listed in the form, so that the next step does not overtake it.
  await anna.getByText('Packliste.txt', { exact: true }).waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter', exact: true }).click()
  await anna.getByText('Lesebestätigung').click()
  await anna.getByText('Ihre Nachricht wird an Klasse 7b geschickt.').waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Veröffentlichen' }).click()
  await article(anna, 'Wandertag').getByText('0%').waitFor()

  // as when he comes back to the window
  await ben.evaluate(() => window.dispatchEvent(new Event('focus')))
  const news = article(ben, 'Wandertag')
  await news.getByText('feste Schuhe').waitFor()
  await news.getByRole('button', { name: /Packliste/ }).waitFor()
  await news.getByRole('button', { name: 'Lesebestätigung senden' }).waitFor()
})

it('shows the author who has confirmed that he read it', async () => {
  const [anna, cora] = await signIn('anna', 'cora')
  // `map` returns an array of any length, so the cast restores the type of a pair.
  const [mine, hers] = [anna, cora].map((page) => article(page, 'Elternabend der 7b')) as [Locator, Locator]
  // Has to be seen before cora confirms. Otherwise the later wait for „0%“ to disappear could
  // succeed on a page that had not shown it yet.
  await mine.getByText('0%').waitFor()
  await hers.getByRole('button', { name: 'Lesebestätigung senden' }).click()
  await hers.getByText('Lesebestätigung gesendet').waitFor()
  // a letter opens beside the news, without being saved first
  await Promise.all([cora.waitForEvent('popup'), hers.getByRole('button', { name: /Elternbrief/ }).click()])

  // Nothing reloads anna's page or gives it the focus, so the figure has to change there by
  // itself.
  await mine.getByText('0%').waitFor({ state: 'detached' })
  await mine.getByRole('button', { name: 'Liste anzeigen' }).click()
  await anna.getByRole('tab', { name: 'Bestätigt' }).click()
  await anna.getByRole('dialog').getByText('Cora Keller').waitFor()
  await expectNoBarriers(anna)
})

it('lets an author plan and change her news, ask her class in them and remind who has not read them', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  // The form and the survey opened over it may both have such a button, and `last` takes the one
  // further down in the document.
  const next = () => anna.getByRole('button', { name: 'Weiter', exact: true }).last().click()
  await anna.goto('/news/create')
  await anna.getByRole('button', { name: 'Klassen' }).click()
  await anna.getByRole('checkbox', { name: 'Klasse 7b' }).check({ force: true })
  await next()
  await anna.getByLabel('Text', { exact: true }).fill('Wir fahren weg!')
  await anna.getByRole('button', { name: 'Umfrage hinzufügen' }).click()
  await anna.getByRole('textbox', { name: 'Frage 1' }).fill('Wohin?')
  await anna.getByPlaceholder('Antwort hinzufügen').first().fill('Ans Meer')
  await anna.getByPlaceholder('Antwort hinzufügen').nth(1).fill('In die Berge')
  await next()
  // Saves the survey alone and leads back to the news, so another „Weiter“ is needed to reach the
  // options.
  await anna.getByRole('button', { name: 'Umfrage speichern' }).click()
  await next()
  for (const name of ['Lesebestätigung', 'Später veröffentlichen', 'Übersetzungen erlauben'])
    await anna.getByText(name).click()
  await anna.getByRole('button', { name: 'Veröffentlichen' }).click()

  // it waits for tomorrow, until she thinks better of it
  await anna.getByRole('button', { name: 'Geplante News' }).click()
  // Hides the helper of the same name above and leaves out `first`. Two articles with this text
  // would therefore fail the test, as when a change left a second copy behind.
  const article = (page: typeof anna) => page.getByRole('article').filter({ hasText: 'Wir fahren weg!' })
  await article(anna).getByRole('button', { name: 'Aktionen zu dieser News anzeigen' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('menuitem', { name: 'Bearbeiten' }).click()
  await next()
  // The option was switched on when the news was written, so the same click now switches it off
  // and saving brings the news to the readers.
  await anna.getByText('Später veröffentlichen').click()
  await anna.getByRole('button', { name: 'Speichern' }).click()
  await article(anna).waitFor()

  // The news was published after ben's page had loaded, so the page is made to look again.
  await ben.evaluate(() => window.dispatchEvent(new Event('focus')))
  await article(ben).getByText('In die Berge').click()
  await article(ben).getByRole('button', { name: 'Antwort senden' }).click()
  await article(ben).getByText('Sie haben schon teilgenommen').waitFor()
  await article(ben).getByRole('button', { name: 'Übersetzung anzeigen' }).click()
  await ben.getByRole('dialog').getByRole('combobox').selectOption('TR')
  // The expected text carries the chosen language in front, which shows that the selection reached
  // the translation.
  await ben.getByRole('dialog').getByText('[TR] Wir fahren weg!').waitFor()
  await expectNoBarriers(ben)

  await article(anna).getByRole('button', { name: 'Aktionen zu dieser News anzeigen' }).click()
  await anna.getByRole('menuitem', { name: 'Umfrage auswerten' }).click()
  await anna.getByRole('tab', { name: 'Antworten' }).click()
  await anna.getByRole('dialog').getByText('Ben Keller').waitFor()
  await anna.getByRole('button', { name: 'Schließen' }).click()
  await article(anna).getByRole('button', { name: 'Liste anzeigen' }).click()
  // Ben has answered the survey but has not confirmed reading, so he is among those reminded and
  // gets the message awaited below.
  await anna.getByRole('button', { name: 'Erinnern' }).click()
  await anna.getByRole('button', { name: 'Jetzt erinnern' }).click()
  await anna.getByText('Alle, die noch nicht bestätigt haben, wurden erinnert.').waitFor()
  await ben.getByRole('status').getByText('Anna Weber').first().waitFor()
})

it('keeps half-written news through double presses, the back button and a survey that was begun', async () => {
  const [anna] = await signIn('anna')
  await anna.getByRole('button', { name: 'Geplante News' }).waitFor()
  await anna.goto('/news/create')
  await anna.getByRole('button', { name: 'Klassen' }).click()
  await anna.getByRole('checkbox', { name: 'Klasse 7b' }).check({ force: true })
  await anna.getByRole('button', { name: 'Weiter', exact: true }).click()
  const text = anna.getByLabel('Text', { exact: true })
  await text.fill('Bitte Turnbeutel mitbringen.')

  await anna.getByRole('button', { name: 'Umfrage hinzufügen' }).click()
  await anna.getByRole('textbox', { name: 'Frage 1' }).fill('Wohin?')
  await anna.goBack()
  // The first attempt to go back is declined and the second accepted, so both answers to the
  // question are tried.
  await anna.getByRole('button', { name: 'Weiter bearbeiten' }).click()
  // The question has to be gone before the next `goBack`, or that would meet a dialog still open.
  await anna.getByRole('button', { name: 'Weiter bearbeiten' }).waitFor({ state: 'detached' })
  expect(await anna.getByRole('textbox', { name: 'Frage 1' }).inputValue()).toBe('Wohin?')
  await anna.goBack()
  await anna.getByRole('button', { name: 'Verwerfen' }).click()
  await anna.getByRole('dialog', { name: 'Umfrage' }).waitFor({ state: 'detached' })

  // Keeps the place and not the button. A click on the locator would look for „Weiter“ again,
  // while these presses hit whatever stands there once the step has changed.
  const place = (await anna.getByRole('button', { name: 'Weiter', exact: true }).boundingBox())!
  // Pauses in milliseconds between the two presses, from a quick double click to a slow one.
  for (const gap of [40, 150, 300]) {
    const press = () => anna.mouse.click(place.x + place.width / 2, place.y + place.height / 2)
    // Each round waits until the root element is without the class `resting`, so that the state
    // left by the last double click does not carry over.
    await anna.locator('html:not(.resting)').waitFor()
    await press()
    await anna.waitForTimeout(gap)
    await press()
    await anna.getByRole('button', { name: 'Veröffentlichen' }).waitFor()
    await anna.waitForTimeout(500)
    await press()
    await anna.getByRole('button', { name: 'Zurück' }).dblclick()
    // Two quick presses of „Zurück“ must end at the step with the text and not go past it. The
    // next round starts from this step as well.
    expect(await text.inputValue()).toBe('Bitte Turnbeutel mitbringen.')
  }
})
