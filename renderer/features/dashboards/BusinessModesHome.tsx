/*
 * Shows either the screen of the active business mode or the launcher, as the shared mode store
 * says. A launcher requested over an open mode only hides the mode's screen, which stays mounted
 * and keeps its state. useModeChange carries out choosing and leaving, while useScrollMemory looks
 * after the scroll position between the two. Leaving an active mode is confirmed first, because it
 * closes the mode on all devices of the business; without a mode, the full panel opens directly.
 */
import { useQuery } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { useAuthStore } from '@/services/session'
import { useLogout, useReturnToOriginalTenant } from '@/shell/auth/sessionExit'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { businessModesQuery, useMayCustomizeModes } from '@/shell/modes/useModeMenu'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { TabActiveProvider } from '@/ui/TabActive'
import { KIOSK_BUILD } from '@/utils/build'
import { BUSINESS_MODES_PATH } from '@/utils/paths'
import { ModeLauncher } from './ModeLauncher'
import { ModeScreen } from './ModeScreen'
import { useModeChange } from './useModeChange'

/** The home of owners and staff: the choice of a business mode, or the screen of the active one. */
export function BusinessModesHome() {
  const { user, tenant, isSwitchedTenant } = useAuthStore()
  const { mode, activeModeId, modeView, modeRestored, launcherRequested } = useDashboardModeStore()
  const modes = useQuery(businessModesQuery)
  const navigate = useWorkspaceNavigate()
  const onLogout = useLogout()
  const onReturnToOriginal = useReturnToOriginalTenant()
  const canCreateMode = useMayCustomizeModes()
  const { isActivating, isLeaving, chooseMode, leaveMode } = useModeChange()
  const [isAskingToLeave, setAskingToLeave] = useState(false)

  // A mode can be active without being open: in another view than 'pos', the launcher takes the
  // place of its screen.
  const isModeOpen = mode !== null && modeView === 'pos'
  // In a kiosk build, the launcher is never laid over an open mode, even if it was requested.
  const isLauncherOver = isModeOpen && launcherRequested && !KIOSK_BUILD
  const modeScreen = useRef<HTMLDivElement>(null)
  const rememberScroll = useScrollMemory(isLauncherOver)

  // The position must be read before the request hides the screen, because the shorter content
  // could change it.
  const openLauncher = () => {
    rememberScroll(modeScreen.current?.closest('main'))
    useDashboardModeStore.getState().requestLauncher()
  }
  // Undefined until the modes are loaded or if the id isn't among them; the question then speaks
  // of the active mode without a name.
  const activeName = modes.data?.find(({ id }) => id === activeModeId)?.name

  return (
    <>
      {isModeOpen && (
        <div ref={modeScreen} hidden={isLauncherOver}>
          <TabActiveProvider value={!isLauncherOver}>
            <ModeScreen onOpenLauncher={openLauncher} />
          </TabActiveProvider>
        </div>
      )}
      {(!isModeOpen || isLauncherOver) && (
        <ModeLauncher
          firstName={user?.firstName ?? ''}
          tenantName={tenant?.name}
          tenantSwitched={isSwitchedTenant()}
          onReturnToOriginal={onReturnToOriginal}
          businessModes={modes.data ?? []}
          modesLoading={modes.isLoading}
          modesError={modes.isError}
          restoring={!modeRestored}
          onRetryModes={modes.refetch}
          activeModeId={mode && activeModeId}
          onModeClick={chooseMode}
          canCreateMode={canCreateMode}
          onCreateMode={() => navigate(BUSINESS_MODES_PATH, 'İşletme Modları', { evict: false })}
          onFullPanel={() => (mode ? setAskingToLeave(true) : leaveMode())}
          fullPanelBusy={isLeaving}
          modeActivating={isActivating}
          onLogout={onLogout}
        />
      )}
      <ConfirmDialog
        isOpen={isAskingToLeave}
        type="warning"
        title="Mod kapatılsın mı?"
        message={`${activeName ? `"${activeName}" modu` : 'Aktif mod'} bu işletmenin TÜM cihazlarında (personel cihazları dahil) kapatılacak ve Tüm Panel açılacak. Devam etmek istiyor musunuz?`}
        confirmText="Modu Kapat ve Devam Et"
        onClose={() => setAskingToLeave(false)}
        onConfirm={() => {
          setAskingToLeave(false)
          leaveMode()
        }}
      />
    </>
  )
}

/**
 * Reads the store at the moment of the call, so the id is current even where the last render is
 * older.
 */
const currentModeId = () => useDashboardModeStore.getState().activeModeId

/**
 * Scrolls the launcher to its top. When the user returns to the same mode, its screen gets its scroll position back.
 */
function useScrollMemory(isLauncherOver: boolean) {
  const saved = useRef<{ container: Element; top: number; modeId: string | null }>(null)
  // A layout effect runs after the DOM has changed but before the browser paints, so the user sees
  // no jump.
  useLayoutEffect(() => {
    // Nothing is saved on the first render, or when no main element was found.
    if (!saved.current) return
    const { container, top, modeId: savedId } = saved.current
    if (isLauncherOver) {
      container.scrollTop = 0
      return
    }
    // Cleared so that a position is used once. If it was 640 and the same mode returns, the
    // container goes back to 640; after a change of mode, it is left where it is.
    saved.current = null
    if (savedId === currentModeId()) container.scrollTop = top
  }, [isLauncherOver])
  // Saving into a ref causes no render; the effect picks the value up when isLauncherOver changes.
  return (container: Element | null | undefined) => {
    if (container) saved.current = { container, top: container.scrollTop, modeId: currentModeId() }
  }
}
