/*
 * Renders the profile inputs of an employee inside a form that the caller owns. Values, errors and
 * handlers come from the `form` prop, so nothing typed here is kept in this component. The one
 * thing it loads itself is the list of active services, from which the chips are built. Texts and
 * login fields that differ between callers come in as props.
 */
import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { activeServicesQuery } from '@/services/api/salonServices'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { TextInput } from '@/ui/TextInput'
import { ToggleChips } from '@/ui/ToggleChips'
import type { useForm } from '@/ui/useForm'
import type { StaffFormValues } from './staffForm'

interface StaffProfileFieldsProps {
  /**
   * Has to be a form over `StaffFormValues`, because the inputs below address its fields by name.
   */
  form: ReturnType<typeof useForm<StaffFormValues>>
  /** The login fields: e-mail and password for a new employee, a read-only e-mail for an existing one. */
  account: ReactNode
  /** Says that the two check boxes are only labels, and where access is really granted. */
  accessNote: string
  /** Shown while the business offers no services. */
  withoutServices: string
}

/**
 * The commission input takes value and change handler from `numberField`, and its blur handler is
 * passed separately. The check boxes and chips are controlled by `values` as well, so a reset of
 * the form shows in them at once.
 */
export function StaffProfileFields({ form, account, accessNote, withoutServices }: StaffProfileFieldsProps) {
  const { values, errors } = form
  // The empty default lets the chips render before the services arrive. `isSuccess` is needed
  // beside it: without that test, the note about a business without services would also appear
  // during loading or after a failure. Once services exist, the note gives the number chosen, and
  // with none chosen it is false, which shows no count.
  const { data: services = [], isSuccess } = useQuery(activeServicesQuery())
  return (
    <div className="grid gap-4 cw-sm:grid-cols-2">
      <FormField label="Ad" required error={errors.firstName}>
        <TextInput placeholder="Ad" {...form.field('firstName')} />
      </FormField>
      <FormField label="Soyad" required error={errors.lastName}>
        <TextInput placeholder="Soyad" {...form.field('lastName')} />
      </FormField>
      {account}
      <FormField label="Telefon" required error={errors.phone}>
        <TextInput type="tel" placeholder="05XX XXX XX XX" {...form.field('phone')} />
      </FormField>
      <FormField label="Unvan" required error={errors.title}>
        <TextInput placeholder="Kuafor, Berber, Masoz vb." {...form.field('title')} />
      </FormField>
      <FormField label="Komisyon (%)" hint="Personelin islem basina kazanci" error={errors.commissionRate}>
        <MoneyInput
          emptyWhenZero
          placeholder="0"
          onBlur={form.handleBlur('commissionRate')}
          {...numberField(form, 'commissionRate')}
        />
      </FormField>
      <div className="space-y-2 cw-sm:col-span-2">
        <Checkbox checked={values.canManageAppointments} onChange={form.handleChange('canManageAppointments')}>
          Randevu Yonetebilir
        </Checkbox>
        <Checkbox checked={values.canViewReports} onChange={form.handleChange('canViewReports')}>
          Raporlari Gorebilir
        </Checkbox>
        <p className="text-faint text-xs">{accessNote}</p>
      </div>
      <div className="cw-sm:col-span-2">
        <ToggleChips
          label="Verecegi Hizmetler"
          options={services}
          value={values.serviceIds}
          onChange={chosen => form.setValue('serviceIds', chosen)}
          note={
            isSuccess && services.length === 0
              ? withoutServices
              : values.serviceIds.length > 0 && `${values.serviceIds.length} hizmet secildi`
          }
        />
      </div>
    </div>
  )
}
