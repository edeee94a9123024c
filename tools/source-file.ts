import { existsSync } from 'node:fs'
import { join } from 'node:path'

/**
 * The whole path of a file below src/ that the build names. The build fails when it has moved: it would only get slower
 * otherwise, and nobody would notice.
 */
export function sourceFile(path: string): string {
  const file = join(import.meta.dirname, '../src', path)
  if (!existsSync(file)) throw new Error(`The build names src/${path}, and there is no such file: see tools/`)
  return file
}
