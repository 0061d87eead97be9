import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import toast from 'react-hot-toast'
import { SECOND_PRESS_MS } from './useCarefulSend'

const NOTICE = 'awaited-choice'

/**
 * `awaited` is the text for which Enter waits until the server answers, or "". A press that would send the record without
 * the choice waits for it too. If that takes longer than a moment, a message says so, and the next press gives the choice
 * up, so that nobody has to wait. Outside of forms, `data-sends` marks the buttons that send.
 * Returns the pressed button. The caller empties it if nothing was chosen.
 */
export function useAwaitedChoice(field: RefObject<HTMLButtonElement | null>, awaited: string, onGiveUp: () => void) {
  const giveUp = useEffectEvent(onGiveUp)
  const pressed = useRef<HTMLElement>(null)
  useEffect(() => {
    const trigger = awaited ? field.current : null
    const place = trigger?.form ?? trigger?.closest('[role=dialog]') ?? trigger?.closest('section, tr')
    if (!trigger || !place) return
    pressed.current = null
    let timer: ReturnType<typeof setTimeout> | undefined
    let toldAt = Number.POSITIVE_INFINITY
    const hasRead = () => Date.now() - toldAt > SECOND_PRESS_MS
    const tell = () => {
      toldAt = Date.now()
      toast(`"${awaited}" henüz bulunmadı. Beklemeden devam etmek için tekrar basın.`, { id: NOTICE })
    }
    const hold = (event: Event) => {
      const button = event.target instanceof Element && event.target.closest<HTMLElement>('[type=submit], [data-sends]')
      if (!button) return
      if (hasRead()) return giveUp()
      event.preventDefault()
      event.stopPropagation()
      pressed.current = button
      timer ??= setTimeout(tell, SECOND_PRESS_MS)
    }
    place.addEventListener('click', hold, true)
    return () => {
      place.removeEventListener('click', hold, true)
      clearTimeout(timer)
      toast.remove(NOTICE)
      const button = pressed.current
      // Not if the field is gone: the button may belong to the next cart by now.
      if (trigger.isConnected && !hasRead()) setTimeout(() => button?.click())
    }
  }, [field, awaited])
  return pressed
}
