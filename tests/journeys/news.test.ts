import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

const article = (page: Page, title: string) => page.getByRole('article').filter({ hasText: title }).first()

it('brings news with a file from its author to the readers', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await article(ben, 'Sommerfest: Wer hilft mit?').waitFor()
  await expectNoBarriers(ben)

  await anna.goto('/news/create')
  await anna.getByRole('button', { name: 'Klassen' }).click()
  await anna.getByRole('checkbox', { name: 'Klasse 7b' }).check({ force: true })
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter', exact: true }).click()
  await anna.getByRole('button', { name: 'Überschrift hinzufügen' }).click()
  await anna.getByLabel('Titel', { exact: true }).fill('Wandertag')
  await anna.getByLabel('Text', { exact: true }).fill('Bitte **feste Schuhe** mitbringen.')
  await anna.locator('#upload-input').setInputFiles({
    name: 'Packliste.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('Schuhe'),
  })
  await anna.getByText('Packliste.txt').waitFor()
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter', exact: true }).click()
  await anna.getByRole('switch', { name: 'Lesebestätigung' }).check({ force: true })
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
  const [mine, hers] = [anna, cora].map((page) => article(page, 'Elternabend der 7b')) as [Locator, Locator]
  await mine.getByText('0%').waitFor()
  await hers.getByRole('button', { name: 'Lesebestätigung senden' }).click()
  await hers.getByText('Lesebestätigung gesendet').waitFor()

  await mine.getByText('0%').waitFor({ state: 'detached' })
  await mine.getByRole('button', { name: 'Liste anzeigen' }).click()
  await anna.getByRole('tab', { name: 'Bestätigt' }).click()
  await anna.getByRole('dialog').getByText('Cora Keller').waitFor()
  await expectNoBarriers(anna)
})
