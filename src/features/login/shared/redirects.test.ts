import { expect, it, vi } from 'vitest'
import { createKivoRouter } from '@/app/router/router'
import { editorHandOff, permittedTarget, readHandOff } from './redirects'

vi.mock('@/core/settings/settings', async (original) => {
  const { settings } = await original<typeof import('@/core/settings/settings')>()
  return { settings: { ...settings, officeEditorOrigins: ['https://office.example'] } }
})

it.each([
  ['/news?a=1', true],
  ['https://office.example/open?file=1', true],
  ['//evil.example', false],
  ['/\\evil.example', false],
  ['/\t/evil.example', false],
  ['https://evil.example/', false],
  ['https://office.example.evil.example/', false],
  ['javascript:alert(1)', false],
  ['news', false],
])('leads to %j: %s', (path, isPermitted) => expect(permittedTarget(path)).toBe(isPermitted ? path : undefined))

it('hands the token to the editor behind the address, and to no other server', () => {
  const access = { edit_uri: 'https://office.example/open', edit_access_token: 'secret', ttl: 5 }
  const { href } = createKivoRouter().resolve(editorHandOff(access))
  expect(href.split('#')[0]).not.toContain('secret')
  const { hash } = new URL(href, location.origin)
  expect(readHandOff(hash)).toEqual(access)
  expect(readHandOff(hash.replace('office', 'evil'))).toBe(undefined)
  expect(readHandOff('#other')).toBe(undefined)
})
