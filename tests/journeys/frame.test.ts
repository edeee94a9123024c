import { expect, it } from 'vitest'
import { expectNoBarriers, signIn } from '../support/journey.ts'

it('frames the screens with a header, tabs and menus that the back button closes', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/channels')
  await anna.getByRole('heading', { name: 'Chats', level: 1 }).waitFor()

  await anna.getByRole('button', { name: 'Menü' }).click()
  await expectNoBarriers(anna)
  await anna.getByRole('menuitem', { name: 'Abmelden' }).click()
  const question = anna.getByRole('dialog', { name: 'Möchten Sie sich abmelden?' })
  await question.waitFor()
  await expectNoBarriers(anna)
  await anna.goBack()
  await question.waitFor({ state: 'detached' })
  expect(new URL(anna.url()).pathname + new URL(anna.url()).search).toBe('/channels')

  const tabs = anna.getByRole('navigation', { name: 'Hauptmenü' })
  await tabs.getByRole('button', { name: 'Neu erstellen' }).click()
  await anna.getByRole('button', { name: 'News schreiben' }).waitFor()
  await expectNoBarriers(anna)
  await anna.keyboard.press('Escape')

  await tabs.getByRole('link', { name: 'News' }).click()
  await anna.getByRole('heading', { name: 'News', level: 1 }).waitFor()
  expect(await tabs.locator('[aria-current=page]').allInnerTexts()).toEqual([expect.stringContaining('News')])
})
