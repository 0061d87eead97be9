/*
 * Lays out the screen for choosing a business mode. The modes, their loading state and the actions
 * come in as props, and clicks go back through the callbacks, so the parent owns the requests and
 * the navigation. ModeLauncher passes its whole props object on to the notice, the greeting and
 * the card grid, which each take what they need. The full panel card is rendered whatever happens
 * to the list of modes, so there is a way on even when none could be loaded.
 */
import { Building2, LayoutDashboard, LogOut, type LucideIcon, Plus, RefreshCw, TriangleAlert } from 'lucide-react'
import type { BusinessMode } from '@/services/api/businessModes'
import { BranchSwitcher } from '@/shell/layout/BranchSwitcher'
import { TenantSwitcher } from '@/shell/layout/TenantSwitcher'
import { ViewOnlyBadge } from '@/shell/layout/ViewOnlyBadge'
import { isModeThemeKey, MODE_THEMES } from '@/shell/modes/tiles'
import { AppLogo } from '@/ui/AppLogo'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { Spinner } from '@/ui/Spinner'
import { useToday } from '@/ui/useToday'
import { ModeCard, type ModeCardTone } from './ModeCard'

interface ModeLauncherProps {
  firstName: string
  tenantName?: string
  /** The user works in a linked business. */
  tenantSwitched: boolean
  onReturnToOriginal: () => void
  /**
   * An empty list alone doesn't mean that there are no modes: it may still be loading or have
   * failed. The text about missing modes therefore also requires modesLoading and modesError to be
   * false.
   */
  businessModes: readonly BusinessMode[]
  /**
   * Brings up four placeholder cards, but only while businessModes is empty. During a reload the
   * cards already there stay in place.
   */
  modesLoading: boolean
  /**
   * Adds the notice with the retry button and hides nothing: modes that were loaded earlier are
   * still listed below it.
   */
  modesError: boolean
  /** The server hasn't confirmed yet which mode is active. */
  restoring: boolean
  onRetryModes: () => void
  /**
   * Compared with the id of each mode; with null no card is marked as active.
   */
  activeModeId: string | null
  onModeClick: (mode: BusinessMode) => void
  canCreateMode: boolean
  onCreateMode: () => void
  onFullPanel: () => void
  fullPanelBusy: boolean
  /**
   * Disables the cards without a spinner; only the full panel card shows one, through
   * fullPanelBusy.
   */
  modeActivating: boolean
  onLogout: () => void
}

/** The first screen of business users, where they choose a business mode. */
export function ModeLauncher(props: ModeLauncherProps) {
  const { businessModes, modesLoading, modesError, restoring } = props
  return (
    <div className="mx-auto flex max-w-6xl flex-col gap-6 pb-8">
      {props.tenantSwitched && <LinkedTenantNotice {...props} />}
      <Greeting {...props} />
      <div>
        <h2 className="font-semibold text-xl">Mod Seçin</h2>
        <p className="mt-1 text-muted">Çalışmak istediğiniz modu seçin ya da tüm menüler için Tüm Panel'i açın.</p>
      </div>
      {restoring && (
        <output className="flex items-center gap-3 rounded-lg bg-sunken px-4 py-3 text-muted">
          <Spinner size="sm" />
          Aktif mod kontrol ediliyor...
        </output>
      )}
      {modesError && (
        <Notice tone="red" role="alert" className="flex items-center gap-3">
          <TriangleAlert className="size-5 shrink-0" aria-hidden />
          <span className="flex-1">Modlar yüklenemedi.</span>
          <Button look="quiet" icon={RefreshCw} onClick={props.onRetryModes}>
            Tekrar Dene
          </Button>
        </Notice>
      )}
      <ModeCards {...props} />
      {!modesLoading && !modesError && businessModes.length === 0 && (
        <p className="text-muted">Kullanılabilir mod bulunmuyor — Tüm Panel ile devam edebilirsiniz.</p>
      )}
    </div>
  )
}

const LinkedTenantNotice = ({ tenantName, onReturnToOriginal }: ModeLauncherProps) => (
  <Notice tone="amber" className="flex flex-wrap items-center gap-3">
    <Building2 className="size-5 shrink-0" aria-hidden />
    <span className="flex-1">
      Bağlı işletme hesabındasınız: <strong>{tenantName}</strong>
    </span>
    <ViewOnlyBadge tone="light" />
    <Button look="secondary" onClick={onReturnToOriginal}>
      Ana Hesaba Dön
    </Button>
  </Notice>
)

/**
 * The date and the weekday are formatted apart so that the weekday follows the year after a comma.
 * In a single format the locale would decide the order and the separators.
 */
const TODAY = new Intl.DateTimeFormat('tr-TR', { day: 'numeric', month: 'long', year: 'numeric' })
const WEEKDAY = new Intl.DateTimeFormat('tr-TR', { weekday: 'long' })

function Greeting({ tenantName, firstName, onLogout }: ModeLauncherProps) {
  const today = useToday()
  return (
    <header className="flex flex-wrap items-center justify-between gap-4">
      <div className="flex min-w-0 items-center gap-4">
        <span className="shrink-0 rounded-lg bg-surface p-2 shadow-card">
          <AppLogo size={36} />
        </span>
        <div className="min-w-0">
          {tenantName && (
            <p className="flex items-center gap-1.5 text-muted text-sm">
              <Building2 className="size-3.5 shrink-0" aria-hidden />
              Aktif işletme: <strong className="truncate font-semibold text-ink">{tenantName}</strong>
            </p>
          )}
          <h1 className="truncate font-semibold text-2xl">Hoş Geldiniz, {firstName}</h1>
          <p className="text-muted">{`${TODAY.format(today)}, ${WEEKDAY.format(today)}`}</p>
        </div>
      </div>
      <div className="flex items-center gap-2">
        <TenantSwitcher dropdownAlign="right" />
        <BranchSwitcher dropdownAlign="right" />
        <Button look="danger" icon={LogOut} onClick={onLogout}>
          Çıkış Yap
        </Button>
      </div>
    </header>
  )
}

/** The card's colour by the mode's theme; a mode without one of its own looks like "custom". */
const THEME_TONES: Partial<Record<string, ModeCardTone>> = {
  restaurant: 'orange',
  beauty: 'pink',
  retail: 'blue',
  maintenance: 'teal',
  hotel: 'sky',
  quick_restaurant: 'amber',
}

/**
 * Needs both a tone and a known theme key, since isModeThemeKey is what allows the lookup in
 * MODE_THEMES. For example, 'hotel' gets the sky tone and its own icon if isModeThemeKey accepts
 * it. A key without an entry in THEME_TONES gets the beauty icon in indigo, even if MODE_THEMES
 * has an icon for it.
 */
function modeCardLook(themeKey: string): { icon: LucideIcon; tone: ModeCardTone } {
  const tone = THEME_TONES[themeKey]
  return tone && isModeThemeKey(themeKey)
    ? { icon: MODE_THEMES[themeKey].icon, tone }
    : { icon: MODE_THEMES.beauty.icon, tone: 'indigo' }
}

function ModeCards(props: ModeLauncherProps) {
  const { businessModes, activeModeId, restoring, modeActivating, fullPanelBusy } = props
  // Activating a mode and opening the full panel exclude each other: while either runs, the whole
  // grid is disabled. The restoring flag is added only for the mode cards and the full panel card,
  // so a new mode can be created while the active one is still being confirmed.
  const isBusy = modeActivating || fullPanelBusy
  return (
    <div className="grid grid-cols-2 gap-4 cw-sm:grid-cols-3 cw-md:grid-cols-4 cw-lg:grid-cols-5">
      {props.modesLoading &&
        businessModes.length === 0 &&
        [1, 2, 3, 4].map(place => (
          <div key={place} aria-hidden className="min-h-37.5 animate-pulse rounded-lg bg-line" />
        ))}
      {businessModes.map(mode => (
        <ModeCard
          key={mode.id}
          {...modeCardLook(mode.themeKey)}
          label={mode.name}
          active={mode.id === activeModeId}
          disabled={restoring || isBusy}
          onClick={() => props.onModeClick(mode)}
        />
      ))}
      {props.canCreateMode && (
        <ModeCard icon={Plus} tone="gray" label="Yeni Mod Oluştur" disabled={isBusy} onClick={props.onCreateMode} />
      )}
      <ModeCard
        icon={LayoutDashboard}
        tone="slate"
        busy={fullPanelBusy}
        label="Tüm Panel"
        description="Tüm menüler"
        disabled={restoring || isBusy}
        onClick={props.onFullPanel}
      />
    </div>
  )
}
