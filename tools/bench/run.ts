/*
 * Runs each chosen module of rows by importing it, as its top-level code is the measurement. They
 * share one browser and one sandbox, so after each the contexts it opened are closed and the
 * platform is reset, even if it threw.
 */
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import freshBuild from '../fresh-build.ts'
import { failed } from './hold.ts'
import { browser, sandbox } from './measures.ts'

// Measures what people feel, in Chromium against the sandbox, and prints it beside what it may take: all, or the named files.

const folder = new URL('rows/', import.meta.url)
const all = readdirSync(folder).map((file) => file.replace('.ts', ''))
const wanted = process.argv.slice(2)
const unknown = wanted.find((name) => !all.includes(name))
if (unknown) throw new Error(`There is no ${unknown} among ${all.join(', ')}.`)

freshBuild()
/**
 * Contexts that were there before the first module stay open for all.
 */
const own = browser.contexts()
let isBroken = false
for (const name of wanted.length ? wanted : all) {
  console.log(`\n${name}`)
  try {
    await import(`./rows/${name}.ts`)
  } catch (failure) {
    isBroken = true
    console.error(failure)
  }
  for (const context of browser.contexts()) if (!own.includes(context)) await context.close()
  sandbox.platform.reset()
}
await browser.close()
/**
 * The unit benchmarks run only when no names are given; otherwise status stays undefined and does
 * not count.
 */
const { status } = wanted.length
  ? {}
  : spawnSync('npx vitest bench --run --project unit', { shell: true, stdio: 'inherit' })
process.exit(isBroken || failed() || status ? 1 : 0)
