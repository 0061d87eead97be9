/*
 * Edits where a business stands in its bazaar and how its shop window is shown there. The listed
 * row only identifies the business: its place is loaded anew and turned into texts for the form.
 * While typing, the form's values drive the street view link, the image previews and whether the
 * opening hours can be edited. A submit is checked by locationFault, converted back by
 * toLocationRequest and sent under the business's id.
 */
import { useQuery } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { bazaarsApi, bazaarsQuery, type TenantMapLocation, tenantLocationQuery } from '@/services/api/bazaars'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { STREET_VIEW_MAPS } from '@/utils/build'
import { withSelectedOption } from '@/utils/lists'
import {
  type LocationForm,
  locationFault,
  type OpenMode,
  streetViewAddress,
  toLocationForm,
  toLocationRequest,
} from './locationForm'

interface LocationDialogProps {
  location: TenantMapLocation
  onClose: () => void
}

/**
 * Used while the place is loading and again by the editor, so the heading keeps one form. It takes
 * the name from the listed row first, then from the loaded record.
 */
const titleOf = ({ name }: TenantMapLocation) => `${name} — Konum Ayarla`

/**
 * The row serves for the query and the title alone. The editor gets the loaded record, so saving
 * doesn't write back values from an old list.
 */
export const LocationDialog = ({ location, onClose }: LocationDialogProps) => (
  <EditedRecord
    query={tenantLocationQuery(location)}
    title={titleOf(location)}
    errorText="İşletmenin konumu yüklenemedi."
    onClose={onClose}
  >
    {current => <LocationEditor location={current} onClose={onClose} />}
  </EditedRecord>
)

/**
 * The type check rejects a value that is no OpenMode, but not a missing one. A mode added to
 * OPEN_MODES must be added here by hand.
 */
const OPEN_MODE_OPTIONS = [
  { value: 'Auto', label: 'Otomatik (saatlere göre)' },
  { value: 'Open', label: 'Açık (her zaman)' },
  { value: 'Closed', label: 'Kapalı (her zaman)' },
] satisfies { value: OpenMode; label: string }[]

function LocationEditor({ location, onClose }: LocationDialogProps) {
  // Stays empty if the list can't be loaded. The other fields can still be edited then, and the
  // bazaar already chosen stays in the form.
  const { data: bazaars = [] } = useQuery(bazaarsQuery())
  const save = useWrite({
    send: (form: LocationForm) =>
      bazaarsApi.adminUpdateTenantLocation(location.tenantId, toLocationRequest(location.tenantId, form)),
    changes: ['businesses'],
    done: 'İşletme konumu güncellendi.',
    failed: 'Konum güncellenemedi.',
    onClose,
  })
  // locationFault gives the text of the first fault, or undefined. A latitude of "41,01", with a
  // comma, yields the latitude message.
  const form = useForm({
    initialValues: toLocationForm(location),
    units: ['latitude', 'longitude'],
    refuse: locationFault,
    onSubmit: save.run,
  })
  const { values } = form
  // Built from the form and not from the saved place, so the link follows the coordinates as they
  // are typed and goes away when one is emptied.
  const streetView = streetViewAddress(STREET_VIEW_MAPS, values)
  // Makes a labelled text input for one field of the form. The form's own props are spread last,
  // so details can add attributes but can't replace what the form sets.
  const text = (name: keyof LocationForm, label: string, details: TextDetails = {}, hint?: string) => (
    <FormField label={label} hint={hint}>
      <TextInput autoComplete="off" {...details} {...form.field(name)} />
    </FormField>
  )
  // Outside the Auto mode the two opening hours are disabled but not cleared: a typed 09:00 stays
  // in the form, is still sent, and is there again when the mode returns to Auto. The limits on
  // heading and pitch repeat those of LIMITS in locationForm, which locationFault checks, so
  // change them in both places.
  return (
    <RecordDialog title={titleOf(location)} size="2xl" noValidate form={form} save={save} onClose={onClose}>
      <div className="space-y-6">
        <div className="grid items-start gap-4 cw-sm:grid-cols-2">
          <FormField label="Çarşı" className="cw-sm:col-span-2">
            <SelectInput
              placeholder="— Çarşı bağlantısı yok —"
              // The chosen bazaar is shown even while the list is loading.
              options={withSelectedOption(
                bazaars.map(({ id, name, city }) => ({ value: id, label: `${name} (${city})` })),
                values.bazaarId,
                location.bazaarName,
              )}
              {...form.field('bazaarId')}
            />
          </FormField>
          {text('latitude', 'Latitude', { inputMode: 'decimal', placeholder: '41.0107' })}
          {text('longitude', 'Longitude', { inputMode: 'decimal', placeholder: '28.9680' })}
          {text('buildingFloor', 'Kat', { maxLength: 50, placeholder: 'Zemin / K2' })}
          {text('buildingUnit', 'Dükkân No', { maxLength: 50, placeholder: '324' })}
        </div>
        <Part title="Sanal Çarşı Vitrin">
          {text('virtualBannerUrl', "Sanal Vitrin Görseli URL'i", {
            maxLength: 500,
            placeholder: 'https://ornek.example/vitrin.jpg',
          })}
          <FormField label="Görünüm Modu">
            <SelectInput options={OPEN_MODE_OPTIONS} {...form.field('virtualOpenMode')} />
          </FormField>
          <div className="grid grid-cols-2 gap-4">
            {text('virtualOpenHoursStart', 'Açılış Saati', {
              type: 'time',
              disabled: values.virtualOpenMode !== 'Auto',
            })}
            {text('virtualOpenHoursEnd', 'Kapanış Saati', {
              type: 'time',
              disabled: values.virtualOpenMode !== 'Auto',
            })}
          </div>
          <p className="text-faint text-sm">
            Otomatik modda saat aralığına göre açık/kapalı durumu otomatik belirlenir. Her ikisi boşsa her zaman açık
            varsayılır.
          </p>
        </Part>
        <Part title="Mahalle (Sokak Görünümü) Vitrin">
          {streetView && (
            <a href={streetView} target="_blank" rel="noopener noreferrer" className="text-accent-ink underline">
              Sokak Görünümünde Aç ↗
            </a>
          )}
          {text('storefrontImageUrl', "Vitrin Görseli URL'i (Storefront)", { maxLength: 500 })}
          <Preview address={values.storefrontImageUrl} alt="Vitrin önizleme" />
          {text('interiorImageUrl', "Mağaza İçi Görseli URL'i (Interior)", { maxLength: 500 })}
          <Preview address={values.interiorImageUrl} alt="İç görünüm önizleme" />
          {text(
            'storefrontTagline',
            'Vitrin Altyazısı',
            { maxLength: 200, placeholder: 'Storefront kartında küçük altyazı' },
            'Storefront kartında küçük altyazı.',
          )}
          <div className="grid grid-cols-2 gap-4">
            {text('streetViewHeading', 'Bakış Yönü (heading)', {
              type: 'number',
              min: 0,
              max: 360,
              step: 1,
              placeholder: '0-360',
            })}
            {text('streetViewPitch', 'Bakış Açısı (pitch)', {
              type: 'number',
              min: -90,
              max: 90,
              step: 1,
              placeholder: '-90..90',
            })}
          </div>
          <p className="text-faint text-sm">
            Yön (0-360°): Sokak Görünümünde mağazaya bakacak yön. Boş bırakırsanız otomatik hesaplanır. Bakış açısı
            (-90..90): yukarı/aşağı (boş = 0).
          </p>
        </Part>
      </div>
    </RecordDialog>
  )
}

/**
 * Attributes a call of the text helper may add to its input. min, max and step go with the number
 * inputs, and maxLength with the plain texts.
 */
type TextDetails = Partial<
  Record<'type' | 'placeholder', string> & Record<'maxLength' | 'min' | 'max' | 'step', number>
> & { inputMode?: 'decimal'; disabled?: boolean }

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="space-y-4 border-line border-t pt-4">
    <h3 className="font-semibold">{title}</h3>
    {children}
  </section>
)

/**
 * Shows the image at a typed address, or nothing while the field is blank or the address has
 * failed to load.
 */
function Preview({ address, alt }: { address: string; alt: string }) {
  // Holds the address that failed, not a flag, so a changed address gets a new try. If "a" fails,
  // it is hidden; typing "ab" differs from the stored "a", and the image is shown again until that
  // fails too.
  const [broken, setBroken] = useState<string>()
  // Trimmed first, so a blank added after a failed address doesn't count as a new one.
  const source = address.trim()
  if (!source || source === broken) return null
  return (
    <img
      src={source}
      alt={alt}
      className="size-15 rounded-md border border-line object-cover"
      onError={() => setBroken(source)}
    />
  )
}
