/*
 * Reads the style sheets as text and computes from their hex values whether writing stands out
 * enough from what lies beneath it. `coloursIn` turns a sheet into a map, `contrast` compares two
 * of its colours, and the tests collect the pairs below 4.5, the WCAG AA minimum for normal text,
 * so that a failure shows the pairs themselves.
 */
import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { brandingRegistry } from './brandingRegistry'

/** What a sheet calls its colours, without `--kv-` or `$`. */
const coloursIn = (text: string) =>
  new Map(Array.from(text.matchAll(/(?:--kv-|\$)([\w-]+): (#\w+)/g), ([, name, value]) => [name!, value!]))

const palette = coloursIn(readFileSync('src/kit/styles/_palette.scss', 'utf8'))
const tokens = coloursIn(readFileSync('src/kit/styles/_tokens.scss', 'utf8'))
const sheet = readFileSync('src/core/editions/colours.css', 'utf8')

/**
 * The relative luminance of WCAG, from 0 for black to 1 for white. It needs the form `#rrggbb`,
 * whose parts start at 1, 3 and 5.
 */
function brightness(colour: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = parseInt(colour.slice(at, at + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  }) as [number, number, number]
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

/**
 * The order of the two does not matter. Black and white give 1.05 / 0.05 = 21, equal colours give
 * 1.
 */
function contrast(one: string, other: string): number {
  const both = [brightness(one), brightness(other)]
  return (Math.max(...both) + 0.05) / (Math.min(...both) + 0.05)
}

const below = ['white', 'page', 'secondary', 'line'].map((name) => palette.get(name)!)

it.each(Object.entries(brandingRegistry))('lets everybody read what %s writes in its colours', (_, edition) => {
  // Takes what stands between the quoted name and the next closing brace, so the block must not
  // contain nested ones.
  const own = coloursIn(sheet.split(`'${edition().colours}'`)[1]!.split('}')[0]!)
  const [primary, dark, light, on] = ['primary', 'primary-dark', 'primary-light', 'on-primary'].map((name) =>
    own.get(name)!,
  )
  const texts = [primary!, dark!]
  // Two text colours on six surfaces make twelve pairs for an edition.
  const pairs = texts.flatMap((text) => [on!, light!, ...below].map((surface) => [text, surface] as const))
  expect(pairs.filter((pair) => contrast(...pair) < 4.5)).toEqual([])
})

it('lets everybody read white on each colour of a lesson, and its dark shade on the light one', () => {
  const names = Array.from(tokens.keys()).filter((name) => tokens.has(`${name}-dark`) && tokens.has(`${name}-light`))
  const lessons = names.filter((name) => name !== 'primary')
  // Keeps the test from passing on an empty list, should the tokens be named differently; a new
  // lesson colour needs a new count.
  expect(lessons).toHaveLength(12)
  const pairs = lessons.flatMap((name) => [
    [tokens.get(name)!, palette.get('white')!] as const,
    [tokens.get(`${name}-dark`)!, tokens.get(`${name}-light`)!] as const,
  ])
  expect(pairs.filter((pair) => contrast(...pair) < 4.5)).toEqual([])
})
