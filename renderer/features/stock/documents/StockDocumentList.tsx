/*
 * The list of stock documents is combined here with its filters, its pager and the dialogs that
 * act on a document. Two separate states control what lies above the list: the id of the document
 * shown in detail, and the dialog that is open with its document. Row buttons and the detail view
 * both open dialogs through the second state, and they share one set of writes with the
 * confirmation.
 */
import { useState } from 'react'
import type { StockDocument } from '@/services/api/stock'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { LoadingState } from '@/ui/loading'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { formatMoney } from '@/utils/money'
import type { ReturnKind } from '../returns'
import { StockReturnDialog } from '../StockReturnDialog'
import { DocumentActionButtons } from './DocumentActionButtons'
import { StockDocumentDetail } from './StockDocumentDetail'
import { StockDocumentFilters, type useStockDocumentList } from './StockDocumentFilters'
import { StockDocumentTable } from './StockDocumentTable'
import { useDocumentWrites } from './useDocumentWrites'

/** The dialog that is open above the list, with its document. */
type Open =
  | { what: 'cancel' | 'rejectReturn'; document: StockDocument }
  | { what: 'return'; document: StockDocument; kind: ReturnKind }

/**
 * Each key is at once a value of what in Open and the name of a write, which lets a single
 * ConfirmDialog serve both cases. For 'cancel', the texts come from QUESTIONS.cancel and the
 * confirmation runs writes.cancel. A further question therefore needs the same name in all three
 * places.
 */
const QUESTIONS = {
  cancel: {
    title: 'Belgeyi İptal Et',
    message:
      'Bu belgeyi iptal etmek istediğinize emin misiniz? Stok değişiklikleri geri alınacaktır. Bu işlem geri alınamaz.',
    confirmText: 'İptal Et',
  },
  rejectReturn: {
    title: 'Alıcının İadesini Reddet',
    message: 'Alıcının iade talebi reddedilecek; stoğunuz ve müşteri carisi değişmez. Emin misiniz?',
    confirmText: 'Reddet',
  },
}

export function StockDocumentList({ list }: { list: ReturnType<typeof useStockDocumentList> }) {
  // Independent of open, so rejecting a return from the detail puts the question above it, and
  // closing the question leaves the detail in place. Only the id is kept, because the detail loads
  // the document itself.
  const [shownId, setShownId] = useState<string | null>(null)
  // Holds at most one dialog, so opening another replaces it. The document is the one from the
  // moment of the click and isn't updated when the list reloads.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  const writes = useDocumentWrites()
  return (
    <>
      <StockDocumentFilters list={list} />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Stok fişleri yüklenemedi"
        empty="Stok fişi bulunamadı"
      >
        {({ items }) => (
          <StockDocumentTable
            documents={items}
            onShow={({ id }) => setShownId(id)}
            actions={document => (
              <DocumentActionButtons
                document={document}
                writes={writes}
                onCancel={() => setOpen({ what: 'cancel', document })}
                onReject={() => setOpen({ what: 'rejectReturn', document })}
                onReturn={kind => setOpen({ what: 'return', document, kind })}
              />
            )}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {shownId && (
        <StockDocumentDetail
          documentId={shownId}
          writes={writes}
          onReject={document => setOpen({ what: 'rejectReturn', document })}
          onClose={() => setShownId(null)}
        />
      )}
      {open?.what === 'return' && (
        <StockReturnDialog
          documentId={open.document.id}
          kind={open.kind}
          title={open.kind === 'sale' ? 'Müşteri İadesi' : 'Tedarikçiye İade'}
          subtitle={`Fiş: ${open.document.documentNo} - Toplam: ${formatMoney(open.document.totalAmount)}`}
          onClose={close}
        />
      )}
      {open && open.what !== 'return' && (
        <ConfirmDialog
          {...QUESTIONS[open.what]}
          onConfirm={() => {
            // The write is started without waiting for it, and the question closes at once. The
            // outcome can't be shown in this dialog, which is already gone by then.
            writes[open.what].run(open.document.id)
            close()
          }}
          onClose={close}
        />
      )}
    </>
  )
}
