/*
 * Follows an export from the request to the download link, with the platform's refusal, its
 * broadcast and a broken connection in between. The request button shows the state throughout:
 * locked while an export is pending, free again after a refusal or once the files are there.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'

it('asks for an export once, and offers its files when the platform has written it', async () => {
  const { screen, user, platform, receive, router, sent } = await open(
    { template: '<RouterView />' },
    { as: 'ada', at: '/help' },
  )
  const { uuid } = platform.schools.find(({ id }) => id === 3)!
  const address = `/management/schools/${uuid}/classbooks/2/exports`
  await router.push(`/management/${uuid}/exports/2`)
  const request = await screen.findByRole<HTMLButtonElement>('button', { name: /^Neuen Export erstellen für 20/ })
  // The rule applies once: the first click is refused and frees the button, the second goes
  // through and keeps it locked. Hence two requests.
  platform.rules.push({ path: `${address}/create`, status: 422, times: 1 })
  await user.click(request)
  await expect.poll(() => request.disabled).toBe(false)
  await user.click(request)
  expect(request.disabled).toBe(true)
  expect(sent('POST', `${address}/create`)).toHaveLength(2)

  const meta = { xlsx: 'https://files.example/a.xlsx', csv: null }
  const data = [{ id: 1, created_at: '2027-03-05 14:12:00', meta }]
  platform.rules.push({ path: address, status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  receive(`user.${platform.people.find(({ username }) => username === 'ada')!.id}`, 'export.new', {})
  await screen.findByText('05.03. 14:12')
  expect(screen.getByRole('link', { name: /Herunterladen/ }).getAttribute('href')).toBe(meta.xlsx)
  expect(screen.queryByRole('link', { name: /CSV/ })).toBeNull()
  await expect.poll(() => request.disabled).toBe(false)

  // while the line is broken nobody hears of it
  await user.click(request)
  // The rule above still holds this same array, so the next answer contains the new export. No
  // broadcast is sent; the `online` event alone has to trigger the loading.
  data.unshift({ id: 2, created_at: '2027-03-05 15:30:00', meta })
  window.dispatchEvent(new Event('online'))
  await screen.findByText('05.03. 15:30')
  await expect.poll(() => request.disabled).toBe(false)
})
