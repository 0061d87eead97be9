/*
 * Dialog that creates a machine or, when it is given one, edits it. `firstValues` turns the record
 * into plain form values, the form checks code and name, and its submit hands the values to
 * `save`, which picks the update or the create call. Whether `machine` is set decides everything
 * that differs: starting values, API call, title and messages.
 */
import { type MachineInput, type ProductionMachine, productionMachinesApi } from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { MACHINE_STATUS_LABELS, MachineStatus } from '@/services/enums/production'
import { CodeInput } from '@/ui/CodeInput'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { machineErrorText } from '../errorText'

/**
 * Serves both as the starting value and as the placeholder, so the hint remains when the user
 * clears the field.
 */
const USUAL_CAPACITY_UNIT = 'Adet/Saat'
const STATUS_OPTIONS = toSelectOptions(MACHINE_STATUS_LABELS)

/**
 * Inputs need a defined value, so missing texts become '' and missing numbers 0. The capacity unit
 * uses `||` and not `??`, so that an empty stored unit is replaced by the usual one too. The dates
 * are cut to their first ten characters: '2024-05-01T00:00:00' becomes '2024-05-01', the form that
 * a date input takes.
 */
const firstValues = (machine?: ProductionMachine) => ({
  code: machine?.code ?? '',
  name: machine?.name ?? '',
  description: machine?.description ?? '',
  location: machine?.location ?? '',
  status: machine?.status ?? MachineStatus.Active,
  hourlyRate: machine?.hourlyRate ?? 0,
  capacity: machine?.capacity ?? 0,
  capacityUnit: machine?.capacityUnit || USUAL_CAPACITY_UNIT,
  lastMaintenanceDate: machine?.lastMaintenanceDate?.slice(0, 10) ?? '',
  nextMaintenanceDate: machine?.nextMaintenanceDate?.slice(0, 10) ?? '',
  notes: machine?.notes ?? '',
})

interface MachineFormModalProps {
  /** Undefined for a new record. */
  machine?: ProductionMachine
  onClose: () => void
}

export function MachineFormModal({ machine, onClose }: MachineFormModalProps) {
  // Create passes on the idempotency key, so that a repeated request can be recognised instead of
  // adding a second machine. An update names its record by id and goes without one.
  const save = useWrite({
    send: (input: MachineInput, { idempotencyKey }) =>
      machine ? productionMachinesApi.update(machine.id, input) : productionMachinesApi.create(input, idempotencyKey),
    changes: ['production'],
    done: machine ? 'Makine başarıyla güncellendi' : 'Makine başarıyla oluşturuldu',
    failed: machine ? 'Makine güncellenirken bir hata oluştu' : 'Makine oluşturulurken bir hata oluştu',
    errorText: machineErrorText,
    onClose,
  })
  // The starting values come from the `machine` of this render.
  const form = useForm({
    initialValues: firstValues(machine),
    // The first problem found is the one reported, so a missing name is mentioned once the code is
    // filled in. Trimming is just for the test: a code of blanks is refused, but the values
    // themselves are submitted as typed.
    refuse({ code, name }) {
      if (!code.trim()) return 'Makine kodu zorunludur'
      if (!name.trim()) return 'Makine adı zorunludur'
    },
    // A cleared date is '' in the form, which is no date, so it is sent as null. The other values
    // go out unchanged, which means that a rate or capacity of 0 is sent as 0.
    onSubmit: ({ lastMaintenanceDate, nextMaintenanceDate, ...values }) =>
      save.run({
        ...values,
        lastMaintenanceDate: lastMaintenanceDate || null,
        nextMaintenanceDate: nextMaintenanceDate || null,
      }),
  })
  return (
    <RecordDialog
      title={machine ? 'Makine Düzenle' : 'Yeni Makine'}
      size="2xl"
      showCloseButton={false}
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Makine Kodu" required>
          <CodeInput placeholder="Örn: MK001" maxLength={20} {...form.control('code')} />
        </FormField>
        <FormField label="Makine Adı" required>
          <TextInput placeholder="Örn: CNC Tezgah 1" {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Konum">
          <TextInput placeholder="Örn: A Blok, Kat 1" {...form.field('location')} />
        </FormField>
        <FormField label="Durum">
          <SelectInput
            options={STATUS_OPTIONS}
            {...form.field('status')}
            onChange={form.handleNumberChange('status')}
          />
        </FormField>
        <FormField label="Saatlik Ücret (TL)">
          <MoneyInput emptyWhenZero placeholder="0" {...numberField(form, 'hourlyRate')} />
        </FormField>
        <div className="grid grid-cols-2 gap-4">
          <FormField label="Kapasite">
            <MoneyInput decimals={0} emptyWhenZero placeholder="0" {...numberField(form, 'capacity')} />
          </FormField>
          <FormField label="Kapasite Birimi">
            <TextInput placeholder={USUAL_CAPACITY_UNIT} {...form.field('capacityUnit')} />
          </FormField>
        </div>
        <FormField label="Son Bakım Tarihi">
          <DateInput {...form.control('lastMaintenanceDate')} />
        </FormField>
        <FormField label="Sonraki Bakım Tarihi">
          <DateInput {...form.control('nextMaintenanceDate')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
