import { Button } from '@/ui/Button'
import type { useListDraft } from './useListDraft'

type Draft = Pick<ReturnType<typeof useListDraft>, 'isEdited' | 'isSaving' | 'save'>

/** Shown only while there is something to save. */
export const SaveButton = ({ draft: { isEdited, isSaving, save } }: { draft: Draft }) =>
  isEdited && (
    <Button busy={isSaving && 'Kaydediliyor...'} onClick={save}>
      Kaydet
    </Button>
  )
