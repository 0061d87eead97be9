import { normalizeExternalUrl } from '@bridge/webAddress'
import { ExternalLink, PlugZap } from 'lucide-react'
import { toast } from 'react-hot-toast'
import {
  type WorkflowIntegrationSettings,
  workflowConnectionQuery,
  workflowIntegrationApi,
} from '@/services/api/workflowIntegration'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { PasswordInput } from '@/ui/PasswordInput'
import { TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'

type Stored = Awaited<ReturnType<typeof workflowIntegrationApi.getSettings>>

const toForm = (stored: Stored): WorkflowIntegrationSettings => ({
  workflowEngineUrl: stored?.workflowEngineUrl ?? '',
  apiUrl: stored?.apiUrl ?? '',
  apiKey: stored?.apiKey ?? '',
  apiSecret: stored?.apiSecret ?? '',
  isActive: stored?.isActive ?? false,
})

export function ConnectionSettings({ stored }: { stored: Stored }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query: workflowConnectionQuery(),
    valuesOf: toForm,
    areOneUnit: true,
    send: settings => workflowIntegrationApi.updateSettings(settings),
    changes: ['settings'],
    done: 'Ayarlar kaydedildi',
    failed: 'Ayarlar kaydedilemedi',
  })
  const test = useWrite({
    send: workflowIntegrationApi.testConnection,
    changes: [],
    failed: 'Baglanti testi basarisiz',
    onDone: ({ success }) =>
      success === true ? toast.success('Baglanti basarili!') : toast.error('Baglanti basarisiz'),
  })
  const { workflowEngineUrl, apiKey, apiSecret } = values
  const panelAddress = normalizeExternalUrl(workflowEngineUrl)
  const field = (name: Exclude<keyof WorkflowIntegrationSettings, 'isActive'>) => ({
    value: values[name],
    onChange: (event: { target: { value: string } }) => change({ [name]: event.target.value }),
  })
  return (
    <Panel title="Baglanti Ayarlari">
      <form
        className="space-y-4"
        onSubmit={event => {
          event.preventDefault()
          save()
        }}
      >
        <FormField label="Workflow API URL" hint="Workflow Engine API adresi. Onay islemleri bu adrese gonderilir.">
          <TextInput placeholder="http://localhost:5001" {...field('apiUrl')} />
        </FormField>
        <FormField
          label="Panel URL (bilgi amacli)"
          action={
            workflowEngineUrl && (
              <IconButton
                icon={ExternalLink}
                label="Workflow panelini ac"
                className="-my-2"
                disabled={!panelAddress}
                onClick={() => window.open(panelAddress, '_blank', 'noopener,noreferrer')}
              />
            )
          }
        >
          <TextInput placeholder="http://localhost:4200" {...field('workflowEngineUrl')} />
        </FormField>
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="API Key">
            <TextInput autoComplete="off" {...field('apiKey')} />
          </FormField>
          <FormField label="API Secret">
            <PasswordInput subject="API Secret:" autoComplete="off" placeholder="" {...field('apiSecret')} />
          </FormField>
        </div>
        <div>
          <Checkbox checked={values.isActive} onChange={event => change({ isActive: event.target.checked })}>
            Entegrasyonu Aktif Et
          </Checkbox>
        </div>
        <div className="flex gap-3">
          <Button type="submit" busy={isSaving && 'Kaydet'}>
            Kaydet
          </Button>
          <Button
            look="secondary"
            icon={PlugZap}
            busy={test.isPending && 'Baglanti Test'}
            onClick={() => test.run({ url: workflowEngineUrl, apiKey, apiSecret })}
          >
            Baglanti Test
          </Button>
        </div>
      </form>
    </Panel>
  )
}
