/*
 * Creates or edits a piece of equipment; whether the equipment prop is given decides which.
 * firstValues turns the record into form state without null or undefined, refuse checks that
 * state, and onSubmit converts it back into the input that save sends. For an existing record,
 * EditedEquipment gets the data by id first and then mounts the same form.
 */
import { CustomerChoice } from '@/features/customers/CustomerChoice'
import { type EquipmentDetail, type EquipmentInput, equipmentQuery, maintenanceApi } from '@/services/api/maintenance'
import { MAINTENANCE_EQUIPMENT_TYPES, MaintenanceEquipmentType } from '@/services/enums/maintenance'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { maintenanceErrorText } from '../errorText'
import { textOrNone } from '../texts'

const TYPE_OPTIONS = toSelectOptions(MAINTENANCE_EQUIPMENT_TYPES)
/**
 * Shared by the form and by EditedEquipment, so the title is the same before and after the record
 * is there.
 */
const EDIT_TITLE = 'Ekipmanı Düzenle'

/**
 * The inputs are controlled, so missing texts start as ''. Dates lose their time:
 * "2026-03-05T00:00:00" becomes "2026-03-05". The ?? on isActive matters, since || would turn a
 * stored false into true. A new record starts as active and of type Other.
 */
const firstValues = (equipment?: EquipmentDetail) => ({
  customerId: equipment?.customerId ?? '',
  name: equipment?.name ?? '',
  equipmentType: equipment?.equipmentType ?? MaintenanceEquipmentType.Other,
  brand: equipment?.brand ?? '',
  model: equipment?.model ?? '',
  serialNo: equipment?.serialNo ?? '',
  location: equipment?.location ?? '',
  installDate: equipment?.installDate?.slice(0, 10) ?? '',
  warrantyEnd: equipment?.warrantyEnd?.slice(0, 10) ?? '',
  notes: equipment?.notes ?? '',
  isActive: equipment?.isActive ?? true,
})

interface EquipmentFormProps {
  /** Undefined for a new record. */
  equipment?: EquipmentDetail
  onClose: () => void
}

export function EquipmentForm({ equipment, onClose }: EquipmentFormProps) {
  // Only creation takes the idempotency key: sent twice, it could make two records, while an
  // update repeated with the same input leaves the same values.
  const save = useWrite({
    send: (input: EquipmentInput, { idempotencyKey }) =>
      equipment
        ? maintenanceApi.updateEquipment(equipment.id, input)
        : maintenanceApi.createEquipment(input, idempotencyKey),
    changes: ['equipment'],
    done: equipment ? 'Ekipman güncellendi' : 'Ekipman oluşturuldu',
    failed: 'İşlem sırasında hata oluştu',
    errorText: maintenanceErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: firstValues(equipment),
    // Reports the first problem only, the customer before the name. A name of nothing but spaces
    // counts as missing, because it is trimmed before it is sent.
    refuse({ customerId, name }) {
      if (!customerId) return 'Müşteri seçimi zorunludur'
      if (!name.trim()) return 'Ekipman adı zorunludur'
    },
    // An empty date is sent as undefined instead of ''. For a new record, isActive is undefined as
    // well, since there is no equipment and no checkbox for it; for an existing one it is the
    // boolean, including false.
    onSubmit: ({ customerId, name, equipmentType, installDate, warrantyEnd, isActive, ...texts }) =>
      save.run({
        customerId,
        name: name.trim(),
        equipmentType,
        brand: textOrNone(texts.brand),
        model: textOrNone(texts.model),
        serialNo: textOrNone(texts.serialNo),
        location: textOrNone(texts.location),
        notes: textOrNone(texts.notes),
        installDate: installDate || undefined,
        warrantyEnd: warrantyEnd || undefined,
        isActive: equipment && isActive,
      }),
  })
  // A select reports its value as a string. The number handler for equipmentType therefore has to
  // follow the spread of form.field, whose own onChange it replaces.
  return (
    <RecordDialog
      title={equipment ? EDIT_TITLE : 'Yeni Ekipman'}
      size="2xl"
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <div className="col-span-full">
          <CustomerChoice required placeholder="Müşteri seçin" {...form.control('customerId')} />
        </div>
        <FormField label="Ekipman Adı" required>
          <TextInput placeholder="örn: A Blok Asansör" {...form.field('name')} />
        </FormField>
        <FormField label="Tür" required>
          <SelectInput
            options={TYPE_OPTIONS}
            {...form.field('equipmentType')}
            onChange={form.handleNumberChange('equipmentType')}
          />
        </FormField>
        <FormField label="Marka">
          <TextInput {...form.field('brand')} />
        </FormField>
        <FormField label="Model">
          <TextInput {...form.field('model')} />
        </FormField>
        <FormField label="Seri No">
          <TextInput {...form.field('serialNo')} />
        </FormField>
        <FormField label="Konum">
          <TextInput placeholder="örn: Merkez Bina Kat 3" {...form.field('location')} />
        </FormField>
        <FormField label="Kurulum Tarihi">
          <DateInput {...form.control('installDate')} />
        </FormField>
        <FormField label="Garanti Bitişi">
          <DateInput {...form.control('warrantyEnd')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={3} {...form.field('notes')} />
        </FormField>
        {equipment && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}

/**
 * The form takes its initial values from the record it is given, and would create a new one
 * without it. It is therefore rendered only from the callback that receives the loaded equipment.
 */
export const EditedEquipment = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedRecord query={equipmentQuery(id)} title={EDIT_TITLE} errorText="Ekipman yüklenemedi" onClose={onClose}>
    {equipment => <EquipmentForm equipment={equipment} onClose={onClose} />}
  </EditedRecord>
)
