import { useQuery } from '@tanstack/react-query'
import {
  type Appointment,
  type AppointmentChange,
  appointmentsApi,
  editedAppointmentQuery,
  freeTimesQuery,
} from '@/services/api/appointments'
import { activeServicesQuery } from '@/services/api/salonServices'
import { staffWithOwnerQuery } from '@/services/api/staff'
import { activeUnitsQuery } from '@/services/api/units'
import { staffName } from '@/services/staffName'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'
import { ServicePicker } from '../../ServicePicker'
import { changedBookingRefusal, changedBookingValues, lengthWith, toAppointmentChange, usualStaffId } from './booking'
import { ChosenServices } from './ChosenServices'
import { TimeSelect } from './TimeSelect'

const TITLE = 'Randevu Duzenle'

interface EditAppointmentModalProps {
  appointmentId: string
  onClose: () => void
}

export const EditAppointmentModal = ({ appointmentId, onClose }: EditAppointmentModalProps) => (
  <EditedRecord
    query={editedAppointmentQuery(appointmentId)}
    title={TITLE}
    errorText="Randevu bilgileri alinamadi"
    onClose={onClose}
  >
    {appointment => <AppointmentForm appointment={appointment} onClose={onClose} />}
  </EditedRecord>
)

function AppointmentForm({ appointment, onClose }: { appointment: Appointment; onClose: () => void }) {
  const { data: services = [] } = useQuery(activeServicesQuery())
  const { data: units = [] } = useQuery(activeUnitsQuery())
  const { data: staff = [] } = useQuery(staffWithOwnerQuery())
  const save = useWrite({
    send: (change: AppointmentChange, { idempotencyKey }) =>
      appointmentsApi.update(appointment.id, change, idempotencyKey),
    changes: ['calendar'],
    done: 'Randevu guncellendi. Musteriye SMS gonderildi.',
    failed: 'Randevu guncellenirken hata olustu',
    onClose,
  })
  const staffFor = ({ staffId, chairId }: ReturnType<typeof changedBookingValues>) =>
    staffId ?? usualStaffId(chairId, appointment, units)
  const form = useForm({
    initialValues: changedBookingValues(appointment),
    units: ['day', 'time'],
    refuse: changedBookingRefusal,
    onSubmit: values => save.run(toAppointmentChange({ ...values, staffId: staffFor(values) })),
  })
  const { chairId, day, time, serviceIds } = form.values
  const times = useQuery(
    freeTimesQuery({
      chairId,
      date: day,
      durationMinutes: lengthWith(serviceIds, appointment, services),
      excludeAppointmentId: appointment.id,
    }),
  )
  const staffId = staffFor(form.values)
  const isTaken = times.data !== undefined && time !== '' && !times.data.includes(time)
  return (
    <RecordDialog
      isFinal
      size="2xl"
      title={TITLE}
      subtitle={`${appointment.customerName} • ${appointment.customerPhone || 'Telefon yok'}`}
      submitLabel="Degisiklikleri Kaydet"
      savingLabel="Guncelleniyor..."
      cancelLabel="Iptal"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Tarih" required>
            <DateInput looks="ahead" {...form.control('day')} />
          </FormField>
          <FormField
            label="Saat"
            required
            error={isTaken ? 'Secili saat artik musait degil, lutfen yeni bir saat secin.' : undefined}
          >
            <TimeSelect
              takenNote="musait degil"
              freeTimes={times}
              disabled={!chairId || !day}
              {...form.control('time')}
            />
          </FormField>
          <FormField label="Koltuk / Birim" required>
            <SelectInput
              placeholder="Secin..."
              options={withSelectedOption(
                units.map(({ id, name }) => ({ value: id, label: name })),
                chairId,
                appointment.chairName,
              )}
              {...form.field('chairId')}
            />
          </FormField>
          <FormField label="Personel">
            <SelectInput
              placeholder="Otomatik"
              options={withSelectedOption(
                staff.map(member => ({ value: member.id, label: staffName(member) })),
                staffId,
                appointment.staffName,
              )}
              {...form.field('staffId')}
              value={staffId}
            />
          </FormField>
        </div>
        <ServicePicker
          label="Hizmetler"
          value={serviceIds}
          onChange={chosen => form.setValue('serviceIds', chosen)}
          summary={chosen => <ChosenServices count={serviceIds.length} services={chosen} />}
        />
        <FormField label="Notlar">
          <TextArea placeholder="Ek notlar..." {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
