/*
 * Feeds the generator chosen bytes to pin its mapping, then checks the pattern on fifty real
 * draws.
 */
import { expect, it, vi } from 'vitest'
import { temporaryPassword } from './temporaryPassword'

it('draws letters that nobody mistakes, each as likely as the others', () => {
  // With 23 letters the limit is 253, so 255 and 253 are drawn again. 0 and 23 give a, 22 and 252
  // give z, and 1 to 8 give b to j without i.
  const bytes = [255, 0, 253, 22, 23, 252, 1, 2, 3, 4, 5, 6, 7, 8]
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((array) => {
    ;(array as Uint8Array)[0] = bytes.shift()!
    return array
  })
  expect(temporaryPassword()).toBe('azaz-bcde-fghj')
  vi.restoreAllMocks()
  for (let count = 0; count < 50; count++)
    expect(temporaryPassword()).toMatch(/^[a-hj-km-np-z]{4}-[a-hj-km-np-z]{4}-[a-hj-km-np-z]{4}$/)
})
