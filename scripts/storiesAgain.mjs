// Finds the stories that fail now and then: `npm run stories:again`, for some of them with their names behind it.
import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join, relative } from 'node:path'
import { root, run } from './prepare.mjs'

const ROUNDS = 5
const WAYS = [
  { name: 'as they are', command: ['npx', 'vitest'] },
  { name: 'on three processors', command: ['taskset', '-c', '0-2', 'npx', 'vitest', '--maxWorkers=5'] },
  // The processors wait most of the time, and so take more stories at once.
  { name: 'with a slow server', command: ['npx', 'vitest', '--maxWorkers=90%'], env: { ANSWER_DELAY: '400' } },
]

const RESULTS = join(root, '.run/tests/again.json')

function failedStories() {
  if (!existsSync(RESULTS)) return ['no story, but the run itself']
  const { testResults } = JSON.parse(readFileSync(RESULTS, 'utf8'))
  return testResults
    .filter(({ status }) => status === 'failed')
    .map(({ name, assertionResults }) => {
      const titles = assertionResults.filter(({ status }) => status === 'failed').map(({ title }) => `"${title}"`)
      return `${relative(root, name)} ${titles.join(', ')}`
    })
}

for (let round = 1; round <= ROUNDS; round++)
  for (const { name, command, env } of WAYS) {
    console.log(`\n== Run ${round} of ${ROUNDS} ${name}`)
    rmSync(RESULTS, { force: true })
    const [program, ...options] = command
    const reports = ['--reporter=default', '--reporter=json', `--outputFile.json=${RESULTS}`]
    if (
      !run(program, [...options, 'run', '--project=stories', '--bail=1', ...reports, ...process.argv.slice(2)], env)
    ) {
      console.error(`\nFAILED in run ${round} of ${ROUNDS} ${name}: ${failedStories().join('; ')}`)
      process.exit(1)
    }
  }
console.log(`\nAll ${ROUNDS * WAYS.length} runs passed`)
