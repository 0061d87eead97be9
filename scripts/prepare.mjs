// What a fresh clone lacks. Only Node's own modules are used here: the packages may not be there yet.
import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))
/** Where the page looks for a server until its settings name another. */
export const SERVICE_URL = 'http://127.0.0.1:5080'

// Trials and the demo stay on this computer: no search for printers in its network, no map and no fonts from outside.
process.env.KORVANTA_PRINTER_SUBNETS ??= '127.0.0'
process.env.VITE_MAP_TILES ??= `${SERVICE_URL}/api/map-tiles/{z}/{x}/{y}`
process.env.VITE_WEB_FONTS ??= `${SERVICE_URL}/api/web-fonts`
process.env.VITE_CATALOG_SITE ??= `${SERVICE_URL}/api/catalogue-site`

/** Runs a command in the project and shows what it prints. True when it succeeded. */
export function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, {
    cwd: root,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'inherit', 'inherit'],
    // On Windows npm and npx are scripts, and only a shell runs those.
    shell: process.platform === 'win32',
  })
  return status === 0
}

const readJson = path => JSON.parse(readFileSync(join(root, path), 'utf8'))

function hasPackages() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false
  const installed = readJson('node_modules/.package-lock.json').packages
  return Object.entries(readJson('package-lock.json').packages).every(
    // Optional packages are for one kind of computer each.
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  )
}

export function installPackages() {
  if (hasPackages()) return
  console.log('Installing the packages …')
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1)
}

function isInstalled(program) {
  const folders = [...(process.env.PATH ?? '').split(delimiter), '/usr/sbin', '/sbin']
  return folders.some(folder => {
    try {
      accessSync(join(folder, program), constants.X_OK)
      return true
    } catch {
      return false
    }
  })
}

/** The second one makes the browser's own dates, numbers and texts Turkish. */
export const CHROMIUM_PACKAGES = 'chromium chromium-l10n'

/** `programs`: the name of each program, and the system packages that bring it. */
export function installPrograms(programs) {
  const missing = Object.keys(programs).filter(program => !isInstalled(program))
  if (!missing.length) return
  const packages = missing.flatMap(program => programs[program].split(' '))
  if (process.getuid?.() === 0 && isInstalled('apt-get')) {
    console.log(`Installing ${packages.join(', ')} …`)
    const env = { DEBIAN_FRONTEND: 'noninteractive' }
    run('apt-get', ['update', '-q'], env)
    if (run('apt-get', ['install', '-qy', '--no-install-recommends', ...packages], env)) return
  }
  console.error(
    `Missing on this computer: ${missing.join(', ')}. On Debian: sudo apt-get install ${packages.join(' ')}`,
  )
  process.exit(1)
}

const SOURCES = ['bridge', 'main', 'renderer', 'package.json', 'vite.config.ts']

function lastChange(path) {
  const file = statSync(join(root, path))
  if (!file.isDirectory()) return file.mtimeMs
  return Math.max(file.mtimeMs, ...readdirSync(join(root, path)).map(name => lastChange(join(path, name))))
}

/** Builds the program with a server's address, unless the last build still holds. */
export function build(serverUrl) {
  // Every build empties this folder: the file is there only if the last one was made here.
  const stamp = join(root, 'dist/renderer/.server-url')
  const isCurrent =
    existsSync(stamp) &&
    readFileSync(stamp, 'utf8') === serverUrl &&
    SOURCES.every(source => lastChange(source) < statSync(stamp).mtimeMs)
  if (isCurrent) return true
  // Started by Vitest, the build would take over its NODE_ENV and bring React's development version.
  const env = { VITE_SERVER_URL: serverUrl, NODE_ENV: 'production' }
  if (!run('npx', ['vite', 'build', '--app', '--logLevel', 'warn'], env)) return false
  writeFileSync(stamp, serverUrl)
  return true
}
