/*
 * Cancels all or part of one debt entry in a seller's ledger. The entry comes from the current
 * ledger on each render, so the limits shown follow a refresh while the typed amount and reason
 * stay in local state. Continuing validates the input against that entry, then the confirmation
 * question leads to the request. When nothing can be reversed, a short notice replaces the form.
 */
import { useState } from 'react'
import { marketplaceAdminApi, type SellerLedgerEntry, sellerLedgerQuery } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { DialogActions, DialogClose, Modal } from '@/ui/Modal'
import { factsIn } from '@/ui/seenFacts'
import { formatIstanbulDateTime } from '@/utils/dates'
import { readNumber } from '@/utils/numbers'
import { AmountField } from '../AmountField'
import { ReasonField } from '../ReasonField'
import { useDecision } from '../useDecision'
import { formatAmount, formatKurus, formatKurusForInput, LEDGER_KIND_LABELS, labelOrUnknown } from '../vocabulary'
import { analyzeLedgerEntry, debtReversalQuestion, REVERSAL_EXPLANATION, validateDebtReversal } from './ledgerEntries'

const TITLE = 'Borç kaydını iptal et'

interface ReverseDebtDialogProps {
  /** From the current ledger. Undefined if the ledger no longer has it. */
  entry: SellerLedgerEntry | undefined
  tenantId: string
  tenantName: string
  onClose: () => void
}

/**
 * `id` picks the ledger entry, while the other two fields form the request body.
 */
interface Reversal {
  id: string
  amount: number
  reason: string
}

export function ReverseDebtDialog({ entry, tenantId, tenantName, onClose }: ReverseDebtDialogProps) {
  // A missing entry yields zeros here, because the hooks below have to run on every render before
  // the early returns.
  const { reversibleKurus = 0, remainingKurus = 0, shortId = '' } = entry ? analyzeLedgerEntry(entry) : {}
  // Proposes the full reversible amount, but only from the first render. If a refresh later lowers
  // the limit from 150 to 100, the label shows 100 and the field keeps its text.
  const [amountText, setAmountText] = useState(formatKurusForInput(reversibleKurus))
  const [reason, setReason] = useState('')
  const reverse = useDecision({
    send: ({ id, ...data }: Reversal, { idempotencyKey }) =>
      marketplaceAdminApi.reverseAdjustment(id, data, idempotencyKey),
    seen: factsIn(sellerLedgerQuery(tenantId), ({ entries = [] }, { id }: Reversal) => {
      // Looks the entry up again in the ledger data, so what is compared is its present analysis,
      // not the `entry` prop. An entry that has gone gives undefined.
      const current = entries.find(one => one.id === id)
      return current && analyzeLedgerEntry(current)
    }),
    done(answer) {
      // The success text takes the amount from the server's answer, not from the field. `Math.abs`
      // drops the sign, so -150 is reported as 150; an unreadable amount gives the general
      // message.
      const amount = readNumber(answer?.amount)
      return amount === undefined
        ? `${TITLE}: işlem tamamlandı`
        : `${TITLE}: ${formatAmount(Math.abs(amount))} iptal edildi`
    },
    failed: 'Borç kaydı iptal edilemedi.',
    onClose,
  })
  // A running request holds the notice back: a ledger refresh may already bring the reversible
  // amount to 0, and switching then would remove the form and its question in the middle of the
  // decision.
  if ((!entry || reversibleKurus === 0) && !reverse.isPending)
    return (
      <Modal title={TITLE} size="lg" onClose={onClose}>
        <p>Bu borç kaydının şu an iptal edilebilir açık tutarı yok (defter yenilenmiş olabilir).</p>
        <DialogClose onClose={onClose} />
      </Modal>
    )
  // Reached only when the entry disappears during a request. Nothing is drawn, but the component
  // stays mounted and so keeps the decision's state.
  if (!entry) return null
  const proceed = () => {
    // A string result is the error text and goes to `decide` as it is; otherwise the validated
    // body is joined with the entry's `id`.
    const body = validateDebtReversal(entry, amountText, reason)
    reverse.decide(typeof body === 'string' ? body : { id: entry.id, ...body })
  }
  return (
    <Modal title={TITLE} size="lg" isLocked={reverse.isPending} onClose={onClose}>
      <div className="space-y-4">
        <div>
          <KeyValueRow
            label="Borç kaydı"
            value={`${shortId} · ${labelOrUnknown(LEDGER_KIND_LABELS, entry.kind)}`}
            mono
          />
          <KeyValueRow label="Tarih" value={formatIstanbulDateTime(entry.createdAt)} />
          <KeyValueRow label="Tutar" value={formatAmount(entry.amount)} />
          <KeyValueRow label="Kalan" value={formatKurus(remainingKurus)} />
          <KeyValueRow label="İptal edilebilir" value={formatKurus(reversibleKurus)} />
          <KeyValueRow label="Gerekçe" value={entry.reason || '-'} />
        </div>
        <p className="text-muted text-sm">{REVERSAL_EXPLANATION}</p>
        <AmountField
          label={`İptal edilecek tutar (TL, en çok ${formatKurus(reversibleKurus)})`}
          wholeKurus={reversibleKurus}
          value={amountText}
          onChange={setAmountText}
        />
        <ReasonField value={reason} onChange={setReason} />
      </div>
      <DialogActions>
        <Button look="secondary" disabled={reverse.isPending} onClick={onClose}>
          Vazgeç
        </Button>
        <Button disabled={reverse.isPending} onClick={proceed}>
          Devam et
        </Button>
      </DialogActions>
      {reverse.question(reversal => ({
        title: TITLE,
        message: debtReversalQuestion(entry, reversal, tenantName),
        confirmText: 'Onayla ve iptal et',
        type: 'danger',
      }))}
    </Modal>
  )
}
