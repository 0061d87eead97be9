import { type RefObject, useEffect, useEffectEvent } from 'react'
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
 * A press that would send the record without the awaited choice is held back once, with a message. The next one gives the
 * choice up, so that nobody has to wait. Outside of forms, `data-sends` marks the buttons that send.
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
  useEffect(() => {
    const trigger = awaited ? field.current : null
    const place = trigger?.form ?? trigger?.closest('[role=dialog]') ?? trigger?.closest('section, tr')
    if (!place) return
    let toldAt: number | undefined
    const hold = (event: Event) => {
      const { type, target } = event
      if (type === 'click' && !(target instanceof Element && target.closest('[data-sends]'))) return
      if (toldAt !== undefined && Date.now() - toldAt > SECOND_PRESS_MS) return giveUp()
      toldAt ??= Date.now()
      event.preventDefault()
      event.stopPropagation()
      tell()
    }
    place.addEventListener('submit', hold, true)
    place.addEventListener('click', hold, true)
    return () => {
      place.removeEventListener('submit', hold, true)
      place.removeEventListener('click', hold, true)
      toast.remove(NOTICE)
    }
  }, [field, awaited])
}
