/*
 * Creates or edits a consulting appointment in a dialog. A record, or just a day, is turned into
 * text values for the form by valuesOf; on submit the form first checks them, then toInput turns
 * them back into what the API takes, and the save goes out as one write. Customer and case depend
 * on each other: a new customer clears the case, and a chosen case brings its own customer.
 * EditedAppointment is the entry for callers that have only an id.
 */
import { useMemo, useState } from 'react'
import {
  type AppointmentInput,
  type CaseSummary,
  type ConsultingAppointment,
  consultingAppointmentsApi,
  consultingCasesQuery,
  meetingQuery,
  saveRecord,
} from '@/services/api/consulting'
import { ConsultingMeetingType, MEETING_TYPE_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { ChoiceField } from '@/ui/ChoiceField'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { useRecordChoice } from '@/ui/RecordChoice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalTimeInput } from '@/utils/localTimes'
import { textOrNull } from '@/utils/text'
import { CustomerField, StaffField } from '../choices'
import { consultingErrorText } from '../errorText'

const TYPE_OPTIONS = toSelectOptions(MEETING_TYPE_LABELS)

/**
 * Existing times win over the day. A new appointment on 2025-03-07 gets 2025-03-07T10:00 and
 * 2025-03-07T11:00; without a day both stay empty and must be filled in. Missing values become ""
 * because the form fields work with text, which is also why the meeting type is turned into a
 * string.
 */
const valuesOf = (appointment: ConsultingAppointment | undefined, day: string | undefined) => ({
  title: appointment?.title ?? '',
  startTime: toLocalTimeInput(appointment?.startTime) || (day ? `${day}T10:00` : ''),
  endTime: toLocalTimeInput(appointment?.endTime) || (day ? `${day}T11:00` : ''),
  customerId: appointment?.customerId ?? '',
  caseId: appointment?.caseId ?? '',
  staffId: appointment?.staffId ?? '',
  meetingType: String(appointment?.meetingType ?? ConsultingMeetingType.Office),
  meetingUrl: appointment?.meetingUrl ?? '',
  location: appointment?.location ?? '',
  notes: appointment?.notes ?? '',
})
type Values = ReturnType<typeof valuesOf>

/**
 * The times carry no zone, so Date reads them as local time and toISOString converts them to UTC:
 * at UTC+3, 2025-03-07T10:00 becomes 07:00Z of that day. An empty time would make toISOString
 * throw, so the form's refuse check has to come first. The type leaves out leadId because the form
 * has no field for it.
 */
const toInput = (values: Values): Omit<AppointmentInput, 'leadId'> => ({
  title: values.title.trim(),
  startTime: new Date(values.startTime).toISOString(),
  endTime: new Date(values.endTime).toISOString(),
  caseId: values.caseId || null,
  customerId: values.customerId || null,
  staffId: values.staffId || null,
  location: textOrNull(values.location),
  meetingType: Number(values.meetingType),
  meetingUrl: textOrNull(values.meetingUrl),
  notes: textOrNull(values.notes),
})

interface ConsultingAppointmentModalProps {
  /** Undefined for a new record. */
  appointment?: ConsultingAppointment
  /** Day of a new appointment, which starts at 10:00. */
  day?: string
  onClose: () => void
}

export function ConsultingAppointmentModal({ appointment, day, onClose }: ConsultingAppointmentModalProps) {
  const save = useWrite({
    // The id decides between changing a record and creating one: it is undefined for a new
    // appointment. The key from useWrite is passed on with the input.
    send: (input: object, { idempotencyKey }) =>
      saveRecord(consultingAppointmentsApi, appointment?.id, input, idempotencyKey),
    changes: ['cases'],
    done: appointment ? 'Randevu güncellendi' : 'Randevu oluşturuldu',
    failed: 'Randevu kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(appointment, day),
    units: ['startTime', 'endTime', 'customerId', 'caseId'],
    // The checks run in order and the first problem found is returned. The times can be compared
    // as text because both have the same fixed-width form, largest unit first: "2025-03-07T09:30"
    // sorts before "2025-03-07T10:00". Equal times are refused too.
    refuse({ title, startTime, endTime }) {
      if (!title.trim()) return 'Randevu başlığı zorunludur'
      if (!startTime || !endTime) return 'Başlangıç ve bitiş saati zorunludur'
      if (endTime <= startTime) return 'Bitiş saati başlangıçtan sonra olmalıdır'
    },
    // An edited appointment sends its leadId back unchanged, since the user cannot see or alter it
    // here. For a new one the spread adds nothing, so the input has no leadId at all.
    onSubmit: values => save.run({ ...toInput(values), ...(appointment && { leadId: appointment.leadId ?? null }) }),
  })
  // The name shown for the current customer. It is state and not read from the appointment,
  // because choosing a case can bring in a customer with another name.
  const [customerName, setCustomerName] = useState(appointment?.customerName)
  // Decides only which of the two fields is visible. Link and location both stay in the form's
  // values when the type is switched, and toInput passes on both.
  const isOnline = Number(form.values.meetingType) === ConsultingMeetingType.Online
  return (
    <RecordDialog
      title={appointment ? 'Randevuyu Düzenle' : 'Yeni Randevu'}
      size="lg"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Başlık" required className="col-span-full">
          <TextInput placeholder="örn: Vize evrak görüşmesi" {...form.field('title')} />
        </FormField>
        <FormField label="Başlangıç" required>
          <DateInput type="datetime-local" looks="ahead" {...form.control('startTime')} />
        </FormField>
        <FormField label="Bitiş" required>
          <DateInput type="datetime-local" looks="ahead" {...form.control('endTime')} />
        </FormField>
        <CustomerField
          label="Müşteri"
          placeholder="Müşteri seçin"
          ownName={customerName}
          value={form.values.customerId}
          onValueChange={customerId => {
            // The comparison below needs form.values to still hold the customer from before this
            // change. Picking the same customer again then keeps the case.
            form.setValue('customerId', customerId)
            // A searched customer may be found only after their case was chosen.
            if (customerId !== form.values.customerId) form.setValue('caseId', '')
          }}
        />
        <CaseField
          customerId={form.values.customerId}
          value={form.values.caseId}
          ownName={appointment?.caseNo}
          onChoose={(caseId, chosen) => {
            form.setValue('caseId', caseId)
            // When no case record comes along, for example after clearing the field, there is no
            // customer to copy and the current one stays.
            if (!chosen) return
            // Sets the value directly and so does not pass through the customer field's handler,
            // which would clear the case that was just chosen.
            form.setValue('customerId', chosen.customerId)
            setCustomerName(chosen.customerName)
          }}
        />
        <StaffField
          label="Personel"
          placeholder="Personel seçin"
          ownName={appointment?.staffName}
          {...form.control('staffId')}
        />
        <FormField label="Görüşme Türü">
          <SelectInput options={TYPE_OPTIONS} {...form.field('meetingType')} />
        </FormField>
        {isOnline ? (
          <FormField label="Toplantı Bağlantısı" className="col-span-full">
            <TextInput type="url" placeholder="https://" {...form.field('meetingUrl')} />
          </FormField>
        ) : (
          <FormField label="Konum" className="col-span-full">
            <TextInput placeholder="örn: Merkez Ofis" {...form.field('location')} />
          </FormField>
        )}
        <FormField label="Not" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/**
 * The dialog is rendered only with a loaded appointment, so its initial values come from a full
 * record and not from an empty one that is filled later.
 */
export const EditedAppointment = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedRecord query={meetingQuery(id)} title="Randevuyu Düzenle" errorText="Randevu yüklenemedi" onClose={onClose}>
    {appointment => <ConsultingAppointmentModal appointment={appointment} onClose={onClose} />}
  </EditedRecord>
)

interface CaseFieldProps {
  /** Only this customer's cases can be chosen; "" offers all cases. */
  customerId: string
  value: string
  ownName?: string | null
  /**
   * The record is passed beside the id so that the dialog can take over the case's customer
   * without loading it.
   */
  onChoose: (caseId: string, chosen?: CaseSummary) => void
}

const caseOption = ({ id, caseNo, title }: CaseSummary) => ({ value: id, label: `${caseNo} — ${title}` })

function CaseField({ customerId, value, ownName, onChoose }: CaseFieldProps) {
  // The query is not limited to a customer; that narrowing happens in the options below. The
  // current value is handed in here and not to ChoiceField.
  const { all, find, list } = useRecordChoice(consultingCasesQuery(), value, caseOption)
  // Without a customer every loaded case is offered; with one, only rows with the same customerId
  // remain. The list is rebuilt only when the cases or the customer change.
  const options = useMemo(
    () => all.filter(row => !customerId || row.customerId === customerId).map(caseOption),
    [all, customerId],
  )
  return (
    <ChoiceField
      label="Dosya"
      placeholder="Dosya seçin"
      choice={{ options, list, find }}
      ownName={ownName}
      onChange={onChoose}
    />
  )
}
