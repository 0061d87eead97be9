/*
 * Tells that a product's ingredients couldn't be loaded and leaves the decision to the caller,
 * through one callback for each button. It holds no state and loads nothing itself, so the caller
 * must also close it. Closing the dialog counts as cancelling.
 */
import { Button } from '@/ui/Button'
import { DialogActions, Modal } from '@/ui/Modal'

interface IngredientsUnavailableModalProps {
  onCancel: () => void
  onAddWithoutIngredients: () => void
  onRetry: () => void
}

export const IngredientsUnavailableModal = ({
  onCancel,
  onAddWithoutIngredients,
  onRetry,
}: IngredientsUnavailableModalProps) => (
  <Modal title="Malzeme bilgisi alınamadı" onClose={onCancel}>
    <p>
      Bu ürünün malzemeleri şu an sunucudan çekilemiyor. Yeniden deneyebilir veya ürünü malzeme seçmeden
      ekleyebilirsiniz.
    </p>
    <DialogActions>
      <Button look="quiet" size="lg" onClick={onCancel}>
        Vazgeç
      </Button>
      <Button look="secondary" size="lg" onClick={onAddWithoutIngredients}>
        Malzemesiz Ekle
      </Button>
      <Button size="lg" onClick={onRetry}>
        Yeniden Dene
      </Button>
    </DialogActions>
  </Modal>
)
