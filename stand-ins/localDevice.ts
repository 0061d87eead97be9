import { once } from 'node:events'
import type { Server, Socket } from 'node:net'

/** Switches a simulated device on, for this machine only. Port 0 takes a free one. */
export async function listenOnLoopback(server: Server, port: number) {
  const sockets = new Set<Socket>()
  server.on('connection', (socket: Socket) => {
    sockets.add(socket)
    socket.once('close', () => sockets.delete(socket))
  })
  server.listen(port, '127.0.0.1')
  await once(server, 'listening')
  const address = server.address()
  if (typeof address !== 'object' || !address) throw new Error('The device has no port')
  return {
    port: address.port,
    /** Breaks all open connections and refuses new ones. */
    async switchOff() {
      for (const socket of sockets) socket.destroy()
      server.close()
      await once(server, 'close')
    },
  }
}
