import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Plugin } from 'vite'
import { sourceFile } from './source-file.ts'

const module = 'virtual:screens/'
const screen = /\(\) => import\('([.@][^']+\.vue)'\)/g
/** Most visits begin with one of these. */
const first = [
  'features/login/pages/Start.vue',
  'features/login/pages/LoginSignIn.vue',
  'features/login/pages/LoginSelectSchool.vue',
  'features/news/pages/Feed.vue',
  'features/channels/pages/ChatList.vue',
  'features/channels/pages/ChannelWrapper.vue',
  'features/channels/pages/Chat.vue',
].map(sourceFile)

/**
 * Every address is known from the start, but which files its screen needs, only when one goes there: for some hundred
 * screens, these lists weigh more than the first screen itself.
 */
export const laterScreens = (): Plugin => ({
  name: 'later-screens',
  apply: 'build',
  enforce: 'pre',
  transform(code, id) {
    if (!/\/src\/.*\/routes\.ts$/.test(id) || id.includes(module)) return undefined
    const short = code.replace(screen, (whole, path: string) =>
      first.includes(join(dirname(id), path)) ? whole : `() => laterScreen('${path}')`,
    )
    return `${short}\nconst laterScreen = (path) => import('${module}${id}').then(({ screens }) => screens[path]())`
  },
  resolveId: (id) => (id.startsWith(module) ? `\0${id}` : undefined),
  load(id) {
    if (!id.startsWith(`\0${module}`)) return undefined
    const routes = id.slice(module.length + 1)
    const folder = routes.slice(0, routes.lastIndexOf('/'))
    const paths = [...readFileSync(routes, 'utf8').matchAll(screen)].map(([, path = '']) => path)
    const loaders = paths.map(
      (path) => `'${path}': () => import('${path.startsWith('@') ? path : `${folder}/${path}`}')`,
    )
    return `export const screens = { ${loaders.join()} }`
  },
})

export const screensChunk = (id: string) => (id.startsWith(`\0${module}`) ? 'screens' : null)
