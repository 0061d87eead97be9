import { Ban, Check, Undo2, X } from 'lucide-react'
import { useState } from 'react'
import type { StockDocument } from '@/services/api/stock'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { formatMoney } from '@/utils/money'
import type { ReturnKind } from '../returns'
import { documentActions } from './documentRules'
import type { DocumentWrites } from './useDocumentWrites'

interface ReturnDecisionProps {
  document: StockDocument
  writes: DocumentWrites
  onReject: () => void
  /** A longer text for the document's detail, where no table row shows what is confirmed. */
  confirmLabel?: string
}

/** Buttons to accept or reject the goods that a linked buyer sends back. */
export function ReturnDecision({ document, writes, onReject, confirmLabel = 'Onayla' }: ReturnDecisionProps) {
  const [isAsking, setAsking] = useState(false)
  if (!documentActions(document).awaitsDecision) return null
  const isDeciding = writes.confirmReturn.isPending || writes.rejectReturn.isPending
  return (
    <>
      <Button size="sm" icon={Check} disabled={isDeciding} onClick={() => setAsking(true)}>
        {confirmLabel}
      </Button>
      <Button look="secondary" size="sm" icon={X} disabled={isDeciding} onClick={onReject}>
        Reddet
      </Button>
      {isAsking && (
        <ConfirmDialog
          type="info"
          icon={Check}
          title="Alıcı İadesi"
          message={`Ürünler stoğa, ${formatMoney(document.totalAmount)} müşterinin hesabına işlensin mi?`}
          confirmText={confirmLabel}
          onConfirm={() => {
            setAsking(false)
            writes.confirmReturn.run(document.id)
          }}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  )
}

/** Explains why a document doesn't allow an action here, and where it can be done. */
export const DocumentNotes = ({ document }: { document: StockDocument }) =>
  documentActions(document).notes.map(({ text, explanation = text }) => (
    <span key={text} title={explanation} className="max-w-56 text-faint text-xs">
      {text}
    </span>
  ))

interface DocumentActionButtonsProps extends ReturnDecisionProps {
  onCancel: () => void
  onReturn: (kind: ReturnKind) => void
}

export function DocumentActionButtons({ onCancel, onReturn, ...decision }: DocumentActionButtonsProps) {
  const { document, writes } = decision
  const { returnAs, canCancel } = documentActions(document)
  return (
    <div className="flex flex-wrap items-center gap-2">
      <ReturnDecision {...decision} />
      {returnAs && (
        <Button look="secondary" size="sm" icon={Undo2} onClick={() => onReturn(returnAs)}>
          İade
        </Button>
      )}
      {canCancel && (
        <Button look="secondary" size="sm" icon={Ban} disabled={writes.cancel.isPending} onClick={onCancel}>
          İptal Et
        </Button>
      )}
      <DocumentNotes document={document} />
    </div>
  )
}
