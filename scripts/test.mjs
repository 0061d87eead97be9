// Everything that must hold before a change lands: `npm test`.
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { build, CHROMIUM, DESKTOP, installPackages, installPrograms, root, run, SERVICE_URL } from './prepare.mjs'

// Missing programs are named at once, so that they can be installed while the first steps run.
installPrograms(DESKTOP)
installPackages()

const RESULTS = join(root, '.run/tests')
rmSync(RESULTS, { recursive: true, force: true })

const resultsFile = name => join(RESULTS, `${name}.json`)

const vitest = (name, ...options) => {
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${resultsFile(name)}`]
  return run('npx', ['vitest', 'run', ...options, ...reporters])
}

function unitTests() {
  const projects = ['--project=core', '--project=screens']
  if (installPrograms(CHROMIUM)) return vitest('unit', ...projects)
  console.log('The tests that need a browser are left out.')
  return vitest('unit', ...projects, '--exclude=**/inChromium.test.ts')
}

/** Each step returns whether it passed, or undefined if it couldn't run. */
const steps = [
  ['types', () => run('npx', ['tsc'])],
  ['lint', () => run('npm', ['run', '--silent', 'lint'])],
  ['unit tests', unitTests],
  ['build', () => build(SERVICE_URL)],
  ['stories', () => (installPrograms(DESKTOP) ? vitest('stories', '--project=stories') : undefined)],
]

const summary = steps.map(([name, step]) => {
  console.log(`\n== ${name}`)
  const start = Date.now()
  const passed = step()
  if (!passed) process.exitCode = 1
  if (passed === undefined) return `${name}: DID NOT RUN, programs are missing`
  return `${name}: ${passed ? 'passed' : 'FAILED'} in ${Math.round((Date.now() - start) / 1000)} s`
})
console.log(`\n${summary.join('\n')}`)

for (const name of ['unit', 'stories'].filter(name => existsSync(resultsFile(name)))) {
  const { numPassedTests, numFailedTests, testResults } = JSON.parse(readFileSync(resultsFile(name), 'utf8'))
  console.log(`${name}: ${numPassedTests} passed, ${numFailedTests} failed`)
  // Named again here, because a long log may be cut to its end.
  for (const { name: file, message, assertionResults } of testResults) {
    if (message) console.log(`\nFAILED: ${file}\n${message}`)
    for (const { fullName, failureMessages } of assertionResults.filter(({ status }) => status === 'failed'))
      console.log(`\nFAILED: ${fullName}\n${failureMessages.join('\n')}`)
  }
}
