import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, SERVICE_URL } from './prepare.mjs'

/** The share of a run's presses that the program may ignore. More would annoy its users. */
const MOST_IGNORED = 1 / 200

/** Stories run the built program, so it has to be built from the sources as they are now. */
export default function setup() {
  if (!build(SERVICE_URL)) throw new Error('The program could not be built')
  const folder = mkdtempSync(join(tmpdir(), 'presses-'))
  process.env.PRESS_LOG = join(folder, 'log')
  writeFileSync(process.env.PRESS_LOG, '')
  return () => {
    // The log has a line for each press: the control's name if the press was ignored, or else an empty one.
    const presses = readFileSync(process.env.PRESS_LOG, 'utf8').split('\n').slice(0, -1)
    rmSync(folder, { recursive: true })
    const ignored = presses.filter(Boolean)
    console.log([`The program ignored ${ignored.length} of ${presses.length} presses.`, ...ignored].join('\n'))
    // Two presses may always be ignored: in a run of few stories, one could already exceed the share.
    if (ignored.length <= Math.max(2, presses.length * MOST_IGNORED)) return
    console.error('These are too many.')
    // Fails the run. Vitest would only print an error that is thrown here.
    process.exitCode = 1
  }
}
