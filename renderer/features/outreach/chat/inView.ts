import { isWindowHidden } from '@/services/desktopAttention'
import { createListeners } from '@/utils/listeners'

let openSessionId: string | undefined

/** Silences alerts for the conversation on the screen. Returns a function that ends this. */
export function showSession(id: string) {
  openSessionId = id
  return () => {
    if (openSessionId === id) openSessionId = undefined
  }
}

export const isSessionInView = (id: string) => openSessionId === id && !isWindowHidden()

const reads = createListeners<string>('[görüşmeler] bir dinleyici başarısız oldu:')

/** Called when the server has stored that a session's messages were read. */
export const notifySessionRead = reads.call
export const onSessionRead = reads.add
