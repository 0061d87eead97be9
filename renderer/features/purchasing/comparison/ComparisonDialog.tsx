import { Save, ShoppingCart } from 'lucide-react'
import { Button } from '@/ui/Button'
import { DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { ComparisonMatrix } from './ComparisonMatrix'
import { OfferSelectionSummary } from './OfferSelectionSummary'
import type { OfferSelection } from './useOfferSelection'

interface ComparisonDialogProps {
  offers: OfferSelection
  /** The purchase quotes are there already. */
  isBought: boolean
  canBuy: boolean
  onClose: () => void
}

/** Compares the offers of the pool, where each product may come from several suppliers. */
export function ComparisonDialog({ offers, isBought, canBuy, onClose }: ComparisonDialogProps) {
  const { comparison, selection, change, save, isSaving, buy, isBuying } = offers
  return (
    <Modal title="Teklif Karşılaştırma" size="6xl" isLocked={isSaving || isBuying} onClose={onClose}>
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
      <DialogActions>
        <div className="mr-auto flex flex-wrap items-center gap-3">
          <Button
            look="secondary"
            icon={Save}
            disabled={selection.size === 0 || isBought}
            busy={isSaving && 'Kaydediliyor...'}
            onClick={save}
          >
            Seçimleri Kaydet ({selection.size})
          </Button>
          {isBought && <ToneBadge tone="green">Alış Teklifleri Oluşturuldu</ToneBadge>}
          {!isBought && canBuy && (
            <Button
              icon={ShoppingCart}
              disabled={selection.size === 0}
              busy={isBuying && 'Oluşturuluyor...'}
              onClick={buy}
            >
              Alış Teklifi Oluştur
            </Button>
          )}
        </div>
        <Button look="secondary" disabled={isSaving || isBuying} onClick={onClose}>
          Kapat
        </Button>
      </DialogActions>
    </Modal>
  )
}
