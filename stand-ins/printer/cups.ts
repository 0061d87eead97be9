/*
 * Runs a private cupsd from a temporary folder that holds its configuration, spool, logs and
 * socket. The caller gets the socket's path after the wait for it, and stopping ends the daemon
 * before the folder is removed.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chmodSync, existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'

const CUPSD = '/usr/sbin/cupsd'

export const hasCups = existsSync(CUPSD)

/**
 * A print system of its own, apart from this computer's: programs with `server` as CUPS_SERVER see only its queues.
 * Each queue passes its jobs unchanged to a printer on loopback.
 */
export async function startCups(queues: Record<string, { port: number }>) {
  const folder = mkdtempSync(join(tmpdir(), 'cups-'))
  // mkdtemp makes a folder that only its owner may enter. With 755, processes of other users can
  // reach the socket too.
  chmodSync(folder, 0o755)
  const server = join(folder, 'cups.sock')
  const file = (name: string, lines: string[]) => {
    const path = join(folder, name)
    writeFileSync(path, `${lines.join('\n')}\n`)
    return path
  }
  const subfolder = (name: string) => {
    mkdirSync(join(folder, name))
    return join(folder, name)
  }
  file(
    'printers.conf',
    Object.entries(queues).flatMap(([name, { port }]) => [
      `<Printer ${name}>`,
      `DeviceURI socket://127.0.0.1:${port}`,
      'State Idle',
      'Accepting Yes',
      '</Printer>',
    ]),
  )
  const allowAll = ['<Location />', 'Allow all', '</Location>', '<Policy default>', '<Limit All>', 'Allow all']
  // The arguments are evaluated before the spawn, so the files and subfolders exist when cupsd
  // starts. `-f` keeps it in the foreground: this child process is the daemon that `kill` and
  // `exitCode` refer to.
  const cupsd = spawn(CUPSD, [
    '-f',
    '-c',
    file('cupsd.conf', [`Listen ${server}`, 'Browsing No', 'WebInterface No', ...allowAll, '</Limit>', '</Policy>']),
    '-s',
    file('cups-files.conf', [
      `ServerRoot ${folder}`,
      `RequestRoot ${subfolder('spool')}`,
      `TempDir ${subfolder('tmp')}`,
      `CacheDir ${subfolder('cache')}`,
      `StateDir ${subfolder('state')}`,
      `AccessLog ${join(folder, 'access_log')}`,
      `ErrorLog ${join(folder, 'error_log')}`,
      `PageLog ${join(folder, 'page_log')}`,
    ]),
  ])
  // An exit also ends the wait, because the socket would then never appear.
  while (!existsSync(server) && cupsd.exitCode === null) await delay(20)

  return {
    server,
    async stop() {
      cupsd.kill()
      // Until it has exited, the daemon may still write to the folder.
      if (cupsd.exitCode === null) await once(cupsd, 'exit')
      rmSync(folder, { recursive: true })
    },
  }
}
