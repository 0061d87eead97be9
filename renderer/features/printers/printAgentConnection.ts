import toast from 'react-hot-toast'
import { askPrintAgentHealth } from '@/print/agent'
import { getPrintAgentToken, getPrintAgentUrl, setPrintAgentToken, setPrintAgentUrl } from '@/print/localSettings'
import { notifyStationPrintChange } from '@/print/station/mode'

/** State of the print agent, as far as it was tested since the screen was opened. */
export type AgentState = 'untested' | 'unreachable' | 'connected' | 'connectedWithToken'

/** Keeps address and token on this computer, whether or not the agent answers now. */
export async function savePrintAgentConnection(address: string, token: string): Promise<AgentState> {
  setPrintAgentToken(token)
  setPrintAgentUrl(address)
  notifyStationPrintChange()
  const agentUrl = getPrintAgentUrl()
  if (!agentUrl) {
    toast.success('Print Agent adresi kaldırıldı')
    return 'untested'
  }
  const reply = await askPrintAgentHealth(agentUrl)
  if (typeof reply === 'string' || !reply.body) {
    toast.error("Print Agent'a baglanilamadi. Adresin dogru oldugundan ve agent'in calistigindan emin olun.")
    return 'unreachable'
  }
  const { status, authRequired } = reply.body
  if (status !== 'ok') {
    toast.error('Print Agent yanit verdi ama beklenmeyen format')
    return 'unreachable'
  }
  if (authRequired !== true || getPrintAgentToken()) toast.success('Print Agent baglantisi basarili!')
  else {
    toast.error('Bu agent token istiyor. "Agent Token" alanini doldurmadan yazdirma calismaz.', { duration: 6000 })
  }
  return authRequired === true ? 'connectedWithToken' : 'connected'
}
