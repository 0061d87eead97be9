import { type CustomerPackage, customerPackagesApi } from '@/services/api/packages'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatLira } from '@/utils/money'

interface CancellationForm {
  refund: number | null
  reason: string
}

export function PackageCancelModal({ sold, onClose }: { sold: CustomerPackage; onClose: () => void }) {
  const cancel = useWrite({
    send: ({ refund, reason }: CancellationForm, { idempotencyKey }) =>
      customerPackagesApi.cancel(sold.id, { refundAmount: refund ?? 0, reason: reason || undefined }, idempotencyKey),
    changes: ['money'],
    failed: 'Paket iptali basarisiz oldu',
    onClose,
  })
  const form = useForm<CancellationForm>({
    initialValues: { refund: sold.paidAmount, reason: '' },
    refuse: ({ refund }) => ((refund ?? 0) > sold.paidAmount ? 'Iade tutari, odenen tutardan fazla olamaz' : undefined),
    onSubmit: cancel.run,
  })
  return (
    <RecordDialog
      title="Paketi Iptal Et"
      subtitle={`${sold.packageName} - ${sold.usedSessions}/${sold.totalSessions} seans kullanildi`}
      cancelLabel="Vazgec"
      submitLabel="Paketi Iptal Et"
      savingLabel="Iptal ediliyor..."
      form={form}
      save={cancel}
      onClose={onClose}
    >
      <Notice tone="amber" className="mb-4">
        Bu islem geri alinamaz. Paket iptal edilir ve iade tutari musteri carisine islenir.
      </Notice>
      <div className="space-y-4">
        <FormField label={`Iade Tutari (TL) - Odenen: ${formatLira(sold.paidAmount)}`}>
          <MoneyInput {...form.control('refund')} />
        </FormField>
        <FormField label="Iptal Nedeni">
          <TextArea rows={2} maxLength={500} {...form.field('reason')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
