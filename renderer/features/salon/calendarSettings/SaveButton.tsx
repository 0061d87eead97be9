import { Button } from '@/ui/Button'
import type { useListDraft } from './useListDraft'

type Draft = Pick<ReturnType<typeof useListDraft>, 'isChanged' | 'isSaving' | 'save'>

/** Shown only while there is something to save. */
export const SaveButton = ({ draft: { isChanged, isSaving, save } }: { draft: Draft }) =>
  isChanged && (
    <Button busy={isSaving && 'Kaydediliyor...'} onClick={save}>
      Kaydet
    </Button>
  )
