/*
 * Renders the shared fields of the bazaar form, used both for a new bazaar and for an existing
 * one. Nearly all state belongs to the caller's form object: inputs read from its values and write
 * back through setValue, field or handleChange. The component itself only remembers whether the
 * map dialog is open. Region and map position come from child components that report whole
 * objects, which are split here into single form values. The caller supplies the cover and scene
 * parts as children, because these differ between creating and editing.
 */
import { type ReactNode, useState } from 'react'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { lazyComponent } from '@/ui/lazyComponent'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import { BAZAAR_LIMITS, type BazaarForm, slugify } from './bazaarForm'
import { RegionSelect } from './RegionSelect'

// Loaded on demand: the map needs a library of its own.
const MapPicker = lazyComponent(() => import('./MapPicker'))

interface BazaarFieldsProps {
  /**
   * The caller creates and submits the form; these fields only read and change it.
   */
  form: ReturnType<typeof useForm<BazaarForm>>
  /** The public address of a new bazaar follows its name. */
  isNew?: boolean
  /** The fields for the bazaar's cover and scene. */
  children: ReactNode
}

/** Name, place and view of a bazaar, and whether it is open to the public. */
export function BazaarFields({ form, isNew = false, children }: BazaarFieldsProps) {
  // The map dialog is mounted only while this is true, so each opening starts from the position
  // that the form holds at that moment.
  const [isPicking, setPicking] = useState(false)
  const { values, setValue } = form
  const { latitude, longitude, scatterRadiusMeters } = values
  // The lower bound follows from the step. Zoom passes 0.5 and so runs from 1 to 22 in halves,
  // while tilt and heading keep the step of 1 and start at 0, up to 90 and 360.
  const view = (name: 'defaultZoom' | 'defaultTilt' | 'defaultHeading', label: string, most: number, step = 1) => (
    <FormField label={label}>
      <TextInput type="number" min={step === 1 ? 0 : 1} max={most} step={step} {...form.field(name)} />
    </FormField>
  )
  return (
    <div className="space-y-6">
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Ad" required>
          <TextInput
            maxLength={BAZAAR_LIMITS.name}
            value={values.name}
            onChange={({ target }) => {
              setValue('name', target.value)
              // Only a new bazaar takes its slug from the name. For a stored one the slug stays as
              // it is when the name changes, since public links are built from it.
              if (isNew) setValue('slug', slugify(target.value))
            }}
          />
        </FormField>
        <FormField label="Slug" required>
          <TextInput
            maxLength={BAZAAR_LIMITS.slug}
            value={values.slug}
            onChange={({ target }) => setValue('slug', target.value)}
            // Cleaned up only after typing, because a hyphen at the end may begin the next word.
            onBlur={() => setValue('slug', slugify(values.slug))}
          />
        </FormField>
      </div>
      <FormField label="Açıklama">
        <TextArea rows={3} maxLength={BAZAAR_LIMITS.description} {...form.field('description')} />
      </FormField>
      <section aria-label="Konum" className="space-y-3">
        <h3 className="font-medium">Konum</h3>
        <RegionSelect
          country={values.country}
          city={values.city}
          district={values.district}
          onChange={region => {
            // All three levels are written together. RegionSelect sends empty strings for the
            // levels below a changed one, and skipping one here would leave, for example, a
            // district of the previous city in the form.
            setValue('country', region.country)
            setValue('city', region.city)
            setValue('district', region.district)
          }}
        />
        <div className="flex flex-wrap items-center gap-x-4 gap-y-2 text-muted text-sm tabular-nums">
          <span>Lat: {latitude.toFixed(6)}</span>
          <span>Lng: {longitude.toFixed(6)}</span>
          <span>Yarıçap: {scatterRadiusMeters} m</span>
          <Button look="secondary" size="sm" onClick={() => setPicking(true)}>
            Haritadan Konum Seç
          </Button>
        </div>
        <details className="rounded-md border border-line px-3 py-2">
          <summary className="cursor-pointer text-sm">Gelişmiş ayarlar (opsiyonel)</summary>
          <div className="mt-3 grid gap-4 cw-sm:grid-cols-3">
            {view('defaultZoom', 'Default Zoom', 22, 0.5)}
            {view('defaultTilt', 'Default Tilt', 90)}
            {view('defaultHeading', 'Default Heading', 360)}
          </div>
        </details>
      </section>
      {children}
      <Checkbox checked={values.isActive} onChange={form.handleChange('isActive')}>
        Aktif
      </Checkbox>
      {isPicking && (
        <MapPicker
          start={{ latitude, longitude, radius: scatterRadiusMeters }}
          onConfirm={place => {
            setValue('latitude', place.latitude)
            setValue('longitude', place.longitude)
            // Only the radius is rounded, so 120.4 m becomes 120. The coordinates keep their full
            // precision, although the line above the button shows six decimals.
            setValue('scatterRadiusMeters', Math.round(place.radius))
            setPicking(false)
          }}
          onClose={() => setPicking(false)}
        />
      )}
    </div>
  )
}
