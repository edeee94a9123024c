/*
 * Keeps the title and the meta and link tags of the document in step with the branding, the
 * language and the present screen. describe() gathers the tags as plain data, and keepPageHead()
 * writes them from within effects, so they are renewed when a reactive value they have read
 * changes.
 */
import { watchEffect } from 'vue'
import { pageHead } from '@/core/routing/pageHead'
import { t } from '@/core/text/texts'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { screenName } from './arrival'

/** What the tab, a bookmark or a shared link show of this edition, in the user's language. */
function describe() {
  const { meta, link } = useSchoolBrandingStore().getBrandingConfig.meta
  const title = t('global.app_name')
  const company = t('global.company_name')
  const address = t('global.app_url')
  const description = pageHead.description ?? t('login.login_sign_in.page_default_description')
  // Later keys win, so a description or title from the branding gives way to the one set here, and
  // no name occurs twice.
  const tags = {
    ...Object.fromEntries(meta.map(({ name, content }) => [name, content])),
    'application-name': title,
    author: company,
    copyright: company,
    description,
    'og:title': title,
    'og:url': address,
    'og:author': company,
    'og:description': description,
    'twitter:url': address,
    'twitter:title': title,
    'twitter:description': description,
  }
  return {
    meta: Object.entries(tags).map(([name, content]) => ({ name, content })),
    link: [
      ...link.filter(({ rel }) => rel !== 'copyright'),
      { rel: 'copyright', href: t('settings.index.imprint.link') },
    ],
  }
}

/**
 * Assigns properties of the element, not attributes, so the keys have to be names such as content,
 * rel or href.
 */
const element = (tag: 'meta' | 'link') => (attributes: object) => Object.assign(document.createElement(tag), attributes)

export function keepPageHead(): void {
  // the icon of the start page is the platform's, and browsers would prefer it to that of the edition
  let written = [...document.head.querySelectorAll<HTMLElement>('link[rel="icon"]')]
  watchEffect(() => {
    const { meta, link } = describe()
    for (const former of written) former.remove()
    // Remembers exactly what was added, so that the next run removes its own tags and leaves
    // others in the head alone.
    written = [...meta.map(element('meta')), ...link.map(element('link'))]
    document.head.append(...written)
  })
  // Separate from the tags, so that a new screen name changes the title without rewriting them. A
  // title set by the page goes first, then the name of the screen with the application's name
  // behind it, then that name alone.
  watchEffect(() => {
    const title = t('global.app_name')
    document.title = pageHead.title ?? (screenName.value ? `${screenName.value} – ${title}` : title)
  })
}
