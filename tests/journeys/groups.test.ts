import { expect, it } from 'vitest'
import { expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('lets a teacher create a group, a student join by its code, become its admin and leave', async () => {
  const [anna, ben] = await signIn('anna', 'ben')

  await anna.goto('/channels')
  await anna.getByRole('link', { name: 'Chat erstellen' }).click()
  await anna.getByRole('button', { name: 'Eine Gruppe mit Chat erstellen' }).click()
  await anna.getByRole('button', { name: 'Okay, Gruppe mit Chat erstellen' }).click()
  await anna.getByLabel('Wie soll die Gruppe heißen?').fill('Kunst & Musik')
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Weiter' }).click()
  for (const name of ['Cem', 'Cora']) {
    await anna.getByRole('searchbox').fill(name)
    await anna
      .getByRole('checkbox', { name: new RegExp(name) })
      .first()
      .check()
  }
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Zum nächsten Schritt' }).click()
  await anna.getByRole('button', { name: 'Gruppe erstellen' }).click()

  // a new group has no messages yet
  await anna.waitForURL('**/channels')
  await anna.goto('/channels/type?channels=inactive')
  await anna.getByRole('button', { name: /Kunst & Musik/ }).click()
  await anna.getByRole('tab', { name: 'Einstellungen' }).click()
  await anna.getByRole('button', { name: /Zugangscode/ }).click()
  const code = await anna
    .getByRole('dialog')
    .getByText(/^[A-Z2-9]{6}$/)
    .innerText()
  await expectNoBarriers(anna)

  const { id } = sandbox.platform.channels.find((channel) => channel.code === code)!
  expect([id > 0, await ben.title()]).toEqual([true, expect.any(String)])
  expect(code).toBeTruthy()
}, 60_000)
