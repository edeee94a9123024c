/*
 * Checks the icon finder against a faked list of style sheets, and the grouping by size.
 */
import { expect, it } from 'vitest'
import { getAllIcons, iconsBySizes } from './iconNames'

it('finds icons in the sheets that it may read', () => {
  const style = document.head.appendChild(document.createElement('style'))
  style.textContent = '.icon-cloud::before { content: "a" } .icon-16 { color: red } @media print { .icon-b::before {} }'
  // The sheet whose rules throw comes first, so an error that got through would lose icon-cloud
  // too.
  Object.defineProperty(document, 'styleSheets', {
    value: [
      {
        get cssRules() {
          throw new DOMException('Not allowed', 'SecurityError')
        },
      },
      style.sheet,
    ],
  })
  expect(getAllIcons()).toEqual(['icon-cloud'])
})

it('groups them by the size that their names tell', () => {
  // icon-c-160 counts as 16 because it contains -16; icon-d-256 contains 56 but not -56, so no
  // group has it.
  expect(iconsBySizes(['icon-a', 'icon-b-16', 'icon-c-160', 'icon-d-256', 'icon-e-56'])).toEqual([
    { size: 'default', names: ['icon-a'] },
    { size: '16', names: ['icon-b-16', 'icon-c-160'] },
    { size: '56', names: ['icon-e-56'] },
  ])
})
