/*
 * Lets the user pick a confirmed stock document without an invoice and passes it to InvoiceDialog.
 * The query fetches the candidates for one document type, the select stores only the chosen id,
 * and the document is looked up by that id in each render. Both finishing the invoice and closing
 * the dialog end in the same onClose.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { InvoiceDialog } from '../InvoiceDialog'

/**
 * The supplier's name wins over the customer's. With || an empty name also falls through, so a
 * document with neither ends in "- -".
 */
const toOption = ({ id, documentNo, documentDate, supplierName, customerName, totalAmount }: StockDocument) => ({
  value: id,
  label: `${documentNo} - ${formatTurkeyDay(documentDate)} - ${supplierName || customerName || '-'}`,
  subLabel: formatMoney(totalAmount),
})

interface NewInvoiceDialogProps {
  documentType: StockDocumentType.Sale | StockDocumentType.Purchase
  onClose: () => void
}

/** An invoice of any confirmed document that has none yet. */
export function NewInvoiceDialog({ documentType, onClose }: NewInvoiceDialogProps) {
  const [documentId, setDocumentId] = useState('')
  // The document type is part of the key, so sales and purchases are cached apart. With staleTime
  // 0 a cached list is fetched again when the dialog opens.
  const documents = useQuery({
    queryKey: ['stock-documents-for-invoice', documentType],
    queryFn: async () => {
      const filter = { documentType, status: StockDocumentStatus.Confirmed, isInvoiced: false, pageSize: 1000 }
      return (await stockDocumentsApi.getAll(filter)).items
    },
    meta: { shows: ['documents'] },
    staleTime: 0,
  })
  // Empty while loading, so the lookup below yields undefined and no document is passed on.
  const { data: offered = [] } = documents
  return (
    <InvoiceDialog
      title={`Yeni ${documentType === StockDocumentType.Sale ? 'Satış' : 'Alış'} Faturası`}
      document={offered.find(({ id }) => id === documentId)}
      placeholder="Fatura oluşturmak için yukarıdan bir stok fişi seçin."
      savingLabel="Kaydediliyor..."
      onInvoiced={onClose}
      onClose={onClose}
    >
      <FormField
        label="Stok Fişi Seçin"
        required
        error={documents.isError ? 'Stok fişleri yüklenemedi' : undefined}
        hint="Fatura, seçilen stok fişindeki ürünler ve fiyatlar ile oluşturulacaktır."
      >
        <SearchableSelect
          options={offered.map(toOption)}
          isLoading={documents.isLoading}
          value={documentId}
          onChange={setDocumentId}
          placeholder={
            documents.isSuccess && offered.length === 0 ? 'Faturası kesilmemiş stok fişi bulunamadı' : 'Stok Fişi Seçin'
          }
          emptyMessage="Stok fişi bulunamadı"
        />
      </FormField>
    </InvoiceDialog>
  )
}
