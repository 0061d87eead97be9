import { execFile } from 'node:child_process'
import { existsSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { win32 } from 'node:path'
import { promisify } from 'node:util'
import { isRecord } from '@bridge/foreignData'
import type { PrinterResult } from '@bridge/printing'
import { refused } from './printerResults'
import { POWERSHELL_RAW_PRINT_SCRIPT, PRINTER_NAME_VARIABLE, UNCERTAIN_EXIT_STATUS } from './rawPrintScript'
import { MAX_PRINT_HTML_BYTES, TOO_LARGE_TEXT } from './silentPrinting'
import type { SystemPrinterNameResult } from './systemPrinterPolicy'

/** Some USB printers' drivers print pages as blank paper: their queue gets the ESC/POS bytes past the driver. */

const RAW_PRINT_TIMEOUT_MS = 10_000

interface Process {
  args: string[]
  input: string | Uint8Array
  env?: NodeJS.ProcessEnv
}

/** The operating system's program that writes into a printer's queue. */
export interface Spooler {
  program: string
  /** Must be absolute: a bare name would start the first program of that name on the search path. */
  paths: string[]
  job: (printerName: string, bytes: Uint8Array) => Process
}

/** Absolute, for the reason that `Spooler.paths` tells. */
export const windowsProgram = (...path: string[]) =>
  win32.join(process.env.SystemRoot || process.env.windir || 'C:\\Windows', 'System32', ...path)

export const WINDOWS_SPOOLER: Spooler = {
  program: 'powershell.exe',
  paths: [windowsProgram('WindowsPowerShell', 'v1.0', 'powershell.exe')],
  job: (printerName, bytes) => ({
    args: ['-NoProfile', '-NonInteractive', '-Command', POWERSHELL_RAW_PRINT_SCRIPT],
    input: Buffer.from(bytes).toString('base64'),
    env: { ...process.env, [PRINTER_NAME_VARIABLE]: printerName },
  }),
}

export const CUPS_SPOOLER: Spooler = {
  program: 'lp komutu',
  paths: ['/usr/bin/lp', '/bin/lp', '/usr/local/bin/lp', '/opt/homebrew/bin/lp'],
  job: (printerName, bytes) => ({ args: ['-o', 'raw', '-d', printerName, '-'], input: bytes }),
}

const failed = (detail: string) => refused(`Ham ESC/POS yazdirma basarisiz: ${detail}`)

export function createRawPrinting(
  resolveSystemPrinterName: (name: string) => Promise<SystemPrinterNameResult>,
  { program, paths, job }: Spooler,
) {
  const path = paths.find(existsSync)

  return async function printRawToWindowsPrinter(deviceName: string, bytes: Uint8Array): Promise<PrinterResult> {
    if (!deviceName.trim()) return refused('Ham ESC/POS yazdirma icin sistem yazicisi adi bos')
    const printer = await resolveSystemPrinterName(deviceName)
    if (!printer.ok) return { ...refused(printer.error), targetRejected: true }
    if (bytes.length === 0) return refused('Yazdirilacak ESC/POS icerigi bos')
    if (bytes.length > MAX_PRINT_HTML_BYTES) return refused(TOO_LARGE_TEXT)
    if (!path) return failed(`${program} bulunamadi`)
    try {
      await runRawPrintProcess(path, job(printer.name, bytes))
      return { success: true }
    } catch (error) {
      console.error('[printerService] ham ESC/POS yazdirma hatasi:', error)
      if (!mayHavePrinted(error)) return failed(rawPrintErrorMessage(error))
      return { ...refused('Ham ESC/POS yazdirma zaman asimina ugradi (is yaziciada surmus olabilir)'), timedOut: true }
    }
  }
}

async function runRawPrintProcess(path: string, { args, input, env }: Process) {
  const running = promisify(execFile)(path, args, {
    env,
    // Programs look for libraries in the current folder, which may be one that others write to.
    cwd: tmpdir(),
    timeout: RAW_PRINT_TIMEOUT_MS,
    killSignal: 'SIGKILL',
    maxBuffer: MAX_PRINT_HTML_BYTES,
    windowsHide: true,
  })
  // Write errors are ignored: the exit status tells why the process stopped reading.
  running.child.stdin?.on('error', () => {})
  running.child.stdin?.end(input)
  await running
}

function mayHavePrinted(failure: unknown) {
  if (!isRecord(failure)) return false
  return failure.killed === true || Boolean(failure.signal) || failure.code === UNCERTAIN_EXIT_STATUS
}

/** Prefers the exit status: the error's own message would show the user the command line and the program's path. */
function rawPrintErrorMessage(failure: unknown) {
  const detail = isRecord(failure) ? (failure.code ?? failure.message) : undefined
  return String(detail ?? 'bilinmeyen hata')
    .replace(/\n.*/s, '')
    .slice(0, 200)
}
