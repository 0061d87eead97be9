import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import toast from 'react-hot-toast'
import { SECOND_PRESS_MS } from './useCarefulSend'

const NOTICE = 'awaited-choice'

interface AwaitedChoice {
  /** The text for which Enter waits until the server answers, or "". */
  awaited: string
  /** Names the earlier choice, which the field hides meanwhile. It stays if the new one is given up. */
  earlier: string
  onGiveUp: () => void
}

/**
 * A press that would send the record without the awaited choice waits for it too. If that takes longer than a moment, a
 * message says so, and the next press gives the choice up, so that nobody has to wait. A form is sent by its submit
 * button, anything else by a `Button` with `busy`. `data-sends` marks other buttons that send. Returns a flag that the
 * caller sets with the choice: only then is the waiting press carried out.
 */
export function useAwaitedChoice(
  field: RefObject<HTMLButtonElement | null>,
  { awaited, earlier, onGiveUp }: AwaitedChoice,
) {
  const giveUp = useEffectEvent(onGiveUp)
  const tell = useEffectEvent(() => {
    const next = earlier ? `"${earlier}" ile` : 'Beklemeden'
    toast(`"${awaited}" henüz bulunmadı. ${next} devam etmek için tekrar basın.`, { id: NOTICE })
  })
  const isChosen = useRef(false)
  useEffect(() => {
    const trigger = awaited ? field.current : null
    const place = trigger?.closest('form, [role=dialog]') ?? trigger?.closest('section, tr')
    if (!place) return
    const sending = `[type=submit], [data-sends]${place.matches('form') ? '' : ', button[aria-busy]'}`
    isChosen.current = false
    let pressed: HTMLElement | undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    let toldAt = Number.POSITIVE_INFINITY
    const hasRead = () => Date.now() - toldAt > SECOND_PRESS_MS
    const hold = (event: Event) => {
      const button = event.target instanceof Element && event.target.closest<HTMLElement>(sending)
      if (!button) return
      if (hasRead()) return giveUp()
      event.preventDefault()
      event.stopPropagation()
      pressed = button
      timer ??= setTimeout(() => {
        toldAt = Date.now()
        tell()
      }, SECOND_PRESS_MS)
    }
    place.addEventListener('click', hold, true)
    return () => {
      place.removeEventListener('click', hold, true)
      clearTimeout(timer)
      toast.remove(NOTICE)
      if (isChosen.current && !hasRead()) setTimeout(() => pressed?.click())
    }
  }, [field, awaited])
  return isChosen
}
