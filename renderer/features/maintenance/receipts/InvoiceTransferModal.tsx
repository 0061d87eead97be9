/*
 * Asks for the dates and description of an invoice and turns a service receipt into it. The dialog
 * submits the form, the form checks and tidies the values, and the write sends them, reports the
 * outcome and closes the dialog through onClose.
 */
import { maintenanceApi } from '@/services/api/maintenance'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { maintenanceErrorText } from '../errorText'
import { textOrNone } from '../texts'
import { BOOKING_CHANGES } from './ReceiptQuestions'

type ReceiptInvoice = Parameters<typeof maintenanceApi.createInvoiceFromReceipt>[1]

export function InvoiceTransferModal({ receiptId, onClose }: { receiptId: string; onClose: () => void }) {
  const transfer = useWrite({
    // The key from useWrite goes along with the request, so that a repeated try can be recognised
    // as the same transfer.
    send: (invoice: ReceiptInvoice, { idempotencyKey }) =>
      maintenanceApi.createInvoiceFromReceipt(receiptId, invoice, idempotencyKey),
    changes: BOOKING_CHANGES,
    done: 'Fiş faturaya aktarıldı',
    failed: 'Faturaya aktarılamadı',
    errorText: maintenanceErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: { invoiceDate: toLocalIsoDate(new Date()), dueDate: '', description: '' },
    // The dialog turns off the browser's own validation, so this is the check that stops an empty
    // date.
    refuse: ({ invoiceDate }) => (invoiceDate ? undefined : 'Fatura tarihi zorunludur'),
    // An empty due date is sent as undefined, not as an empty string.
    onSubmit: ({ invoiceDate, dueDate, description }) =>
      transfer.run({ invoiceDate, dueDate: dueDate || undefined, description: textOrNone(description) }),
  })
  return (
    <RecordDialog
      isFinal
      title="Faturaya Aktar"
      submitLabel="Faturaya Aktar"
      savingLabel="Aktarılıyor..."
      cancelLabel="Vazgeç"
      noValidate
      form={form}
      save={transfer}
      onClose={onClose}
    >
      <div className="grid grid-cols-2 gap-4">
        <FormField label="Fatura Tarihi" required>
          <DateInput {...form.control('invoiceDate')} />
        </FormField>
        <FormField label="Vade Tarihi">
          <DateInput looks="ahead" {...form.control('dueDate')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
