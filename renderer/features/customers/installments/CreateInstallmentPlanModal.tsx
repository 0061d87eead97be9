import { useQuery } from '@tanstack/react-query'
import {
  customerAccountQuery,
  customerInstallmentsApi,
  type InstallmentPlanRequest,
  installmentPlansQuery,
} from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { INSTALLMENT_PLAN_BASIS_LABELS, InstallmentPlanBasis } from '@/services/enums/customers'
import { toNumericOptions } from '@/services/enums/options'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog, reasonOf } from '@/ui/RecordDialog'
import { allFacts, factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { ChargePicker, useOpenCharges } from './ChargePicker'
import { PlanPreview, usePlanPreview } from './PlanPreview'
import { initialPlanForm, installmentBasisHelp, plannedDebt, toPlanRequest } from './plan'

const BASES = toNumericOptions(INSTALLMENT_PLAN_BASIS_LABELS)

interface CreateInstallmentPlanModalProps {
  customer: Customer
  currentBalance: number
  onClose: () => void
}

/**
 * Splits a debt into installments. The server previews the plan while it is typed; without a current preview it can't
 * be created.
 */
export function CreateInstallmentPlanModal({ customer, currentBalance, onClose }: CreateInstallmentPlanModalProps) {
  const create = useWrite({
    send: (plan: InstallmentPlanRequest, { idempotencyKey }) =>
      customerInstallmentsApi.create(customer.id, plan, idempotencyKey),
    seen: allFacts(
      factsIn(customerAccountQuery(customer.id), ({ balance }) => balance),
      factsIn(installmentPlansQuery(customer.id), plannedDebt),
    ),
    changes: ['money'],
    done: 'Taksit planı oluşturuldu',
    failed: 'Taksit planı oluşturulamadı',
    onClose,
  })
  const form = useForm({ initialValues: initialPlanForm(), onSubmit: () => request && create.run(request) })
  const { basis, chargeIds, startDate } = form.values
  const charges = useOpenCharges(customer.id, basis === InstallmentPlanBasis.Sales)
  const request = toPlanRequest({ ...form.values, chargeIds: chargeIds.filter(charges.isOpen) })
  const { data: plans = [] } = useQuery(installmentPlansQuery(customer.id))
  const preview = usePlanPreview(customer.id, { balance: currentBalance, planned: plannedDebt(plans) }, request)

  return (
    <RecordDialog
      isFinal
      title="Borç Taksitlendir"
      subtitle={customer.fullName}
      size="2xl"
      noValidate
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      canSubmit={preview.isCurrent}
      error={reasonOf(preview.failure, create.failure)}
      onClose={onClose}
    >
      <p className="mb-4 flex justify-between">
        <span className="text-muted">Mevcut Borç:</span>
        <strong className={currentBalance > 0 ? 'text-red-ink' : 'text-green-ink'}>
          {formatMoney(Math.abs(currentBalance))}
        </strong>
      </p>
      <ChoiceButtons
        label="Taksitlendirme Türü"
        options={BASES}
        value={basis}
        onChange={form.control('basis').onValueChange}
      />
      <p className="mt-2 mb-4 text-faint text-sm">{installmentBasisHelp(basis)}</p>
      <div className="grid gap-4 cw-sm:grid-cols-3">
        {basis === InstallmentPlanBasis.Amount && (
          <FormField label="Taksitlendirilecek Tutar (₺)" className="cw-sm:col-span-3">
            <MoneyInput placeholder="0,00" {...form.control('amount')} />
          </FormField>
        )}
        {basis === InstallmentPlanBasis.Sales && (
          <ChargePicker charges={charges} chosen={chargeIds} onChange={form.control('chargeIds').onValueChange} />
        )}
        <FormField label="Taksit Sayısı">
          <TextInput type="number" min="1" {...form.field('installmentCount')} />
        </FormField>
        <FormField label="Başlangıç Tarihi">
          <DateInput
            value={startDate}
            onValueChange={day => {
              form.setValue('startDate', day)
              if (day) form.setValue('dayOfMonth', String(Number(day.slice(8))))
            }}
          />
        </FormField>
        <FormField label="Ayın Günü">
          <TextInput type="number" min="1" max="31" {...form.field('dayOfMonth')} />
        </FormField>
        <FormField label="Açıklama (opsiyonel)" className="cw-sm:col-span-3">
          <TextInput placeholder="Taksit planı notu..." {...form.field('description')} />
        </FormField>
      </div>
      <PlanPreview preview={preview} dayOfMonth={form.values.dayOfMonth} />
    </RecordDialog>
  )
}
