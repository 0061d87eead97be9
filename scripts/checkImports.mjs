// Which folder may import which. Imports point only downward, and features never import one another.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, posix, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = join(dirname(fileURLToPath(import.meta.url)), '..')

/** UI folders from the ground up: a file imports its own row and the rows before it. Folders not listed are features. */
const UI_LAYERS = [
  ['utils'],
  ['services'],
  ['ui'],
  // The shell's folders belong together. It finds pages and session-long parts of features by their file names.
  ['app', 'auth', 'layout', 'tabs', 'modes', 'guide'],
  ['alerts'],
  ['common'],
]

/** Host, stand-ins and stories: the folders that each may import besides its own. */
const OTHER_FOLDERS = {
  bridge: [],
  main: ['bridge'],
  'stand-ins': ['bridge', 'renderer/guide/content', 'renderer/services', 'renderer/utils'],
  e2e: ['bridge', 'main', 'stand-ins', 'renderer/app', 'renderer/services', 'renderer/utils'],
  scripts: ['stand-ins'],
}

const uiLayer = folder => {
  const layer = UI_LAYERS.findIndex(folders => folders.includes(folder))
  return layer < 0 ? UI_LAYERS.length : layer
}
/** Also what tests share: `testSetup.ts`, `testCounter.tsx`. */
const isTest = file => /(\.test|\/test[A-Z]\w*)\.tsx?$/.test(file)

/** Why a file must not import another, or nothing. Both are paths from the project's root. */
export function importFault(file, target) {
  const [top, folder] = file.split('/')
  const [targetTop, targetFolder] = target.split('/')
  if (top === 'renderer' && targetTop === 'renderer') {
    // Files right in renderer/ start the UI or set up its tests.
    if (file.split('/').length === 2 || target.split('/').length === 2 || folder === targetFolder) return
    const [from, to] = [uiLayer(folder), uiLayer(targetFolder)]
    if (to > from) return `${folder}/ lies below ${targetFolder}/`
    if (to === UI_LAYERS.length) return 'features never import one another: move the piece to common/'
    return
  }
  if (top === targetTop || isTest(file)) return
  if (top === 'renderer') return targetTop === 'bridge' ? undefined : 'the UI reaches the host only through the bridge'
  const allowed = OTHER_FOLDERS[top]
  if (!allowed) return
  if (!allowed.some(path => target.startsWith(`${path}/`)))
    return `${top}/ may import only ${allowed.join(', ') || 'itself'}`
}

const ALIASES = { '@/': 'renderer/', '@bridge/': 'bridge/' }

function resolveImport(file, specifier) {
  for (const [alias, folder] of Object.entries(ALIASES)) {
    if (specifier.startsWith(alias)) return folder + specifier.slice(alias.length)
  }
  const isOurs = specifier.startsWith('.') && !specifier.includes('node_modules/')
  return isOurs ? posix.join(posix.dirname(file), specifier) : undefined
}

function* sourceFiles(folder) {
  if (!existsSync(join(root, folder))) return
  for (const entry of readdirSync(join(root, folder), { withFileTypes: true })) {
    const path = `${folder}/${entry.name}`
    if (entry.isDirectory()) yield* sourceFiles(path)
    else if (/\.tsx?$/.test(entry.name)) yield path
  }
}

const IMPORT = /(?:\bfrom|\bimport|\bimport\()\s*['"]([^'"\n]+)['"]/g

// Started as a command. The test only imports the rule.
if (process.argv[1] && relative(process.argv[1], fileURLToPath(import.meta.url)) === '') {
  let faults = 0
  const modules = new Map()
  for (const folder of ['bridge', 'main', 'renderer', 'stand-ins', 'e2e']) {
    for (const file of sourceFiles(folder)) {
      // Windows and macOS take `dayGrid` and `DayGrid` for the same file.
      const name = file.replace(/\.tsx?$/, '').toLowerCase()
      if (modules.has(name)) {
        console.error(`${file} has the same name as ${modules.get(name)} where case doesn't count`)
        faults++
      }
      modules.set(name, file)
      for (const [, specifier] of readFileSync(join(root, file), 'utf8').matchAll(IMPORT)) {
        const target = resolveImport(file, specifier)
        const fault = target && importFault(file, target)
        if (!fault) continue
        console.error(`${file} imports ${specifier}: ${fault}`)
        faults++
      }
    }
  }
  process.exitCode = faults ? 1 : 0
}
