import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { ForksPoolWorker, type PoolRunnerInitializer } from 'vitest/node'

const PROGRAM = fileURLToPath(new URL('ownMachine.sh', import.meta.url))

/** False where the system doesn't let this user have a network and processes of their own. */
export const hasOwnMachine = spawnSync(PROGRAM, ['--version']).status === 0

class OwnMachineWorker extends ForksPoolWorker {
  override readonly name = 'own-machine'

  override start() {
    // `start` forks the worker with the program in `execPath` before it returns.
    const node = process.execPath
    process.execPath = PROGRAM
    const started = super.start()
    process.execPath = node
    return started
  }
}

/**
 * Runs each file of stories as if on a computer of its own: the program's fixed port is free, nothing reaches the real
 * network, and no process outlives the file.
 */
export const ownMachine: PoolRunnerInitializer = {
  name: 'own-machine',
  createPoolWorker: options => new OwnMachineWorker(options),
}
