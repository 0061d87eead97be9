import { isWindowHidden } from '@/services/desktopAttention'
import { createListeners } from '@/utils/listeners'

let openSessionId: string | undefined

/** The conversation on the screen raises no alerts. Returns the way to end that. */
export function showSession(id: string) {
  openSessionId = id
  return () => {
    if (openSessionId === id) openSessionId = undefined
  }
}

export const isSessionInView = (id: string) => openSessionId === id && !isWindowHidden()

const reads = createListeners<string>('[görüşmeler] bir dinleyici başarısız oldu:')

/** The server knows that a session's messages were read. */
export const tellSessionRead = reads.call
export const onSessionRead = reads.add
