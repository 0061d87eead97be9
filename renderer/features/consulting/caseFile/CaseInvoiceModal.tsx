import { type ConsultingCase, consultingCasesApi } from '@/services/api/consulting'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { consultingErrorText } from '../errorText'

type Bill = Parameters<typeof consultingCasesApi.createInvoice>[1]

export function CaseInvoiceModal({ detail, onClose }: { detail: ConsultingCase; onClose: () => void }) {
  const create = useWrite({
    send: (bill: Bill, { idempotencyKey }) => consultingCasesApi.createInvoice(detail.id, bill, idempotencyKey),
    changes: ['cases', 'documents', 'money'],
    done: 'Fatura oluşturuldu',
    failed: 'Fatura oluşturulamadı',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: { invoiceDate: toLocalIsoDate(new Date()), dueDate: '', description: '' },
    onSubmit: ({ invoiceDate, dueDate, description }) =>
      create.run({ invoiceDate, dueDate: dueDate || undefined, description: description.trim() || undefined }),
  })
  return (
    <RecordDialog
      isFinal
      title="Faturaya Aktar"
      form={form}
      save={create}
      submitLabel="Faturayı Oluştur"
      onClose={onClose}
    >
      <Notice tone="blue" className="mb-4">
        Faturalanacak net tutar: <strong>{formatMoney(detail.netFee, { unit: detail.currency })}</strong>
        <span className="block text-sm">Anlaşma bedeli − indirim. Dosya bir kez faturalanabilir.</span>
      </Notice>
      <div className="space-y-4">
        <FormField label="Fatura Tarihi" required>
          <DateInput {...form.control('invoiceDate')} />
        </FormField>
        <FormField label="Vade Tarihi">
          <DateInput looks="ahead" {...form.control('dueDate')} />
        </FormField>
        <FormField label="Açıklama">
          <TextInput placeholder={`Danışmanlık dosyası: ${detail.caseNo}`} {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
