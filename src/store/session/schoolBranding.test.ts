/*
 * Checks how the edition is chosen and what follows from it: the words, the colours, a fresh page
 * and the addresses that carry it along. The choice goes in through localStorage or the branding
 * store, and the results are read from the store, the texts, the document and the list of loaded
 * pages.
 */
import { expect, it } from 'vitest'
import { t } from '@/core/text/texts'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import type { PendingMessage } from '../chat'
import { readDrafts } from '../drafts'
import { connectUnsent } from '../unsent'
import { useRootStore } from './root'
import { useSchoolBrandingStore } from './schoolBranding'
import { useBranding } from './useBranding'

const page = () => null

it.each([
  ['the phone app before all others', { native: 'QELM', here: 'QOZ', stored: 'YAX' }, 'QELM'],
  ['the choice of this page before an earlier one', { here: 'QOZ', stored: 'YAX' }, 'QOZ'],
  ['an earlier choice', { stored: 'YAX' }, 'YAX'],
  ['the edition of the build in place of an unknown one', { here: 'qoz' }, 'FENRA'],
])('follows %s', async (_, { native, here, stored }: Record<string, string>, key) => {
  // Has to come before the opening, since the store reads this key once, when it is created.
  if (stored) localStorage.setItem('app_branding', stored)
  await open(page)
  const branding = useSchoolBrandingStore()
  if (native) branding.nativeBranding = native
  // The key qoz in small letters is unknown, so setBranding stores FENRA in its place.
  if (here) branding.setBranding({ app_branding: here })
  expect(branding.getBranding).toBe(key)
})

it('words the texts by edition and kind of school, and forgets the former words', async () => {
  await open(page)
  const branding = useSchoolBrandingStore()
  const words = () => [t('global.app_name'), t('global.change_school')]
  expect(words()).toEqual(['FENRA Duvozav', 'Schule wechseln'])
  branding.setBranding({ app_branding: 'QOZ' })
  // Set directly and not through enterSchool, so the edition stays QOZ and only the kind of school
  // changes.
  useRootStore().school = { type: { key: 'KITA' } } as never
  expect(words()).toEqual(['Qozanta', 'Kita wechseln'])
  useRootStore().school = null
  expect(words()).toEqual(['Qozanta', 'Schule wechseln'])
})

it('shows the colours of a chosen school at once, and loads the page afresh for the user of another edition', async () => {
  await open(page)
  const branding = useSchoolBrandingStore()
  branding.setBranding({ app_branding: 'YAX' })
  // The effect that sets the colours runs a moment after the change, not within setBranding.
  await expect.poll(() => document.documentElement.dataset['colours']).toBe('yax')
  await branding.saveBranding({ app_branding: 'QOZ' })
  // The first call finds no styles noted and notes QOZ, the second finds the same key, so neither
  // loads a page.
  await branding.saveBranding({ app_branding: 'QOZ' })
  expect([branding.currentLoadedStyles, loaded]).toEqual(['QOZ', []])
  // a text that is still on its way
  const pending = [{ uuid: 'a', chat_id: 12, content: 'Bis morgen', type: 'MESSAGE', sendFailed: true }]
  connectUnsent(() => pending as PendingMessage[])
  // Here null becomes FENRA, which differs from the noted QOZ: the unsent text turns into a draft,
  // and the page loads once.
  await branding.saveBranding({ app_branding: null })
  expect(readDrafts(null)).toEqual({ 12: 'Bis morgen' })
  expect([localStorage.getItem('app_branding'), loaded]).toEqual(['FENRA', [location.href]])
})

// Edition of the page, address, wanted edition, expected path. In FENRA a wanted QOZ is left out;
// in QOZ a wanted YAX wins, and a branding already in the address is replaced.
it.each([
  ['FENRA', '/ggb/login', 'QOZ', '/ggb/login'],
  ['QOZ', '/ggb/login', undefined, '/ggb/login?branding=QOZ'],
  ['QOZ', undefined, 'YAX', '/?branding=YAX'],
  ['QOZ', '/?branding=YAX', undefined, '/?branding=QOZ'],
])('in %s takes the edition along to %s', async (app_branding, address, key, path) => {
  await open(page)
  useSchoolBrandingStore().setBranding({ app_branding })
  expect(useBranding().getBrandedUrl(address, key)).toBe(location.origin + path)
})
