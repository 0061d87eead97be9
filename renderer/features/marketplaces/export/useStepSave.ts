import { toast } from 'react-hot-toast'
import type { MappingSaveResult } from '@/services/api/marketplaceExport'
import { useWrite } from '@/ui/useWrite'

interface StepSave<Item> {
  /** Name of the saved data, for the toast. */
  what: string
  send: (items: readonly Item[]) => Promise<MappingSaveResult>
  /** Not called if the marketplace refuses a part, because the user still has to correct it. */
  onSaved: (items: readonly Item[]) => void
}

/** Saves a step of the wizard without leaving it. */
export const useStepSave = <Item>({ what, send, onSaved }: StepSave<Item>) =>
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
  })
