import { useState } from 'react'
import { SavedAddressSelect } from '@/features/customers/SavedAddressSelect'
import { AddressFields, toPartyFields, useInvoiceParty } from '@/features/stock/InvoiceParty'
import { counterpartyParams } from '@/features/stock/rules'
import { customerAddressesApi } from '@/services/api/addresses'
import { type InvoiceFromStockDocument, type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'

interface PosSaleInvoiceDialogProps {
  sale: StockDocument
  onClose: () => void
}

/** Private customers need not be named on their invoice. */
export function PosSaleInvoiceDialog({ sale, onClose }: PosSaleInvoiceDialogProps) {
  const [invoiceDate, setInvoiceDate] = useState(() => toLocalIsoDate(new Date()))
  const party = useInvoiceParty(sale)
  const create = useWrite({
    send: (invoice: InvoiceFromStockDocument, { idempotencyKey }) =>
      stockDocumentsApi.createInvoice(invoice, idempotencyKey),
    changes: ['documents', 'stock', 'money'],
    done: 'Satış faturası başarıyla oluşturuldu',
    failed: 'Fatura oluşturulamadı',
    onClose,
  })
  return (
    <RecordDialog
      title="Satış Faturası Oluştur"
      subtitle={`${sale.documentNo} numaralı POS satışı için fatura oluşturulacak. Toplam: ${formatMoney(sale.totalAmount)}`}
      size="2xl"
      submitLabel="Fatura Oluştur"
      savingLabel="Oluşturuluyor..."
      save={create}
      onSubmit={() =>
        create.run({
          stockDocumentId: sale.id,
          invoiceDate,
          ...counterpartyParams(sale.documentType, { customerId: party.id }),
          ...toPartyFields(party.address),
        })
      }
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-[12rem_1fr]">
        <FormField label="Fatura Tarihi" required>
          <DateInput value={invoiceDate} onValueChange={setInvoiceDate} />
        </FormField>
        <FormField
          label="Müşteri (Opsiyonel)"
          hint="Bireysel satışlarda müşteri seçmeden de fatura oluşturabilirsiniz."
        >
          <SearchableSelect
            placeholder="Müşteri seçin (bireysel/kurumsal)..."
            emptyMessage="Müşteri bulunamadı"
            options={party.options}
            value={party.id}
            onChange={party.choose}
          />
        </FormField>
      </div>
      {party.id && (
        <div className="mt-4">
          <SavedAddressSelect
            entityId={party.id}
            entityType="customer"
            api={customerAddressesApi}
            selectedAddressId={party.savedAddressId}
            onAddressSelect={party.takeSavedAddress}
          />
          <AddressFields address={party.address} onChange={party.editAddress} />
        </div>
      )}
    </RecordDialog>
  )
}
