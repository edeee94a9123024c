/*
 * Changes one person's notification settings on one page and reads them back on another. The first
 * page switches off news, sets quiet hours for two days and looks at the help for missing
 * messages. The second opens the settings only after that, so what it shows has to come from the
 * platform.
 */
import { expect, it } from 'vitest'
import { expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

it('keeps what somebody wants to hear, and when, on all of his devices', async () => {
  const [phone, tablet] = await signIn('ben', 'ben')
  await phone.goto('/settings')
  await phone.getByRole('link', { name: /^Benachrichtigungen/ }).click()
  const news = phone.getByRole('switch', { name: 'News', exact: true })
  await news.waitFor()
  await expectNoBarriers(phone)
  await phone.getByText('News', { exact: true }).click()
  // The platform keeps the setting as text, so off is '0' and not a number or false. It is polled
  // because the click returns before the change is stored.
  await expect.poll(() => sandbox.platform.person(8)!.properties['users.notifications.news.push']).toBe('0')

  await phone.getByRole('link', { name: 'Nicht stören' }).click()
  for (const day of ['Sonntag', 'Montag']) {
    await phone.getByRole('button', { name: day }).click()
    const dialog = phone.getByRole('dialog', { name: day })
    for (const [field, time] of [
      ['Von', '20:00'],
      ['Bis', '06:30'],
    ] as const) {
      // The field may be a button or a combobox, and `or` accepts whichever the dialog offers.
      await dialog
        .getByRole('button', { name: field })
        .or(dialog.getByRole('combobox', { name: field }))
        .click()
      await phone.getByRole('option', { name: time }).click()
    }
    // 06:30 lies before 20:00, so the end is understood as a time on the next day.
    await dialog.getByText('von 20:00 bis 06:30 des nächsten Tages').waitFor()
    await expectNoBarriers(phone)
    await dialog.getByRole('button', { name: 'Speichern' }).click()
    // The button for the next day can be clicked only when this dialog no longer covers it.
    await dialog.waitFor({ state: 'hidden' })
  }
  await expectNoBarriers(phone)

  await phone.goBack()
  await phone.getByRole('link', { name: 'Hilfe, wenn nichts ankommt' }).click()
  // Follows from the news switched off above.
  await phone.getByText('Einige Benachrichtigungen sind ausgeschaltet.').waitFor()
  await expectNoBarriers(phone)
  await phone.getByRole('button', { name: 'Es klappt immer noch nicht' }).click()
  await phone.getByText('Wie oft fehlen Benachrichtigungen?').waitFor()
  await expectNoBarriers(phone)

  await tablet.goto('/settings/8/notifications/preview')
  await tablet.getByRole('switch', { name: 'Chats' }).waitFor()
  expect(await tablet.getByRole('switch', { name: 'News', exact: true }).isChecked()).toBe(false)
  // Chats were left alone, so this tells a stored choice from a page that shows every switch as
  // off.
  expect(await tablet.getByRole('switch', { name: 'Chats' }).isChecked()).toBe(true)
  await tablet.getByRole('link', { name: 'Nicht stören' }).click()
  // One match each for Sunday and Monday.
  await expect.poll(() => tablet.getByText('20:00 bis 06:30 Uhr').count()).toBe(2)
})
