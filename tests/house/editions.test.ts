/*
 * Checks that the pictures of each registered edition lie in `public`, that its text keys exist,
 * and that the descriptions of two editions read as finished sentences. `allTexts` runs once
 * before the first test.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { beforeAll, expect, it } from 'vitest'
import { brandingRegistry } from '@/core/editions/brandingRegistry'
import { allTexts, te } from '@/core/text/texts'

beforeAll(() => allTexts('management'))

const isThere = (path: string) => existsSync(join(import.meta.dirname, '../../public', path))
const content = (key: 'FENRA' | 'DEFAULT', name: string) =>
  brandingRegistry[key]().meta.meta.find((tag) => tag.name === name)?.content

it.each(Object.entries(brandingRegistry))('%s has its pictures and texts', (_, edition) => {
  const { logos, start, meta, management } = edition()
  // The second address only lets a bare path such as `/a.png` parse. `pathname` then leaves the
  // host out, also where the tag has a full address.
  const images = meta.meta.filter(({ name }) => name.endsWith(':image')).map((tag) => new URL(tag.content, 'https://x'))
  const icons = meta.link.filter(({ rel }) => rel.endsWith('icon')).map(({ href }) => href)
  // Without a start image the logo takes its place.
  const pictures = [logos.logo, start.image || logos.logo, ...images.map(({ pathname }) => pathname), ...icons]
  expect(pictures.filter((path) => !isThere(path))).toEqual([])
  expect([start.description, management.additional_content.infos].filter((path) => !te(path))).toEqual([])
})

it('describes the page in plain words', () => {
  expect(content('FENRA', 'description')).toMatch(/^FENRA Duvozav ist die App für Schulen/)
  expect(content('DEFAULT', 'twitter:description')).toMatch(/^Kivo ist die App für Schulen/)
  expect(content('DEFAULT', 'og:description')).not.toContain('@:')
})
