// Opens the program with a demo server: `npm start`, with the program's own arguments behind `--`.
import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, readFileSync } from 'node:fs'
import { createServer } from 'node:net'
import { dirname, join } from 'node:path'
import { createInterface } from 'node:readline'
import { build, CHROMIUM, installPackages, installPrograms, root, SERVICE_URL } from './prepare.mjs'

// The demo lives in Turkey, wherever it is tried.
process.env.TZ = 'Europe/Istanbul'

/** Ports of the demo's fiscal register and receipt printer, which the demo business has in its settings. */
const REGISTER_PORT = 4000
const PRINTER_PORT = 9100

/**
 * Held like a lock while a start prepares, because two builds at once would overwrite one another. Free again when the
 * process ends, however it ends.
 */
const START_PORT = 5079

/** Resolves to the function that releases the port, or to undefined when another program holds it. */
const holdPort = port =>
  new Promise(resolve => {
    const server = createServer().listen(port, '127.0.0.1')
    server.once('error', () => resolve())
    server.once('listening', () => resolve(() => new Promise(done => server.close(done))))
  })

async function isFree(port) {
  const release = await holdPort(port)
  await release?.()
  return release !== undefined
}

const isDemoRunning = () =>
  fetch(`${SERVICE_URL}/health`).then(
    answer => answer.ok,
    () => false,
  )

/** Ends with this process. */
function startStandIn(file, env = {}) {
  const standIn = spawn(process.execPath, ['--import', 'tsx', join('stand-ins', file)], {
    cwd: root,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  process.on('exit', () => standIn.kill())
  return standIn
}

async function startDemo(port) {
  const demo = startStandIn('service/server.ts', { PORT: port })
  const [line] = await once(createInterface(demo.stdout), 'line')
  const { url, accounts } = JSON.parse(line)
  console.log(`\nDemo server at ${url}. Sign in as:`)
  for (const { email, password, note } of accounts) console.log(`  ${email.padEnd(28)} ${password.padEnd(10)} ${note}`)
  console.log()
  return url
}

/** A second start shares the server of the first. If another program holds the port, the demo takes any free one. */
async function demoAddress() {
  const { port } = new URL(SERVICE_URL)
  if (await isFree(port)) return startDemo(port)
  return (await isDemoRunning()) ? SERVICE_URL : startDemo(0)
}

/** Installs the program in Electron and returns the path to start. Undefined after a failure, which is printed. */
function installInElectron() {
  const electron = join(root, 'node_modules/electron')
  const { status, stderr } = spawnSync(process.execPath, [join(electron, 'install.js')], {
    stdio: ['ignore', 'inherit', 'pipe'],
    encoding: 'utf8',
  })
  if (status !== 0) {
    const [reason = stderr.trim()] = /^.*Error.*$/m.exec(stderr) ?? []
    console.log(`Electron's own program can't be had here (${reason}). A stand-in opens the window in Chromium.`)
    return
  }
  const program = join(electron, 'dist', readFileSync(join(electron, 'path.txt'), 'utf8'))
  const resources = join(dirname(program), process.platform === 'darwin' ? '../Resources' : 'resources')
  // Inside Electron's resources the program runs like an installed one. Elsewhere it would want a development server.
  for (const part of ['package.json', 'dist'])
    cpSync(join(root, part), join(resources, 'app', part), { recursive: true })
  return program
}

/** On Linux, Electron's sandbox doesn't start for root, nor for users who may not open a namespace (Ubuntu 24.04). */
const hasSandbox = () =>
  process.platform !== 'linux' || (process.getuid() !== 0 && spawnSync('unshare', ['-Ur', 'true']).status === 0)

function openProgram(args) {
  const electron = installInElectron()
  if (electron) return spawn(electron, hasSandbox() ? args : ['--no-sandbox', ...args], { stdio: 'inherit' })
  if (!installPrograms({ ...CHROMIUM, 'xdg-open': 'xdg-utils' })) process.exit(1)
  const standIn = ['--import', 'tsx', 'stand-ins/desktop/electron.ts', '.']
  return spawn(process.execPath, [...standIn, ...args], { cwd: root, stdio: 'inherit' })
}

let program
const stop = () => (program ? program.kill() : process.exit(1))
process.on('SIGTERM', stop)
// When npm is ended, it doesn't end what it started: this process notices that its parent is gone.
const parent = process.ppid
setInterval(() => process.ppid === parent || stop(), 1000).unref()

const release = await holdPort(START_PORT)
if (!release) {
  console.error('Another start is under way. Try again when its window is open.')
  process.exit(1)
}
installPackages()
if (await isFree(REGISTER_PORT)) startStandIn('fiscal/start.ts').stdout.resume()
if (await isFree(PRINTER_PORT)) startStandIn('printer/start.ts').stdout.pipe(process.stdout)
if (!build(await demoAddress())) process.exit(1)
program = openProgram(process.argv.slice(2))
release()
// Ctrl+C reaches the program too: it ends first, then the demo.
process.on('SIGINT', () => {})
const [code] = await once(program, 'exit')
process.exit(code ?? 1)
