import { useState } from 'react'
import {
  InvoiceAddressFields,
  InvoicePartyChoice,
  invoicePartyFields,
  useInvoiceParty,
} from '@/features/documentParts/InvoiceParty'
import { documentState } from '@/features/documentParts/rules'
import { type InvoiceFromStockDocumentRequest, invoicesApi } from '@/services/api/invoices'
import type { StockDocument } from '@/services/api/stock'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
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
    send: (invoice: InvoiceFromStockDocumentRequest, { idempotencyKey }) =>
      invoicesApi.createFromStockDocument(invoice, idempotencyKey),
    seen: documentState(sale.id),
    changes: ['documents', 'stock', 'money'],
    done: 'Satış faturası başarıyla oluşturuldu',
    failed: 'Fatura oluşturulamadı',
    onClose,
  })
  return (
    <RecordDialog
      isFinal
      title="Satış Faturası Oluştur"
      subtitle={`${sale.documentNo} numaralı POS satışı için fatura oluşturulacak. Toplam: ${formatMoney(sale.totalAmount)}`}
      size="2xl"
      submitLabel="Fatura Oluştur"
      savingLabel="Oluşturuluyor..."
      canSubmit={party.isAddressKnown}
      save={create}
      onSubmit={() => create.run({ stockDocumentId: sale.id, invoiceDate, ...invoicePartyFields(party) })}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-[12rem_1fr]">
        <FormField label="Fatura Tarihi" required>
          <DateInput value={invoiceDate} onValueChange={setInvoiceDate} />
        </FormField>
        <InvoicePartyChoice
          party={party}
          label="Müşteri (Opsiyonel)"
          hint="Bireysel satışlarda müşteri seçmeden de fatura oluşturabilirsiniz."
          placeholder="Müşteri seçin (bireysel/kurumsal)..."
        />
      </div>
      {party.id && (
        <div className="mt-4">
          <InvoiceAddressFields party={party} />
        </div>
      )}
    </RecordDialog>
  )
}
