/*
 * Makes the head tags of the two editions that take them from the German texts. `headTags` gathers
 * the words of an edition in a nested form, and `headOf` flattens that into the lists of `meta`
 * and `link` that a `BrandingConfig` holds. Title, description and picture are written once and
 * repeated there under the names that different readers look for.
 */
import { germanTexts } from '@/core/text/texts'
import type { HeadTags } from './BrandingConfig'
import { platformAppStoreId } from './commonConfig'

const { DEFAULT, FENRA } = germanTexts.variables

interface Edition {
  words: (typeof FENRA)['DEFAULT']
  appStoreId: string
  image: string
  favIcon: string
}

function headTags({ words, appStoreId, image, favIcon }: Edition) {
  // The words for a school come from the default edition, also when `words` are those of FENRA.
  const { SCHOOL, SCHOOL_LANG_HELPER } = DEFAULT.DEFAULT
  // The description is taken as raw text, in which references such as `@:(_vars.SCHOOL)` still
  // stand, so they are filled in by hand. Each `replace` changes the first occurrence only, and a
  // reference that is not listed here would stay visible in the tag.
  return {
    title: words.APP_NAME,
    meta: {
      description: germanTexts.login.login_sign_in.page_default_description
        .replace('@:(_vars.APP_NAME_LANG_HELPER.NOM_BEGIN)', words.APP_NAME_LANG_HELPER.NOM_BEGIN)
        .replace('@:(_vars.SCHOOL_LANG_HELPER.PLURAL)', SCHOOL_LANG_HELPER.PLURAL)
        .replace('@:(_vars.SCHOOL)', SCHOOL),
      author: words.COMPANY_NAME,
      copyright: words.COMPANY_NAME,
      applicationName: words.APP_NAME,
      appleItunesApp: `app-id=${appStoreId}`,
      open_graph: { url: words.APP_URL, image: `${words.APP_URL_FULL}${image}` },
    },
    link: { copyrightLink: words.IMPRINT_LINK, favIcon },
  }
}

export const defaultHeadTags = () =>
  headTags({
    words: DEFAULT.DEFAULT,
    appStoreId: platformAppStoreId,
    image: '/favicons/favicon_192x192.png',
    favIcon: '/favicon.ico',
  })

/**
 * Its icon is a PNG, so the caller passes `image/png` to `headOf`; without a type the attribute is
 * left out.
 */
export const fenraHeadTags = () =>
  headTags({
    words: FENRA.DEFAULT,
    appStoreId: '1000000005',
    image: '/brandings/fenra/favicons/favicon-192x192.png',
    favIcon: '/brandings/fenra/favicons/favicon-32x32.png',
  })

/** The tags of the page's head, in German whatever its language. */
export function headOf({ title, meta, link }: ReturnType<typeof headTags>, iconType?: string): HeadTags {
  // `image` already carries the full address of the application, joined without a separator, so
  // the path has to begin with a slash.
  const { url, image } = meta.open_graph
  const tags = {
    'apple-itunes-app': meta.appleItunesApp,
    'application-name': meta.applicationName,
    author: meta.author,
    copyright: meta.copyright,
    description: meta.description,
    'og:image': image,
    'og:title': title,
    'og:url': url,
    'og:author': meta.author,
    'og:description': meta.description,
    'twitter:image': image,
    'twitter:url': url,
    'twitter:title': title,
    'twitter:description': meta.description,
  }
  return {
    meta: Object.entries(tags).map(([name, content]) => ({ name, content })),
    link: [
      { rel: 'shortcut icon', href: link.favIcon, ...(iconType && { type: iconType }) },
      { rel: 'copyright', href: link.copyrightLink },
    ],
  }
}
