/*
 * Shows the dialog that creates a lead or edits the given one. The form holds its values in the
 * shape the inputs need: `valuesOf` fills it from the lead, and `toInput` converts it to the API's
 * shape when `save` runs. The chosen case type also determines the currency shown beside the
 * estimated value, which is why `useTypeCurrency` takes part in the form and supplies the props of
 * the type field.
 */
import { type ConsultingLead, consultingLeadsApi, type LeadInput, saveRecord } from '@/services/api/consulting'
import {
  ConsultingLeadSource,
  ConsultingLeadStatus,
  LEAD_SOURCE_LABELS,
  LEAD_STATUS_LABELS,
} from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { CaseTypeField, StaffField } from '../choices'
import { consultingErrorText } from '../errorText'
import { amountLabel, useTypeCurrency } from '../typeCurrency'

/**
 * Both option lists are built once when the module loads, as the labels don't depend on the lead
 * or the form.
 */
const SOURCE_OPTIONS = toSelectOptions(LEAD_SOURCE_LABELS)
const STATUS_OPTIONS = toSelectOptions(LEAD_STATUS_LABELS)

/**
 * Source and status are enum numbers but are kept as text for the select inputs. A new lead starts
 * with the source `Other` and the status `New`. The estimate stays a number or null, and the
 * follow-up date is cut to its first ten characters, the day without a time.
 */
const valuesOf = (lead?: ConsultingLead) => ({
  fullName: lead?.fullName ?? '',
  phone: lead?.phone ?? '',
  email: lead?.email ?? '',
  source: String(lead?.source ?? ConsultingLeadSource.Other),
  status: String(lead?.status ?? ConsultingLeadStatus.New),
  caseTypeId: lead?.caseTypeId ?? '',
  assignedStaffId: lead?.assignedStaffId ?? '',
  estimatedValue: lead?.estimatedValue ?? null,
  nextFollowUpDate: lead?.nextFollowUpDate?.slice(0, 10) ?? '',
  notes: lead?.notes ?? '',
  lostReason: lead?.lostReason ?? '',
})

/**
 * Undoes `valuesOf`: the enum texts become numbers again, and ids and dates left at '' become
 * null. The estimate passes unchanged, so a typed 0 stays 0 and differs from an empty field.
 * `lostReason` goes out whatever the status is, because hiding its field doesn't take it out of
 * the values.
 */
const toInput = (values: ReturnType<typeof valuesOf>): LeadInput => ({
  fullName: values.fullName.trim(),
  phone: textOrNull(values.phone),
  email: textOrNull(values.email),
  source: Number(values.source),
  status: Number(values.status),
  caseTypeId: values.caseTypeId || null,
  assignedStaffId: values.assignedStaffId || null,
  estimatedValue: values.estimatedValue,
  nextFollowUpDate: values.nextFollowUpDate || null,
  notes: textOrNull(values.notes),
  lostReason: textOrNull(values.lostReason),
})

interface ConsultingLeadModalProps {
  /** Undefined for a new record. */
  lead?: ConsultingLead
  /**
   * Runs both when the dialog is dismissed and through `save`.
   */
  onClose: () => void
}

export function ConsultingLeadModal({ lead, onClose }: ConsultingLeadModalProps) {
  const save = useWrite({
    // A new lead has no id, so `saveRecord` gets undefined in its place. The key goes along so
    // that a repeated request can be told from a second lead.
    send: (input: LeadInput, { idempotencyKey }) => saveRecord(consultingLeadsApi, lead?.id, input, idempotencyKey),
    changes: ['cases'],
    done: lead ? 'Aday güncellendi' : 'Aday oluşturuldu',
    failed: 'Aday kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(lead),
    // The type's currency is that of the estimate.
    units: ['caseTypeId'],
    // Returning undefined lets the submit go on; a text stops it. The check trims as `toInput`
    // does, so a name of only spaces can't get through as ''.
    refuse: ({ fullName }) => (fullName.trim() ? undefined : 'Ad soyad zorunludur'),
    onSubmit: values => save.run(toInput(values)),
  })
  // Needs the form, so it comes after `useForm`. The type field must be given `typeField` and not
  // `form.control('caseTypeId')`, or a change of type would bypass this hook. 'estimatedValue'
  // names the amount that depends on the type's currency.
  const { currency, typeField } = useTypeCurrency(form, ['estimatedValue'], lead)
  // Only the form of an existing lead asks why the lead was lost.
  const isLost = Number(form.values.status) === ConsultingLeadStatus.Lost
  // The type and staff fields get the names stored with the lead as `ownName`, since the form
  // itself holds only their ids.
  return (
    <RecordDialog
      title={lead ? 'Adayı Düzenle' : 'Yeni Aday'}
      size="2xl"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ad Soyad" required className="col-span-full">
          <TextInput {...form.field('fullName')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput type="tel" {...form.field('phone')} />
        </FormField>
        <FormField label="E-posta">
          <TextInput type="email" {...form.field('email')} />
        </FormField>
        <FormField label="Kaynak">
          <SelectInput options={SOURCE_OPTIONS} {...form.field('source')} />
        </FormField>
        <FormField label="Durum">
          <SelectInput options={STATUS_OPTIONS} {...form.field('status')} />
        </FormField>
        <CaseTypeField
          label="İlgilendiği Hizmet"
          placeholder="Dosya tipi seçin"
          ownName={lead?.caseTypeName}
          {...typeField}
        />
        <StaffField
          label="Sorumlu Personel"
          placeholder="Personel seçin"
          ownName={lead?.assignedStaffName}
          {...form.control('assignedStaffId')}
        />
        <FormField label={amountLabel('Tahmini Değer', currency)}>
          <MoneyInput {...form.control('estimatedValue')} />
        </FormField>
        <FormField label="Sonraki Takip">
          <DateInput {...form.control('nextFollowUpDate')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        {lead && isLost && (
          <FormField label="Kayıp Sebebi" className="col-span-full">
            <TextInput placeholder="örn: Fiyat, rakip ofis, vazgeçti..." {...form.field('lostReason')} />
          </FormField>
        )}
      </div>
    </RecordDialog>
  )
}
