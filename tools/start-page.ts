import type { Plugin, Rolldown } from 'vite'
import { logos } from '../src/core/editions/logos.ts'
import { localeGroups } from '../src/core/text/locales.ts'
import { sourceFile } from './source-file.ts'

const frame = 'app/layouts/Kivo.vue'
/** What the application loads for the screens that most visits begin with, and for their language. */
const wanted: Record<string, string[]> = {
  start: ['features/login/pages/Start.vue'],
  'sign-in': ['features/login/pages/LoginSignIn.vue'],
  feed: [frame, 'features/news/pages/Feed.vue'],
  // what comes behind that
  news: ['features/news/shared/News.vue'],
  channels: [frame, 'features/channels/pages/ChatList.vue'],
  // which files the others need
  others: ['features/settings/routes.ts'],
}
for (const path of Object.values(wanted).flat()) sourceFile(path)
for (const code of Object.keys(localeGroups)) {
  wanted[code] = [`virtual:texts/${code}`, `dayjs/locale/${code === 'en' ? 'en-gb' : code}.js`]
  wanted[`${code}-main`] = [`virtual:texts/main/${code}`]
}

/** The files with all this, but for those that the page names itself. */
function wantedFiles(bundle: Rolldown.OutputBundle): Record<string, string[]> {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const withNeeds = (isRoot: (chunk: Rolldown.OutputChunk) => boolean) => {
    const found = new Set(chunks.filter(isRoot))
    for (const { imports } of found) for (const chunk of chunks) if (imports.includes(chunk.fileName)) found.add(chunk)
    return found
  }
  const present = withNeeds(({ isEntry }) => isEntry)
  const filesOf = (modules: string[]) =>
    [...withNeeds(({ moduleIds }) => moduleIds.some((id) => modules.some((module) => id.endsWith(module))))]
      .filter((chunk) => !present.has(chunk))
      .flatMap(({ fileName, viteMetadata }) => [fileName, ...(viteMetadata?.importedCss ?? [])])
  const files = Object.fromEntries(Object.entries(wanted).map(([name, modules]) => [name, filesOf(modules)]))
  return { ...files, news: files['news']!.filter((file) => !files['feed']!.includes(file)) }
}

const sheets = /<link rel="stylesheet".*?href="(.*?)".*?>\n?/g

/**
 * Tells the page that shows before the application starts which logo the edition of this build has, which files come
 * next, and how to ask the platform. That page shows without the styles of the application, and loads them itself.
 */
export function startPage(): Plugin {
  let edition = ''
  let platform = ''
  return {
    name: 'start-page',
    configResolved({ env }) {
      edition = String(env['DEFAULT_BRANDING'])
      const headers = {
        'frontend-version': `${env['VERSION']}@${env['COMMIT_HASH']}`,
        'released-at': String(env['RELEASED_AT']),
      }
      platform = JSON.stringify({ url: String(env['API_URL']).replace(/\/+$/, ''), headers }).replaceAll("'", '&#39;')
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const logo = logos[edition as keyof typeof logos] ?? logos.FENRA
        const files = JSON.stringify(wantedFiles(bundle))
        const styles = Array.from(html.matchAll(sheets), ([, href]) => href).join(' ')
        return html
          .replace(sheets, '')
          .replace(
            '<html',
            `<html data-edition="${edition}" data-logo="/${logo}" data-platform='${platform}' data-files='${files}' data-styles="${styles}"`,
          )
      },
    },
  }
}
