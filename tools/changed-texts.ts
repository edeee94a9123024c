/**
 * For translators: lists the German texts that came or changed since a commit, with the English ones.
 *
 *     node --import tsx tools/changed-texts.ts v1.4
 */
import { execFileSync } from 'node:child_process'
import { join } from 'node:path'
import type { Group, Node } from '../src/core/text/translator.ts'
import { readTexts } from './read-texts.ts'

/**
 * Runs in the folder above this one, so the locale paths hold wherever the tool is started.
 */
const git = (...task: string[]) => execFileSync('git', task, { cwd: join(import.meta.dirname, '..'), encoding: 'utf8' })

/**
 * With the path "news", { a: { b: 'x' } } becomes ['news.a.b', 'x']; an empty path adds no leading
 * dot.
 */
function flat(node: Node, path: string): [path: string, text: string][] {
  if (typeof node === 'string') return [[path, node]]
  return Object.entries(node).flatMap(([name, child]) => flat(child, path ? `${path}.${name}` : name))
}

function textsAt(commit: string): Map<string, string> {
  const files = git('ls-tree', '--name-only', commit, 'locales/de/').trim().split('\n')
  return new Map(
    files.flatMap((file) => {
      // 'locales/de/news.json' splits into locales, de, news and json, so index 2 is the
      // namespace.
      const namespace = file.split(/[/.]/)[2]!
      return flat(JSON.parse(git('show', `${commit}:${file}`)) as Group, namespace)
    }),
  )
}

const commit = process.argv[2]
if (!commit) throw new Error('Since which commit?')
const before = textsAt(commit)
const english = new Map(flat(readTexts('en'), ''))
// A new text has no entry in before and so counts as changed; one that was removed is not listed.
for (const [path, text] of flat(readTexts('de'), ''))
  if (before.get(path) !== text) console.log(`${path}\n  de: ${text}\n  en: ${english.get(path) ?? ''}\n`)
