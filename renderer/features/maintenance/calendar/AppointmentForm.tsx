/*
 * Creates a maintenance appointment or edits an existing one with the same form; whether
 * `appointment` is given decides which. Equipment and plan are chosen only for a new appointment
 * and live in state of their own, outside the form values, until submission puts them together.
 * Choosing equipment starts the query for its plans, and saving is held back while that query
 * loads for the first time.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import {
  type AppointmentInput,
  type Equipment,
  type MaintenanceAppointmentDetail,
  type MaintenancePlan,
  maintenanceApi,
  maintenanceAppointmentQuery,
  plansOfEquipmentQuery,
} from '@/services/api/maintenance'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { EquipmentChoice } from '../EquipmentChoice'
import { maintenanceErrorText } from '../errorText'
import { planText } from '../planText'
import { StaffChoice } from '../StaffChoice'
import { textOrNone, withPhone } from '../texts'

const EDIT_TITLE = 'Randevuyu Düzenle'

/**
 * Either an appointment or a day is given, never both. The optional undefined member in each
 * branch allows both to be destructured in the signature.
 */
type AppointmentFormProps = { onClose: () => void } & (
  | { appointment: MaintenanceAppointmentDetail; day?: undefined }
  /** Day that the form of a new appointment starts with. */
  | { appointment?: undefined; day: string }
)

export function AppointmentForm({ appointment, day, onClose }: AppointmentFormProps) {
  const [equipment, setEquipment] = useState<Equipment>()
  const [planId, setPlanId] = useState('')
  // Disabled until equipment is chosen, so the empty id never leads to a request. A disabled query
  // isn't `isLoading`, so it doesn't block saving, which matters for editing, where no equipment
  // is ever set here.
  const plans = useQuery({ ...plansOfEquipmentQuery(equipment?.id ?? ''), enabled: equipment !== undefined })
  const save = useWrite({
    // Takes `equipmentId` off the input, because an update is sent without it, while a creation
    // adds it again. Only the creation passes the idempotency key, by which a repeated request can
    // be recognised instead of booking twice.
    send: ({ equipmentId, ...input }: AppointmentInput & { equipmentId: string; planId?: string }, extra) =>
      appointment
        ? maintenanceApi.updateAppointment(appointment.id, input)
        : maintenanceApi.createAppointment({ equipmentId, ...input }, extra.idempotencyKey),
    changes: ['equipment'],
    done: appointment ? 'Randevu güncellendi' : 'Randevu oluşturuldu',
    failed: 'Randevu kaydedilemedi',
    errorText: maintenanceErrorText,
    onClose,
  })
  // The inputs work with strings, so missing values start as '' and are turned back into undefined
  // on submission. The first ten characters of the stored date are its YYYY-MM-DD part, which
  // drops any time after it.
  const form = useForm({
    initialValues: {
      scheduledDate: appointment?.scheduledDate.slice(0, 10) ?? day ?? '',
      startTime: appointment?.startTime ?? '',
      endTime: appointment?.endTime ?? '',
      staffId: appointment?.staffId ?? '',
      notes: appointment?.notes ?? '',
    },
    units: ['scheduledDate', 'startTime', 'endTime'],
    // Returns the first reason against saving, or nothing if the form may be sent. Equipment isn't
    // a form value, so it is read from the state above, and only for a new appointment.
    refuse({ scheduledDate }) {
      if (!appointment && !equipment) return 'Ekipman seçimi zorunludur'
      if (!scheduledDate) return 'Randevu tarihi zorunludur'
    },
    // The fallback '' for `equipmentId` is reached only when editing, where `send` drops it; a new
    // appointment without equipment has already been refused.
    onSubmit: ({ scheduledDate, startTime, endTime, staffId, notes }) =>
      save.run({
        equipmentId: equipment?.id ?? '',
        scheduledDate,
        startTime: startTime || undefined,
        endTime: endTime || undefined,
        staffId: staffId || undefined,
        notes: textOrNone(notes),
        planId: planId || undefined,
      }),
  })
  return (
    <RecordDialog
      title={appointment ? EDIT_TITLE : 'Yeni Bakım Randevusu'}
      size="lg"
      noValidate
      // The plan can't be chosen later: without it, its due date would stay, and the customer would be reminded again.
      canSubmit={!plans.isLoading}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        {appointment ? (
          <p className="rounded-md bg-sunken px-4 py-3">
            <span className="block font-medium">{appointment.equipmentName}</span>
            <span className="text-muted">{appointment.customerName}</span>
          </p>
        ) : (
          <EquipmentChoice
            chosen={equipment}
            onChoose={chosen => {
              setEquipment(chosen)
              // A plan belongs to one piece of equipment. Without this reset, the id of a plan for
              // the previous choice would be sent with the new one.
              setPlanId('')
            }}
          />
        )}
        {equipment && (
          <>
            <div className="rounded-md bg-sunken px-4 py-3">
              Müşteri: {withPhone(equipment.customerName, equipment.customerPhone)}
              <p className="text-faint text-xs">Müşteri ekipmandan otomatik alınır</p>
            </div>
            <PlanChoice plans={plans} value={planId} onValueChange={setPlanId} />
          </>
        )}
        <div className="grid grid-cols-2 gap-4 cw-xs:grid-cols-3">
          <FormField label="Tarih" required className="col-span-full cw-xs:col-span-1">
            <DateInput looks="ahead" {...form.control('scheduledDate')} />
          </FormField>
          <FormField label="Başlangıç">
            <DateInput type="time" {...form.control('startTime')} />
          </FormField>
          <FormField label="Bitiş">
            <DateInput type="time" {...form.control('endTime')} />
          </FormField>
        </div>
        <StaffChoice placeholder="Personel seçin (opsiyonel)" {...form.control('staffId')} />
        <FormField label="Notlar">
          <TextArea rows={3} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

interface PlanChoiceProps {
  plans: Pick<UseQueryResult<MaintenancePlan[]>, 'data' | 'isLoadingError' | 'refetch'>
  value: string
  onValueChange: (planId: string) => void
}

/** The plan that this appointment fulfils, for equipment that has any. */
function PlanChoice({ plans: { data: plans = [], isLoadingError, refetch }, value, onValueChange }: PlanChoiceProps) {
  // Tells plans that never loaded apart from equipment that has none; otherwise both would show
  // nothing, and the user would not learn that a plan could be linked.
  if (isLoadingError) return <ErrorState variant="inline" message="Bakım planları yüklenemedi" onRetry={refetch} />
  // Also covers the time of loading, when `data` is still undefined and falls back to an empty
  // list. The dialog can't be submitted then, so the choice isn't missed.
  if (plans.length === 0) return null
  return (
    <FormField label="Bakım Planına Bağla (opsiyonel)" hint="Randevu tamamlanınca plan tarihi otomatik ilerler">
      <SelectInput
        placeholder="Plana bağlama"
        options={plans.map(plan => ({ value: plan.id, label: planText(plan) }))}
        value={value}
        onChange={event => onValueChange(event.target.value)}
      />
    </FormField>
  )
}

/**
 * Waits for the record before mounting the form, since the form takes its initial values from it.
 * No `day` is passed, as the date comes from the appointment.
 */
export const EditedAppointment = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedRecord
    query={maintenanceAppointmentQuery(id)}
    title={EDIT_TITLE}
    errorText="Randevu yüklenemedi"
    onClose={onClose}
  >
    {appointment => <AppointmentForm appointment={appointment} onClose={onClose} />}
  </EditedRecord>
)
