/*
 * Reads the source of the components as text and looks for class names that leak from one into
 * another.
 */
import { expect, it } from 'vitest'

const components = Object.entries(
  import.meta.glob<string>('/src/**/*.vue', { query: '?raw', import: 'default', eager: true }),
).map(([file, source]) => {
  const styles = [...source.matchAll(/^<style([^>]*)>(.*?)^<\/style>/gms)]
  // Only a class that stands alone before its brace counts: `.card {` gives `card`, `.list .card
  // {` gives nothing.
  const classes = (css: string, place: RegExp) => [...css.matchAll(place)].map(([, name = '']) => name)
  return {
    file,
    markup: source.slice(source.indexOf('<template>'), source.lastIndexOf('</template>')),
    own: styles.flatMap(([, , css = '']) => classes(css, /^ *\.([\w-]+) \{/gm)),
    everywhere: styles.flatMap(([, kind = '', css = '']) =>
      kind.includes('scoped') ? [] : classes(css, /^\.([\w-]+) \{/gm),
    ),
  }
})

/** Styles without `scoped` stay when their screen goes, and hold on all that come after it. */
it('gives no class to the whole page that another component has for itself', () => {
  // A clash needs a class without `scoped`, the same name in another file's styles, and its use in
  // that file's markup, as `class="big card"` or `{ card: `.
  const clashes = components.flatMap(({ file, everywhere }) =>
    everywhere.flatMap((name) =>
      components
        .filter((other) => other.file !== file && other.own.includes(name))
        .filter(({ markup }) => new RegExp(`class="([^"]* )?${name}[ "]|[{ ,]'?${name}'?: `).test(markup))
        .map((other) => `.${name} of ${file} reaches ${other.file}`),
    ),
  )
  expect(clashes).toEqual([])
})
