import type { Plugin } from 'vite'
import { logos } from '../src/core/editions/logos.ts'

const sheets = / *<link rel="stylesheet".*>\n/g

/** Makes the page that shows before the application starts: it has the logo, and waits for no sheet but its own. */
export function startPage(): Plugin {
  let edition = 'FENRA'
  return {
    name: 'start-page',
    apply: 'build',
    configResolved: ({ env }) => void (edition = String(env['DEFAULT_BRANDING'])),
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        const logo = `/${logos[edition as keyof typeof logos] ?? logos.FENRA}`
        return html
          .replace(sheets, '')
          .replace('  </body>', () => `${html.match(sheets)?.join('')}  </body>`)
          .replace('class="start-page"', `class="start-page" data-edition="${edition}" data-logo="${logo}"`)
      },
    },
  }
}
