/*
 * Puts together the home of the mode that is currently active. The menu configuration and the
 * viewer's rights yield the visible sections, which feed the menu and, for a theme without a
 * dashboard, the large tiles. A theme with a dashboard gets the keys of the modules that the
 * viewer can reach, and so has to wait for the module settings. ModeActions holds the ways out:
 * business details, logout, the classic panel and the launcher.
 */
import { useQuery } from '@tanstack/react-query'
import { Building2, LayoutDashboard, LayoutGrid, LogOut } from 'lucide-react'
import { useState } from 'react'
import { isOwnerUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { isModuleOffered } from '@/shell/app/menuVisibility'
import { useLogout } from '@/shell/auth/sessionExit'
import { ActiveBranch } from '@/shell/layout/ActiveBranch'
import { ViewOnlyBadge } from '@/shell/layout/ViewOnlyBadge'
import { ModeMenu } from '@/shell/modes/ModeMenu'
import { ModeThemePanel } from '@/shell/modes/ModeThemePanel'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { collectModeModuleKeys } from '@/shell/modes/modeTiles'
import { modeThemeRefresh } from '@/shell/modes/themeSync'
import { useModeMenu, useModuleViewer, visibleSections } from '@/shell/modes/useModeMenu'
import { useMayCloseAllTabs, useOuterNavigate, useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { KIOSK_BUILD } from '@/utils/build'
import { GENERAL_SETTINGS_PATHS, PANEL_PATH } from '@/utils/paths'
import { LightThemeSuggestion } from './LightThemeSuggestion'
import { ModeClock } from './ModeClock'
import { ModeMenuFallback } from './ModeMenuFallback'
import { ModeDashboardLoading } from './modes/DashboardBoxes'
import { MODE_DASHBOARDS } from './modes/modeDashboards'

/** The home of the active business mode: its menu on the left, its pages as large tiles on the right. */
export function ModeScreen({ onOpenLauncher }: { onOpenLauncher: () => void }) {
  const { user, tenant } = useAuthStore()
  const { mode, activeModeId } = useDashboardModeStore()
  const { viewer, settings } = useModuleViewer()
  const { config, modules } = useModeMenu({ offersAddTile: true })
  // Kept here rather than in the menu because the fallback tiles are filtered by the same text.
  const [search, setSearch] = useState('')
  // Serves the menu and the fallback tiles. The dashboard's module keys come from a second call
  // without the search; with these sections, typing in the menu would take modules away from the
  // dashboard.
  const sections = visibleSections(config.sections, viewer, search)
  const theme = useQuery(modeThemeRefresh(tenant?.id))
  const { headerIcon: Icon } = config
  const themeKey = mode ?? ''
  // Undefined for a theme without an entry, which leads to ModeMenuFallback. That branch doesn't
  // wait for the settings, whereas a dashboard does, because its module keys are computed from the
  // viewer's rights.
  const Dashboard = MODE_DASHBOARDS[themeKey]
  // The error box replaces the dashboard only if the settings failed and there is no data at all.
  // When a later refetch fails, the query still holds the earlier data, and the dashboard stays on
  // screen with it.
  return (
    <div className="flex min-h-[calc(100vh-10rem)] flex-col gap-6">
      <header className="flex flex-wrap items-center gap-3">
        <span className="flex size-12 items-center justify-center rounded-lg bg-surface">
          <Icon size={26} aria-hidden />
        </span>
        <div className="min-w-52 flex-1">
          <h1 className="font-semibold text-2xl leading-tight wrap-anywhere">{config.title}</h1>
          <p className="text-muted">Hoş geldiniz, {user?.firstName}</p>
          <ActiveBranch />
        </div>
        <ViewOnlyBadge tone="mode" />
        <ModeActions onOpenLauncher={onOpenLauncher} />
      </header>
      <div className="grid flex-1 items-start gap-6 cw-md:grid-cols-[18rem_minmax(0,1fr)]">
        <div className="flex flex-col gap-4 cw-md:sticky cw-md:top-0">
          <ModeClock />
          <ModeMenu
            modeKey={activeModeId ?? mode ?? ''}
            sections={sections}
            search={search}
            onSearchChange={setSearch}
            className="max-h-[40vh] rounded-lg border border-line bg-sunken cw-md:max-h-[calc(100vh-19rem)]"
          />
        </div>
        {Dashboard ? (
          settings.isPending ? (
            <ModeDashboardLoading text="Modül yetkileri yükleniyor..." />
          ) : settings.isError && !settings.data ? (
            <ErrorState message="Modül yetkileri yüklenemedi" onRetry={() => settings.refetch()} />
          ) : (
            <Dashboard
              themeKey={themeKey}
              moduleKeys={collectModeModuleKeys(visibleSections(config.sections, viewer), {
                ...config,
                filterKeys: modules.filterKeys,
                hasModule: key => isModuleOffered('', key, viewer),
              })}
            />
          )
        ) : (
          <ModeMenuFallback sections={sections} search={search} />
        )}
      </div>
      {/* Waits for the theme to be fetched: the suggestion may have been dismissed for good on another device. */}
      {theme.isSuccess && <LightThemeSuggestion />}
    </div>
  )
}

/**
 * In a kiosk build the button for the mode selection is left out, so onOpenLauncher isn't called
 * from here. The button for the business details depends on the owner check; the others are shown
 * to every user of the screen.
 */
function ModeActions({ onOpenLauncher }: { onOpenLauncher: () => void }) {
  const isOwner = useAuthStore(session => isOwnerUser(session.user))
  const openPage = useWorkspaceNavigate()
  const navigateOuter = useOuterNavigate()
  const logout = useLogout()
  const mayCloseAllTabs = useMayCloseAllTabs()
  const openPanel = () => {
    // Asked before anything is changed: after a "no", both the stored view and the current page
    // stay as they are.
    if (!mayCloseAllTabs()) return
    // The view is stored before the navigation, so that the page at PANEL_PATH doesn't start with
    // the old one. A click handler only needs the store's action, so getState is enough and adds
    // no subscription.
    useDashboardModeStore.getState().setModeView('panel')
    navigateOuter(PANEL_PATH)
  }
  return (
    <div className="flex flex-wrap items-center gap-2">
      {isOwner && (
        <Button look="secondary" icon={Building2} onClick={() => openPage(GENERAL_SETTINGS_PATHS.salonProfile)}>
          İşletme Bilgileri
        </Button>
      )}
      <Button look="secondary" icon={LogOut} className="text-red-ink" onClick={logout}>
        Çıkış Yap
      </Button>
      <Button look="secondary" icon={LayoutDashboard} onClick={openPanel}>
        Panel Görünümü
      </Button>
      {!KIOSK_BUILD && (
        <Button look="secondary" icon={LayoutGrid} onClick={onOpenLauncher}>
          Mod Seçimi
        </Button>
      )}
      <ModeThemePanel />
    </div>
  )
}
