import { linkSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, watch, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface SecondStart {
  args: string[]
  folder: string
  data: unknown
}

/** Tells a process from a later one with the same id. Empty where the system has no `/proc`. */
function startTime(processId: number) {
  try {
    return readFileSync(`/proc/${processId}/stat`, 'utf8').split(') ')[1]?.split(' ')[19]
  } catch {
    return ''
  }
}

function isHeld(lock: string) {
  try {
    const holder: { id: number; started: string } = JSON.parse(readFileSync(lock, 'utf8'))
    process.kill(holder.id, 0)
    return startTime(holder.id) === holder.started
  } catch {
    return false
  }
}

/** True for the first start. A later start passes its arguments on to the first, and gets false. */
export function takeInstanceLock(userData: string, start: SecondStart, onSecondStart: (start: SecondStart) => void) {
  const lock = join(userData, 'instance.lock')
  const inbox = join(userData, 'second-starts')
  const draft = join(userData, `start-${process.pid}`)
  mkdirSync(inbox, { recursive: true })

  if (isHeld(lock)) {
    writeFileSync(draft, JSON.stringify(start))
    renameSync(draft, join(inbox, String(process.pid)))
    return false
  }
  rmSync(lock, { force: true })
  writeFileSync(draft, JSON.stringify({ id: process.pid, started: startTime(process.pid) }))
  try {
    // A link appears together with its content, and fails if another start was quicker. A plain write ensures neither.
    linkSync(draft, lock)
  } catch {
    return takeInstanceLock(userData, start, onSecondStart)
  } finally {
    rmSync(draft)
  }
  process.on('exit', () => rmSync(lock, { force: true }))
  watch(inbox, () => {
    for (const name of readdirSync(inbox)) {
      const letter = join(inbox, name)
      const secondStart: SecondStart = JSON.parse(readFileSync(letter, 'utf8'))
      rmSync(letter)
      onSecondStart(secondStart)
    }
  })
  return true
}
