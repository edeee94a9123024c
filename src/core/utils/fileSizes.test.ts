/*
 * Checks how sizes are rounded and when a label is left out.
 */
import { expect, it } from 'vitest'
import { getFileTypeAndSize, getFolderSize, getSize } from './fileSizes'

// 15728 bytes are just under 0.015 MB and 15729 just over, hence the different rounding.
it.each([
  [0, undefined],
  [1, '0.01MB'],
  [15728, '0.01MB'],
  [15729, '0.02MB'],
  [1572864, '1.50MB'],
])('writes %i bytes as %s', (bytes, text) => expect(getSize(bytes)).toBe(text))

it('names the type of a file only with its size, and sums up folders', () => {
  const files = [{ size: 1048576, extension: 'pdf' }, { size: 524288 }, { size: 0, extension: 'txt' }]
  expect(files.map(getFileTypeAndSize)).toEqual(['(PDF, 1.00MB)', '(0.50MB)', ''])
  // A folder of empty files gets no label, but one without files says "(0 MB)".
  expect([getFolderSize(files), getFolderSize(files.slice(2)), getFolderSize([])]).toEqual(['(1.50MB)', '', '(0 MB)'])
})
