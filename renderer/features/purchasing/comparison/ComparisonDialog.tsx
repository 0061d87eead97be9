/*
 * Shows the offer matrix in a dialog, with the totals of the selection and the buttons to save or
 * buy beneath it. The dialog holds no state: the caller passes in the result of
 * `useOfferSelection`, whose `selection` the matrix and the summary read and whose `change` the
 * matrix calls. The buttons stand outside the QueryView, so they don't wait for the comparison to
 * load.
 */
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ComparisonMatrix } from './ComparisonMatrix'
import { OfferSelectionSummary } from './OfferSelectionSummary'
import { SelectionActions } from './SelectionActions'
import type { OfferSelection } from './useOfferSelection'

interface ComparisonDialogProps {
  offers: OfferSelection
  /**
   * Blocks saving and replaces the buy button with a badge. The matrix doesn't receive it, so its
   * cells still react to clicks.
   */
  isBought: boolean
  canBuy: boolean
  onClose: () => void
}

/** Compares the offers of the pool, where each product may come from several suppliers. */
export function ComparisonDialog({ offers, isBought, canBuy, onClose }: ComparisonDialogProps) {
  const { comparison, selection, change, isSaving, isBuying } = offers
  return (
    // Closes without a question, because the offer pool behind it keeps the selection.
    <Modal title="Teklif Karşılaştırma" size="6xl" isLocked={isSaving || isBuying} closesAtOnce onClose={onClose}>
      <QueryView query={comparison} errorText="Karşılaştırma verisi yüklenemedi">
        {loaded => (
          <>
            <ComparisonMatrix comparison={loaded} selection={selection} onChange={change} />
            <p className="mt-3 text-muted text-sm">
              Hücrelere tıklayarak hangi tedarikçiden alacağınızı seçin. 🟡 En düşük fiyat • 🟢 Seçildi
            </p>
            <OfferSelectionSummary comparison={loaded} selection={selection} />
          </>
        )}
      </QueryView>
      <SelectionActions
        offers={offers}
        saveLabel={`Seçimleri Kaydet (${selection.size})`}
        isBought={isBought}
        canBuy={canBuy}
        onClose={onClose}
      />
    </Modal>
  )
}
