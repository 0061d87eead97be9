import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { writeAtomically } from './writeAtomically'

const path = () => join(app.getPath('userData'), 'waiting-writes.txt')

/**
 * Number of writes that the page keeps until the server can be reached. It is stored outside the page's own store: when
 * that is damaged, the user can be told how many writes were lost.
 */
export const waitingWritesHandlers = {
  setWaitingWrites: (count: unknown) => Number.isSafeInteger(count) && writeAtomically(path(), `${count}\n`),
  getWaitingWrites: () => {
    try {
      const count = Number(readFileSync(path(), 'utf8'))
      return Number.isSafeInteger(count) ? count : 0
    } catch {
      return 0
    }
  },
}
