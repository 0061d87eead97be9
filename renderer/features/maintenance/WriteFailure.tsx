import { ErrorState } from '@/ui/ErrorState'
import { useShownFailure } from '@/ui/useShownFailure'
import type { useWrite } from '@/ui/useWrite'

interface WriteFailureProps {
  of: Pick<ReturnType<typeof useWrite>, 'failure' | 'showFailure'>
  /** Title of the dialog. */
  title: string
}

/** Tells in the dialog itself why one of its buttons did nothing. */
export function WriteFailure({ of: write, title }: WriteFailureProps) {
  useShownFailure(write, title)
  return write.failure && <ErrorState variant="inline" message={write.failure} />
}
