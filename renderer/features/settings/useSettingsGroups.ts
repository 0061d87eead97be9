import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import {
  BellRing,
  Bike,
  Building,
  Building2,
  CalendarCheck,
  CalendarClock,
  CreditCard,
  Database,
  FileCog,
  Gift,
  KeyRound,
  LayoutGrid,
  type LucideIcon,
  MessageSquare,
  Network,
  Printer,
  QrCode,
  ReceiptText,
  ShoppingBag,
  Volume2,
  Workflow,
} from 'lucide-react'
import { loyaltySettingsSummary } from '@/features/loyalty/ruleTexts'
import { loyaltySettingsQuery } from '@/services/api/loyalty'
import { moduleSettingsQuery } from '@/services/api/modules'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { demoDataQuery, orderAutomationSettingsQuery } from '@/services/api/settings'
import { useIsOwner } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { visibleSettingsCards } from '@/shell/app/settingsCards'
import { useCourierSettingsGate } from '@/shell/modes/courierSettings'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import type { BadgeTone } from '@/ui/ToneBadge'
import { hasRestaurantModules } from '@/utils/modules'
import {
  courierSettingsLink,
  GENERAL_SETTINGS_PATHS,
  INVOICE_INTEGRATION_SETTINGS_PATHS,
  PAYMENT_MESSAGING_SETTINGS_PATHS,
} from '@/utils/paths'
import { orderAutomationSummary } from './panels/automationStages'
import { onlineSettingsQuery } from './panels/onlineSettings'
import { restoPrintSettingsSummary } from './panels/restoPrint'

/** What opens over the page. */
export type SettingsPanel =
  | 'password'
  | 'modules'
  | 'loyalty'
  | 'onlineBooking'
  | 'onlineSales'
  | 'digitalMenu'
  | 'orderAutomation'
  | 'orderSound'
  | 'restoPrint'
  | 'demoData'

export interface SettingsCard {
  icon: LucideIcon
  tone: BadgeTone
  label: string
  /** Mostly how the setting stands now. */
  description: string
  /** Further words by which the search finds the card. */
  keywords?: string
  /** Another page, or a panel of this one. */
  opens: { to: string } | { panel: SettingsPanel }
}

export interface SettingsGroup {
  title: string
  cards: readonly SettingsCard[]
}

/** How a setting stands, as far as the server has said it. */
function stateOf<T>({ data, isError }: Pick<UseQueryResult<T>, 'data' | 'isError'>, describe: (data: T) => string) {
  if (data !== undefined) return describe(data)
  return isError ? 'Ayarlar yüklenemedi.' : 'Yükleniyor...'
}

/** Every setting of the business that the user may see. */
export const useSettingsGroups = (): SettingsGroup[] => [
  { title: 'Genel Ayarlar', cards: useGeneralCards() },
  { title: 'Müşteri İlişkileri', cards: useLoyaltyCards() },
  { title: 'Online Satış & Randevu', cards: useOnlineCards() },
  ...useFeatureGroups(),
  { title: 'Sipariş & Resto', cards: useOrderCards() },
  { title: 'Veri Yönetimi', cards: useDataCards() },
]

const paths = GENERAL_SETTINGS_PATHS

const GENERAL_SETTINGS_CARDS: SettingsCard[] = [
  {
    icon: FileCog,
    tone: 'blue',
    label: 'Profil Bilgileri',
    description: 'Firma ve vergi bilgilerini düzenle',
    opens: { to: paths.salonProfile },
  },
  {
    icon: CalendarClock,
    tone: 'purple',
    label: 'Takvim Ayarları',
    description: 'Çalışma saatleri ve randevu ayarları',
    opens: { to: paths.calendarSettings },
  },
  {
    icon: BellRing,
    tone: 'amber',
    label: 'Bildirimler',
    description: 'Bildirim tercihlerini yönet',
    opens: { to: paths.notifications },
  },
  {
    icon: Building2,
    tone: 'indigo',
    label: 'Şube Sistemi',
    description: 'Şube bağlantılarını ve davet kodlarını yönet',
    opens: { to: paths.branchSystem },
  },
  {
    icon: Building2,
    tone: 'teal',
    label: 'Tedarikçi-Müşteri',
    description: 'Tedarikçi-müşteri bağlantılarını yönet',
    opens: { to: paths.supplierCustomerSystem },
  },
  {
    icon: Printer,
    tone: 'gray',
    label: 'Yazıcı Ayarları',
    description: 'Fiş ve mutfak yazıcısı bağlantı ayarları',
    opens: { to: paths.printerSettings },
  },
  {
    icon: Network,
    tone: 'sky',
    label: 'Ağ Ayarları',
    description: 'Backend sunucu adresi (Cloud / yerel ağ - LAN)',
    opens: { to: paths.networkSettings },
  },
  {
    icon: KeyRound,
    tone: 'orange',
    label: 'Şifre Değiştir',
    description: 'Hesap güvenliğinizi yönetin',
    opens: { panel: 'password' },
  },
]

const useModules = () => useQuery(moduleSettingsQuery())

function useGeneralCards(): SettingsCard[] {
  const modules = useModules()
  return [
    ...GENERAL_SETTINGS_CARDS,
    {
      icon: LayoutGrid,
      tone: 'green',
      label: 'Aktif Modüller',
      description: stateOf(
        modules,
        rows => `${rows.filter(({ isEnabled }) => isEnabled).length} / ${rows.length} modül aktif`,
      ),
      opens: { panel: 'modules' },
    },
  ]
}

function useLoyaltyCards(): SettingsCard[] {
  const { data: modules = [] } = useModules()
  const isAvailable = useIsOwner() && isModuleEnabled(modules, 'customers')
  const programme = useQuery({ ...loyaltySettingsQuery(), enabled: isAvailable })
  if (!isAvailable) return []
  return [
    {
      icon: Gift,
      tone: 'pink',
      label: 'Müşteri Sadakat Programı',
      description: stateOf(programme, settings => loyaltySettingsSummary(settings, false)),
      keywords: 'sadakat puan müşteri puanı ödül hediye bonus kural loyalty',
      opens: { panel: 'loyalty' },
    },
  ]
}

function useOnlineCards(): SettingsCard[] {
  const { data: modules = [] } = useModules()
  const { data, isError } = useQuery(onlineSettingsQuery())
  const settings = { data: data ?? undefined, isError: isError || data === null }
  const cards: SettingsCard[] = [
    {
      icon: CalendarCheck,
      tone: 'purple',
      label: 'Online Randevu',
      description: stateOf(settings, ({ isOnlineBookingEnabled }) =>
        isOnlineBookingEnabled ? 'Aktif - Müşterileriniz online randevu alabilir' : 'Pasif - Online randevu kapalı',
      ),
      opens: { panel: 'onlineBooking' },
    },
    {
      icon: ShoppingBag,
      tone: 'green',
      label: 'Online Ürün Satışı',
      description: stateOf(settings, ({ isOnlineSalesEnabled }) =>
        isOnlineSalesEnabled
          ? 'Aktif - Tarvesa\'da listelenirsiniz; siparişler "Online Siparişler" sayfasına düşer'
          : "Pasif - Tarvesa'da görünmüyorsunuz",
      ),
      opens: { panel: 'onlineSales' },
    },
  ]
  if (data?.menuUrl && isModuleEnabled(modules, 'resto_menu'))
    cards.push({
      icon: QrCode,
      tone: 'orange',
      label: 'Dijital Menü',
      description: 'QR kod ve menü linklerini görüntüleyin, indirin ve paylaşın',
      opens: { panel: 'digitalMenu' },
    })
  return cards
}

const FEATURE_LOOKS: Partial<Record<string, Pick<SettingsCard, 'icon' | 'tone'>>> = {
  [PAYMENT_MESSAGING_SETTINGS_PATHS.virtualPos]: { icon: CreditCard, tone: 'blue' },
  [PAYMENT_MESSAGING_SETTINGS_PATHS.paymentLinks]: { icon: CreditCard, tone: 'indigo' },
  [INVOICE_INTEGRATION_SETTINGS_PATHS.einvoice]: { icon: ReceiptText, tone: 'teal' },
  [INVOICE_INTEGRATION_SETTINGS_PATHS.marketplaceIntegrations]: { icon: Building, tone: 'orange' },
}

const WHATSAPP_LOOK = { icon: MessageSquare, tone: 'green' } as const

/** Pages of other features that belong to the settings. */
function useFeatureGroups(): SettingsGroup[] {
  const { viewer } = useModuleViewer()
  return visibleSettingsCards(viewer).map(({ title, cards }) => ({
    title,
    cards: cards.map(({ to, label, description, keywords }) => ({
      ...(FEATURE_LOOKS[to] ?? WHATSAPP_LOOK),
      label,
      description,
      keywords,
      opens: { to },
    })),
  }))
}

function useOrderCards(): SettingsCard[] {
  const { data: modules } = useModules()
  const { gate } = useCourierSettingsGate()
  const automation = useQuery(orderAutomationSettingsQuery())
  const resto = useQuery(restoOrderSettingsQuery())
  const courier = gate.kind === 'ready' ? gate.sections : []
  const cards: SettingsCard[] = [
    ...courier.map(({ key, card: { label, description, keywords } }) => ({
      icon: Bike,
      tone: 'orange' as const,
      label,
      description,
      keywords: keywords.join(' '),
      opens: { to: courierSettingsLink(key) },
    })),
    {
      icon: Workflow,
      tone: 'indigo',
      label: 'Sipariş Otomatik Süreçler',
      description: stateOf(automation, orderAutomationSummary),
      opens: { panel: 'orderAutomation' },
    },
    {
      icon: Volume2,
      tone: 'amber',
      label: 'Yeni Sipariş Bildirim Sesi',
      description: stateOf(resto, ({ orderNotificationSoundUrl }) =>
        orderNotificationSoundUrl?.trim() ? 'Özel ses yüklendi' : 'Varsayılan ses',
      ),
      opens: { panel: 'orderSound' },
    },
  ]
  if (hasRestaurantModules(modules))
    cards.push({
      icon: Printer,
      tone: 'red',
      label: 'Zil Süresi ve Fiş Yazı Tipi',
      description: stateOf(resto, restoPrintSettingsSummary),
      opens: { panel: 'restoPrint' },
    })
  return cards
}

function useDataCards(): SettingsCard[] {
  const isOwner = useIsOwner()
  const status = useQuery({ ...demoDataQuery(), enabled: isOwner })
  if (!isOwner) return []
  return [
    {
      icon: Database,
      tone: status.data?.isTestMode ? 'amber' : 'indigo',
      label: 'Test / Demo Veri Yönetimi',
      description: stateOf(status, ({ isTestMode }) =>
        isTestMode
          ? 'TEST MODUNDA - yüklü veriler gerçek değildir'
          : 'Demo veri yükle, test verilerini sil veya işletmeyi sıfırla',
      ),
      opens: { panel: 'demoData' },
    },
  ]
}
