import { execFile, spawn } from 'node:child_process'
import { randomInt } from 'node:crypto'
import { once } from 'node:events'
import type { Readable } from 'node:stream'
import { promisify } from 'node:util'

const run = promisify(execFile)

/** A virtual screen with a window manager: without one, windows can't be minimised. */
export async function openDisplay() {
  // Without a number, servers that start at once would all take the first free one, and spoil one another's files.
  const name = `:${randomInt(100, 50_000)}`
  const server = spawn('Xvfb', [name, '-displayfd', '3', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const ended = once(server, 'exit').then(() => {
    throw new Error('The screen does not start')
  })
  await Promise.race([once(server.stdio[3] as Readable, 'data'), ended])
  const env = { ...process.env, DISPLAY: name }
  const manager = spawn('openbox', { stdio: 'ignore', env })

  /** The id of the window whose title bar shows this text. */
  async function find(title: string) {
    const { stdout } = await run('wmctrl', ['-l'], { env })
    const line = stdout.split('\n').find(line => line.endsWith(` ${title}`))
    if (!line) throw new Error(`No window "${title}" on the screen:\n${stdout}`)
    return line.slice(0, line.indexOf(' '))
  }

  return {
    name,
    /** Does the same as the buttons in a window's title bar. */
    async closeWindow(title: string) {
      await run('wmctrl', ['-i', '-c', await find(title)], { env })
    },
    async minimizeWindow(title: string) {
      await run('xdotool', ['windowminimize', await find(title)], { env })
    },
    async pressKey(key: string) {
      await run('xdotool', ['key', key], { env })
    },
    end() {
      manager.kill()
      server.kill()
    },
  }
}
