/*
 * Wraps the shared confirmation dialog with the button text, refreshed data and error texts common
 * to consulting deletions.
 */
import type { ComponentProps } from 'react'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { consultingErrorText } from './errorText'

/**
 * Leaves out the props that are filled in here, and `onClose`, which the component below takes
 * separately.
 */
export type Deletion = Omit<ComponentProps<typeof ConfirmWrite>, 'confirmText' | 'changes' | 'errorText' | 'onClose'>

/** Asks before a consulting record is deleted for good. */
export const consultingDeletion = (deletion: Deletion) => ({
  confirmText: 'Evet, Sil',
  changes: ['cases'] as const,
  errorText: consultingErrorText,
  ...deletion,
})

export const ConfirmDeletion = ({ onClose, ...deletion }: Deletion & { onClose: () => void }) => (
  <ConfirmWrite {...consultingDeletion(deletion)} onClose={onClose} />
)
