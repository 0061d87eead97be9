import { createListeners } from '@/utils/listeners'

// The chat with guests of the menu has a panel of its own. The alarm announces a message only if the panel doesn't.

const panels = new Set<symbol>()
const requests = createListeners<string>('[menuChat] sohbet açılamadı:')
let visibleThread: string | null = null

/** Returns the function that unregisters the panel. */
export function registerMenuChatPanel(): () => void {
  const panel = Symbol()
  panels.add(panel)
  return () => {
    if (panels.delete(panel) && panels.size === 0) visibleThread = null
  }
}

export const isMenuChatPanelMounted = () => panels.size > 0

/** The thread that the user has in sight, or null. */
export function setVisibleMenuChatThread(threadId: string | null) {
  visibleThread = threadId?.trim() || null
}

export const isMenuChatThreadVisible = (threadId: string) => threadId !== '' && threadId === visibleThread

export const onOpenMenuChatThreadRequest = requests.add

export function requestOpenMenuChatThread(threadId: string) {
  if (threadId.trim()) requests.call(threadId)
}
