import { join } from 'node:path'

interface Graph {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

const source = join(import.meta.dirname, '../src')
const roots = {
  start: ['app/start.ts'],
  'sign-in': ['app/layouts/KivoAuthenticator.vue', 'features/login/pages/LoginSignIn.vue'],
}

/** All that files need before they can run. */
function needs(files: string[], graph: Graph): Set<string> {
  const found = new Set(files.map((file) => join(source, file)))
  for (const id of found) for (const needed of graph.getModuleInfo(id)?.importedIds ?? []) found.add(needed)
  return found
}

/**
 * Puts what the first screens need into few files. Each file costs an old phone in a corridor a round trip, however
 * small it is.
 */
export function firstChunks() {
  const known = new Map<string, Set<string>>()
  return (id: string, graph: Graph): string | null => {
    for (const [name, files] of Object.entries(roots)) {
      if (!known.has(name)) known.set(name, needs(files, graph))
      if (known.get(name)!.has(id)) return name
    }
    return null
  }
}
