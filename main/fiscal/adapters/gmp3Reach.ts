import { CONNECTION_KINDS, type FiscalRegisterSetting } from '@bridge/fiscal'
import { probeTcp, TransportError } from '../transport/tcpTransport'

/** As much as can be said of a register without its maker's protocol. */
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
