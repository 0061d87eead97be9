/*
 * Creates or edits a maintenance plan for one piece of equipment. The form holds the interval as a
 * number and a unit, whereas the API takes intervalMonths or intervalDays; firstValues and
 * onSubmit translate between the two. Creating is one request, but editing takes a second one if
 * the due date was changed.
 */
import { type MaintenancePlan, maintenanceApi, type PlanInput } from '@/services/api/maintenance'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { maintenanceErrorText } from '../errorText'

export const EDIT_PLAN = 'Bakım Planını Düzenle'

/**
 * These values are compared literally in firstValues and onSubmit, so all three places must change
 * together.
 */
const UNITS = [
  { value: 'months', label: 'Ay' },
  { value: 'days', label: 'Gün' },
]

/**
 * The || skips a zero: intervalMonths 0 with intervalDays 45 opens as 45 days. The reminder uses
 * ??, so a stored 0 stays 0 and only a missing value becomes 7.
 */
const firstValues = (plan?: MaintenancePlan) => ({
  interval: (plan?.intervalMonths || plan?.intervalDays || 1) as number | null,
  unit: plan?.intervalDays ? 'days' : 'months',
  nextDueDate: plan?.nextDueDate.slice(0, 10) ?? toLocalIsoDate(new Date()),
  notifyDaysBefore: (plan?.notifyDaysBefore ?? 7) as number | null,
  notifyCustomerSms: plan?.notifyCustomerSms ?? false,
  isActive: plan?.isActive ?? true,
})

interface PlanFormProps {
  equipmentId: string
  /** Undefined for a new record. */
  plan?: MaintenancePlan
  onClose: () => void
}

export function PlanForm({ equipmentId, plan, onClose }: PlanFormProps) {
  // The stored day without its time, in the form the date field uses, so that send can tell
  // whether it was edited.
  const firstDate = plan?.nextDueDate.slice(0, 10)
  const save = useWrite({
    async send({ isActive, nextDueDate, ...input }: PlanInput & { isActive: boolean; nextDueDate: string }, extra) {
      if (!plan) {
        const data = { ...input, equipmentId, nextDueDate: nextDueDate || undefined }
        return maintenanceApi.createPlan(data, extra.idempotencyKey)
      }
      // Runs before the date is set, so a rejected update leaves the date untouched.
      await maintenanceApi.updatePlan(plan.id, { ...input, isActive })
      // An emptied or unchanged date isn't sent, and the stored one stays.
      if (nextDueDate && nextDueDate !== firstDate) await maintenanceApi.setPlanNextDate(plan.id, nextDueDate)
    },
    changes: ['equipment'],
    done: plan ? 'Plan güncellendi' : 'Plan oluşturuldu',
    failed: 'Plan kaydedilemedi',
    errorText: maintenanceErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: firstValues(plan),
    units: ['interval', 'unit'],
    states: ['nextDueDate'],
    // Refuses an emptied field (null) as well as 0.
    refuse: ({ interval }) => (interval ? undefined : 'Bakım aralığı en az 1 olmalıdır'),
    // Writes just the key of the chosen unit: 45 with "days" gives intervalDays: 45 and no
    // intervalMonths. An emptied reminder is sent as 0.
    onSubmit: ({ interval, unit, notifyDaysBefore, ...values }) =>
      save.run({
        ...values,
        [unit === 'days' ? 'intervalDays' : 'intervalMonths']: interval,
        notifyDaysBefore: notifyDaysBefore ?? 0,
      }),
  })
  return (
    <RecordDialog title={plan ? EDIT_PLAN : 'Yeni Bakım Planı'} noValidate form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <div className="flex items-end gap-2">
          <FormField label="Bakım Aralığı" required className="flex-1">
            <MoneyInput decimals={0} {...form.control('interval')} />
          </FormField>
          <SelectInput aria-label="Birim" className="w-24!" options={UNITS} {...form.field('unit')} />
        </div>
        <FormField label="Sonraki Bakım Tarihi">
          <DateInput {...form.control('nextDueDate')} />
        </FormField>
        <FormField label="Kaç Gün Önce Hatırlat">
          <MoneyInput decimals={0} {...form.control('notifyDaysBefore')} />
        </FormField>
        <Checkbox checked={form.values.notifyCustomerSms} onChange={form.handleChange('notifyCustomerSms')}>
          Müşteriye SMS hatırlatması gönder
        </Checkbox>
        {plan && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
