// Everything that must hold before a change lands: `npm test`.
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { build, CHROMIUM_PACKAGES, installPackages, installPrograms, root, run, SERVICE_URL } from './prepare.mjs'

installPackages()
installPrograms({
  chromium: CHROMIUM_PACKAGES,
  Xvfb: 'xvfb',
  openbox: 'openbox',
  xdotool: 'xdotool',
  wmctrl: 'wmctrl',
  cupsd: 'cups',
  lp: 'cups-client',
  ip: 'iproute2',
})

const RESULTS = join(root, '.run/tests')
rmSync(RESULTS, { recursive: true, force: true })

const resultsFile = name => join(RESULTS, `${name}.json`)

const vitest = (name, ...projects) => {
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${resultsFile(name)}`]
  return run('npx', ['vitest', 'run', ...projects.map(project => `--project=${project}`), ...reporters])
}

const steps = [
  ['types', () => run('npx', ['tsc'])],
  ['lint', () => run('npm', ['run', '--silent', 'lint'])],
  ['unit tests', () => vitest('unit', 'core', 'screens')],
  ['build', () => build(SERVICE_URL)],
  ['stories', () => vitest('stories', 'stories')],
]

const summary = steps.map(([name, step]) => {
  console.log(`\n== ${name}`)
  const start = Date.now()
  const passed = step()
  if (!passed) process.exitCode = 1
  return `${name}: ${passed ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - start) / 1000)} s`
})
console.log(`\n${summary.join('\n')}`)

for (const name of ['unit', 'stories'].filter(name => existsSync(resultsFile(name)))) {
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(resultsFile(name), 'utf8'))
  console.log(`${name}: ${numPassedTests} passed, ${numFailedTests} failed`)
}
