import { useEffectEvent, useLayoutEffect } from 'react'
import type { useWrite } from './useWrite'

/** For a form or dialog that shows the write's `failure` itself. `title` heads a warning that stays after it closes. */
export function useShownFailure(save: Pick<ReturnType<typeof useWrite>, 'showFailure'> | undefined, title: string) {
  const showFailure = save?.showFailure
  const titleNow = useEffectEvent(() => title)
  useLayoutEffect(() => showFailure?.(() => titleNow()), [showFailure])
}
