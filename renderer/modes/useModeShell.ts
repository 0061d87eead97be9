import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { KIOSK_BUILD } from '@/utils/build'
import { isHomePath } from '@/utils/paths'
import { useDashboardModeRestore, useDashboardModeStore } from './modeStore'
import { isModeThemeKey } from './tiles'
import { useModeMenu, useModuleViewer, useStableSections, visibleSections } from './useModeMenu'

/** How the active business mode changes the window around its screens. */
export function useModeShell(isBusinessUser: boolean) {
  const isHome = isHomePath(useLocation().pathname)
  const { mode, activeModeId, modeView, launcherRequested, clearLauncherRequest } = useDashboardModeStore()
  useDashboardModeRestore(isBusinessUser)
  useEffect(() => {
    if (launcherRequested && !isHome) clearLauncherRequest()
  }, [launcherRequested, isHome, clearLauncherRequest])

  const isActive = isBusinessUser && mode !== null
  const isPosView = isActive && modeView === 'pos'
  const { viewer, settings } = useModuleViewer()
  const { config, isPending } = useModeMenu({ isWanted: isPosView })
  const hasMenu = isPosView && isModeThemeKey(mode)
  return {
    isPosView,
    isPanelView: isActive && modeView === 'panel',
    /** The home page shows the choice of modes and has the window to itself. */
    isLauncher: isBusinessUser && isHome && !KIOSK_BUILD && !(isPosView && !launcherRequested),
    /** The mode's own sidebar and colours surround the page. Its home screen has them itself. */
    isShell: hasMenu && !isHome,
    modeKey: activeModeId ?? mode ?? '',
    config,
    sections: useStableSections(hasMenu ? visibleSections(config.sections, viewer) : []),
    isMenuLoaded: settings.isSuccess && !isPending,
  }
}
