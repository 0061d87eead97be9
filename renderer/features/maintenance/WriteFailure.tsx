import { useEffectEvent, useLayoutEffect } from 'react'
import { ErrorState } from '@/ui/ErrorState'
import type { useWrite } from '@/ui/useWrite'

interface WriteFailureProps {
  of: Pick<ReturnType<typeof useWrite>, 'failure' | 'showFailure'>
  /** Of the dialog. */
  title: string
}

/** Tells in the dialog itself why one of its buttons did nothing. */
export function WriteFailure({ of: { failure, showFailure }, title }: WriteFailureProps) {
  const titleNow = useEffectEvent(() => title)
  useLayoutEffect(() => showFailure(() => titleNow()), [showFailure])
  return failure && <ErrorState variant="inline" message={failure} />
}
