/*
 * Lets an administrator switch two permissions of a business: customizing its modes and logging in
 * from the web. The switches change a working copy, the save button appears once that copy is
 * touched, and both permissions are sent together. Closing web login asks for confirmation first.
 */
import { type TenantDetail, tenantDetailQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { SwitchRow } from '@/ui/SwitchRow'
import { useWorkingCopy } from '@/ui/useWorkingCopy'

type Permissions = Required<Pick<TenantDetail, 'canCustomizeBusinessModes' | 'webLoginEnabled'>>

/**
 * A permission that is missing counts as granted. The defaults replace undefined only; a stored
 * false stays false.
 */
const permissionsOf = ({ canCustomizeBusinessModes = true, webLoginEnabled = true }: TenantDetail): Permissions => ({
  canCustomizeBusinessModes,
  webLoginEnabled,
})

const CLOSING_WEB_LOGIN =
  "Web'den girişi kapatmak üzeresiniz. İşletme kullanıcıları tarayıcıdaki panelden GİREMEYECEK (EXE ve mobil çalışmaya devam eder). Emin misiniz?"

export function AccessPermissionsPanel({ tenantId, tenant }: { tenantId: string; tenant: TenantDetail }) {
  const { values, isTouched, change, save, isSaving } = useWorkingCopy({
    stored: tenant,
    query: tenantDetailQuery(tenantId),
    valuesOf: permissionsOf,
    send: permissions => tenantsApi.updateAccessSettings(tenantId, permissions),
    changes: ['businesses'],
    done: 'Erişim izinleri kaydedildi',
    failed: 'Erişim izinleri kaydedilemedi',
  })
  const submit = () => {
    // True only if this save would close a login that is open now. A missing stored value counts
    // as open, in line with permissionsOf. If web login is already closed, saving the other
    // permission asks nothing.
    const closesWebLogin = !values.webLoginEnabled && tenant.webLoginEnabled !== false
    // Declining skips the save and leaves the changed switches as they are.
    if (!closesWebLogin || window.confirm(CLOSING_WEB_LOGIN)) save()
  }
  // The computed key changes the named permission and leaves the other out of the change.
  const toggle = (name: keyof Permissions) => change({ [name]: !values[name] })
  return (
    <Panel title="Erişim İzinleri">
      <div className="space-y-3">
        <SwitchRow
          title="İşletme modları özelleştirebilir"
          description="Kapalıysa işletme mod oluşturamaz/düzenleyemez/silemez; mod seçimi serbest kalır."
          value={values.canCustomizeBusinessModes}
          disabled={isSaving}
          onToggle={() => toggle('canCustomizeBusinessModes')}
        />
        <SwitchRow
          title="Web'den login olabilir"
          description="Kapalıysa işletme kullanıcıları tarayıcı panelinden giremez; Windows uygulaması (EXE), mobil uygulama ve destek girişi çalışmaya devam eder."
          value={values.webLoginEnabled}
          disabled={isSaving}
          onToggle={() => toggle('webLoginEnabled')}
        />
        {isTouched && (
          <Button className="w-full" busy={isSaving && 'Erişim İzinlerini Kaydet'} onClick={submit}>
            Erişim İzinlerini Kaydet
          </Button>
        )}
      </div>
    </Panel>
  )
}
