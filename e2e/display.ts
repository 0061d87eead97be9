import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import type { Readable } from 'node:stream'
import { promisify } from 'node:util'

const run = promisify(execFile)

/** A screen that nobody sees, with a window manager: without one, minimising does nothing. */
export async function openDisplay() {
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [number] = await once(server.stdio[3] as Readable, 'data')
  const name = `:${String(number).trim()}`
  const env = { ...process.env, DISPLAY: name }
  const manager = spawn('openbox', { stdio: 'ignore', env })

  /** The window whose title bar shows this text. */
  async function find(title: string) {
    const { stdout } = await run('wmctrl', ['-l'], { env })
    const [id] =
      stdout
        .split('\n')
        .find(line => line.endsWith(` ${title}`))
        ?.split(' ') ?? []
    if (!id) throw new Error(`No window "${title}" on the screen:\n${stdout}`)
    return id
  }

  return {
    name,
    /** What users do with a window's title bar. */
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
