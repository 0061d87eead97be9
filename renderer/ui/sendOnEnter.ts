import type { KeyboardEvent } from 'react'

/** For the field of a chat: Enter sends. It begins a new line with Shift, and while the last message is being sent. */
export const sendOnEnter = (send: () => unknown, isSending: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.shiftKey || isSending || event.nativeEvent.isComposing) return
  event.preventDefault()
  send()
}
