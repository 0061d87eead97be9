// Finds the stories that fail now and then: `npm run stories:again`, for some of them with their names behind it.
import { spawn } from 'node:child_process'
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join, relative } from 'node:path'
import { build, DESKTOP, installPackages, installPrograms, root, SERVICE_URL } from './prepare.mjs'

const ROUNDS = 5

const asTheyAre = { name: 'as they are', command: ['npx', 'vitest'] }
// The option `--maxWorkers` gives way to what the stories' own settings say.
const fiveAtOnce = { VITEST_MAX_WORKERS: '5' }
const crowded = {
  name: 'on three processors',
  command: ['taskset', '-c', '0-2', 'npx', 'vitest'],
  env: fiveAtOnce,
}
const slow = { name: 'with a slow server', command: ['npx', 'vitest'], env: { ANSWER_DELAY: '400' } }

/** Those of one step run side by side, each on processors of its own. */
const STEPS = [[asTheyAre], [crowded], [slow]]
const processors = availableParallelism()
if (processors >= 8) {
  slow.command = ['taskset', '-c', `3-${processors - 1}`, 'npx', 'vitest']
  Object.assign(slow.env, fiveAtOnce)
  STEPS.splice(1, 2, [crowded, slow])
}

const resultsOf = ({ name }) => join(root, `.run/tests/again ${name}.json`)

function failedStories(way) {
  if (!existsSync(resultsOf(way))) return ['no story, but the run itself']
  const { testResults } = JSON.parse(readFileSync(resultsOf(way), 'utf8'))
  return testResults
    .filter(({ status }) => status === 'failed')
    .map(({ name, assertionResults }) => {
      const titles = assertionResults.filter(({ status }) => status === 'failed').map(({ title }) => `"${title}"`)
      return `${relative(root, name)} ${titles.join(', ')}`
    })
}

/** Resolves with whether all stories passed. */
function runStories(round, way) {
  const run = `run ${round} of ${ROUNDS} ${way.name}`
  console.log(`\n== Begins: ${run}`)
  rmSync(resultsOf(way), { force: true })
  const [program, ...options] = way.command
  const reports = ['--reporter=default', '--reporter=json', `--outputFile.json=${resultsOf(way)}`]
  const stories = spawn(
    program,
    [...options, 'run', '--project=stories', '--bail=1', ...reports, ...process.argv.slice(2)],
    { cwd: root, env: { ...process.env, ...way.env }, stdio: ['ignore', 'inherit', 'inherit'] },
  )
  return new Promise((resolve, reject) => {
    stories.on('error', reject)
    stories.on('exit', status => {
      if (status === 0) console.log(`\n== Passed: ${run}`)
      else console.error(`\nFAILED in ${run}: ${failedStories(way).join('; ')}`)
      resolve(status === 0)
    })
  })
}

installPackages()
if (!installPrograms(DESKTOP)) process.exit(1)
// Two runs that begin at once would build over one another.
if (!build(SERVICE_URL)) process.exit(1)
for (let round = 1; round <= ROUNDS; round++)
  for (const ways of STEPS) {
    const passed = await Promise.all(ways.map(way => runStories(round, way)))
    if (passed.includes(false)) process.exit(1)
  }
console.log(`\nAll ${ROUNDS * 3} runs passed`)
