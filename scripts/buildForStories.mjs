import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, SERVICE_URL } from './prepare.mjs'

/** Of all presses in a run, the program may ignore this share. More would annoy its users. */
const MOST_IGNORED = 1 / 200

/** Stories run the built program, so it has to be built from the sources as they are now. */
export default function setup() {
  if (!build(SERVICE_URL)) throw new Error('The program could not be built')
  const folder = mkdtempSync(join(tmpdir(), 'presses-'))
  process.env.PRESS_LOG = join(folder, 'log')
  writeFileSync(process.env.PRESS_LOG, '')
  return () => {
    // A line for each press, which names those that were ignored.
    const presses = readFileSync(process.env.PRESS_LOG, 'utf8').split('\n').slice(0, -1)
    rmSync(folder, { recursive: true })
    const ignored = presses.filter(Boolean)
    console.log([`The program ignored ${ignored.length} of ${presses.length} presses.`, ...ignored].join('\n'))
    // A few stories press too seldom for a share.
    if (ignored.length <= Math.max(2, presses.length * MOST_IGNORED)) return
    console.error('These are too many.')
    // Vitest only prints what is thrown here.
    process.exitCode = 1
  }
}
