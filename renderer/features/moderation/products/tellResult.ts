import toast from 'react-hot-toast'
import type { Result } from './decisions'

/** What was left out must not go unread. */
export function tellResult({ text, isWarning }: Result) {
  if (isWarning) toast(text, { icon: '⚠️', duration: 10_000 })
  else toast.success(text)
}
