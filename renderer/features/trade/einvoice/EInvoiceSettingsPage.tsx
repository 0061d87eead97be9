import { queryOptions } from '@tanstack/react-query'
import { PlugZap, Save } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type EInvoiceSettings, eInvoiceApi, eInvoiceErrorText } from '@/services/api/eInvoice'
import { Button } from '@/ui/Button'
import { EditedInPlace } from '@/ui/EditedRecord'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { SentFields } from '@/ui/SentFields'
import { TabBar } from '@/ui/TabBar'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { CompanyTab } from './CompanyTab'
import { IntegratorTab } from './IntegratorTab'
import { forNewIntegrator, NO_INTEGRATOR, toEInvoiceForm } from './settings'

const settingsQuery = () =>
  queryOptions({
    queryKey: ['einvoice-settings'],
    queryFn: () => eInvoiceApi.getSettings(),
    meta: { shows: ['settings'] },
  })

export default function EInvoiceSettingsPage() {
  return (
    <EditedInPlace query={settingsQuery()} errorText="e-Fatura ayarları yüklenemedi">
      {stored => <SettingsForm stored={toEInvoiceForm(stored)} />}
    </EditedInPlace>
  )
}

const TABS = [
  { key: 'integrator', label: 'Entegratör Ayarları' },
  { key: 'company', label: 'Firma Bilgileri' },
] as const

/** Edits the settings that were stored when the page opened, or those of an integrator chosen since. */
function SettingsForm({ stored }: { stored: EInvoiceSettings }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('integrator')
  const [values, setValues] = useState(stored)
  /**
   * The values that edits are compared with: those of the chosen integrator's record, then those of failed saves, which
   * may be stored all the same.
   */
  const [shown, setShown] = useState([values])
  const [savedValues, setSavedValues] = useState(values)
  const [hasSaved, setHasSaved] = useState(false)
  useUnsavedChanges(!isSame(values, savedValues))
  const change = (changed: Partial<EInvoiceSettings>) => setValues(before => ({ ...before, ...changed }))
  const save = useWrite({
    async send(typed: EInvoiceSettings) {
      setShown([...shown, typed])
      const now = await eInvoiceApi.getSettingsByIntegrator(typed.integrator)
      const merged = now
        ? shown.reduce((record, before) => mergeEdits(before, typed, record), toEInvoiceForm(now))
        : typed
      await eInvoiceApi.saveSettings(merged)
      return merged
    },
    changes: ['settings'],
    failed: 'Ayarlar kaydedilemedi',
    onDone(merged, sent) {
      setHasSaved(true)
      // Another integrator was chosen meanwhile.
      if (merged.integrator !== values.integrator) return
      setShown([merged])
      setSavedValues(merged)
      // Fields that were edited while the save ran keep their new values.
      setValues(typed => (typed === sent ? merged : mergeEdits(sent, typed, merged)))
    },
  })
  const loading = useSingleFlight()
  const chooseIntegrator = (integrator: number) => {
    if (integrator === NO_INTEGRATOR) return
    loading.run(async () => {
      try {
        const known = await eInvoiceApi.getSettingsByIntegrator(integrator)
        const record = known ? toEInvoiceForm(known) : forNewIntegrator(integrator, values)
        setValues(record)
        setShown([record])
      } catch (error) {
        // The choice isn't changed: saving the empty form would overwrite the integrator's stored access data.
        toast.error(eInvoiceErrorText(error, 'Entegratörün ayarları yüklenemedi; seçim değişmedi.'))
      }
    })
  }
  return (
    <div className="max-w-5xl">
      <PageHeader title="e-Fatura Ayarları" subtitle="e-Fatura ve e-Arşiv entegrasyon ayarlarını yönetin">
        <ConnectionTest isPossible={values.integrator !== NO_INTEGRATOR} />
        <Button
          icon={Save}
          busy={save.isPending && 'Kaydet'}
          disabled={values.integrator === NO_INTEGRATOR || loading.busy}
          onClick={() => {
            setHasSaved(false)
            save.run(values)
          }}
        >
          Kaydet
        </Button>
      </PageHeader>
      {hasSaved && (
        <Notice tone="green" role="status" className="mb-4">
          Ayarlar başarıyla kaydedildi
        </Notice>
      )}
      <div className="mb-4">
        <TabBar ariaLabel="e-Fatura ayarları" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <SentFields isSending={loading.busy}>
        {tab === 'integrator' ? (
          <IntegratorTab
            values={values}
            isLoading={loading.busy}
            onChange={change}
            onChooseIntegrator={chooseIntegrator}
          />
        ) : (
          <CompanyTab values={values} onChange={change} />
        )}
      </SentFields>
    </div>
  )
}

/** Tests the saved settings, without unsaved changes. */
function ConnectionTest({ isPossible }: { isPossible: boolean }) {
  const testing = useSingleFlight()
  const [result, setResult] = useState<{ isSuccess: boolean; text: string } | null>(null)
  const run = () =>
    testing.run(async () => {
      setResult(null)
      try {
        const { serverVersion } = await eInvoiceApi.testConnection()
        setResult({ isSuccess: true, text: `Bağlantı başarılı! Sunucu: ${serverVersion || 'Bilinmiyor'}` })
      } catch (error) {
        setResult({ isSuccess: false, text: `Bağlantı hatası: ${eInvoiceErrorText(error, 'Bilinmeyen hata')}` })
      }
    })
  return (
    <>
      <Button
        look="secondary"
        icon={PlugZap}
        busy={testing.busy && 'Bağlantı Testi'}
        disabled={!isPossible}
        onClick={run}
      >
        Bağlantı Testi
      </Button>
      {result && (
        <p
          role="status"
          className={`order-last w-full rounded-md px-4 py-3 ${result.isSuccess ? 'bg-green-soft text-green-ink' : 'bg-red-soft text-red-ink'}`}
        >
          {result.text}
        </p>
      )}
    </>
  )
}
