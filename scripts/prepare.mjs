// Provides whatever a fresh clone lacks. Imports only Node's own modules: the packages may not be installed yet.
import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { delimiter, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))
/** Where the page looks for a server until its settings name another. */
export const SERVICE_URL = 'http://127.0.0.1:5080'

// Trials and the demo look for no printers in this computer's network.
process.env.KORVANTA_PRINTER_SUBNETS ??= '127.0.0'

export const readJson = path => JSON.parse(readFileSync(join(root, path), 'utf8'))

/** Ends the script with a clear message when Node is too old: later steps would end in a stack trace. */
export function requireNode({ engines }, user) {
  const [wanted] = /\d+\.\d+/.exec(engines.node)
  const order = version => version.split('.', 2).reduce((sum, part) => sum * 1000 + Number(part), 0)
  if (order(process.versions.node) >= order(wanted)) return
  console.error(`${user} needs Node ${wanted} or newer. This is Node ${process.versions.node}.`)
  process.exit(1)
}

requireNode(readJson('package.json'), 'Korvanta')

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
      accessSync(resolve(folder, program), constants.X_OK)
      return true
    } catch {
      return false
    }
  })
}

/** `chromium-l10n` makes the browser's texts and dates Turkish, `chromium-sandbox` lets ordinary users start it. */
export const CHROMIUM = { [process.env.CHROMIUM ?? 'chromium']: 'chromium chromium-l10n chromium-sandbox' }

/** Programs that the stories need: a desktop and a printer. */
export const DESKTOP = {
  ...CHROMIUM,
  Xvfb: 'xvfb',
  openbox: 'openbox',
  xdotool: 'xdotool',
  wmctrl: 'wmctrl',
  cupsd: 'cups',
  lp: 'cups-client',
  ip: 'iproute2',
  pkill: 'procps',
}

/** `programs` maps a program's name or path to the system packages that bring it. False when one can't be installed. */
export function installPrograms(programs) {
  const missing = Object.keys(programs).filter(program => !isInstalled(program))
  if (!missing.length) return true
  const packages = missing.flatMap(program => programs[program].split(' '))
  if (process.getuid?.() === 0 && isInstalled('apt-get')) {
    console.log(`Installing ${packages.join(', ')} …`)
    const env = { DEBIAN_FRONTEND: 'noninteractive' }
    run('apt-get', ['update', '-q'], env)
    run('apt-get', ['install', '-qy', '--no-install-recommends', ...packages], env)
    if (missing.every(isInstalled)) return true
  }
  console.error(
    `Missing on this computer: ${missing.join(', ')}. On Debian: sudo apt-get install ${packages.join(' ')}`,
  )
  return false
}

const SOURCES = ['bridge', 'main', 'renderer', 'package.json', 'vite.config.ts']

function lastChange(path) {
  const file = statSync(join(root, path))
  if (!file.isDirectory()) return file.mtimeMs
  return Math.max(file.mtimeMs, ...readdirSync(join(root, path)).map(name => lastChange(join(path, name))))
}

/** Builds the program for a demo server, unless the last build still holds. */
export function build(serverUrl) {
  // Every build empties this folder: the file exists only if this function made the last build.
  const stamp = join(root, 'dist/renderer/.server-url')
  const isCurrent =
    existsSync(stamp) &&
    readFileSync(stamp, 'utf8') === serverUrl &&
    SOURCES.every(source => lastChange(source) < statSync(stamp).mtimeMs)
  if (isCurrent) return true
  console.log('Building …')
  // Vitest sets NODE_ENV for the processes that it starts: the build would include React's development version.
  const env = { VITE_SERVER_URL: serverUrl, NODE_ENV: 'production' }
  if (!run('npx', ['vite', 'build', '--app', '--mode', 'demo', '--logLevel', 'warn'], env)) return false
  writeFileSync(stamp, serverUrl)
  return true
}
