/*
 * Supplies the general cards: a fixed list, followed by the card for the active modules, whose
 * description is worked out from the stored module settings. That card is there from the first
 * render, and `stateOf` fills its description while the settings are loading or have failed.
 */
import { useQuery } from '@tanstack/react-query'
import { BellRing, Building2, CalendarClock, FileCog, KeyRound, LayoutGrid, Network, Printer } from 'lucide-react'
import { moduleSettingsQuery } from '@/services/api/modules'
import { GENERAL_SETTINGS_PATHS } from '@/utils/paths'
import { type SettingsCard, stateOf } from './card'

const paths = GENERAL_SETTINGS_PATHS

/**
 * Outside the hook because nothing here depends on data. The order is the order on the page. The
 * password card opens a panel, the others lead to pages of their own.
 */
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

export function useGeneralCards(): SettingsCard[] {
  const modules = useQuery(moduleSettingsQuery())
  // Counts all rows, including modules that the business can't switch itself: 12 enabled ones
  // among 30 give '12 / 30 modül aktif'. A new array each time keeps the shared list above
  // unchanged.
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
