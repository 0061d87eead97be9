import { appendFileSync, readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { PrintLogLine } from '@bridge/printing'
import { safeText } from '@bridge/safeText'
import { attempt } from './attempt'
import { untrusted } from './untrusted'
import { writeAtomically } from './writeAtomically'

export const PRINT_LOG_BYTES = 1024 * 1024

export const printLogPath = (userDataDir: string) => join(userDataDir, 'prints.log')

/** The last `PRINT_LOG_BYTES` of the log, without the line that the cut broke. */
function newestLines(path: string) {
  const newest = readFileSync(path).subarray(-PRINT_LOG_BYTES)
  return newest.subarray(newest.indexOf('\n') + 1).toString()
}

/** Adds a line for each print. When a ticket came out twice or not at all, the log shows which computer did what. */
export function logPrint(userDataDir: string, line: unknown): boolean {
  const { kind, order, step, printer, ways, outcome } = untrusted<PrintLogLine>(line)
  if (typeof kind !== 'string' || typeof outcome !== 'string') return false
  const time = new Date().toLocaleString('sv')
  const fields = [time, kind, order, step, printer, ways, outcome].map(field => safeText(field) || '-')
  const path = printLogPath(userDataDir)
  return (
    attempt('Yazdırma kaydı yazılamadı', () => {
      appendFileSync(path, `${fields.join('\t')}\n`)
      // Cut only at twice the limit. Cutting at each line would rewrite a full log for each ticket.
      return statSync(path).size < 2 * PRINT_LOG_BYTES || writeAtomically(path, newestLines(path))
    }) ?? false
  )
}
