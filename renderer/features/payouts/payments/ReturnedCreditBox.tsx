/*
 * Shows how much returned money is owed to the seller for a payment, how much of it has been sent
 * and how much can be sent now. The figures arrive ready in the credit; the row serves only to
 * find out whether an alarm blocks the sending. Nothing is sent from here.
 */
import type { MarketplacePaymentRow, ReturnedCredit } from '@/services/api/marketplaceAdmin'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'
import { positiveOrZero } from '@/utils/numbers'
import { MARKETPLACE_ERROR_TEXTS } from '../errorTexts'
import { formatAmount } from '../vocabulary'
import { hasPaymentAlert } from './paymentState'

/**
 * The wider type allows a lookup with any code the server sends and admits that the text may be
 * missing, which the fallback below relies on.
 */
const TEXTS: Partial<Record<string, string>> = MARKETPLACE_ERROR_TEXTS

interface ReturnedCreditBoxProps {
  credit: ReturnedCredit
  row: MarketplacePaymentRow
}

/** The amount that the platform owes the seller, and the reason if it can't be sent. */
export function ReturnedCreditBox({ credit, row }: ReturnedCreditBoxProps) {
  const { reversed, correctionCredit, sent, sellerCredit, payable, inFlightTransId, denialCode } = credit
  const isStopped = positiveOrZero(payable) > 0 && hasPaymentAlert(row)
  // A denial code takes precedence over the alarm, and a code without a text is shown as it is.
  // With a payable of 12.5, no code and an open alarm, the alarm sentence appears; with a payable
  // of 0 there is no note.
  const note = denialCode
    ? (TEXTS[denialCode] ?? denialCode)
    : isStopped &&
      'Gönderilebilir tutar var, ancak açık mutabakat alarmı kapatılmadan gönderilemez — PayTR panelinden teyit edip önce "Alarmı Kapat" kullanın.'
  return (
    <Panel title="Geri dönen tutar (satıcı alacağı)" className="border-green-ink! bg-green-soft!">
      <KeyValueRow label="İptal edilen geri dönen tutar" value={formatAmount(reversed)} />
      {positiveOrZero(correctionCredit) > 0 && (
        <KeyValueRow label="Geç düzeltme satıcı alacağı" value={formatAmount(correctionCredit)} />
      )}
      <KeyValueRow label="Satıcıya gönderilen" value={formatAmount(sent)} />
      <KeyValueRow label="İşletmenin satıcı alacağı" value={formatAmount(sellerCredit)} />
      <KeyValueRow label="Şu an gönderilebilir" value={formatAmount(positiveOrZero(payable))} />
      {inFlightTransId && <KeyValueRow label="Süren gönderim (trans_id)" value={inFlightTransId} mono />}
      {note && <p className="mt-3 text-sm">{note}</p>}
    </Panel>
  )
}
