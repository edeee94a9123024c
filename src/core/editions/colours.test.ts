import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { brandingRegistry } from './brandingRegistry'

const read = (path: string) => readFileSync(path, 'utf8')
const palette = Object.fromEntries(
  Array.from(read('src/kit/styles/_palette.scss').matchAll(/^\$([\w-]+): (#\w+)/gm), ([, name, value]) => [
    name,
    value,
  ]),
)
const editions = new Map(
  Array.from(
    read('src/core/editions/colours.css').matchAll(/data-colours='(\w+)'\] \{(.+?)\}/gs),
    ([, name, rules]) => [
      name,
      Object.fromEntries(Array.from(rules!.matchAll(/--kv-([\w-]+): (#\w+)/g), ([, token, value]) => [token, value])),
    ],
  ),
)

function brightness(colour: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = parseInt(colour.slice(at, at + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  }) as [number, number, number]
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

function contrast(one: string, other: string): number {
  const both = [brightness(one), brightness(other)]
  return (Math.max(...both) + 0.05) / (Math.min(...both) + 0.05)
}

it.each(Object.entries(brandingRegistry))('lets everybody read what %s writes in its colours', (_, edition) => {
  const { primary, 'primary-dark': dark, 'primary-light': light, 'on-primary': on } = editions.get(edition().colours)!
  const { white, page, secondary, line } = palette
  const pairs = [
    ...[white, page, secondary, light, line].flatMap((below) => [
      [primary, below],
      [dark, below],
    ]),
    [on, primary],
    [on, dark],
  ]
  const faint = pairs.filter(([text, below]) => contrast(text!, below!) < 4.5)
  expect(faint).toEqual([])
})

it('lets everybody read white on each colour of a lesson, and its dark shade on the light one', () => {
  const tokens = new Map(
    Array.from(read('src/kit/styles/_tokens.scss').matchAll(/--kv-([\w-]+): (#\w+)/g), ([, name, value]) => [
      name,
      value,
    ]),
  )
  const names = Array.from(tokens.keys()).filter((name) => tokens.has(`${name}-dark`) && tokens.has(`${name}-light`))
  expect(names).toHaveLength(12)
  const faint = names.filter(
    (name) =>
      contrast(palette['white']!, tokens.get(name)!) < 4.5 ||
      contrast(tokens.get(`${name}-dark`)!, tokens.get(`${name}-light`)!) < 4.5,
  )
  expect(faint).toEqual([])
})
