/*
 * Tests the addresses that lead elsewhere: to another page of the application in the right
 * edition, to the identity service, or to the host of the phone app.
 */
import { expect, it } from 'vitest'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
/**
 * This address has a query of its own. If the encoding were lost, &c=2 would turn into a parameter
 * of the outer address.
 */
const nested = encodeURIComponent('https://a.example/?b=1&c=2')

// A branding in the query wins over the one in the path, and an empty code does not count as an
// answer.
it.each([
  ['/data-protection/QOZ', '/data-protection?branding=QOZ', 'QOZ'],
  ['/data-protection', '/data-protection?branding=FENRA', 'FENRA'],
  ['/data-protection/QOZ?branding=YAX', '/data-protection/QOZ?branding=YAX', 'YAX'],
  ['/webvirmo', '/?branding=VIRMO', 'VIRMO'],
  ['/webvirmo?code=&foo=1', '/?branding=VIRMO', 'VIRMO'],
])('leads from %s to %s, in the edition %s', async (at, end, edition) => {
  const { router } = await open(page, { at })
  expect(router.currentRoute.value.fullPath).toBe(end)
  expect(localStorage.getItem('app_branding')).toBe(edition)
  expect(loaded).toEqual([])
})

it.each([
  [
    `/idp/api/auth/u1?client_id=x&redirect_uri=${nested}&state=s&other=1`,
    `/api/auth/u1?client_id=x&redirect_uri=${nested}&state=s`,
  ],
  ['/api/auth/return?code=c&state=s', '/api/auth/return?code=c&state=s'],
  ['/webvirmo?error=denied&foo=', '/api/auth/return?error=denied&foo='],
])('hands %s on to the identity service', async (path, handedOn) => {
  const { router } = await open(page, { at: '/select-school' })
  await router.push(path)
  // The closing quote marks the end of the address, so a leftover &other=1 would be noticed.
  expect(JSON.stringify(loaded)).toContain(`/sandbox/identity${handedOn}"`)
})

it('brings the answer of a provider to the host that opens the phone app', async () => {
  const { router } = await open(page, { at: '/select-school' })
  await router.push('/sso-verify/ios/goethe?code=c&state=QOZ')
  expect(loaded).toEqual([`${location.protocol}//on.${location.host}/sso-verify/goethe?code=c&state=QOZ`])
})
