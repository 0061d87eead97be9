import type { ComponentProps } from 'react'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { consultingErrorText } from './errorText'

export type Deletion = Omit<ComponentProps<typeof ConfirmWrite>, 'confirmText' | 'changes' | 'errorText' | 'onClose'>

/** Asks before something of the consulting office is deleted for good. */
export const ConfirmDeletion = (deletion: Deletion & { onClose: () => void }) => (
  <ConfirmWrite confirmText="Evet, Sil" changes={['cases']} errorText={consultingErrorText} {...deletion} />
)
