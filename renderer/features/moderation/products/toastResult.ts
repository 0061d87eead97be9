import toast from 'react-hot-toast'
import type { Result } from './decisions'

/** Warnings are about skipped items. They stay for 10 seconds, so that they aren't missed. */
export function toastResult({ text, isWarning }: Result) {
  if (isWarning) toast(text, { icon: '⚠️', duration: 10_000 })
  else toast.success(text)
}
