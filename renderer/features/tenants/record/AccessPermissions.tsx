import { useQueryClient } from '@tanstack/react-query'
import { type TenantDetail, tenantDetailQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { SwitchRow } from '@/ui/SwitchRow'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'

type Permissions = Required<Pick<TenantDetail, 'canCustomizeBusinessModes' | 'webLoginEnabled'>>

const permissionsOf = ({ canCustomizeBusinessModes = true, webLoginEnabled = true }: TenantDetail): Permissions => ({
  canCustomizeBusinessModes,
  webLoginEnabled,
})

const CLOSING_WEB_LOGIN =
  "Web'den girişi kapatmak üzeresiniz. İşletme kullanıcıları tarayıcıdaki panelden GİREMEYECEK (EXE ve mobil çalışmaya devam eder). Emin misiniz?"

export function AccessPermissionsPanel({ tenantId, tenant }: { tenantId: string; tenant: TenantDetail }) {
  const queryClient = useQueryClient()
  const { values, touched, change, reset } = useWorkingCopy(permissionsOf(tenant))
  const save = useWrite({
    async send(changes: Partial<Permissions>) {
      // The server takes both switches. The one that nobody touched here may have been changed by a colleague.
      const record = await queryClient.fetchQuery(tenantDetailQuery(tenantId))
      await tenantsApi.updateAccessSettings(tenantId, { ...permissionsOf(record), ...changes })
    },
    changes: ['businesses'],
    done: 'Erişim izinleri kaydedildi',
    failed: 'Erişim izinleri kaydedilemedi',
    onDone(_, changes) {
      queryClient.setQueryData(tenantDetailQuery(tenantId).queryKey, record => record && { ...record, ...changes })
      reset()
    },
  })
  const submit = () => {
    const closesWebLogin = !values.webLoginEnabled && tenant.webLoginEnabled !== false
    if (touched && (!closesWebLogin || window.confirm(CLOSING_WEB_LOGIN))) save.run(touched)
  }
  const toggle = (name: keyof Permissions) => change({ [name]: !values[name] })
  return (
    <Panel title="Erişim İzinleri">
      <div className="space-y-3">
        <SwitchRow
          title="İşletme modları özelleştirebilir"
          description="Kapalıysa işletme mod oluşturamaz/düzenleyemez/silemez; mod seçimi serbest kalır."
          value={values.canCustomizeBusinessModes}
          disabled={save.isPending}
          onToggle={() => toggle('canCustomizeBusinessModes')}
        />
        <SwitchRow
          title="Web'den login olabilir"
          description="Kapalıysa işletme kullanıcıları tarayıcı panelinden giremez; Windows uygulaması (EXE), mobil uygulama ve destek girişi çalışmaya devam eder."
          value={values.webLoginEnabled}
          disabled={save.isPending}
          onToggle={() => toggle('webLoginEnabled')}
        />
        {touched && (
          <Button className="w-full" busy={save.isPending && 'Erişim İzinlerini Kaydet'} onClick={submit}>
            Erişim İzinlerini Kaydet
          </Button>
        )}
      </div>
    </Panel>
  )
}
