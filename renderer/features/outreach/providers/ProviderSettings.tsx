import type { UseQueryResult } from '@tanstack/react-query'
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

interface ProviderFormProps<Settings extends object> {
  /** The settings alone, with an empty field for the password. */
  settingsOf: (stored: Settings) => Settings
  /** Without a new password the stored one goes back as it came. */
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

interface ProviderSettingsProps<Settings extends object> extends ProviderFormProps<Settings> {
  title: string
  query: UseQueryResult<Settings & LastProviderTest>
}

/** An account through which the platform writes to people. Until the stored record is there, there is nothing to save. */
export const ProviderSettings = <Settings extends object>({
  title,
  query,
  ...form
}: ProviderSettingsProps<Settings>) => (
  <>
    <PageHeader title={title} />
    <QueryView query={query} errorText="Ayarlar yüklenemedi.">
      {stored => <ProviderForm stored={stored} reload={query.refetch} {...form} />}
    </QueryView>
  </>
)

function ProviderForm<Settings extends object>({
  stored,
  reload,
  settingsOf,
  save: send,
  saved,
  fields,
  test: { send: sendTest, done, failed, ...test },
}: ProviderFormProps<Settings> & {
  stored: Settings & LastProviderTest
  reload: () => Promise<{ isError: boolean }>
}) {
  const { values, change, reset } = useWorkingCopy(settingsOf(stored))
  const save = useWrite({
    async send(settings: Settings) {
      await send(settings, stored)
      return reload()
    },
    changes: [],
    done: saved,
    failed: 'Bir hata oluştu',
    onDone: ({ isError }) => isError || reset(),
  })
  const trial = useWrite({
    send: sendTest,
    // The notification log tells of it too.
    changes: ['settings', 'messages'],
    failed: 'Test başarısız',
    onDone: ({ isSuccess, errorMessage }) => (isSuccess ? toast.success(done) : toast.error(errorMessage || failed)),
  })
  return (
    <form
      // A half-typed address for a test is no reason not to save.
      noValidate
      className="max-w-240 space-y-4"
      onSubmit={event => {
        event.preventDefault()
        save.run(values)
      }}
    >
      {/* What is typed while it saves would neither be sent nor stay. */}
      <fieldset disabled={save.isPending} className="min-w-0 space-y-4">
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
        <Button type="submit" icon={Save} busy={save.isPending && 'Kaydet'}>
          Kaydet
        </Button>
      </div>
    </form>
  )
}
