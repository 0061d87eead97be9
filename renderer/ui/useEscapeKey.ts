import { useEffect, useEffectEvent } from 'react'
import { isDialogOpen } from './floating'

/** Closes a panel that isn't a dialog, unless the key belongs to a dialog or menu above it. */
export function useEscapeKey(isOpen: boolean, close: () => void) {
  const press = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.defaultPrevented || isDialogOpen()) return
    event.preventDefault()
    close()
  })
  useEffect(() => {
    if (!isOpen) return
    const listen = (event: KeyboardEvent) => press(event)
    document.addEventListener('keydown', listen)
    return () => document.removeEventListener('keydown', listen)
  }, [isOpen])
}
