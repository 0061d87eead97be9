import { CONNECTION_KINDS, type FiscalRegisterSetting } from '@bridge/fiscal'
import { probeTcp, TransportError } from '../transport/tcpTransport'

/** Result of a connection test: without the maker's protocol, nothing more can be found out about a register. */
type Reach = { kind: 'reached' | 'unreachable' | 'noAddress' | 'serial' | 'usb' } | { kind: 'refused'; reason: string }

export async function reach({ connectionType, ipAddress = '', port = 0 }: FiscalRegisterSetting): Promise<Reach> {
  const connection = CONNECTION_KINDS[connectionType] ?? 'network'
  if (connection !== 'network') return { kind: connection }
  const host = ipAddress.trim()
  if (!host || !(port > 0)) return { kind: 'noAddress' }
  try {
    return { kind: (await probeTcp({ host, port })) ? 'reached' : 'unreachable' }
  } catch (error) {
    return { kind: 'refused', reason: error instanceof TransportError ? error.message : String(error) }
  }
}
