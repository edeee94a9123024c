// Makes the check quicker, and nothing else. It leans on the inside of two parsers: how the one of components hands a
// script on, and that the one of scripts takes `programs`. When a new release of theirs breaks this, do without it: let
// `parser` be `ts.parser` always in eslint.config.js, as it is for editors, and delete this file. The rules stay the same.

import { createRequire } from 'node:module'
import { parser } from 'typescript-eslint'
import ts from 'typescript'

const vueParser = createRequire(import.meta.resolve('eslint-plugin-vue'))('vue-eslint-parser')

/** A component's script as its parser hands it on: that of the type check has to be the same, to the letter. */
function scriptOf(filePath, component) {
  let script = ''
  const keep = (code, { projectService, ...options }) => {
    if (projectService) script = code
    return parser.parseForESLint(projectService ? '' : code, options)
  }
  const options = { filePath, sourceType: 'module', projectService: true, parser: { parseForESLint: keep } }
  try {
    vueParser.parseForESLint(component, options)
  } catch {
    // lint itself will say what is wrong
  }
  return script
}

function createProgram() {
  const { config } = ts.readConfigFile('tsconfig.json', ts.sys.readFile)
  const vue = { extension: '.vue', isMixedContent: true, scriptKind: ts.ScriptKind.Deferred }
  const own = { allowNonTsExtensions: true, incremental: false, tsBuildInfoFile: undefined }
  const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, '.', own, 'tsconfig.json', undefined, [
    vue,
  ])
  const host = ts.createCompilerHost(options, true)
  const read = host.getSourceFile
  host.getSourceFile = (name, language, ...rest) =>
    name.endsWith('.vue')
      ? ts.createSourceFile(name, scriptOf(name, ts.sys.readFile(name) ?? ''), language, true, ts.ScriptKind.TS)
      : read(name, language, ...rest)
  return ts.createProgram(fileNames, options, host)
}

let program
// with these the linter keeps what it found in unchanged files
export const meta = { name: 'lint-parser', version: '1' }
/** All files share one program. The linter's own way makes a new one for each component, which takes minutes. */
export function parseForESLint(code, { projectService, ...options }) {
  if (!projectService) return parser.parseForESLint(code, options) // the expressions of a template
  program ??= createProgram()
  return parser.parseForESLint(code, { ...options, programs: [program] })
}
