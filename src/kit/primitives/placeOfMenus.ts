/**
 * Where the menu of a button stands: above all else, but still in the part of the page that the button belongs to. Those
 * of a bar stand in the screen below it. The element is made once and stays, since the page's own elements come and go
 * beside it.
 */
export function placeOfMenus(button: Element): HTMLElement {
  const part = button.closest('main, [role="dialog"]') ?? document.querySelector('main') ?? document.body
  const present = part.querySelector<HTMLElement>(':scope > .kivo-menus')
  if (present) return present
  const made = Object.assign(document.createElement('div'), { className: 'kivo-menus' })
  part.append(made)
  return made
}
