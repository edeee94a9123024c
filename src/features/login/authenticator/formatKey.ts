import { parsedAddress } from '@/core/utils/webAddress'

/** A setup key in groups of four. It has no 1, 0 and 8, so these were meant as letters. */
export const formatKey = (typed: string): string =>
  typed
    .replace(/1/g, 'I')
    .replace(/0/g, 'O')
    .replace(/8/g, 'B')
    .replace(/\s/g, '')
    .replace(/(.{4})(?=.)/g, '$1 ')
    .toUpperCase()

export const isBase32 = (text: string) => /^[a-z2-7]+=*$/i.test(text.replace(/\s/g, ''))

/** The setup key in the link that a portal shows as a QR code. */
export function secretOf(scanned: string): string | undefined {
  const secret = parsedAddress(scanned)?.searchParams.get('secret')
  return secret && isBase32(secret) ? secret : undefined
}
