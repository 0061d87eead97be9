import { useEffect, useEffectEvent } from 'react'
import type { useWrite } from './useWrite'

/** For a question, or a form that isn't a `RecordDialog`: its write counts for the figures with which it opened. */
export function useOpenQuestion(write: Pick<ReturnType<typeof useWrite>, 'openQuestion'> | undefined, isOpen = true) {
  const openQuestion = useEffectEvent(() => write?.openQuestion())
  useEffect(() => (isOpen ? openQuestion() : undefined), [isOpen])
}
