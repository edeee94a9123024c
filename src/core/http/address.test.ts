/*
 * Checks `wholeAddress` with bases, paths and parameters of different kinds, down to nested lists
 * and values that are left out.
 */
import { expect, it } from 'vitest'
import { wholeAddress } from './address'

// Brackets and colons are decoded again to keep the expected addresses readable; other codes, such
// as `%26` for `&`, must appear as they are sent.
it.each([
  ['/v1', 'auth/login', undefined, '/v1/auth/login'],
  [
    'https://api.example/v1/',
    '/users?page=2',
    { q: 'a&b c', no: null },
    'https://api.example/v1/users?page=2&q=a%26b+c',
  ],
  ['/v1', 'https://other.example/a', {}, 'https://other.example/a'],
  // no path from outside leads to another server
  ['/v1', '//other.example/a', {}, '/v1/other.example/a'],
  ['', '/a', { ids: [1, 2], on: false, at: new Date(0) }, '/a?ids[]=1&ids[]=2&on=false&at=1970-01-01T00:00:00.000Z'],
  [
    '',
    '/a',
    { changes: [{ group: { name: '7b', id: null } }, { id: 3 }] },
    '/a?changes[0][group][name]=7b&changes[1][id]=3',
  ],
])('joins %s, %s and %o', (base, path, params, address) =>
  expect(wholeAddress(base, path, params).replace(/%(5B|5D|3A)/g, decodeURIComponent)).toBe(address),
)
