// Makes an installer for the system it runs on: `npm run package https://…`, with the address of the server it signs in to.
import { installPackages, readJson, requireNode, run } from './prepare.mjs'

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
