import type { Plugin } from 'vite'
import { logos } from '../src/core/editions/logos.ts'

/** Tells the page that shows before the application starts which logo the edition of this build has. */
export function startPage(): Plugin {
  let edition = ''
  return {
    name: 'start-page',
    configResolved: ({ env }) => void (edition = String(env['DEFAULT_BRANDING'])),
    transformIndexHtml(html) {
      const logo = logos[edition as keyof typeof logos] ?? logos.FENRA
      return html.replace('<html', `<html data-edition="${edition}" data-logo="/${logo}"`)
    },
  }
}
