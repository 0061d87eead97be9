import type { Subject } from '@/services/subjects'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { callCenterErrorText } from './messages'

/** All screens of the call centre show the same businesses in one way or another. */
export const BUSINESSES: readonly Subject[] = ['businesses']

/** A write in the call centre. A refusal is a toast also where a dialog shows it: many are warnings only. */
export const useCallCenterWrite = <Input, Answer>(options: Omit<WriteOptions<Input, Answer>, 'changes'>) =>
  useWrite({ changes: BUSINESSES, errorText: callCenterErrorText, toastsFailure: true, ...options })
