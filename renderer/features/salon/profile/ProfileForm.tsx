/*
 * Edits a salon's profile on a working copy of the stored record and saves it as a whole.
 * profileFormValues turns the record into field texts, each keystroke changes one entry of the
 * copy, and toProfileInput turns the texts back into the API's shape on saving. After a successful
 * save the salon's name is also passed to the session store, which holds a copy of it.
 */
import { type SalonProfile, salonProfileQuery, salonsApi } from '@/services/api/salons'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { type ProfileFormValues, profileFormValues, toProfileInput } from './profileRules'

export function ProfileForm({ tenantId, profile }: { tenantId: string; profile: SalonProfile }) {
  // stored and query must stand for the same profile, that of tenantId, since one supplies the
  // values to edit and the other names the cached record they belong to.
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: profile,
    query: salonProfileQuery(tenantId),
    valuesOf: profileFormValues,
    areOneUnit: true,
    // The same conversion is used here and in savedAs, so the record kept after saving agrees with
    // what was sent. In savedAs the order of the spreads counts: the sent fields replace the old
    // ones, fields the form doesn't have survive, and the trimmed name comes last. A name typed as
    // " Salon " is therefore kept as "Salon".
    send: form => salonsApi.updateProfile(tenantId, toProfileInput(form)),
    // The server trims the name.
    savedAs: (now, form) => ({ ...now, ...toProfileInput(form), name: form.name.trim() }),
    changes: ['settings'],
    done: 'Profil basariyla guncellendi',
    failed: 'Profil guncellenirken hata olustu',
    // getState reads the store at the moment of the call, without subscribing the form to it, so
    // changes in the session don't render the form again.
    onDone: (_, { name }) => useAuthStore.getState().syncTenantName(tenantId, name),
  })
  // Gives an input its value and its change handler together. The key type limits it to fields of
  // the form, so a misspelt name fails to compile.
  const field = (name: keyof ProfileFormValues) => ({
    value: values[name],
    // The patch holds one entry: typing "A" into the city field calls change with city set to "A".
    // The value is text for number inputs too, so latitude and longitude stay text until
    // toProfileInput converts the form.
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
  })
  return (
    <form
      className="space-y-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page, losing the
        // working copy.
        event.preventDefault()
        save()
      }}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="İşletme Adi" required>
          <TextInput placeholder="İşletme adinizi girin" {...field('name')} />
        </FormField>
        <FormField label="Telefon" required>
          <TextInput type="tel" placeholder="0XXX XXX XX XX" {...field('phone')} />
        </FormField>
        <FormField label="Adres" required className="cw-sm:col-span-2">
          <TextInput placeholder="Tam adres" {...field('address')} />
        </FormField>
        <FormField
          label="Adres Tarifi"
          hint="Musterilerin sizi bulmasi icin detayli tarif"
          className="cw-sm:col-span-2"
        >
          <TextArea
            rows={2}
            placeholder="Ornegin: AVM 2. kat, yuruyen merdivenin hemen yani..."
            {...field('addressDescription')}
          />
        </FormField>
        <FormField label="Sehir">
          <TextInput placeholder="Istanbul" {...field('city')} />
        </FormField>
        <FormField label="Ilce">
          <TextInput placeholder="Kadikoy" {...field('district')} />
        </FormField>
      </div>
      <FieldBox title="Konum Bilgileri" note="* Harita entegrasyonu yakin zamanda eklenecektir">
        <FormField label="Enlem (Latitude)">
          <TextInput type="number" step="any" placeholder="41.0082" {...field('latitude')} />
        </FormField>
        <FormField label="Boylam (Longitude)">
          <TextInput type="number" step="any" placeholder="28.9784" {...field('longitude')} />
        </FormField>
      </FieldBox>
      <FormField label="Hizmet Aciklamasi" hint="İşletmenizde sundugunuz hizmetleri kisaca tanitin">
        <TextArea
          rows={3}
          placeholder="Sac kesimi, boyama, manikur, pedikur, cilt bakimi..."
          {...field('servicesDescription')}
        />
      </FormField>
      <FieldBox title="Vergi Bilgileri" note="* Faturalarınızda görüntülenecek vergi bilgilerinizi girin">
        <FormField label="Vergi Kimlik No (VKN)">
          <TextInput maxLength={20} placeholder="1234567890" {...field('taxNumber')} />
        </FormField>
        <FormField label="Vergi Dairesi">
          <TextInput placeholder="Örnek Vergi Dairesi" {...field('taxOffice')} />
        </FormField>
      </FieldBox>
      <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}

/**
 * Groups related inputs in a fieldset, whose legend names the group for assistive technology as
 * well as on screen. The note stands outside the grid so that it spans the full width below both
 * columns.
 */
const FieldBox = ({ title, note, children }: { title: string; note: string; children: React.ReactNode }) => (
  <fieldset className="rounded-md border border-line p-4">
    <legend className="px-1 font-medium text-sm">{title}</legend>
    <div className="grid gap-4 cw-sm:grid-cols-2">{children}</div>
    <p className="mt-2 text-faint text-xs">{note}</p>
  </fieldset>
)
