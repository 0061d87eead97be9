import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type SalonProfile, salonProfileQuery, salonsApi } from '@/services/api/salons'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'
import { type ProfileFormValues, profileFormValues, toProfileInput } from './profileRules'

export function ProfileForm({ tenantId, profile }: { tenantId: string; profile: SalonProfile }) {
  // Only what was typed and not saved yet: the other fields follow the server.
  const [typed, setTyped] = useState<Partial<ProfileFormValues>>({})
  const shown = profileFormValues(profile)
  const values = { ...shown, ...typed }
  useUnsavedChanges(!isSame(values, shown))
  const reload = useProfileReload(tenantId)
  const save = useWrite({
    async send(changed: Partial<ProfileFormValues>) {
      // All fields are sent: those that nobody typed in go back as they are now.
      const stored = await salonsApi.getProfile(tenantId)
      await salonsApi.updateProfile(tenantId, toProfileInput({ ...profileFormValues(stored), ...changed }))
      // What was typed meanwhile is still to be saved.
      if (await reload()) setTyped(now => (now === changed ? {} : now))
    },
    changes: ['settings'],
    done: 'Profil basariyla guncellendi',
    failed: 'Profil guncellenirken hata olustu',
  })
  const field = (name: keyof ProfileFormValues) => ({
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) => setTyped(before => ({ ...before, [name]: target.value })),
  })
  return (
    <form
      className="space-y-4"
      onSubmit={event => {
        event.preventDefault()
        save.run(typed)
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
      <Button type="submit" busy={save.isPending && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}

const FieldBox = ({ title, note, children }: { title: string; note: string; children: React.ReactNode }) => (
  <fieldset className="rounded-md border border-line p-4">
    <legend className="px-1 font-medium text-sm">{title}</legend>
    <div className="grid gap-4 cw-sm:grid-cols-2">{children}</div>
    <p className="mt-2 text-faint text-xs">{note}</p>
  </fieldset>
)

/**
 * Reads the profile again after a save, and shows the business's new name in the whole program. Answers whether that
 * worked: until then the form keeps what was typed.
 */
function useProfileReload(tenantId: string) {
  const queryClient = useQueryClient()
  return async () => {
    const query = salonProfileQuery(tenantId)
    // A load that began before the save would bring the old name.
    await queryClient.cancelQueries({ queryKey: query.queryKey })
    try {
      const { name } = await queryClient.fetchQuery({ ...query, staleTime: 0 })
      useAuthStore.getState().syncTenantName(tenantId, name ?? '')
      return true
    } catch {
      return false
    }
  }
}
