/*
 * Creates or edits the definition of how many target units one source unit makes. The presence of
 * `conversion` decides between the two, for the texts as well as for the request. The units on
 * offer are settled first, since the form's initial values and the select options both rely on
 * them. While editing, the form keeps units as text; on submit they become numbers again and go
 * through `save.run` to the server.
 */
import {
  type ProductUnitOption,
  type UnitConversion,
  type UnitConversionInput,
  unitConversionsApi,
} from '@/services/api/unitConversions'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatNumber } from '@/utils/numbers'

/** Initial units of a new definition: box and piece, by the server's numbers. */
const [USUAL_SOURCE, USUAL_TARGET] = [1, 0]

type Unit = Pick<ProductUnitOption, 'value' | 'displayName'>

/** The server's units, and those of an old definition that the server no longer offers. */
function offeredUnits(units: readonly Unit[], conversion?: UnitConversion): readonly Unit[] {
  // A new definition has no units of its own to keep.
  if (!conversion) return units
  const own = [
    { value: conversion.fromUnit, displayName: conversion.fromUnitDisplayName },
    { value: conversion.toUnit, displayName: conversion.toUnitDisplayName },
  ]
  // Adds only what is missing, so that no option appears twice. If the server offers 0 and 1 and
  // the definition converts 5 to 0, just 5 is appended.
  return [...units, ...own.filter(({ value }) => !units.some(unit => unit.value === value))]
}

interface ConversionForm {
  /**
   * The unit's number as text, since the values of the select options are strings.
   */
  fromUnit: string
  toUnit: string
  /**
   * Null is allowed while editing; `refuse` objects to it.
   */
  conversionRate: number | null
  name: string
  isActive: boolean
}

/** The option of a unit, or the first one if the server doesn't offer that unit. */
const listedUnit = (units: readonly Unit[], wanted: number) =>
  String((units.find(({ value }) => value === wanted) ?? units[0])?.value ?? '')

interface UnitConversionFormModalProps {
  /** Undefined for a new record. */
  conversion?: UnitConversion
  /** At least one. */
  units: readonly ProductUnitOption[]
  onClose: () => void
}

export function UnitConversionFormModal({ conversion, onClose, ...known }: UnitConversionFormModalProps) {
  // Must include the old definition's own units before `listedUnit` searches the list. Otherwise a
  // withdrawn unit would silently turn into the first one offered, and saving would change the
  // definition.
  const units = offeredUnits(known.units, conversion)
  // Only creating passes the idempotency key on; an update names its record by the id.
  const save = useWrite({
    send: (input: UnitConversionInput, { idempotencyKey }) =>
      conversion ? unitConversionsApi.update(conversion.id, input) : unitConversionsApi.create(input, idempotencyKey),
    changes: ['products'],
    done: conversion ? 'Birim çevirme tanımı güncellendi' : 'Birim çevirme tanımı oluşturuldu',
    failed: 'Bir hata oluştu',
    toastsFailure: true,
    onClose,
  })
  // A new definition asks for units 1 and 0. If the server offers only 0, `listedUnit` falls back
  // to it for both, and `refuse` then objects to the equal pair.
  const form = useForm<ConversionForm>({
    initialValues: {
      fromUnit: listedUnit(units, conversion?.fromUnit ?? USUAL_SOURCE),
      toUnit: listedUnit(units, conversion?.toUnit ?? USUAL_TARGET),
      conversionRate: conversion?.conversionRate ?? 1,
      name: conversion?.name ?? '',
      isActive: conversion?.isActive ?? true,
    },
    units: ['fromUnit', 'toUnit'],
    // Returns the text of the first objection, or undefined if the values are acceptable. The
    // units are compared as text, which works because both come from the same `String` conversion.
    refuse({ fromUnit, toUnit, conversionRate }) {
      if (fromUnit === toUnit) return 'Kaynak ve hedef birim aynı olamaz'
      // Catches null as well as 0.
      if (!conversionRate) return "Çevirme oranı 0'dan büyük olmalıdır"
    },
    // Turns the form's values into the server's input; `Number` undoes the `String` by which the
    // units became option values.
    onSubmit: ({ fromUnit, toUnit, conversionRate, name, isActive }) =>
      save.run({
        fromUnit: Number(fromUnit),
        toUnit: Number(toUnit),
        conversionRate: conversionRate ?? 0,
        name: name || undefined,
        isActive,
      }),
  })
  // Read from the form on each render, so the labels beside the rate and the preview follow what
  // the user enters.
  const { fromUnit, toUnit, conversionRate } = form.values
  // Takes the text form of a unit and gives undefined if no unit matches; the preview appears only
  // when both names and a rate other than 0 are there.
  const nameOf = (unit: string) => units.find(({ value }) => String(value) === unit)?.displayName
  const options = units.map(({ value, displayName }) => ({ value: String(value), label: displayName }))
  return (
    <RecordDialog
      title={conversion ? 'Birim Çevirme Düzenle' : 'Yeni Birim Çevirme Tanımı'}
      size="lg"
      submitLabel={conversion ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <div className="grid gap-4 cw-xs:grid-cols-2">
          <FormField label="Kaynak Birim">
            <SelectInput options={options} {...form.field('fromUnit')} />
          </FormField>
          <FormField label="Hedef Birim">
            <SelectInput options={options} {...form.field('toUnit')} />
          </FormField>
        </div>
        <FormField label="Çevirme Oranı" required>
          <div className="flex items-center gap-3">
            <span className="whitespace-nowrap">1 {nameOf(fromUnit)} =</span>
            <MoneyInput decimals={6} {...form.control('conversionRate')} />
            <span className="whitespace-nowrap">{nameOf(toUnit)}</span>
          </div>
        </FormField>
        {nameOf(fromUnit) && nameOf(toUnit) && conversionRate ? (
          <div className="rounded-md bg-sunken px-4 py-3 text-sm">
            <p>
              <strong>Önizleme: </strong>1 {nameOf(fromUnit)} = {formatNumber(conversionRate, [0, 6])} {nameOf(toUnit)}
            </p>
            <p className="text-muted">
              Stoktan 1 {nameOf(fromUnit)} çıkışında {formatNumber(conversionRate, [0, 6])} {nameOf(toUnit)} düşüş olur.
            </p>
          </div>
        ) : null}
        <FormField label="Açıklama (opsiyonel)">
          <TextInput maxLength={200} placeholder="Örn: 1 Kutu = 3 m² mal" {...form.field('name')} />
        </FormField>
        {conversion && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
