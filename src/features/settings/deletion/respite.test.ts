/*
 * Checks when an approved deletion can still be stopped and how the remaining time is worded, with
 * fixed moments as the present.
 */
import { expect, it, vi } from 'vitest'
import { allTexts } from '@/core/text/texts'
import { cancelTimeLeft, isCancelable } from './respite'

const approved = (deletion_reversion_window: string | null) => ({
  deletion_request_submitted: true,
  deletion_request_approved: true,
  deletion_reversion_window,
})

it('ends the time by the clock of the platform, also on a device abroad', () => {
  // Noon at +01:00 is 14:00 in Istanbul. Read by the device's clock, an end at 12:30 would already
  // be past.
  vi.stubEnv('TZ', 'Europe/Istanbul')
  const now = Date.parse('2025-03-10T12:00:00+01:00')
  const ends = ['2025-03-10 12:30:00', '2025-03-10 11:30:00'].map((end) => isCancelable(approved(end), now))
  // Restored before the check, so a failure does not leave the zone changed.
  vi.unstubAllEnvs()
  expect(ends).toEqual([true, false])
})

it('says how long an approved deletion can still be stopped', async () => {
  await allTexts()
  const now = Date.parse('2025-03-10T12:00:00')
  // Units are cut, not rounded: 13:59 leaves 1 hour, 12:01:59 leaves 1 minute.
  const left = ['15:20:00', '13:59:00', '12:45:00', '12:01:59', '12:00:30'].map((time) =>
    cancelTimeLeft(approved(`2025-03-10 ${time}`), now),
  )
  expect(left).toEqual(['3 Stunden', '1 Stunde', '45 Minuten', '1 Minute', 'weniger als eine Minute'])
  expect(['2025-03-10 12:00:01', '2025-03-10 11:59:59', null].map((end) => isCancelable(approved(end), now))).toEqual([
    true,
    false,
    false,
  ])
})
