import { errorSummary } from '@/utils/errorSummary'
import { acquireRealtimeConnection, getRealtimeState, invokeHub, subscribeRealtimeState } from './connection'

// The hub sends WhatsApp messages only to members of the business's group. Each new connection must join it again.

const MOST_JOINS_PER_CONNECTION = 20
const LEAVE_DELAY_MS = 30_000

const newMembership = () => ({ state: 'out' as 'out' | 'joining' | 'in' | 'refused', joins: 0 })

const holds = new Set<symbol>()
let membership = newMembership()
let leaveTimer: ReturnType<typeof setTimeout> | undefined

subscribeRealtimeState(state => {
  if (state !== 'connected') return
  membership = newMembership()
  void join()
})

/** Keeps the connection and the membership in the group until the returned function is called. */
export function acquireWhatsAppGroup(): () => void {
  const releaseConnection = acquireRealtimeConnection()
  const hold = Symbol()
  holds.add(hold)
  clearTimeout(leaveTimer)
  void join()
  return () => {
    // A user who comes back soon needn't join again.
    if (holds.delete(hold) && holds.size === 0) leaveTimer = setTimeout(leave, LEAVE_DELAY_MS)
    releaseConnection()
  }
}

async function join() {
  const own = membership
  if (holds.size === 0 || own.state !== 'out' || getRealtimeState() !== 'connected') return
  if (own.joins === MOST_JOINS_PER_CONNECTION) {
    own.state = 'refused'
    console.warn(
      `[signalr] JoinWhatsAppGroup bağlantı başına deneme tavanına ulaştı (${MOST_JOINS_PER_CONNECTION}); canlı akış yeniden bağlanana kadar REST emniyet ağıyla sürer.`,
    )
    return
  }
  own.joins++
  own.state = 'joining'
  try {
    await invokeHub('JoinWhatsAppGroup')
    own.state = 'in'
    if (holds.size === 0) leave()
  } catch (error) {
    own.state = 'out'
    console.warn('[signalr] JoinWhatsAppGroup başarısız:', errorSummary(error))
  }
}

function leave() {
  if (holds.size > 0 || membership.state !== 'in' || getRealtimeState() !== 'connected') return
  membership.state = 'out'
  invokeHub('LeaveWhatsAppGroup').catch(() => {})
}
