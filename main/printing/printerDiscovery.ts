/*
 * Searches for printers by opening connections to port 9100 on 254 addresses of a subnet at once,
 * subnet after subnet.
 */
import type { DiscoveredPrinter } from '@bridge/printing'
import { acceptsConnection } from '../acceptsConnection'
import type { Network } from './networkPrinting'

const PRINTER_PORT = 9100
const ANSWER_MS = 500

/** Tries every address of each subnet, written like 192.168.1, until one subnet has printers. Nothing is sent. */
export async function discoverNetworkPrinters(
  subnets: readonly string[],
  connect: Network['connect'],
): Promise<DiscoveredPrinter[]> {
  for (const subnet of subnets) {
    const found: DiscoveredPrinter[] = []
    // Index 0 to 253 gives the last parts 1 to 254, so .0 and .255 are left out.
    const tries = Array.from({ length: 254 }, async (_, index) => {
      const ip = `${subnet}.${index + 1}`
      if (await acceptsConnection(connect({ host: ip, port: PRINTER_PORT }), ANSWER_MS)) {
        // Printers are listed in the order they answer.
        found.push({ ip, port: PRINTER_PORT, name: `Yazici (${ip})` })
      }
    })
    await Promise.all(tries)
    if (found.length > 0) return found
  }
  return []
}
