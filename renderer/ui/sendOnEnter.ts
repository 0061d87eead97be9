import type { KeyboardEvent } from 'react'

/** For the field of a chat: Enter sends, Shift+Enter begins a new line. */
export const sendOnEnter = (send: () => unknown) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
  event.preventDefault()
  send()
}
