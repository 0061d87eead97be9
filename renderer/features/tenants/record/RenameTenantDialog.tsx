/*
 * Renames a business after showing what the new name would change. The typed text is trimmed,
 * checked, and after a short pause sent to the server for a preview. That preview drives the list
 * of consequences and decides whether saving is possible. Three values have to agree before it is
 * shown: the name in the field, the name asked about, and the name in the answer.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type TenantRenamePreview, tenantsApi } from '@/services/api/tenants'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge, toneClass } from '@/ui/ToneBadge'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useWrite } from '@/ui/useWrite'
import { serverErrorText } from '@/utils/apiErrors'
import { type ChangedText, nameFault, renameConsequences } from './renamePreview'

/**
 * The pause in typing, in milliseconds, before a preview is requested, so that a request isn't
 * sent for each keystroke.
 */
const RENAME_PREVIEW_DEBOUNCE_MS = 400

interface RenameTenantDialogProps {
  tenantId: string
  currentName: string
  onClose: () => void
}

/** A new name may change the public links, which printed codes contain: it is saved only once its preview is there. */
export function RenameTenantDialog({ tenantId, currentName, onClose }: RenameTenantDialogProps) {
  const [typed, setTyped] = useState(currentName)
  // Checks, preview and saving use the trimmed name, so a space added at the end neither asks for
  // a new preview nor gets saved.
  const name = typed.trim()
  const fault = nameFault(name)
  // Lags behind name while the user types, and the query is keyed by this value, not by the field.
  const asked = useDebouncedValue(name, RENAME_PREVIEW_DEBOUNCE_MS)
  // A preview must describe the present state of the links, so it is stale at once and is not kept
  // after use. The check in enabled looks at the delayed name, since that is the one that would be
  // sent.
  const previewQuery = queryOptions({
    queryKey: ['tenant-rename-preview', tenantId, asked],
    // The signal lets React Query abort a request when the name has moved on or the dialog closes.
    queryFn: ({ signal }) => tenantsApi.getRenamePreview(tenantId, asked, signal),
    meta: { shows: [] },
    staleTime: 0,
    gcTime: 0,
    enabled: nameFault(asked) === undefined,
  })
  const query = useQuery(previewQuery)
  // Covers the pause as well as the request. After "Cafe A" becomes "Cafe AB", asked is still
  // "Cafe A", so this is true at once; when asked catches up, isFetching keeps it true until the
  // answer arrives. A faulty name is never loading, as no preview will come for it.
  const isLoading = !fault && (asked !== name || query.isFetching)
  // The answer must carry exactly the name in the field. Otherwise preview stays undefined, which
  // hides the consequences and blocks saving.
  const preview = !isLoading && query.data?.name === name ? query.data : undefined
  const rename = useWrite({
    send: (newName: string) => tenantsApi.rename(tenantId, newName),
    seen: factsIn(previewQuery, preview => preview),
    changes: ['businesses'],
    failed: 'Yeniden adlandırma başarısız',
    // Uses the server's reply to the rename, not the preview, to pick one of three messages:
    // nothing changed, name and links changed, or name alone.
    onDone({ hasChanges, slugChanged }) {
      if (!hasChanges) toast('Değişiklik yok')
      else toast.success(slugChanged ? 'İşletme adı ve linkler güncellendi' : 'İşletme adı güncellendi')
    },
    onClose,
  })
  // False while there is no preview as well as when the preview finds no change. Submitting checks
  // it again, besides the button.
  const canSave = preview?.hasChanges === true
  return (
    <RecordDialog
      title="İşletmeyi Yeniden Adlandır"
      size="lg"
      noValidate
      onSubmit={() => canSave && rename.run(name)}
      save={rename}
      canSubmit={canSave}
      onClose={onClose}
    >
      <FormField label="Yeni İşletme Adı" error={fault}>
        <TextInput
          placeholder="İşletme adı"
          autoComplete="off"
          disabled={rename.isPending}
          value={typed}
          onChange={event => setTyped(event.target.value)}
        />
      </FormField>
      <div className="mt-4">
        {isLoading && <LoadingState message="Önizleme hazırlanıyor..." />}
        {!isLoading && !fault && query.isError && (
          <ErrorState
            variant="inline"
            message={serverErrorText(query.error, 'Önizleme alınamadı')}
            onRetry={() => query.refetch()}
          />
        )}
        {preview && <Consequences preview={preview} />}
      </div>
    </RecordDialog>
  )
}

function Consequences({ preview }: { preview: TenantRenamePreview }) {
  // A preview without changes gets one sentence, and its consequences are not worked out.
  if (!preview.hasChanges) return <p className="text-muted">Değişiklik yok — işletme adı ve linkler zaten güncel.</p>
  const { name, links, shortLinks, notes } = renameConsequences(preview)
  return (
    <div className="space-y-4">
      <section>
        <h3 className="font-medium">İşletme Adı</h3>
        <Change {...name} />
      </section>
      <section className="space-y-2">
        <h3 className="flex items-center gap-2 font-medium">
          Public Linkler
          <ToneBadge tone={preview.slugChanged ? 'amber' : 'green'}>
            {preview.slugChanged ? 'Link değişecek' : 'Link aynı kalacak'}
          </ToneBadge>
        </h3>
        {links.map(link => (
          <div key={link.label}>
            <p className="text-faint text-sm">{link.label}</p>
            <Change {...link} />
          </div>
        ))}
      </section>
      {shortLinks && (
        <section>
          <h3 className="font-medium">{shortLinks.title}</h3>
          {shortLinks.lines.map(line => (
            <p key={line} className="text-muted text-sm wrap-anywhere">
              {line}
            </p>
          ))}
        </section>
      )}
      {notes.map(({ tone, text }) => (
        <p key={text} className={`rounded-md px-4 py-2 text-sm ${toneClass(tone)}`}>
          {text}
        </p>
      ))}
    </div>
  )
}

/**
 * Shows the old text struck through before the new one. With no old text, the new one stands alone
 * without an arrow.
 */
const Change = ({ before, now }: Omit<ChangedText, 'label'>) => (
  <p className="wrap-anywhere">
    {before && (
      <>
        <del className="text-faint">{before}</del> →{' '}
      </>
    )}
    {now}
  </p>
)
