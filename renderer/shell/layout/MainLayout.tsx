import { House, Store } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useNavigate } from 'react-router'
import { useAuthStore } from '@/services/session'
import { ModeHeaderTitle, ModeSidebar } from '@/shell/modes/ModeSidebar'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { useModeBackground } from '@/shell/modes/theme'
import { useModeShell } from '@/shell/modes/useModeShell'
import { useMayCloseAllTabs, useOuterNavigate } from '@/shell/tabs/navigation'
import { WorkspaceTabOutlets } from '@/shell/tabs/WorkspaceTabOutlets'
import { WorkspaceTabStrip } from '@/shell/tabs/WorkspaceTabStrip'
import { WorkspaceTabsProvider } from '@/shell/tabs/WorkspaceTabsProvider'
import { Button } from '@/ui/Button'
import { KIOSK_BUILD } from '@/utils/build'
import { DASHBOARD_PATH } from '@/utils/paths'
import { AssistantWidget } from './assistant/AssistantWidget'
import { BranchSwitcher } from './BranchSwitcher'
import { LayoutFrame, SidebarToggle } from './LayoutFrame'
import { SessionParts } from './SessionParts'
import { Sidebar, useSidebarMemory } from './Sidebar'
import { TenantSwitcher } from './TenantSwitcher'
import { useLayoutData } from './useLayoutData'
import { ViewOnlyBadge } from './ViewOnlyBadge'

/** The frame of every signed-in screen. */
export default function MainLayout() {
  const { viewer, isBusinessUser, counts } = useLayoutData()
  const { frame, isModeView, isPanelView, modeKey, config, sections, isMenuLoaded } = useModeShell(isBusinessUser)
  const theme = useModeBackground()
  const isTestMode = useAuthStore(session => session.isTestMode)
  const memory = useSidebarMemory()
  const [isSidebarOpen, setSidebarOpen] = useState(true)

  // After the mode's screens, the classic menu shows in full width again.
  useEffect(() => {
    if (!isModeView) setSidebarOpen(true)
  }, [isModeView])
  const isModePage = frame === 'modePage'
  return (
    <WorkspaceTabsProvider enabled={isModeView && !KIOSK_BUILD} sections={sections} isMenuLoaded={isMenuLoaded}>
      <LayoutFrame
        isPlain={frame === 'launcher'}
        theme={isModePage || frame === 'modeHome' ? theme : undefined}
        sidebar={
          <>
            {isModePage && <ModeSidebar modeKey={modeKey} config={config} sections={sections} />}
            {frame === 'classic' && <Sidebar isOpen={isSidebarOpen} viewer={viewer} memory={memory} counts={counts} />}
          </>
        }
        header={
          frame !== 'launcher' && (
            <>
              {isModePage && <ModeHeaderTitle config={config} />}
              {isModePage && <ViewOnlyBadge tone="mode" />}
              {frame === 'classic' ? (
                <SidebarToggle isOpen={isSidebarOpen} onToggle={() => setSidebarOpen(!isSidebarOpen)} />
              ) : (
                <HomeButton isNamed={isModePage} />
              )}
              {isPanelView && <ModeViewButton />}
              <TenantSwitcher makesRoom={isModeView} />
              <BranchSwitcher makesRoom={isModeView} />
            </>
          )
        }
        tabs={frame !== 'launcher' && <WorkspaceTabStrip sections={sections} />}
      >
        {isTestMode && (
          <p className="shrink-0 bg-amber-soft py-1 text-center font-medium text-amber-ink text-sm">
            ⚠️ TEST MODU — veriler gerçek değildir
          </p>
        )}
        <WorkspaceTabOutlets />
        {/* On the mode's home screen the menu stands where the buttons at the bottom would be. */}
        <div className={frame === 'modeHome' ? 'lg:[--floating-dock-inset:368px]' : ''}>
          <AssistantWidget />
          <SessionParts />
        </div>
      </LayoutFrame>
    </WorkspaceTabsProvider>
  )
}

function HomeButton({ isNamed }: { isNamed: boolean }) {
  const navigate = useNavigate()
  return (
    <button
      type="button"
      title={isNamed ? 'Anasayfa' : 'Ana Menü'}
      aria-label={isNamed ? 'Anasayfa' : 'Ana Menü'}
      className="flex h-8 min-w-10 shrink-9999 items-center gap-2 rounded-md px-3 text-muted text-sm hover:bg-sunken hover:text-ink"
      onClick={() => navigate(DASHBOARD_PATH)}
    >
      <House className="size-4 shrink-0" aria-hidden />
      {isNamed && <span className="truncate max-[1440px]:sr-only">Anasayfa</span>}
    </button>
  )
}

function ModeViewButton() {
  const navigate = useOuterNavigate()
  const mayClosePage = useMayCloseAllTabs()
  return (
    <Button
      size="sm"
      look="secondary"
      icon={Store}
      title="Mod ekranına dön"
      className="max-lg:min-w-8"
      onClick={() => {
        if (!mayClosePage()) return
        useDashboardModeStore.getState().setModeView('pos')
        navigate(DASHBOARD_PATH)
      }}
    >
      <span className="truncate">Mod Görünümü</span>
    </Button>
  )
}
