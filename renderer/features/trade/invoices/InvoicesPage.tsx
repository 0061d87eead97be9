/*
 * Shows the invoices of one type with filters, pages and the dialogs above the list. InvoiceTable
 * reports a click, the page stores it in `open`, and OpenInvoice turns it into one of four
 * dialogs. Creating has a flag of its own. Cancelling can take two steps: the confirmation starts
 * it, and if the hook then reports that an approval is needed, CancellationRequestQuestion offers
 * to send a request. The page owns that hook, so both steps share its state.
 */
import { FileDown, Plus } from 'lucide-react'
import { useState } from 'react'
import { NewPaymentLinkModal } from '@/features/payments/NewPaymentLinkModal'
import { type Invoice, invoiceQuery, invoicesApi } from '@/services/api/invoices'
import { INVOICE_STATUS_LABELS, InvoiceType } from '@/services/enums/documents'
import { toSelectOptions } from '@/services/enums/options'
import { PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { DocumentPdfDialog } from '@/ui/DocumentPdfDialog'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { partOf } from '@/ui/useFreshRecord'
import { usePagedList } from '@/ui/usePagedList'
import { INVOICE_ENTITY_TYPES, INVOICE_FIELDS } from '../approval/fields'
import { useApproval } from '../approval/useApproval'
import { InvoiceDetail } from './InvoiceDetail'
import { InvoiceTable } from './InvoiceTable'
import { INVOICE_KINDS, isOpenInvoice } from './invoiceRules'
import { NewInvoiceDialog } from './NewInvoiceDialog'
import { useInvoiceCancellation, usePullInbox } from './useInvoiceWrites'

/**
 * Serves as the starting filters and as their type. Empty texts suit the inputs and mean "not
 * filtered".
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '' }
const STATUS_OPTIONS = toSelectOptions(INVOICE_STATUS_LABELS)

/** The dialog that is open above the list, with its invoice. */
interface Open {
  /**
   * The same four words as in the `onOpen` of InvoiceTable. A new one needs its own branch in
   * OpenInvoice, or it would end in the cancel question.
   */
  what: 'detail' | 'pdf' | 'cancel' | 'paymentLink'
  invoice: Invoice
}

export default function InvoicesPage({ invoiceType }: { invoiceType: InvoiceType }) {
  // A kind without a document type can't be created here: the button is left out and ReturnsNote
  // explains the way.
  const { title, documentType } = INVOICE_KINDS[invoiceType]
  const [isCreating, setCreating] = useState(false)
  // Holds the row as it was when clicked. One value serves all four dialogs, so two of them can't
  // be open together.
  const [open, setOpen] = useState<Open | null>(null)
  const approval = useApproval({ entityType: INVOICE_ENTITY_TYPES[invoiceType], fields: INVOICE_FIELDS })
  // The type is part of the key, as the same component serves several lists that mustn't be mixed
  // up.
  const list = usePagedList<Invoice, typeof NO_FILTERS>({
    queryKey: ['invoices', invoiceType],
    shows: ['documents'],
    // Turns empty filters into undefined, so a status chosen alone is sent without two empty
    // dates.
    load: ({ pageNumber: page, pageSize, status, startDate, endDate }) =>
      invoicesApi.getAll({
        invoiceType,
        page,
        pageSize,
        status: status || undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    dropsRows: true,
    staleTime: 0,
  })
  // Must live here and not in OpenInvoice, which is gone as soon as the user confirms. The pending
  // flag and the follow-up question are needed after that.
  const cancellation = useInvoiceCancellation()
  return (
    <>
      <PageHeader title={title}>
        {approval.settingsButton}
        {documentType && (
          <Button icon={Plus} onClick={() => setCreating(true)}>
            Yeni Fatura
          </Button>
        )}
        {invoiceType === InvoiceType.Purchase && <PullInboxButton />}
      </PageHeader>
      {!documentType && <ReturnsNote />}
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          list={list}
          type={{
            label: 'Durum',
            options: STATUS_OPTIONS,
            value: list.filters.status,
            onChange: status => list.setFilters({ status }),
          }}
          from="Başlangıç Tarihi"
          to="Bitiş Tarihi"
          clear="Filtreleri Temizle"
          onClear={list.clear}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Faturalar yüklenemedi"
        empty="Henüz fatura bulunmuyor."
      >
        {({ items }) => (
          <InvoiceTable
            invoices={items}
            invoiceType={invoiceType}
            approval={approval}
            isCancelling={cancellation.cancel.isPending}
            onOpen={(what, invoice) => setOpen({ what, invoice })}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && documentType && (
        <NewInvoiceDialog documentType={documentType} onClose={() => setCreating(false)} />
      )}
      {open && <OpenInvoice {...open} cancellation={cancellation} onClose={() => setOpen(null)} />}
      <CancellationRequestQuestion cancellation={cancellation} />
    </>
  )
}

/**
 * A component of its own, so its hook runs just where the button is shown, on the purchase list.
 */
function PullInboxButton() {
  const pull = usePullInbox()
  return (
    <Button look="secondary" icon={FileDown} busy={pull.isPending && 'Çekiliyor...'} onClick={() => pull.run()}>
      e-Fatura Çek
    </Button>
  )
}

const ReturnsNote = () => (
  <Notice tone="blue" className="mb-4">
    <p className="font-medium">İade faturaları bu sayfadan oluşturulamaz.</p>
    <p className="text-sm">
      İade işlemi yapmak için <strong>Stok & Ürün → Alış Satış Stok</strong> sayfasından ilgili stok fişinde "İade"
      butonuna tıklayın. Fatura otomatik oluşturulacaktır.
    </p>
  </Notice>
)

/**
 * Extends Open, so the page can spread its state into the props.
 */
interface OpenInvoiceProps extends Open {
  cancellation: ReturnType<typeof useInvoiceCancellation>
  onClose: () => void
}

/**
 * Chooses the dialog by `what`. The branches return one by one, and what is left at the end is
 * 'cancel'.
 */
function OpenInvoice({ what, invoice, cancellation, onClose }: OpenInvoiceProps) {
  const { id, invoiceNo, grandTotal, customerId, customerName } = invoice
  if (what === 'detail') return <InvoiceDetail invoiceId={id} onClose={onClose} />
  // The dialog asks for the file through `fetchPdf` and says whether images are wanted; the
  // invoice number gives the fallback name.
  if (what === 'pdf')
    return (
      <DocumentPdfDialog
        open
        documentLabel="Fatura"
        fallbackFileName={`${invoiceNo}.pdf`}
        fetchPdf={withImages => invoicesApi.exportPdf(id, withImages)}
        onClose={onClose}
      />
    )
  // Reads the invoice by id before the link form is drawn, since the row may be out of date. An
  // invoice that is no longer open is mapped to undefined, which is why the error text names both
  // a failed read and a cancelled invoice. The link is tied to the invoice by `relatedType` and
  // `relatedId`.
  if (what === 'paymentLink')
    return (
      <EditedRecord
        query={partOf(invoiceQuery(id), now => (isOpenInvoice(now) ? now : undefined))}
        title="Yeni Ödeme Linki"
        errorText="Fatura okunamadı veya iptal edilmiş."
        onClose={onClose}
      >
        {() => (
          <NewPaymentLinkModal
            lockRelated
            prefill={{
              amount: grandTotal,
              description: `${invoiceNo} numaralı fatura`,
              relatedType: PaymentLinkRelatedType.Invoice,
              relatedId: id,
              customerId: customerId ?? undefined,
              customerName: customerName ?? undefined,
            }}
            onClose={onClose}
          />
        )}
      </EditedRecord>
    )
  return (
    <ConfirmDialog
      title="Faturayı İptal Et"
      message="Bu faturayı iptal etmek istediğinize emin misiniz? Cari hesap işlemleri geri alınacaktır. Bu işlem geri alınamaz."
      confirmText="İptal Et"
      onConfirm={() => {
        // Takes the whole invoice and isn't waited for: the dialog closes at once, and the table's
        // cancel buttons are disabled while the call runs.
        cancellation.cancel.run(invoice)
        onClose()
      }}
      onClose={onClose}
    />
  )
}

/**
 * Asks the second question of a cancellation. It doesn't depend on `open`, which the first dialog
 * has already cleared.
 */
function CancellationRequestQuestion({ cancellation }: Pick<OpenInvoiceProps, 'cancellation'>) {
  const { needsApproval, request, giveUp } = cancellation
  // Carries the reason and the invoice id; while it is empty there is nothing to ask.
  if (!needsApproval) return null
  // Confirming doesn't close this dialog: it shows the running request and stays until
  // `needsApproval` is emptied. Closing it calls `giveUp`. The id comes from `needsApproval`,
  // since the clicked row is no longer kept by then.
  return (
    <ConfirmDialog
      type="warning"
      title="İptal Talebi"
      message={`${needsApproval.reason}\n\nİptal talebi göndermek ister misiniz?`}
      confirmText="Talep Gönder"
      isLoading={request.isPending}
      lockWhileLoading
      onConfirm={() => request.run(needsApproval.invoiceId)}
      onClose={giveUp}
    />
  )
}
