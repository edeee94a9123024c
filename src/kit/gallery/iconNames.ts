/** The names of all icons that the page's style sheets know. */
export function getAllIcons(): string[] {
  return [...document.styleSheets].flatMap((sheet) =>
    rulesOf(sheet).flatMap((rule) => {
      const { selectorText = '' } = rule as CSSStyleRule
      return selectorText.startsWith('.icon-') && selectorText.endsWith('::before')
        ? selectorText.replace('::before', '').replace('.', '')
        : []
    }),
  )
}

/** The browser does not show the rules of sheets from elsewhere. */
function rulesOf(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules]
  } catch {
    return []
  }
}

const sizes = ['16', '24', '32', '56']

/** Icons by the size in their name. */
export function iconsBySizes(icons: string[]): { size: string; names: string[] }[] {
  const unsized = icons.filter((icon) => !sizes.some((size) => icon.includes(size)))
  return [
    { size: 'default', names: unsized },
    ...sizes.map((size) => ({ size, names: icons.filter((icon) => icon.includes(`-${size}`)) })),
  ].filter(({ names }) => names.length)
}
