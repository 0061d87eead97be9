import { useQuery } from '@tanstack/react-query'
import { BankAccountChoice } from '@/features/payments/BankAccountChoice'
import { CashRegisterChoice } from '@/features/payments/CashRegisterChoice'
import { type AppointmentCompletion, appointmentsApi, type ScheduleAppointment } from '@/services/api/appointments'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { toNumericOptions } from '@/services/enums/options'
import { APPOINTMENT_PAYMENT_LABELS, AppointmentPaymentCode } from '@/services/enums/salon'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { readApiError } from '@/utils/apiErrors'
import { formatDay } from '@/utils/days'
import { formatTl } from '@/utils/money'
import { joined } from '@/utils/text'
import { ServicePicker } from '../../ServicePicker'
import { hoursText } from '../appointmentTimes'
import { completionRefusal, completionValues, toCompletion, usualHolder, withDefaults } from './completion'
import { useStaffChoices } from './useStaffChoices'

const METHODS = toNumericOptions(APPOINTMENT_PAYMENT_LABELS)
const REGISTER_TEXTS = { title: 'Kasa', folded: 'Secilmedi', none: 'Kasa seciniz' }
const ACCOUNT_TEXTS = { label: 'Banka Hesabi', none: 'Banka hesabi seciniz' }

interface CompleteAppointmentModalProps {
  appointment: ScheduleAppointment
  onClose: () => void
}

/** The work is done: who did it, what it came to, and where the money went. */
export function CompleteAppointmentModal({ appointment, onClose }: CompleteAppointmentModalProps) {
  const { appointmentId, customerName, services, appointmentDate } = appointment
  const staff = useStaffChoices(appointmentId)
  const registers = useQuery(activeCashRegistersQuery())
  const accounts = useQuery(activeBankAccountsQuery())
  const defaults = {
    staffId: staff.ownId,
    cashRegisterId: usualHolder(registers.data),
    bankAccountId: usualHolder(accounts.data),
  }
  const complete = useWrite({
    send: (completion: AppointmentCompletion, { idempotencyKey }) =>
      appointmentsApi.completeWithReportCard(appointmentId, completion, idempotencyKey),
    changes: ['calendar', 'money'],
    done: 'Randevu tamamlandi ve fis olusturuldu',
    failed: 'Islem sirasinda bir hata olustu',
    onClose,
  })
  const form = useForm({
    initialValues: completionValues(),
    refuse(values) {
      const holders = values.paymentMethod === AppointmentPaymentCode.Cash ? registers : accounts
      // Without the list the money would be booked nowhere. Whoever may not read it books without one.
      if (holders.isSuccess || readApiError(holders.error).status === 403)
        return completionRefusal(withDefaults(values, defaults), defaults)
      holders.refetch({ cancelRefetch: false })
      return 'Kasa ve banka bilgileri henuz alinamadi, lutfen tekrar deneyin'
    },
    onSubmit: values => complete.run(toCompletion(withDefaults(values, defaults))),
  })
  const values = withDefaults(form.values, defaults)
  return (
    <RecordDialog
      isFinal
      size="2xl"
      title="Randevuyu Tamamla"
      subtitle={joined(
        ' • ',
        customerName,
        services.join(', '),
        hoursText(appointment),
        formatDay(appointmentDate, 'd MMMM yyyy'),
      )}
      submitLabel="Tamamla"
      savingLabel="Isleniyor..."
      cancelLabel="Iptal"
      form={form}
      save={complete}
      canSubmit={Number(values.amount) > 0 && values.staffId !== ''}
      summary={
        <div className="flex flex-wrap items-end gap-4">
          <FormField label="Toplam Tutar" required className="flex-1">
            <MoneyInput data-first-field placeholder="0,00" {...form.control('amount')} />
          </FormField>
          <strong className="py-1 text-2xl tabular-nums">{formatTl(values.amount)}</strong>
        </div>
      }
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Personel" required>
          <SearchableSelect
            required
            placeholder="Personel Seciniz"
            emptyMessage="Personel bulunamadi"
            options={staff.options}
            value={values.staffId}
            onChange={id => form.setValue('staffId', id)}
          />
        </FormField>
        <ServicePicker
          label="Yapilan Hizmetler"
          value={values.serviceIds}
          onChange={chosen => form.setValue('serviceIds', chosen)}
        />
        <ChoiceButtons
          label="Odeme Yontemi"
          options={METHODS}
          value={values.paymentMethod}
          onChange={method => form.setValue('paymentMethod', method)}
        />
        {values.paymentMethod === AppointmentPaymentCode.Cash ? (
          <CashRegisterChoice
            showsBalance={false}
            texts={REGISTER_TEXTS}
            value={values.cashRegisterId}
            onChange={id => form.setValue('cashRegisterId', id)}
          />
        ) : (
          <BankAccountChoice
            showsBalance={false}
            texts={ACCOUNT_TEXTS}
            value={values.bankAccountId}
            onChange={id => form.setValue('bankAccountId', id)}
          />
        )}
      </div>
    </RecordDialog>
  )
}
