import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('brings news from its author to the readers, who confirm it, and shows her who has read it', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  await ben.getByRole('heading', { name: 'Schulfest: Wer hilft mit?' }).waitFor()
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

  const article = (page: typeof anna) => page.getByRole('article').filter({ hasText: 'Wandertag' }).first()
  await article(anna).getByText('0%').waitFor()

  // as when he comes back to the window
  await ben.evaluate(() => window.dispatchEvent(new Event('focus')))
  await article(ben).getByText('feste Schuhe').waitFor()
  await article(ben)
    .getByRole('button', { name: /Packliste/ })
    .waitFor()
  await article(ben).getByRole('button', { name: 'Lesebestätigung senden' }).click()
  await article(ben).getByText('Lesebestätigung gesendet').waitFor()

  await expect.poll(() => article(anna).getByText('0%').count()).toBe(0)
  await article(anna).getByRole('button', { name: 'Liste anzeigen' }).click()
  await anna.getByRole('tab', { name: 'Bestätigt' }).click()
  await anna.getByRole('dialog').getByText('Ben Keller').waitFor()
  await expectNoBarriers(anna)
})
