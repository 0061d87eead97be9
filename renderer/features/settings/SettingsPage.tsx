import { useQuery } from '@tanstack/react-query'
import { Building2, CalendarClock, Gift, type LucideIcon, Network, Printer } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { Link, useSearchParams } from 'react-router'
import { LoyaltySettingsModal } from '@/features/loyalty/LoyaltySettingsModal'
import { loyaltySettingsSummary } from '@/features/loyalty/ruleTexts'
import { loyaltySettingsQuery } from '@/services/api/loyalty'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useIsOwner } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { PageHeader } from '@/ui/PageHeader'
import { GENERAL_SETTINGS_PATHS, LOYALTY_SETTINGS_PANEL, SETTINGS_PANEL_PARAM } from '@/utils/paths'

const { salonProfile, calendarSettings, printerSettings, networkSettings } = GENERAL_SETTINGS_PATHS

const GENERAL_CARDS = [
  {
    to: salonProfile,
    icon: Building2,
    label: 'Profil Bilgileri',
    description: 'Firma ve vergi bilgilerini düzenle',
  },
  {
    to: calendarSettings,
    icon: CalendarClock,
    label: 'Takvim Ayarları',
    description: 'Çalışma saatleri ve randevu ayarları',
  },
  {
    to: printerSettings,
    icon: Printer,
    label: 'Yazıcı Ayarları',
    description: 'Fiş ve mutfak yazıcısı bağlantı ayarları',
  },
  {
    to: networkSettings,
    icon: Network,
    label: 'Ağ Ayarları',
    description: 'Backend sunucu adresi (Cloud / yerel ağ - LAN)',
  },
]

export default function SettingsPage() {
  const modules = useQuery(moduleSettingsQuery())
  const isLoyaltyAvailable = useIsOwner() && isModuleEnabled(modules.data ?? [], 'customers')
  const loyalty = useQuery({ ...loyaltySettingsQuery(), enabled: isLoyaltyAvailable })
  const [isLoyaltyOpen, setLoyaltyOpen] = useLinkedPanel(LOYALTY_SETTINGS_PANEL, modules.isSuccess)
  return (
    <>
      <PageHeader title="Sistem Ayarları" subtitle="Uygulama ve işletme ayarlarını yönetin" />
      <div className="grid gap-6">
        <CardGroup title="Genel Ayarlar">
          {GENERAL_CARDS.map(({ to, ...text }) => (
            <Link key={to} to={to} className={CARD}>
              <CardText {...text} />
            </Link>
          ))}
        </CardGroup>
        {isLoyaltyAvailable && (
          <CardGroup title="Müşteri İlişkileri">
            <button type="button" className={CARD} onClick={() => setLoyaltyOpen(true)}>
              <CardText
                icon={Gift}
                label="Müşteri Sadakat Programı"
                description={loyaltySettingsSummary(loyalty.data, loyalty.isPending)}
              />
            </button>
          </CardGroup>
        )}
      </div>
      <LoyaltySettingsModal isOpen={isLoyaltyAvailable && isLoyaltyOpen} onClose={() => setLoyaltyOpen(false)} />
    </>
  )
}

const CARD =
  'flex w-full items-center gap-4 rounded-lg border border-line bg-surface p-4 text-left shadow-card hover:shadow-raised'

const CardGroup = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h2 className="mb-3 font-semibold text-faint text-sm">{title}</h2>
    <div className="card-grid">{children}</div>
  </section>
)

interface CardTextProps {
  icon: LucideIcon
  label: string
  description: string
}

const CardText = ({ icon: Icon, label, description }: CardTextProps) => (
  <>
    <span aria-hidden className="rounded-md bg-amber-soft p-2 text-amber-ink">
      <Icon size={20} />
    </span>
    <span>
      <span className="block font-medium">{label}</span>
      <span className="block text-muted text-sm">{description}</span>
    </span>
  </>
)

/** Other screens open a panel by the address; it is taken out again, so that a reload doesn't open it once more. */
function useLinkedPanel(panel: string, isReady: boolean) {
  const [params, setParams] = useSearchParams()
  const [isOpen, setOpen] = useState(false)
  const wanted = params.get(SETTINGS_PANEL_PARAM)
  useEffect(() => {
    if (!isReady || wanted === null) return
    if (wanted === panel) setOpen(true)
    setParams(
      others => {
        others.delete(SETTINGS_PANEL_PARAM)
        return others
      },
      { replace: true },
    )
  }, [isReady, wanted, panel, setParams])
  return [isOpen, setOpen] as const
}
