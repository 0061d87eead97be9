/*
 * Lets a reseller edit its own brand and contact data and manage its logo. The two take separate
 * paths: the texts sit in a working copy until the form is submitted, while `Logo` calls the API
 * by itself and writes the new address into the cached panel record. Both work on the record of
 * `resellerPanelQuery`, so each has to leave the other's fields in it intact. Name, slug and
 * domain are only displayed.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import type { SyntheticEvent } from 'react'
import { toast } from 'react-hot-toast'
import {
  type ResellerPanelMe,
  type ResellerProfile,
  resellerPanelApi,
  resellerPanelQuery,
} from '@/services/api/resellerPanel'
import { refreshSubjects } from '@/services/subjects'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { ImageUploadManager } from '@/ui/ImageUploadManager'
import { LabeledValue } from '@/ui/LabeledValue'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'

/**
 * The panel record can come without a reseller. `ProfileSection` handles that case, so the
 * components below it can count on having one.
 */
type Me = NonNullable<ResellerPanelMe['reseller']>

const LOAD_FAILURE = 'Profil bilgileri yüklenirken hata oluştu.'

export function ProfileSection() {
  // A `staleTime` of 0 overrides the one the shared query may set: a cached record counts as
  // stale, so by default it's fetched again when this section mounts.
  const me = useQuery({ ...resellerPanelQuery(), staleTime: 0 })
  return (
    <Panel title="Profil ve Marka">
      <QueryView query={me} errorText={LOAD_FAILURE}>
        {panel =>
          panel.reseller ? (
            <ProfileForm panel={panel} reseller={panel.reseller} />
          ) : (
            <ErrorState message={LOAD_FAILURE} onRetry={me.refetch} />
          )
        }
      </QueryView>
    </Panel>
  )
}

/**
 * Picks just the texts that the form edits. `logoUrl` stays out, so a change of the logo doesn't
 * touch the typed values, nor does saving them send an old logo.
 */
const textsOf = ({ brandName, contactEmail, contactPhone, primaryColor, address }: Me) => ({
  brandName: brandName ?? '',
  contactEmail: contactEmail ?? '',
  contactPhone: contactPhone ?? '',
  primaryColor: primaryColor ?? '',
  address: address ?? '',
})

type ProfileTexts = ReturnType<typeof textsOf>

/**
 * Blank optional texts become null, so clearing the address removes it. The three required ones
 * stay strings, because `submit` refuses to save them blank.
 */
const profileOf = (texts: ProfileTexts): ResellerProfile => ({
  brandName: texts.brandName.trim(),
  contactEmail: texts.contactEmail.trim(),
  contactPhone: texts.contactPhone.trim(),
  primaryColor: texts.primaryColor.trim() || null,
  address: texts.address.trim() || null,
})

function ProfileForm({ panel, reseller }: { panel: ResellerPanelMe; reseller: Me }) {
  // Changing the logo fetches the record again, but typed values stay.
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: panel,
    query: resellerPanelQuery(),
    // A record fetched later may lack the reseller; the one from the props then keeps the form
    // from going blank.
    valuesOf: ({ reseller: now }) => textsOf(now ?? reseller),
    send: texts => resellerPanelApi.updateProfile(profileOf(texts)),
    // Spreads the current reseller first, which keeps fields the form doesn't hold, such as `slug`
    // and `logoUrl`. The texts go through `profileOf` again so that the record holds what was
    // sent: " Ada " typed is kept as "Ada".
    savedAs: (now, texts) => ({ ...now, reseller: { ...(now.reseller ?? reseller), ...profileOf(texts) } }),
    changes: ['businesses'],
    done: 'Profil bilgileri güncellendi',
    failed: 'Profil güncellenirken hata oluştu',
  })
  const submit = (event: SyntheticEvent) => {
    event.preventDefault()
    // The check looks at the trimmed values, so a brand name of blanks is refused like an empty
    // one. It's the form's own check, since `noValidate` turns off the browser's.
    const profile = profileOf(values)
    if (profile.brandName && profile.contactEmail && profile.contactPhone) save()
    else toast.error('Marka adı, e-posta ve telefon zorunludur')
  }
  const field = (
    name: keyof ProfileTexts,
    label: string,
    { required = false, type = 'text', placeholder = '' } = {},
  ) => (
    <FormField label={label} required={required}>
      <TextInput
        type={type}
        autoComplete="off"
        placeholder={placeholder}
        value={values[name]}
        onChange={event => change({ [name]: event.target.value })}
      />
    </FormField>
  )
  // Lets the calls below pass `{ required }` in short form.
  const required = true
  // `Logo` lies inside the fieldset, so native buttons and inputs it renders are disabled too
  // while the texts are being saved.
  return (
    <div className="space-y-4">
      <dl className="grid grid-cols-2 gap-4 rounded-md bg-sunken px-4 py-3 cw-md:grid-cols-3">
        <LabeledValue label="Bayi Adı" value={reseller.name || '-'} />
        <LabeledValue label="Slug" value={reseller.slug || '-'} />
        <LabeledValue
          label="Domain (salt okunur — sistem yöneticisi değiştirir)"
          value={reseller.domain || 'Tanımlanmamış'}
        />
      </dl>
      <form noValidate onSubmit={submit}>
        <fieldset disabled={isSaving} className="grid grid-cols-2 items-start gap-4">
          {field('brandName', 'Marka Adı', { required })}
          <Logo address={reseller.logoUrl} />
          {field('contactEmail', 'İletişim E-postası', { required, type: 'email' })}
          {field('contactPhone', 'İletişim Telefonu', { required, type: 'tel', placeholder: '05XX XXX XX XX' })}
          {field('primaryColor', 'Ana Renk', { placeholder: '#1D4ED8' })}
          {field('address', 'Adres')}
        </fieldset>
        <div className="mt-4 flex justify-end">
          <Button type="submit" busy={isSaving && 'Profili Kaydet'}>
            Profili Kaydet
          </Button>
        </div>
      </form>
    </div>
  )
}

/**
 * 2,097,152 bytes. The helper text of `Logo` names the same limit in words, so the two must change
 * together.
 */
const MAX_LOGO_BYTES = 2 * 1024 * 1024

function Logo({ address }: { address?: string | null }) {
  const queryClient = useQueryClient()
  // Runs after the server has answered. A failed upload or removal throws before this call, which
  // leaves the cached address as it was.
  const show = (logoUrl: string | null) => {
    // With no record in the cache the updater returns undefined, and React Query then leaves the
    // cache alone. Otherwise the objects are copied, not changed in place, so that components
    // reading the query notice the new address.
    queryClient.setQueryData(
      resellerPanelQuery().queryKey,
      me => me?.reseller && { ...me, reseller: { ...me.reseller, logoUrl } },
    )
    // Comes after the cache write, so the new logo address needn't wait for this refresh.
    refreshSubjects(queryClient, ['businesses'])
  }
  return (
    <ImageUploadManager
      label="Marka Logosu"
      helperText="PNG, JPG veya WebP — en fazla 2 MB (PNG olarak saklanır). Yüklenen logo bayi uygulama paketlerinde kullanılır."
      currentObjectName={address}
      previewUrl={address}
      maxBytes={MAX_LOGO_BYTES}
      uploadFn={async (file, onProgress, signal) => {
        // Progress and abort signal are passed on so that the upload can be followed and cancelled
        // from the manager. An answer without an address is stored as null, the same as no logo.
        const answer = await resellerPanelApi.uploadLogo(file, onProgress, signal)
        show(answer?.logoUrl ?? null)
      }}
      deleteFn={async () => {
        await resellerPanelApi.deleteLogo()
        show(null)
      }}
      uploadSuccessMessage="Logo yüklendi."
      deleteSuccessMessage="Logo kaldırıldı."
      deleteConfirmMessage="Bayi logosunu kaldırmak istediğinize emin misiniz?"
    />
  )
}
