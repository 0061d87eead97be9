/*
 * Draws the back, save and next buttons that end a step, leaving the actions to the caller.
 */
import { Button } from '@/ui/Button'
import { DialogActions } from '@/ui/Modal'

interface StepFooterProps {
  onBack: () => void
  onNext: () => void
  /** Number of unsaved choices. */
  pendingCount?: number
  isSaving: boolean
  /**
   * Governs the save button alone, so moving on stays possible with nothing to save or during a
   * save.
   */
  canSave: boolean
  onSave: () => void
}

/** Neither "Geri" nor "İleri" saves. */
export const StepFooter = ({ onBack, onNext, pendingCount = 0, isSaving, canSave, onSave }: StepFooterProps) => (
  <DialogActions>
    <Button look="secondary" className="mr-auto" onClick={onBack}>
      Geri
    </Button>
    <Button disabled={!canSave} busy={isSaving && 'Kaydediliyor...'} onClick={onSave}>
      Kaydet{pendingCount > 0 && ` (${pendingCount})`}
    </Button>
    <Button look="secondary" onClick={onNext}>
      İleri
    </Button>
  </DialogActions>
)
