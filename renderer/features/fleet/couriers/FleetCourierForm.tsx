/*
 * Edits a fleet courier, or creates one if no `courier` is given. That one distinction decides the
 * initial values, the request, the messages and whether the form has a password or an account
 * status. The form holds its values as strings, `courierRefusal` checks them, and the request
 * builders of `courierForm` turn them into what the API takes.
 */
import { type FleetCourier, fleetApi } from '@/services/api/fleet'
import { COURIER_STATUS_LABELS, COURIER_VEHICLE_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { FormField } from '@/ui/FormField'
import { PasswordInput } from '@/ui/PasswordInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import {
  type CourierForm,
  courierFormOf,
  courierRefusal,
  courierRequest,
  FLEET_COURIER_FORM_DEFAULTS,
  newCourierRequest,
} from './courierForm'

const VEHICLES = toSelectOptions(COURIER_VEHICLE_LABELS)
const STATUSES = toSelectOptions(COURIER_STATUS_LABELS)

interface FleetCourierFormProps {
  /** Undefined for a new record. */
  courier?: FleetCourier
  onClose: () => void
}

export function FleetCourierForm({ courier, onClose }: FleetCourierFormProps) {
  const save = useWrite({
    // Only creating passes the idempotency key, since sending it twice could add a second courier.
    // An update names its record by id, so a repeat writes the same values to the same courier.
    send: (form: CourierForm, { idempotencyKey }) =>
      courier
        ? fleetApi.updateCourier(courier.id, courierRequest(form))
        : fleetApi.createCourier(newCourierRequest(form), idempotencyKey),
    changes: ['couriers'],
    done: courier ? 'Kurye güncellendi' : 'Kurye eklendi',
    failed: courier ? 'Kurye güncellenirken hata oluştu' : 'Kurye eklenirken hata oluştu',
    onClose,
  })
  // An existing courier is converted by `courierFormOf`, which leaves the password empty. A new
  // one starts with the default vehicle and status.
  const form = useForm({
    initialValues: courier ? courierFormOf(courier) : FLEET_COURIER_FORM_DEFAULTS,
    // The second argument is true for a new courier, and makes the password compulsory.
    refuse: values => courierRefusal(values, !courier),
    onSubmit: save.run,
  })
  /**
   * A stored value that this version of the program doesn't know. It is the first option, and stays until another one
   * is chosen.
   */
  const unknown = (name: 'vehicleType' | 'status') =>
    form.values[name] === '' && courier ? String(courier[name]) : undefined
  // Status and password take turns in the last cell, matching the requests: `newCourierRequest`
  // carries a password and no status, `courierRequest` a status and no password. For a stored
  // vehicle such as "Drone" the field holds "", the select shows "Drone" as its placeholder, and
  // saving leaves the stored value alone.
  return (
    <RecordDialog
      title={courier ? 'Kurye Düzenle' : 'Yeni Kurye'}
      size="lg"
      form={form}
      save={save}
      submitLabel={courier ? 'Kaydet' : 'Ekle'}
      onClose={onClose}
    >
      <div className="grid grid-cols-2 items-start gap-4">
        <FormField label="Ad Soyad *">
          <TextInput autoComplete="off" {...form.field('fullName')} />
        </FormField>
        <FormField label="Telefon *">
          <TextInput type="tel" autoComplete="off" placeholder="05XX XXX XX XX" {...form.field('phone')} />
        </FormField>
        <FormField label="E-posta">
          <TextInput type="email" autoComplete="off" {...form.field('email')} />
        </FormField>
        <FormField label="Araç Tipi">
          <SelectInput options={VEHICLES} placeholder={unknown('vehicleType')} {...form.field('vehicleType')} />
        </FormField>
        {courier ? (
          <FormField label="Hesap Durumu">
            <SelectInput options={STATUSES} placeholder={unknown('status')} {...form.field('status')} />
          </FormField>
        ) : (
          <FormField label="Şifre *">
            <PasswordInput autoComplete="new-password" {...form.field('password')} />
          </FormField>
        )}
      </div>
    </RecordDialog>
  )
}
