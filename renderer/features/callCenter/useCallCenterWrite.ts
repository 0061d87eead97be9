import type { Subject } from '@/services/subjects'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { callCenterErrorText } from './messages'

/** Refreshed after every write of the call centre: all of its screens show data of businesses. */
export const BUSINESSES: readonly Subject[] = ['businesses']

/**
 * A write in the call centre. A refusal shows as a toast even if a dialog shows it too: many are mere warnings, which
 * the toast shows in amber.
 */
export const useCallCenterWrite = <Input, Answer>(options: Omit<WriteOptions<Input, Answer>, 'changes'>) =>
  useWrite({ changes: BUSINESSES, errorText: callCenterErrorText, toastsFailure: true, ...options })
