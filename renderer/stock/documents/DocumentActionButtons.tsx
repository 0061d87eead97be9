/*
 * Shows the actions and notes that fit one stock document. What is offered comes entirely from
 * documentActions; this component adds only the locking while a write is pending. Confirming a
 * buyer's return is sent at once through the shared writes, whereas cancelling, rejecting and
 * returning only call back, so that the parent can open a dialog first.
 */
import { Ban, Check, Undo2, X } from 'lucide-react'
import type { StockDocument } from '@/services/api/stock'
import { Button } from '@/ui/Button'
import { documentActions, type ReturnKind } from './documentRules'
import type { DocumentWrites } from './useDocumentWrites'

export interface DocumentActionButtonsProps {
  document: StockDocument
  writes: DocumentWrites
  onCancel: () => void
  onReject: () => void
  /**
   * Gets the returnAs value that made the button appear, so the parent needn't work out the kind
   * of return again.
   */
  onReturn: (kind: ReturnKind) => void
}

export function DocumentActionButtons({ document, writes, onCancel, onReject, onReturn }: DocumentActionButtonsProps) {
  const { awaitsDecision, returnAs, canCancel, notes } = documentActions(document)
  // The two answers exclude each other: while either one is pending, both buttons are locked, so a
  // rejection can't follow a confirmation that is still on its way.
  const isDeciding = writes.confirmReturn.isPending || writes.rejectReturn.isPending
  return (
    <div className="flex flex-wrap items-center gap-2">
      {awaitsDecision && (
        <>
          <Button size="sm" icon={Check} disabled={isDeciding} onClick={() => writes.confirmReturn.run(document.id)}>
            Onayla
          </Button>
          <Button look="secondary" size="sm" icon={X} disabled={isDeciding} onClick={onReject}>
            Reddet
          </Button>
        </>
      )}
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
      {notes.map(({ text, explanation = text }) => (
        <span key={text} title={explanation} className="max-w-56 text-faint text-xs">
          {text}
        </span>
      ))}
    </div>
  )
}
