/*
 * Loads the exchange's settings, lets an administrator edit them in a working copy and tests the
 * connection. The loaded record reaches the form as `stored`; `useWorkingCopy` derives the
 * editable values from it and sends them back on save. Submitting validates first and saves only
 * if no fault is found. The connection test sits inside the same form but takes none of its
 * values, so unsaved edits have no effect on it.
 */
import { useQuery } from '@tanstack/react-query'
import { type SyntheticEvent, useState } from 'react'
import { toast } from 'react-hot-toast'
import { adminConfigApi, type NetsantralConfig, netsantralConfigQuery } from '@/services/api/platformConfig'
import { Button } from '@/ui/Button'
import { PageLoader } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { ProviderTest } from '@/ui/ProviderTest'
import { QueryView } from '@/ui/QueryView'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { callCenterErrorText } from './messages'
import { NetsantralFields } from './netsantral/NetsantralFields'
import { netsantralConfigToForm, netsantralSettings, validateNetsantralForm } from './netsantral/netsantralForm'
import { BUSINESSES, useCallCenterWrite } from './useCallCenterWrite'

/** The settings of the telephone exchange through which the platform's agents call. */
export default function NetsantralConfigPage() {
  const query = useQuery(netsantralConfigQuery)
  return (
    <>
      <PageHeader title="Santral (Netsantral) Ayarları" />
      <QueryView query={query} loading={<PageLoader />} errorText="Santral ayarları yüklenemedi.">
        {config => <NetsantralSettingsForm stored={config} />}
      </QueryView>
    </>
  )
}

/**
 * `stored` is the saved record and `values` the edited copy. The notice about plain HTTP depends
 * on the record, so editing alone doesn't make it appear or go. Its second paragraph depends on
 * `values` and follows an edit at once.
 */
function NetsantralSettingsForm({ stored }: { stored: NetsantralConfig }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query: netsantralConfigQuery,
    valuesOf: netsantralConfigToForm,
    send: form => adminConfigApi.updateNetsantralConfig(netsantralSettings(form)),
    // Merges the saved form into the current record. The password is taken out, so that it doesn't
    // end up in the record. The two timeouts are converted on the way, so a form value of "30" is
    // stored as the number 30.
    savedAs: (now, { password, ringTimeoutSeconds, timeoutSeconds, ...saved }) => ({
      ...now,
      ...saved,
      ringTimeoutSeconds: Number(ringTimeoutSeconds),
      timeoutSeconds: Number(timeoutSeconds),
    }),
    changes: BUSINESSES,
    done: 'Santral ayarları kaydedildi',
    failed: 'Ayarlar kaydedilemedi.',
    errorText: callCenterErrorText,
  })
  const submit = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault()
    // A fault is the text to show. It stops the save, so nothing is sent until the form passes.
    const fault = validateNetsantralForm(values)
    if (fault) toast.error(fault)
    else save()
  }
  return (
    <form noValidate className="max-w-240 space-y-4 rounded-lg border border-line bg-surface p-4" onSubmit={submit}>
      <Notice tone="blue">
        Test arama başlatmaz; dahili numara yetkisi ilk aramada doğrulanır. NetGSM Netsantral aboneliği gerekir.
      </Notice>
      {stored.originateUsesPlainHttp && (
        <Notice tone="amber">
          <p>Arama başlatma adresi düz HTTP: kullanıcı adı ve şifre ağda şifresiz iletilir.</p>
          {values.useSmsCredentials && (
            <p>Bu şifre SMS hesabının şifresidir; mümkünse Netsantral için ayrı API kullanıcısı tanımlayın.</p>
          )}
        </Notice>
      )}
      <NetsantralFields stored={stored} values={values} onChange={change} />
      <ConnectionTest stored={stored} />
      <Button type="submit" busy={isSaving && 'Kaydet'}>
        Kaydet
      </Button>
    </form>
  )
}

function ConnectionTest({ stored }: { stored: NetsantralConfig }) {
  // Kept besides the toast: the toast disappears after 8 seconds, while the notice below the test
  // stays until a later test replaces or clears it.
  const [warning, setWarning] = useState<string | null>()
  const test = useCallCenterWrite({
    send: () => adminConfigApi.testNetsantral(),
    failed: 'Test başarısız.',
    // A test can succeed and still carry a warning, so the warning is handled after both branches.
    // It is set even when empty, which clears the one from the test before. The fixed toast ID
    // makes a repeated warning replace its toast instead of adding another. Without an error
    // message, the code is shown in brackets, and without a code "bilinmeyen hata".
    onDone({ isSuccess, errorMessage, errorCode, warning }) {
      if (isSuccess) toast.success('Bağlantı başarılı')
      else toast.error(errorMessage || `Bağlantı başarısız (${errorCode || 'bilinmeyen hata'})`)
      setWarning(warning)
      if (warning) toast(warning, { id: 'netsantral-test-warning', duration: 8000 })
    },
  })
  return (
    <>
      <ProviderTest
        title="Bağlantı Testi"
        buttonLabel="Bağlantıyı test et"
        isTesting={test.isPending}
        onTest={() => test.run(undefined)}
        hint="Kayıtlı ayarlarla test edilir — değişiklik yaptıysanız önce kaydedin."
        last={stored}
      />
      {warning && <Notice tone="amber">{warning}</Notice>}
    </>
  )
}
