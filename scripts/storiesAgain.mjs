// Finds stories that fail now and then: `npm run stories:again`, followed by names to run only some of them.
import { spawn } from 'node:child_process'
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join, relative } from 'node:path'
import { build, DESKTOP, installPackages, installPrograms, root, SERVICE_URL } from './prepare.mjs'

const ROUNDS = 5

// Sets the number of workers. The stories' own settings would override the option `--maxWorkers`.
const atOnce = workers => ({ VITEST_MAX_WORKERS: `${workers}` })
const asTheyAre = { name: 'as they are' }
const crowded = { name: 'on three processors', env: atOnce(5) }
const slow = { name: 'with a slow server', env: { ANSWER_DELAY: '400', ...atOnce(6) } }

const processors = availableParallelism()
/** Lanes run side by side, each on processors of its own. */
const LANES = processors >= 8 ? [[crowded], [slow, asTheyAre]] : [[asTheyAre, crowded, slow]]

let lanesOpen = LANES.length
function processorsFor(way) {
  if (way === crowded) return '0-2'
  return `${lanesOpen > 1 ? 3 : 0}-${processors - 1}`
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

/** Resolves to true when all stories passed. */
function runStories(round, way) {
  const run = `run ${round} of ${ROUNDS} ${way.name}`
  console.log(`\n== Begins: ${run}`)
  rmSync(resultsOf(way), { force: true })
  const reports = ['--reporter=default', '--reporter=json', `--outputFile.json=${resultsOf(way)}`]
  const vitest = ['npx', 'vitest', 'run', '--project=stories', '--bail=1', ...reports, ...process.argv.slice(2)]
  const stories = spawn('taskset', ['-c', processorsFor(way), ...vitest], {
    cwd: root,
    env: { ...process.env, ...way.env },
    stdio: ['ignore', 'inherit', 'inherit'],
  })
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
// Built here once: the lanes would build at the same time and overwrite one another.
if (!build(SERVICE_URL)) process.exit(1)
let hasFailed = false
async function runLane(ways) {
  for (const way of ways)
    for (let round = 1; round <= ROUNDS && !hasFailed; round++) if (!(await runStories(round, way))) hasFailed = true
  lanesOpen--
}
await Promise.all(LANES.map(runLane))
if (hasFailed) process.exit(1)
console.log(`\nAll ${ROUNDS * 3} runs passed`)
