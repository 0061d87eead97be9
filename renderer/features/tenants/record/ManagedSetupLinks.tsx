/*
 * Offers an administrator shortcuts to set up a business's menu, tables and QR menu without
 * logging in as that business. A fixed list of sections is drawn as buttons, and a click navigates
 * to the setup path for that tenant and section. When the panel is highlighted, it gets a ring and
 * scrolls itself into view.
 */
import { ChevronRight, QrCode, Table2, UtensilsCrossed } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useNavigate } from 'react-router'
import { tenantSetupPath } from '@/shell/tenantSetup'
import { Panel } from '@/ui/Panel'

/**
 * The order here is the order on screen. With "as const" the section names stay literal types, so
 * tenantSetupPath receives one of the three names and not just a string.
 */
const SECTIONS = [
  {
    section: 'menu',
    label: 'Menü',
    icon: UtensilsCrossed,
    hint: 'Kategoriler, ürünler, görseller, Excel / Menü Oluştur',
  },
  { section: 'tables', label: 'Masalar', icon: Table2, hint: 'Bölgeler, masalar, çoklu masa ekleme' },
  { section: 'qr-menu', label: 'QR Menü Şablonu', icon: QrCode, hint: 'Şablon seçimi, özel şablon, kapak görseli' },
] as const

interface ManagedSetupLinksProps {
  tenantId: string
  /**
   * Not displayed in this panel. It travels in the router's navigation state, so the setup page
   * can have the name without it being in the path.
   */
  tenantName: string
  /** Whether the administrator has just created the business, and comes to set it up. */
  highlight: boolean
}

export function ManagedSetupLinksPanel({ tenantId, tenantName, highlight }: ManagedSetupLinksProps) {
  const navigate = useNavigate()
  const card = useRef<HTMLDivElement>(null)
  // The scroll has to wait for an effect, because the ref is still null during the first render.
  // With highlight as the dependency, it runs on mount and when the flag changes, so other renders
  // don't pull the page back to this card.
  useEffect(() => {
    if (highlight) card.current?.scrollIntoView({ behavior: 'smooth', block: 'center' })
  }, [highlight])
  return (
    <div ref={card} className={highlight ? 'rounded-lg shadow-raised ring-4 ring-accent' : undefined}>
      <Panel
        title="İşletme Kurulumu"
        note="İşletmeye giriş yapmadan menüsünü, masalarını ve QR menü şablonunu kurun. Değişiklikler doğrudan işletmeye kaydedilir."
      >
        <div className="space-y-2">
          {SECTIONS.map(({ section, label, icon: Icon, hint }) => (
            <button
              key={section}
              type="button"
              className="flex w-full items-center gap-3 rounded-md border border-line-strong px-4 py-2 text-left hover:bg-sunken"
              onClick={() => navigate(tenantSetupPath(tenantId, section), { state: { tenantName } })}
            >
              <Icon size={20} aria-hidden className="shrink-0 text-muted" />
              <span className="min-w-0 flex-1">
                <strong className="block font-semibold">{label}</strong>
                <span className="block truncate text-faint text-sm">{hint}</span>
              </span>
              <ChevronRight size={18} aria-hidden className="shrink-0 text-faint" />
            </button>
          ))}
        </div>
      </Panel>
    </div>
  )
}
