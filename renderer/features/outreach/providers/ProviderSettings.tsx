import { type UseQueryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { Save } from 'lucide-react'
import type { ReactNode } from 'react'
import toast from 'react-hot-toast'
import type { LastProviderTest, ProviderTestResult } from '@/services/api/providers'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { ProviderTest } from '@/ui/ProviderTest'
import { QueryView } from '@/ui/QueryView'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'

interface FormParts<Settings extends object> {
  /** The settings without other fields of the record. The password is empty. */
  settingsOf: (stored: Settings) => Settings
  /** If no new password was typed, the stored one must be sent back unchanged. */
  save: (settings: Settings, stored: Settings) => Promise<unknown>
  saved: string
  fields: (settings: Settings, change: (changes: Partial<Settings>) => void, stored: Settings) => ReactNode
  test: {
    title: string
    recipient: { label: string; missing: string; type: string; placeholder: string }
    send: (recipient: string) => Promise<ProviderTestResult>
    done: string
    failed: string
  }
}

type StoredSettings<Settings> = Settings & LastProviderTest

interface ProviderFormProps<Settings extends object> extends FormParts<Settings> {
  query: UseQueryOptions<StoredSettings<Settings>, Error, StoredSettings<Settings>, string[]>
}

/**
 * Settings of an account that the platform sends messages with. They can't be saved until the stored record is loaded.
 */
export const ProviderSettings = <Settings extends object>({
  title,
  ...form
}: ProviderFormProps<Settings> & { title: string }) => (
  <>
    <PageHeader title={title} />
    <QueryView query={useQuery(form.query)} errorText="Ayarlar yüklenemedi.">
      {stored => <ProviderForm stored={stored} {...form} />}
    </QueryView>
  </>
)

function ProviderForm<Settings extends object>({
  stored,
  query,
  settingsOf,
  save: send,
  saved,
  fields,
  test: { send: sendTest, done, failed, ...test },
}: ProviderFormProps<Settings> & { stored: StoredSettings<Settings> }) {
  const queryClient = useQueryClient()
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query,
    valuesOf: settingsOf,
    async send(settings, now) {
      await send(settings, now)
      // Fetched again, because only the server knows how it masks a new password.
      return queryClient.fetchQuery({ ...query, staleTime: 0 }).catch(() => ({ ...now, ...settings }))
    },
    savedAs: (_now, _settings, record) => record,
    changes: [],
    done: saved,
    failed: 'Bir hata oluştu',
  })
  const trial = useWrite({
    send: sendTest,
    // Tests are also listed in the notification log.
    changes: ['settings', 'messages'],
    failed: 'Test başarısız',
    onDone: ({ isSuccess, errorMessage }) => (isSuccess ? toast.success(done) : toast.error(errorMessage || failed)),
  })
  return (
    <form
      // A half-typed address for a test must not block saving.
      noValidate
      className="max-w-240 space-y-4"
      onSubmit={event => {
        event.preventDefault()
        save()
      }}
    >
      {/* Changes made during a save would be neither sent nor kept. */}
      <fieldset disabled={isSaving} className="min-w-0 space-y-4">
        {fields(values, change, stored)}
      </fieldset>
      <div className="rounded-lg border border-line bg-surface px-4 pb-4 [&>section]:border-0">
        <ProviderTest
          buttonLabel="Test Gönder"
          isTesting={trial.isPending}
          onTest={trial.run}
          last={stored}
          {...test}
        />
      </div>
      <div className="flex justify-end">
        <Button type="submit" icon={Save} busy={isSaving && 'Kaydet'}>
          Kaydet
        </Button>
      </div>
    </form>
  )
}
