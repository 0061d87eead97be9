import { Button } from '@/ui/Button'
import type { useListDraft } from './useListDraft'

type Draft = Pick<ReturnType<typeof useListDraft>, 'isChanged' | 'isSaving' | 'save'>

/** There only while something is to be saved. */
export const SaveButton = ({ draft: { isChanged, isSaving, save } }: { draft: Draft }) =>
  isChanged && (
    <Button busy={isSaving && 'Kaydediliyor...'} onClick={save}>
      Kaydet
    </Button>
  )
