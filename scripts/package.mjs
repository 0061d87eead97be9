// Makes an installer for the system it runs on: `npm run package https://…`, with the address of the server it signs in to.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages, readJson, requireNode, root, run } from './prepare.mjs'

const serverUrl = process.argv[2] ?? process.env.VITE_SERVER_URL
if (!URL.canParse(serverUrl) || !/^https?:$/.test(new URL(serverUrl).protocol)) {
  console.error('Which server does the program sign in to? npm run package https://…')
  process.exit(1)
}
requireNode(readJson('package-lock.json').packages['node_modules/electron'], 'An installer')
installPackages()
const isMade =
  run('npx', ['vite', 'build', '--app'], { VITE_SERVER_URL: serverUrl }) &&
  run('npx', ['electron-builder', '--config', 'installer/config.json'])
process.exitCode = isMade ? 0 : 1
if (isMade) await warnOfExamples()

/** Names the addresses that nobody has set: codes printed for a table would lead nowhere. */
async function warnOfExamples() {
  const { loadEnv } = await import('vite')
  const defaults = readFileSync(join(root, 'renderer/utils/build.ts'), 'utf8').matchAll(
    /setting\('(VITE_\w+)', '(.+\.example)'\)/g,
  )
  const settings = Object.fromEntries([...defaults].map(([, name, address]) => [name, address]))
  Object.assign(settings, loadEnv('production', join(root, 'renderer')))
  const examples = Object.entries(settings).filter(([, address]) => address.endsWith('.example'))
  if (examples.length === 0) return
  console.warn(
    '\nThe installer still has example addresses. Set them in renderer/.env.production, then run this again:',
  )
  for (const [name, address] of examples) console.warn(`${name}=${address}`)
}
