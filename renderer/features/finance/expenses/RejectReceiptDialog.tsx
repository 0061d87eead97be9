import { type ExpenseReceipt, expenseReceiptsApi } from '@/services/api/expenseReceipts'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

export function RejectReceiptDialog({ receipt, onClose }: { receipt: ExpenseReceipt; onClose: () => void }) {
  const reject = useWrite({
    send: (reason: string, { idempotencyKey }) =>
      expenseReceiptsApi.reject(receipt.id, reason || undefined, idempotencyKey),
    changes: ['money'],
    done: 'Gider fişi reddedildi',
    failed: 'Gider fişi reddedilemedi',
    onClose,
  })
  const form = useForm({ initialValues: { reason: '' }, onSubmit: ({ reason }) => reject.run(reason) })
  return (
    <RecordDialog
      title="Gider Fişini Reddet"
      submitLabel="Reddet"
      submitLook="danger"
      savingLabel="Reddediliyor..."
      save={reject}
      form={form}
      onClose={onClose}
    >
      <FormField label="Red Sebebi (Opsiyonel)">
        <TextArea rows={3} placeholder="Red sebebini belirtiniz..." {...form.field('reason')} />
      </FormField>
    </RecordDialog>
  )
}
