import type { DiscoveredPrinter } from '@bridge/printing'
import toast from 'react-hot-toast'
import { postToPrintAgent } from '@/print/agent'
import { getPrintAgentUrl } from '@/print/localSettings'
import { isRecord } from '@/utils/foreignData'
import { AGENT_WANTS_TOKEN } from './printerTests'

const AGENT_TIMEOUT_MS = 20_000

type Search = { kind: 'done'; printers: DiscoveredPrinter[] } | { kind: 'noWay' } | { kind: 'tokenWanted' }

function readPrinters(body: Record<string, unknown>): DiscoveredPrinter[] {
  const printers = Array.isArray(body.printers) ? body.printers.filter(isRecord) : []
  return printers.map(({ ip, ipAddress, port, name }) => ({
    ip: String(ip ?? ipAddress ?? ''),
    port: Number(port) || 9100,
    name: typeof name === 'string' ? name : '',
  }))
}

async function search(): Promise<Search> {
  const byHost = window.desktopBridge?.printerDiscover
  if (byHost) {
    const { success, printers } = await byHost()
    return { kind: 'done', printers: success ? printers : [] }
  }
  const agentUrl = getPrintAgentUrl()
  if (!agentUrl) return { kind: 'noWay' }
  const reply = await postToPrintAgent(agentUrl, '/discover', AGENT_TIMEOUT_MS)
  if (typeof reply === 'string') throw new Error(reply)
  if (reply.status === 401) return { kind: 'tokenWanted' }
  if (!reply.body) throw new Error('unreadable')
  return { kind: 'done', printers: readPrinters(reply.body) }
}

/** Looks for printers in the business's network and tells the user how many there are. */
export async function discoverPrinters(): Promise<DiscoveredPrinter[]> {
  try {
    const found = await search()
    if (found.kind === 'done') {
      const { printers } = found
      if (printers.length > 0) toast.success(`${printers.length} yazici bulundu`)
      else toast('Agda yazici bulunamadi', { icon: '🔍' })
      return printers
    }
    if (found.kind === 'tokenWanted') toast.error(AGENT_WANTS_TOKEN, { duration: 5000 })
    else {
      toast('Print Agent ayarlanmamis. Once Print Agent adresini girin veya masaustu uygulamasini kullanin.', {
        icon: 'ℹ️',
        duration: 4000,
      })
    }
  } catch {
    toast.error('Yazici arama basarisiz oldu')
  }
  return []
}
