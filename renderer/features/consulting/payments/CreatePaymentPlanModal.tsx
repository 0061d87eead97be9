/*
 * Dialog form that splits a sum into several installments for one case. It proposes the part of
 * the fee that no installment covers yet and sends the total, the number of installments, the
 * first due date and the interval in months. The single amounts and due dates are not worked out
 * here; the closing text tells the user that the last installment takes the rounding difference.
 */
import { type ConsultingCase, consultingPaymentsApi, type PaymentPlanRequest } from '@/services/api/consulting'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { consultingErrorText } from '../errorText'
import { amountLabel } from '../typeCurrency'
import { PlannedFee, unplannedFee } from './plannedFee'

interface CreatePaymentPlanModalProps {
  detail: ConsultingCase
  onClose: () => void
}

export function CreatePaymentPlanModal({ detail, onClose }: CreatePaymentPlanModalProps) {
  const { id: caseId, currency } = detail
  // With a net fee of 1200 and installments of 500 that are not cancelled, this is 700 and fills
  // the total. At 0 or below, the total starts as null, so the user has to enter a sum.
  const unplanned = unplannedFee(detail)
  const create = useWrite({
    send: (plan: PaymentPlanRequest, { idempotencyKey }) => consultingPaymentsApi.createPlan(plan, idempotencyKey),
    changes: ['cases'],
    done: 'Ödeme planı oluşturuldu',
    failed: 'Ödeme planı oluşturulamadı',
    errorText: consultingErrorText,
    onClose,
  })
  // The count and the interval start as strings, the form that text inputs work with, and become
  // numbers only on submit.
  const form = useForm({
    initialValues: {
      totalAmount: unplanned > 0 ? unplanned : null,
      installmentCount: '3',
      firstDueDate: toLocalIsoDate(new Date()),
      intervalMonths: '1',
      description: '',
    },
    // Null and 0 are both falsy and get the same message.
    refuse: ({ totalAmount }) => (totalAmount ? undefined : 'Toplam tutar sıfırdan büyük olmalıdır'),
    // An emptied interval gives Number('') = 0, and the || turns that into 1, so the plan falls
    // back to monthly steps.
    onSubmit: ({ totalAmount, installmentCount, intervalMonths, firstDueDate, description }) =>
      create.run({
        caseId,
        totalAmount: totalAmount ?? 0,
        installmentCount: Number(installmentCount),
        firstDueDate,
        intervalMonths: Number(intervalMonths) || 1,
        description: description.trim() || undefined,
      }),
  })
  return (
    <RecordDialog
      isFinal
      title="Ödeme Planı Oluştur"
      form={form}
      save={create}
      submitLabel="Planı Oluştur"
      onClose={onClose}
    >
      <PlannedFee detail={detail} />
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label={amountLabel('Toplam Tutar', currency)} required>
          <MoneyInput {...form.control('totalAmount')} />
        </FormField>
        <FormField label="Taksit Sayısı" required>
          <TextInput type="number" min={1} max={120} step={1} {...form.field('installmentCount')} />
        </FormField>
        <FormField label="İlk Vade" required>
          <DateInput looks="ahead" {...form.control('firstDueDate')} />
        </FormField>
        <FormField label="Vade Aralığı (ay)">
          <TextInput type="number" min={1} step={1} {...form.field('intervalMonths')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextInput placeholder="örn: Danışmanlık ücreti" {...form.field('description')} />
        </FormField>
      </div>
      <p className="mt-4 text-faint text-sm">Kuruş farkı son taksite eklenir (taksitler toplamı = toplam tutar).</p>
    </RecordDialog>
  )
}
