/*
 * Checks how comma-separated environment variables become trimmed lists.
 */
import { expect, it, vi } from 'vitest'

it('reads lists as people write them', async () => {
  vi.stubEnv('ENVIRONMENT_SCHOOL_SLINKS', 'kivo, kivo-test')
  vi.stubEnv('OFFICE_EDITOR_ORIGINS', '')
  // Makes the import below evaluate the settings afresh, with the stubbed variables.
  vi.resetModules()
  const { settings } = await import('./settings')
  vi.unstubAllEnvs()
  expect(settings.internalSchoolSlinks).toEqual(['kivo', 'kivo-test'])
  expect(settings.officeEditorOrigins).toEqual([])
})
