import { useQuery } from '@tanstack/react-query'
import { OpenPlans } from '@/features/payments/OpenPlans'
import { installmentPlansQuery } from '@/services/api/customerAccounts'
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

interface PackageCancelModalProps {
  customerId: string
  sold: CustomerPackage
  onClose: () => void
}

export function PackageCancelModal({ customerId, sold, onClose }: PackageCancelModalProps) {
  const plans = useQuery(installmentPlansQuery(customerId))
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
      isFinal
      title="Paketi Iptal Et"
      subtitle={`${sold.packageName} - ${sold.usedSessions}/${sold.totalSessions} seans kullanildi`}
      cancelLabel="Vazgec"
      submitLabel="Paketi Iptal Et"
      savingLabel="Iptal ediliyor..."
      form={form}
      save={cancel}
      canSubmit={!plans.isLoading}
      onClose={onClose}
    >
      <Notice tone="amber">
        Bu islem geri alinamaz. Paket iptal edilir ve iade tutari musteri carisine islenir. Parayı geri verdiyseniz veya
        başka müşterinin paketine sayacaksanız iadeyi 0 yapın ve tutarı "Hesap Hareketleri" sayfasında gider olarak
        girin.
      </Notice>
      <OpenPlans plans={plans.data} advice={'İptalden sonra "Taksit Planları"nı kontrol edin.'} />
      <div className="mt-4 space-y-4">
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
