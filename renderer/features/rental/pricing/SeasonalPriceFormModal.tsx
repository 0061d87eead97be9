/*
 * Creates or edits a price that holds for one vehicle class between two days, in a dialog. Unlike
 * the rate plan form, its values already have the shape that the API takes, so firstValues returns
 * a SeasonalPriceInput and save.run receives the form's values unconverted. Before that, refuse
 * checks the class and the order of the days.
 */
import { useQuery } from '@tanstack/react-query'
import {
  rentalPricingApi,
  type SeasonalPrice,
  type SeasonalPriceInput,
  vehicleClassesQuery,
} from '@/services/api/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { ClassSelect } from '../ClassSelect'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'

/**
 * Length proposed for a new price: opened on 10 April, the form suggests 10 May as the end.
 */
const USUAL_DAYS = 30

/**
 * The first ten characters of a stored date are its year, month and day. Cutting the text instead
 * of parsing it keeps the day from shifting with the time zone. Both proposed days derive from the
 * single now, so they can't fall on different sides of midnight.
 */
const firstValues = (price: SeasonalPrice | undefined, classId: string, now = new Date()): SeasonalPriceInput => ({
  name: price?.name ?? '',
  vehicleClassId: price?.vehicleClassId ?? classId,
  startDate: price?.startDate.slice(0, 10) ?? toLocalIsoDate(now),
  endDate: price?.endDate.slice(0, 10) ?? toLocalIsoDate(addLocalDays(now, USUAL_DAYS)),
  dailyRate: price?.dailyRate ?? 0,
  isActive: price?.isActive ?? true,
})

function refuse({ vehicleClassId, startDate, endDate }: SeasonalPriceInput) {
  if (!vehicleClassId) return 'Lütfen araç sınıfı seçiniz'
  // Compares text, which matches the order of the calendar because year, month and day come in
  // that order with leading zeros. Equal days pass, so a price may hold for a single day. If
  // either day is empty, nothing is compared here.
  if (startDate && endDate && endDate < startDate) return 'Bitiş tarihi, başlangıç tarihinden önce olamaz'
}

export function SeasonalPriceFormModal({ record, onClose }: RecordFormProps<SeasonalPrice>) {
  // While the classes are loading, a new price has no class to start from, and refuse stops it
  // until one is chosen.
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  const save = useRecordSave<SeasonalPriceInput>({
    id: record?.id,
    create: rentalPricingApi.createSeasonal,
    update: rentalPricingApi.updateSeasonal,
    name: 'Sezonsal fiyat',
    onClose,
  })
  const form = useForm({
    initialValues: firstValues(record, classes[0]?.id ?? ''),
    units: ['vehicleClassId', 'startDate'],
    refuse,
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={record ? 'Sezonsal Fiyatı Düzenle' : 'Yeni Sezonsal Fiyat'}
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ad" required className="col-span-full">
          <TextInput placeholder="örn: Yaz Sezonu" {...form.field('name')} />
        </FormField>
        <ClassSelect {...form.control('vehicleClassId')} />
        <FormField label="Günlük Fiyat (TL)" required>
          <MoneyInput {...numberField(form, 'dailyRate')} />
        </FormField>
        <FormField label="Başlangıç" required>
          <DateInput looks="ahead" {...form.control('startDate')} />
        </FormField>
        <FormField label="Bitiş" required>
          <DateInput looks="ahead" {...form.control('endDate')} />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
