/*
 * Sums up the state of the marketplace at the top of the settings: a notice for test mode, a red
 * one for stopped automatic refunds, and a panel with readiness, mode and credential source. It is
 * derived purely from the `settings` passed in. The two notices are independent, so both, one or
 * neither can appear.
 */
import type { MarketplaceSettings } from '@/services/api/marketplaceAdmin'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { ToneBadge } from '@/ui/ToneBadge'
import { CREDENTIAL_SOURCE_LABELS } from '../vocabulary'
import { supportsRefundAutomation } from './settingsForm'

/** Shows whether shoppers can pay by card right now. */
export function SettingsStatus({ settings }: { settings: MarketplaceSettings }) {
  const { isReady, testMode, testTenants, testTenantIds, source, autoRefundsPaused } = settings
  // The detailed list wins over the plain ids even when it is empty: `testTenants` of `[]` with
  // two ids counts 0. The ids count only where `testTenants` is null or missing, and with neither
  // the count is 0.
  const tenantCount = (testTenants ?? testTenantIds ?? []).length
  // The refund notice also requires server support, in line with `RefundSwitch`, which offers no
  // switch without it. A credential source that has no label is shown as undefined rather than as
  // its raw code.
  return (
    <>
      {testMode && (
        <Notice tone="blue" title="TEST MODU AÇIK" role="alert">
          PayTR test ortamı: gerçek para tahsil edilmez, test ödemeleri satıcıya ASLA aktarılmaz. Online ödeme yalnız
          aşağıdaki test işletmelerinde görünür. Test işletmesi: {tenantCount}. Liste boşsa hiçbir işletmede online
          ödeme görünmez.
        </Notice>
      )}
      {supportsRefundAutomation(settings) && autoRefundsPaused && (
        <Notice tone="red" title="OTOMATİK İADELER DURDURULDU" role="alert">
          Anahtar açık kaldığı sürece iptal ya da iade edilen pazaryeri siparişlerinde müşterilere PayTR iadesi
          yapılmaz. İade talepleri yazılır ve bekler (Pazaryeri Ödemeleri → İade Talepleri). Sorun giderilince anahtarı
          kapatın; bekleyen talepler sıradaki iade işinde işlenir. Müşteriler bu sırada paralarını alamaz.
        </Notice>
      )}
      <Panel title="Durum">
        <dl className="grid gap-4 cw-sm:grid-cols-3">
          <Fact name="Durum">
            <ToneBadge tone={isReady ? 'green' : 'amber'} wrap>
              {isReady ? 'Hazır — online ödeme açık' : 'Hazır değil — online ödeme gizli'}
            </ToneBadge>
          </Fact>
          <Fact name="Mod">
            <ToneBadge tone={testMode ? 'blue' : 'red'}>{testMode ? 'TEST modu' : 'CANLI mod (gerçek para)'}</ToneBadge>
          </Fact>
          <Fact name="Kimlik kaynağı">{CREDENTIAL_SOURCE_LABELS[source ?? ''] ?? 'Tanımlı değil'}</Fact>
        </dl>
      </Panel>
    </>
  )
}

const Fact = ({ name, children }: { name: string; children: React.ReactNode }) => (
  <div>
    <dt className="mb-1 text-faint text-sm">{name}</dt>
    <dd>{children}</dd>
  </div>
)
