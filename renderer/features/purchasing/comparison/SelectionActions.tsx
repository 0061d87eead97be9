/*
 * Renders the row of buttons that both comparison dialogs share. The writes and their pending
 * states come from `offers`, while the props decide which buttons are offered. Closing is disabled
 * while either write is running.
 */
import { Save, ShoppingCart } from 'lucide-react'
import { Button } from '@/ui/Button'
import { CloseButton, DialogActions } from '@/ui/Modal'
import { ToneBadge } from '@/ui/ToneBadge'
import type { OfferSelection } from './useOfferSelection'

interface SelectionActionsProps {
  /**
   * Its own `isBought` isn't read here. Only the prop of that name counts.
   */
  offers: OfferSelection
  saveLabel: string
  /** True if the purchase quotes were made already. */
  isBought?: boolean
  /**
   * False hides the buy button but leaves saving possible.
   */
  canBuy?: boolean
  onClose: () => void
}

/** Buttons that save the selected offers, or turn them into purchase quotes. */
export function SelectionActions({
  offers,
  saveLabel,
  isBought = false,
  canBuy = true,
  onClose,
}: SelectionActionsProps) {
  // `isEmpty` ignores lines with a quantity of 0, so a selection of nothing but zeros disables
  // both buttons.
  const { isEmpty, save, isSaving, buy, isBuying } = offers
  return (
    <DialogActions>
      <div className="mr-auto flex flex-wrap items-center gap-3">
        <Button
          look="secondary"
          icon={Save}
          disabled={isEmpty || isBought}
          busy={isSaving && 'Kaydediliyor...'}
          onClick={save}
        >
          {saveLabel}
        </Button>
        {isBought && <ToneBadge tone="green">Alış Teklifleri Oluşturuldu</ToneBadge>}
        {!isBought && canBuy && (
          <Button icon={ShoppingCart} disabled={isEmpty} busy={isBuying && 'Oluşturuluyor...'} onClick={buy}>
            Alış Teklifi Oluştur
          </Button>
        )}
      </div>
      <CloseButton disabled={isSaving || isBuying} onClose={onClose} />
    </DialogActions>
  )
}
