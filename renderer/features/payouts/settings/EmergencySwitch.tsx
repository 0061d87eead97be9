/*
 * Draws the two emergency switches, one for seller transfers and one for automatic customer
 * refunds. Both are thin wrappers that give `EmergencySwitch` their texts and the field to change.
 * A click opens a confirmation, and confirming reads the settings afresh before it writes them
 * back with that field altered. The refund switch also depends on what the server supports and
 * shows, through `Activation`, from which moment automatic refunds apply.
 */
import { OctagonPause, Play } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type MarketplaceSettings, marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { formatIstanbulDateTime, parseServerTimestamp } from '@/utils/dates'
import { marketplaceErrorText } from '../errorTexts'
import { type SwitchChange, supportsRefundAutomation, switchPayload } from './settingsForm'

/**
 * Words for one direction of a switch. The heading tells the present state, whereas the others
 * belong to the action on offer.
 */
interface SwitchTexts {
  /**
   * Shown while this action is available, so the `stop` texts carry the heading for "running" and
   * the `start` texts the one for "stopped".
   */
  heading: string
  button: string
  title: string
  message: string
  done: string
}

interface EmergencySwitchProps {
  /**
   * The state as last loaded. It decides which action is offered, not what an already open
   * confirmation will send.
   */
  isPaused: boolean
  disabled: boolean
  /** Texts for stopping. `start` has those for starting again. */
  stop: SwitchTexts
  start: SwitchTexts
  /**
   * Turns the wanted paused state into the field to change, for example `true` into `{
   * transfersPaused: true }`. This keeps the shared component unaware of which switch it serves.
   */
  change: (isPaused: boolean) => SwitchChange
  failed: string
  note: string
  children?: ReactNode
}

/** Works at once and apart from the form. Everything else stays as the server has it at that moment. */
function EmergencySwitch({ isPaused, disabled, stop, start, change, failed, note, children }: EmergencySwitchProps) {
  /** Keeps its words if a colleague uses the switch meanwhile: it would otherwise ask for the opposite. */
  const [asked, setAsked] = useState<(SwitchTexts & { isStart: boolean }) | null>(null)
  // Picks the opposite of the present state. With `isPaused` true the panel takes the `start`
  // texts: its heading says stopped and its button offers to start again.
  const next = isPaused ? start : stop
  return (
    <Panel title={next.heading} note={note} className={isPaused ? 'border-red-ink! bg-red-soft!' : ''}>
      {children}
      <Button
        look={isPaused ? 'secondary' : 'danger'}
        icon={isPaused ? Play : OctagonPause}
        disabled={disabled}
        onClick={() => setAsked({ ...next, isStart: isPaused })}
      >
        {next.button}
      </Button>
      {asked && (
        <ConfirmWrite
          title={asked.title}
          message={asked.message}
          confirmText={asked.isStart ? 'Başlat' : 'Durdur'}
          type={asked.isStart ? 'warning' : 'danger'}
          icon={asked.isStart ? Play : OctagonPause}
          send={async () => {
            // Read at the moment of confirming, not taken from the props: the payload is built on
            // these settings, and older ones could undo what a colleague has saved since the page
            // was loaded.
            const latest = await marketplaceAdminApi.getSettings()
            // The new state comes from the question that was asked, not from `isPaused`. A
            // confirmed stop has `isStart` false, so `change(true)` pauses; a confirmed start
            // gives `change(false)`. If a colleague has already stopped transfers, confirming a
            // stop leaves them stopped instead of toggling them back on.
            return marketplaceAdminApi.updateSettings(switchPayload(latest, change(!asked.isStart)))
          }}
          changes={['store']}
          done={asked.done}
          failed={failed}
          errorText={marketplaceErrorText}
          closesOnFailure
          onClose={() => setAsked(null)}
        />
      )}
    </Panel>
  )
}

interface SwitchProps {
  settings: MarketplaceSettings
  /** True while the form is being saved. */
  disabled: boolean
}

/**
 * Counts as paused only when `transfersPaused` is exactly `true`; a missing or null value shows as
 * running.
 */
export const TransferSwitch = ({ settings, disabled }: SwitchProps) => (
  <EmergencySwitch
    isPaused={settings.transfersPaused === true}
    disabled={disabled}
    stop={{
      heading: 'Satıcı transferleri: Çalışıyor',
      button: 'Transferleri Durdur',
      title: 'Transferleri durdur',
      message:
        'Tüm satıcı transferleri DURDURULACAK. Transfer işi çalışmaz, "Şimdi aktar" reddedilir; tutarlar bekler. Tahsilat ve iadeler etkilenmez. Devam edilsin mi?',
      done: 'Transferler DURDURULDU',
    }}
    start={{
      heading: 'Satıcı transferleri: DURDURULDU',
      button: 'Transferleri Yeniden Başlat',
      title: 'Transferleri yeniden başlat',
      message:
        "Satıcı transferleri yeniden başlayacak; aktarıma hazır ödemeler bir sonraki transfer işinde PayTR'ye gönderilir. Devam edilsin mi?",
      done: 'Transferler yeniden başlatıldı',
    }}
    change={transfersPaused => ({ transfersPaused })}
    failed="Transfer durdurma anahtarı değiştirilemedi."
    note='Acil durdurma anahtarı. Durdurulunca transfer işi hiç çalışmaz ve "Şimdi aktar" reddedilir; tahsilatlar ve iadeler etkilenmez, tutarlar bekler.'
  />
)

/**
 * Also used by `SettingsFields`, which shows it above the timeout fields it disables when
 * `supportsRefundAutomation` says no.
 */
export const NO_AUTOMATION_TEXT =
  'Sunucu sürümü otomatik iade / onay zaman aşımı ayarlarını henüz desteklemiyor — sunucu güncellenince bu bölüm açılır.'

export function RefundSwitch({ settings, disabled }: SwitchProps) {
  // Without server support there is no button at all, since the server would have no such setting
  // to change. The activation line stays, as it depends on a field of its own.
  if (!supportsRefundAutomation(settings))
    return (
      <Panel title="Otomatik müşteri iadeleri: desteklenmiyor" note={NO_AUTOMATION_TEXT}>
        <Activation settings={settings} />
      </Panel>
    )
  return (
    <EmergencySwitch
      isPaused={settings.autoRefundsPaused === true}
      disabled={disabled}
      stop={{
        heading: 'Otomatik müşteri iadeleri: Çalışıyor',
        button: 'Otomatik İadeleri Durdur',
        title: 'Otomatik iadeleri durdur',
        message:
          'Otomatik müşteri iadeleri DURDURULACAK. İade işi çalışmaz; iptal / iade edilen siparişlerin iade talepleri birikir ve müşteriler iadelerini alamaz. Devam edilsin mi?',
        done: 'Otomatik iadeler DURDURULDU',
      }}
      start={{
        heading: 'Otomatik müşteri iadeleri: DURDURULDU',
        button: 'Otomatik İadeleri Yeniden Başlat',
        title: 'Otomatik iadeleri yeniden başlat',
        message:
          'Otomatik müşteri iadeleri yeniden başlayacak; bekleyen iade talepleri sıradaki iade işinde PayTR üzerinden GERÇEK iade olarak işlenir. Devam edilsin mi?',
        done: 'Otomatik iadeler yeniden başlatıldı',
      }}
      change={autoRefundsPaused => ({ autoRefundsPaused })}
      failed="Otomatik iade anahtarı değiştirilemedi."
      note='Acil durdurma anahtarı. Durdurulunca otomatik iade işi hiç çalışmaz (talepler birikir); sipariş iptalleri, tahsilatlar ve elle "PayTR iadesi yap" etkilenmez. Formdan bağımsız ve ANLIK uygulanır.'
    >
      <Activation settings={settings} />
    </EmergencySwitch>
  )
}

/** Shows since when refunds are made automatically. An older server doesn't say. */
function Activation({ settings }: { settings: MarketplaceSettings }) {
  // Tests for the property, not its value: a server that doesn't know the field leaves it out and
  // nothing is shown, while a field that is present but null goes on to the red notice below.
  if (!('refundAutomationActivatedAt' in settings)) return null
  const { refundAutomationActivatedAt: activatedAt } = settings
  // Anything that gives no usable time, null included, is treated as not activated yet, so the
  // line with a formatted date is reached only with a real one.
  if (!parseServerTimestamp(activatedAt))
    return (
      <Notice tone="red" role="alert" className="mb-3">
        Otomatik iade yürürlük anı: henüz yazılmadı — onay zaman aşımı iptalleri ÇALIŞMAZ ve uzlaştırmanın açtığı iade
        talepleri otomatik yapılmaz ("Yönetici gerekli — Otomasyon öncesi kayıt"). Pazaryeri ayarları bir kez
        kaydedildiğinde yazılır.
      </Notice>
    )
  return (
    <p className="mb-3 text-muted text-sm">
      Otomatik iade yürürlük anı: {formatIstanbulDateTime(activatedAt)} (değiştirilemez). Bu andan önce ödenen
      siparişlere onay zaman aşımı uygulanmaz; uzlaştırmanın bu andan önceki ödemeler için açtığı iade talepleri
      otomatik yapılmaz ("Yönetici gerekli — Otomasyon öncesi kayıt").
    </p>
  )
}
