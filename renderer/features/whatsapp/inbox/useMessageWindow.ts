import { useEffect, useState } from 'react'
import type { WhatsAppConversation } from '@/services/api/whatsApp'
import { useIsTabActive } from '@/ui/TabActive'
import { formatTimeLeft, parseServerTimestamp } from '@/utils/dates'
import type { Thread } from './conversationCache'
import { isCustomerWindowOpen } from './messageWindow'

const TICK_MS = 60_000
/** The longest delay that browsers support, in milliseconds. A timer with a longer one fires at once. */
const LONGEST_DELAY_MS = 2_147_483_000

/** Whether free text can be sent to the customer, and for how much longer. Updates itself when the time is over. */
export function useMessageWindow(conversation: WhatsAppConversation, thread: Thread | undefined) {
  const isTabActive = useIsTabActive()
  const [now, setNow] = useState(() => Date.now())
  const endsAt = thread?.customerWindowExpiresAt ?? conversation.customerWindowExpiresAt
  const isOpen = isCustomerWindowOpen(thread?.isWindowOpen ?? conversation.isWindowOpen, endsAt, now)
  useEffect(() => {
    const end = parseServerTimestamp(endsAt)?.getTime()
    if (!isOpen || end === undefined || !isTabActive) return
    const tick = () => setNow(Date.now())
    tick()
    const ticks = setInterval(tick, TICK_MS)
    const closing = setTimeout(tick, Math.min(Math.max(0, end - Date.now() + 1000), LONGEST_DELAY_MS))
    return () => {
      clearInterval(ticks)
      clearTimeout(closing)
    }
  }, [isOpen, endsAt, isTabActive])
  return { isOpen, timeLeft: isOpen ? formatTimeLeft(endsAt, now) : undefined }
}
