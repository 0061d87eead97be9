import type { RestoAlert } from '@/realtime/payloads'
import { showAlertToast } from '../queue/useOrderAlertQueue'
import { playAlertBeep } from '../sound/player'
import { isMenuChatPanelMounted, isMenuChatThreadVisible } from './panels'

export const MENU_CHAT_GUEST_NAME = 'QR Menü Müşterisi'

/** Announces a guest's message, unless the user has the chat in sight. */
export function announceChatMessage({ text }: RestoAlert) {
  const threadId = text('threadId')
  if (isMenuChatThreadVisible(threadId)) return
  showAlertToast({
    kind: 'chat',
    title: text('title') || `💬 ${text('customerName') || MENU_CHAT_GUEST_NAME}`,
    body: text('body') || text('preview') || 'Yeni mesaj',
    threadId,
  })
  // An open panel plays its own sound.
  if (!isMenuChatPanelMounted()) playAlertBeep()
}
