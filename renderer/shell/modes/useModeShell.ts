import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { KIOSK_BUILD } from '@/utils/build'
import { isHomePath } from '@/utils/paths'
import { useDashboardModeRestore, useDashboardModeStore } from './modeStore'
import { isModeThemeKey } from './tiles'
import { useModeMenu, useModuleViewer, useStableSections, visibleSections } from './useModeMenu'

/** The frame around the open page. */
type WindowFrame =
  /** The classic sidebar. */
  | 'classic'
  /** Nothing: the home page shows the choice of modes and has the window to itself. */
  | 'launcher'
  /** The mode's colours, without a sidebar: its home page brings the menu. */
  | 'modeHome'
  /** The mode's own sidebar and colours. */
  | 'modePage'

/** How the active business mode changes the window around its screens. */
export function useModeShell(isBusinessUser: boolean) {
  const isHome = isHomePath(useLocation().pathname)
  const { mode, activeModeId, modeView, launcherRequested, clearLauncherRequest } = useDashboardModeStore()
  useDashboardModeRestore(isBusinessUser)
  useEffect(() => {
    if (launcherRequested && !isHome) clearLauncherRequest()
  }, [launcherRequested, isHome, clearLauncherRequest])

  const isActive = isBusinessUser && mode !== null
  const isModeView = isActive && modeView === 'pos'
  const { viewer, settings } = useModuleViewer()
  const { config, isPending } = useModeMenu({ isWanted: isModeView })
  const hasMenu = isModeView && isModeThemeKey(mode)

  const chooseFrame = (): WindowFrame => {
    const offersChoice = isBusinessUser && isHome && !KIOSK_BUILD
    if (offersChoice && (!isModeView || launcherRequested)) return 'launcher'
    if (!isModeView) return 'classic'
    return hasMenu && !isHome ? 'modePage' : 'modeHome'
  }
  return {
    frame: chooseFrame(),
    /** The user works in the mode's own screens, also while the choice of modes covers them. */
    isModeView,
    /** The user works in the classic panel, limited to the mode's modules. */
    isPanelView: isActive && modeView === 'panel',
    modeKey: activeModeId ?? mode ?? '',
    config,
    sections: useStableSections(hasMenu ? visibleSections(config.sections, viewer) : []),
    isMenuLoaded: settings.isSuccess && !isPending,
  }
}
