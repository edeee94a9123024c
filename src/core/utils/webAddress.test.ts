/*
 * Checks that `pageAddress` keeps web addresses, resolves paths against the present origin, and
 * leads script, data and broken addresses to the start page.
 */
import { expect, it } from 'vitest'
import { pageAddress } from './webAddress'

it.each([
  ['/news/15?a=1#b', `${location.origin}/news/15?a=1#b`],
  ['https://school.example/logout', 'https://school.example/logout'],
  ['javascript:alert(document.cookie)', `${location.origin}/`],
  [' JavaScript:alert(1)', `${location.origin}/`],
  ['data:text/html,<script>alert(1)</script>', `${location.origin}/`],
  ['https://', `${location.origin}/`],
])('opens %s as %s', (address, page) => expect(pageAddress(address).href).toBe(page))
