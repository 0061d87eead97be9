/*
 * Logs prints into a temporary folder that is removed when its test finishes, then compares the
 * file's text or size. The last test uses a folder that can't be written.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { logPrint, PRINT_LOG_BYTES, printLogPath } from './printLog'

function makeFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'prints-'))
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }))
  return { folder, read: () => readFileSync(printLogPath(folder), 'utf8') }
}

const line = { kind: 'kitchen', order: 'PK-7', step: 'own', printer: 'Mutfak', ways: 'bridge:ok', outcome: 'printed' }

test('each document is one line, whatever its names hold', () => {
  const { folder, read } = makeFolder()
  // The line break and the tab must come out as spaces, or one print would look like two.
  expect(logPrint(folder, { ...line, printer: 'Mutfak\n2026-01-01\tkitchen' })).toBe(true)
  expect(logPrint(folder, { kind: 'receipt', order: 12, outcome: 'no-printer' })).toBe(true)
  expect([undefined, 'printed', { ...line, outcome: undefined }].map(each => logPrint(folder, each))).not.toContain(
    true,
  )
  expect(read().replace(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d/gm, 'time')).toBe(
    'time\tkitchen\tPK-7\town\tMutfak 2026-01-01 kitchen\tbridge:ok\tprinted\ntime\treceipt\t12\t-\t-\t-\tno-printer\n',
  )
})

test('the newest megabyte stays', () => {
  const { folder, read } = makeFolder()
  // `ı` takes two bytes, so a line has 12. `repeat` rounds down to 174762 lines, 2097144 bytes: 8
  // short of twice the limit, so the next logged line triggers the cut.
  writeFileSync(printLogPath(folder), 'Eski satır\n'.repeat(PRINT_LOG_BYTES / 6))
  logPrint(folder, line)
  const kept = read()
  expect(Buffer.byteLength(kept)).toBeGreaterThan(PRINT_LOG_BYTES - 100)
  expect(Buffer.byteLength(kept)).toBeLessThanOrEqual(PRINT_LOG_BYTES)
  // The log starts with a whole line because the one broken by the cut is dropped.
  expect(kept).toMatch(/^Eski satır\n[\s\S]*\tPK-7\t.*\tprinted\n$/)
})

test('a log that can’t be written throws no error', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(logPrint('/nowhere', line)).toBe(false)
})
