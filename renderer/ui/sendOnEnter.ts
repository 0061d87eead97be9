import type { KeyboardEvent } from 'react'

/** For the field of a chat: Enter sends. It begins a new line with Shift, and while the last message is being sent. */
export const sendOnEnter = (send: () => unknown, isSending: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.shiftKey || isSending || event.nativeEvent.isComposing) return
  event.preventDefault()
  send()
}

/** Call it when a message is sent: the next words then stand behind it, where `emptySent` leaves them. */
export function goOnWriting(field: HTMLTextAreaElement | null) {
  field?.focus()
  field?.setSelectionRange(field.value.length, field.value.length)
}
