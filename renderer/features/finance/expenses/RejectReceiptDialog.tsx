import { type ExpenseReceipt, expenseReceiptsApi } from '@/services/api/expenseReceipts'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface RejectReceiptDialogProps {
  receipt: ExpenseReceipt
  seen: SeenFacts<{ id: string }>
  onClose: () => void
}

export function RejectReceiptDialog({ receipt: { id }, seen, onClose }: RejectReceiptDialogProps) {
  const reject = useWrite({
    send: ({ reason }: { id: string; reason: string }, { idempotencyKey }) =>
      expenseReceiptsApi.reject(id, reason || undefined, idempotencyKey),
    seen,
    changes: ['money'],
    done: 'Gider fişi reddedildi',
    failed: 'Gider fişi reddedilemedi',
    onClose,
  })
  const form = useForm({ initialValues: { reason: '' }, onSubmit: ({ reason }) => reject.run({ id, reason }) })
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
