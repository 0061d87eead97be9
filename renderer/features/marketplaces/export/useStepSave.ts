import { toast } from 'react-hot-toast'
import type { MappingSaveResult } from '@/services/api/marketplaceExport'
import { useWrite } from '@/ui/useWrite'

interface StepSave<Item> {
  /** What is saved, as the toast names it. */
  what: string
  send: (items: readonly Item[]) => Promise<MappingSaveResult>
  /** Not called while the marketplace refuses a part: that is still to be corrected. */
  onSaved: (items: readonly Item[]) => void
  onClose?: () => void
}

/** Stores what a step of the wizard holds, and stays there. */
export const useStepSave = <Item>({ what, send, onSaved, onClose }: StepSave<Item>) =>
  useWrite({
    send,
    changes: ['store'],
    // "Marka eşleştirme kaydedildi (2 yeni, 1 güncel)."
    done: ({ createdCount, updatedCount }) => `${what} kaydedildi (${createdCount} yeni, ${updatedCount} güncel).`,
    failed: 'Kaydetme başarısız.',
    onDone({ errors }, items) {
      if (errors?.[0]) toast.error(errors[0])
      else onSaved(items)
    },
    onClose,
  })
