/*
 * Follows the relative links of two Markdown pages and fails when a target is gone or lacks the
 * name that the link text gives in backticks.
 */
import { existsSync, readFileSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, it } from 'vitest'

it.each(['README.md', 'docs/house.md'])('leads from %s to files that have what it says', (page) => {
  const links = readFileSync(page, 'utf8').matchAll(/\[([^\]]+)\]\((?!https?:)([^)]+)\)/g)
  const wrong = Array.from(links, ([, label = '', path = '']) => {
    const file = join(dirname(page), path)
    if (!existsSync(file)) return `${path} is gone`
    const [, name = ''] = /^`([^(`]+?)\/?[(`]/.exec(label) ?? []
    const isThere = file.includes(name) || (statSync(file).isFile() && readFileSync(file, 'utf8').includes(name))
    return isThere ? '' : `${path} has no ${name}`
  })
  // A right link leaves an empty string, so an empty list means the pattern found no links.
  expect(wrong).not.toEqual([])
  expect(wrong.filter(Boolean)).toEqual([])
})
