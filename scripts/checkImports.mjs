// Checks which folder may import which: the program's layers, and the features among one another.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, posix, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = join(dirname(fileURLToPath(import.meta.url)), '..')

/** The UI's folders from the ground up: a file imports its own folder and those before it. */
const UI_LAYERS = ['utils', 'services', 'ui', 'realtime', 'print', 'shell', 'alerts', 'features']

/** Host, stand-ins and stories: the folders that each may import besides its own. */
const OTHER_FOLDERS = {
  bridge: [],
  main: ['bridge'],
  'stand-ins': ['bridge', 'renderer/shell/guide/content', 'renderer/services', 'renderer/utils'],
  e2e: ['bridge', 'main', 'stand-ins', 'renderer/shell/app', 'renderer/services', 'renderer/utils'],
  scripts: ['stand-ins'],
}

/** Includes files that tests share, such as `testSetup.ts` and `testCounter.tsx`. */
const isTest = file => /(\.test|\/test[A-Z]\w*)\.tsx?$/.test(file)

/** The reason why one file must not import another. Undefined when it may. Both are paths from the project's root. */
export function importFault(file, target) {
  const [top, layer, ...place] = file.split('/')
  const [targetTop, targetLayer, ...targetPlace] = target.split('/')
  if (top === 'renderer' && targetTop === 'renderer') {
    // Files right in renderer/ start the UI or set up its tests.
    if (!place.length || !targetPlace.length) return
    if (!UI_LAYERS.includes(layer)) return `${layer}/ is no layer: choose one of ${UI_LAYERS.join(', ')}`
    if (UI_LAYERS.indexOf(targetLayer) > UI_LAYERS.indexOf(layer))
      return `${layer}/ lies below ${targetLayer}/: move down what both need, or let ${targetLayer}/ hand it in`
    if (layer === 'features' && targetLayer === 'features' && place[0] !== targetPlace[0] && targetPlace.length > 2)
      return `subfolders are a feature's own: move the file up into features/${targetPlace[0]}/ to share it`
    return
  }
  if (top === targetTop || isTest(file)) return
  if (top === 'renderer') return targetTop === 'bridge' ? undefined : 'the UI reaches the host only through the bridge'
  const allowed = OTHER_FOLDERS[top]
  if (!allowed) return
  if (!allowed.some(path => target.startsWith(`${path}/`)))
    return `${top}/ may import only ${allowed.join(', ') || 'itself'}`
}

const featureOf = path => /^renderer\/features\/([^/]+)\//.exec(path)?.[1]

/** The names of the features along the first import circle. Undefined when there is none. */
export function featureCircle(imports) {
  const uses = new Map()
  for (const [file, target] of imports) {
    const [from, to] = [featureOf(file), featureOf(target)]
    if (from && to && from !== to) uses.set(from, (uses.get(from) ?? new Set()).add(to))
  }
  const done = new Set()
  const walk = (feature, way) => {
    if (way.includes(feature)) return [...way.slice(way.indexOf(feature)), feature]
    if (done.has(feature)) return
    for (const next of uses.get(feature) ?? []) {
      const circle = walk(next, [...way, feature])
      if (circle) return circle
    }
    done.add(feature)
  }
  for (const feature of uses.keys()) {
    const circle = walk(feature, [])
    if (circle) return circle
  }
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

// Runs only when this file is started as a command: its test just imports the rules.
if (process.argv[1] && relative(process.argv[1], fileURLToPath(import.meta.url)) === '') {
  const faults = []
  const modules = new Map()
  const imports = []
  for (const folder of ['bridge', 'main', 'renderer', 'stand-ins', 'e2e']) {
    for (const file of sourceFiles(folder)) {
      // Windows and macOS take `dayGrid` and `DayGrid` for the same file.
      const name = file.replace(/\.tsx?$/, '').toLowerCase()
      if (modules.has(name)) faults.push(`${file} has the same name as ${modules.get(name)} where case doesn't count`)
      modules.set(name, file)
      for (const [, specifier] of readFileSync(join(root, file), 'utf8').matchAll(IMPORT)) {
        const target = resolveImport(file, specifier)
        if (!target) continue
        imports.push([file, target])
        const fault = importFault(file, target)
        if (fault) faults.push(`${file} imports ${specifier}: ${fault}`)
      }
    }
  }
  const circle = featureCircle(imports)
  if (circle) {
    faults.push(
      `features import one another in a circle: ${circle.join(' → ')}. Make the lower half a feature of its own`,
    )
    for (const [index, from] of circle.slice(0, -1).entries())
      for (const [file, target] of imports)
        if (featureOf(file) === from && featureOf(target) === circle[index + 1])
          faults.push(`  ${file} imports ${target}`)
  }
  for (const fault of faults) console.error(fault)
  process.exitCode = faults.length ? 1 : 0
}
