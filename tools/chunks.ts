import { sourceFile } from './source-file.ts'

interface Graph {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

/** The files for the first screens and the timetable, each with the modules that it is made for. */
const roots = {
  start: ['app/start.ts'],
  'sign-in': [
    'features/login/pages/Start.vue',
    'app/layouts/KivoAuthenticator.vue',
    'features/login/pages/LoginSignIn.vue',
  ],
  markup: ['core/text/sanitize.ts'],
  'school-search': ['features/login/pages/LoginSelectSchool.vue'],
  frame: ['app/layouts/Kivo.vue', 'features/news/pages/Feed.vue'],
  feed: ['features/news/shared/News.vue'],
  // small parts that come right after the news, or with many other screens
  common: [
    'features/more/shared/KivoInfoCard.vue',
    'features/settings/shared/UserDeletionInfo.vue',
    'kit/primitives/KIconButton.vue',
    'models/people/account.ts',
    'core/utils/useClock.ts',
    'core/utils/useDefer.ts',
    'core/utils/useRefresh.ts',
  ],
  timetable: ['features/timetable/pages/TimetablePage.vue'],
}

/** All that files need before they can run. */
function needs(files: string[], graph: Graph): Set<string> {
  const found = new Set(files)
  for (const id of found) for (const needed of graph.getModuleInfo(id)?.importedIds ?? []) found.add(needed)
  return found
}

/**
 * Puts what these screens need into few files. Each file costs an old phone in a corridor a round trip, however small it
 * is, and some work when it comes out of its own storage.
 */
export const firstChunks = () =>
  Object.entries(roots).map(([name, paths], index) => {
    const files = paths.map(sourceFile)
    let known: Set<string> | undefined
    return {
      // what two of them need is in the earlier one
      priority: 10 - index,
      name: (id: string, graph: Graph) => ((known ??= needs(files, graph)).has(id) ? name : null),
    }
  })
