import { once } from 'node:events'
import type { Socket } from 'node:net'
import { withinTime } from './timeLimit'

/** Whether the device answers a connection that is being opened. Nothing is sent. */
export async function acceptsConnection(socket: Socket, limitMs: number): Promise<boolean> {
  try {
    await withinTime(once(socket, 'connect'), limitMs, '')
    return true
  } catch {
    return false
  } finally {
    socket.destroy()
  }
}
