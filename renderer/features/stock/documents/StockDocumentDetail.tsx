/*
 * One stock document is loaded by its id and shown in a modal with its content, its actions and
 * its invoicing state. The outer component runs the query and leaves loading and failure to
 * QueryView, so the inner one can rely on a loaded document. Issuing an invoice goes through a
 * preview: closing the preview returns to the detail, while a finished invoice closes the detail
 * as well.
 */
import { useQuery } from '@tanstack/react-query'
import { FileText } from 'lucide-react'
import { useState } from 'react'
import { type StockDocument, stockDocumentQuery } from '@/services/api/stock'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { DocumentContent } from '../DocumentContent'
import { DocumentNotes, ReturnDecision } from './DocumentActionButtons'
import { invoiceState } from './documentRules'
import { InvoicePreview } from './InvoicePreview'
import type { DocumentWrites } from './useDocumentWrites'

interface StockDocumentDetailProps {
  documentId: string
  writes: DocumentWrites
  /**
   * Only asks for the rejection. StockDocumentList answers by opening a confirmation, and the
   * write runs after the user agrees there.
   */
  onReject: (document: StockDocument) => void
  onClose: () => void
}

/**
 * Everything except the id is passed through to Detail unchanged, so a new action needs only a
 * prop here and its use there.
 */
export function StockDocumentDetail({ documentId, ...actions }: StockDocumentDetailProps) {
  const query = useQuery(stockDocumentQuery(documentId))
  return (
    <Modal title="Stok Fişi Detayı" size="5xl" onClose={actions.onClose}>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Fiş detayları yüklenemedi."
      >
        {document => <Detail document={document} {...actions} />}
      </QueryView>
    </Modal>
  )
}

interface DetailProps extends Omit<StockDocumentDetailProps, 'documentId'> {
  document: StockDocument
}

function Detail({ document, writes, onReject, onClose }: DetailProps) {
  const [isInvoicing, setInvoicing] = useState(false)
  // One value decides what is drawn, so the badge, the hint about the order and the invoice button
  // exclude each other. Without a state, or with a kind not handled below, none of them appears.
  // The kind 'possible' also carries the label for the button.
  const invoice = invoiceState(document)
  return (
    <div className="space-y-5">
      <DocumentContent document={document} />
      <DialogActions>
        <div className="mr-auto flex items-center gap-2">
          <ReturnDecision
            document={document}
            writes={writes}
            onReject={() => onReject(document)}
            confirmLabel="İadeyi Onayla"
          />
          <DocumentNotes document={document} />
        </div>
        {invoice?.kind === 'invoiced' && (
          <ToneBadge tone="green" className="self-center">
            Faturalandı
          </ToneBadge>
        )}
        {invoice?.kind === 'withOrder' && (
          <span className="self-center text-faint text-sm">
            Sipariş kaynaklı - faturalama siparişler modülünden yapılır
          </span>
        )}
        {invoice?.kind === 'possible' && (
          <Button icon={FileText} onClick={() => setInvoicing(true)}>
            {invoice.label} Kes
          </Button>
        )}
        <CloseButton onClose={onClose} />
      </DialogActions>
      {isInvoicing && <InvoicePreview document={document} onInvoiced={onClose} onClose={() => setInvoicing(false)} />}
    </div>
  )
}
