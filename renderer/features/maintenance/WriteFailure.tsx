import { useLayoutEffect } from 'react'
import { ErrorState } from '@/ui/ErrorState'
import type { useWrite } from '@/ui/useWrite'

/** Tells in the dialog itself why one of its buttons did nothing. */
export function WriteFailure({
  of: { failure, showFailure },
}: {
  of: Pick<ReturnType<typeof useWrite>, 'failure' | 'showFailure'>
}) {
  useLayoutEffect(() => showFailure(), [showFailure])
  return failure && <ErrorState variant="inline" message={failure} />
}
