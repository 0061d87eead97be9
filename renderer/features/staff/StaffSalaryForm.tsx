/*
 * Edits the monthly salary and the payment day of one employee. The form holds the day as a string
 * for the select box, and submitting turns it back into a number before the write runs. The write
 * then joins both values with the employee's profile and sends them as one update.
 */
import { type StaffMember, staffApi } from '@/services/api/staff'
import { staffPerson } from '@/services/staffName'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SelectInput } from '@/ui/SelectInput'
import { SentFields } from '@/ui/SentFields'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * Values are strings, as a select box works with strings. Index 0 gives '1' and index 30 gives
 * '31'.
 */
const PAYMENT_DAYS = Array.from({ length: 31 }, (_, index) => ({
  value: String(index + 1),
  label: `Her ayin ${index + 1}. gunu`,
}))

/** The "Maaş Bilgileri" tab. */
export function StaffSalaryForm({ staff }: { staff: StaffMember }) {
  // `staffApi.update` gets the profile fields and `isActive` together with the salary. They are
  // read from the `staff` prop, so this form passes them on unchanged.
  const save = useWrite({
    send(salary: { monthlySalary: number; salaryPaymentDay: number }) {
      const { firstName, lastName, phone } = staffPerson(staff)
      const { title, commissionRate, canManageAppointments, canViewReports, isActive } = staff
      const profile = { firstName, lastName, phone, title, commissionRate, canManageAppointments, canViewReports }
      return staffApi.update(staff.id, { ...profile, isActive, ...salary })
    },
    changes: ['staff'],
    done: 'Maas bilgisi guncellendi',
    failed: 'Maas guncellenirken hata olustu',
    // `form` is declared further down. That works because this arrow function runs after a save,
    // when the constant has long been set; reading `form` directly here would throw.
    onDone: () => form.keepSent(),
  })
  // Missing values get defaults: with neither salary nor day stored, the form starts at 0 and '1'.
  // Clearing the salary input also leaves 0, never undefined.
  const form = useForm({
    initialValues: {
      monthlySalary: staff.monthlySalary ?? 0,
      salaryPaymentDay: String(staff.salaryPaymentDay ?? 1),
    },
    // The select box yields '15', and the update needs the number 15.
    onSubmit: ({ monthlySalary, salaryPaymentDay }) =>
      save.run({ monthlySalary, salaryPaymentDay: Number(salaryPaymentDay) }),
  })
  // The inputs and the button share this flag, so both react to a running save as well as to the
  // time in which the form is still reading.
  const isSaving = save.isPending || form.isReading
  return (
    <form className="max-w-md space-y-4" onSubmit={form.handleSubmit}>
      <SentFields isSending={isSaving} className="min-w-0 space-y-4">
        <FormField label="Aylik Maas (TL)">
          <MoneyInput
            emptyWhenZero
            placeholder="0"
            value={form.values.monthlySalary}
            onValueChange={salary => form.setValue('monthlySalary', salary ?? 0)}
          />
        </FormField>
        <FormField label="Odeme Gunu">
          <SelectInput options={PAYMENT_DAYS} {...form.field('salaryPaymentDay')} />
        </FormField>
      </SentFields>
      <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
        Maasi Kaydet
      </Button>
    </form>
  )
}
