import { useLocation } from 'react-router'
import { isHomePath } from '@/utils/paths'
import { useDashboardModeStore } from './modeStore'
import { isModeThemeKey } from './tiles'
import { useModeMenu, useModeViewer, useStableSections, visibleSections } from './useModeMenu'

/** What the layout draws around the pages of an active business mode. */
export function useModeShell(isPosView: boolean) {
  const { pathname } = useLocation()
  const { mode, activeModeId } = useDashboardModeStore()
  const { viewer, settings } = useModeViewer()
  const { config, isPending } = useModeMenu({ isWanted: isPosView })
  const hasMenu = isPosView && isModeThemeKey(mode)
  return {
    /** The mode's own sidebar and header show: everywhere but on its home screen, which has them itself. */
    isActive: hasMenu && !isHomePath(pathname),
    modeKey: activeModeId ?? mode ?? '',
    config,
    sections: useStableSections(hasMenu ? visibleSections(config.sections, viewer) : []),
    isMenuLoaded: settings.isSuccess && !isPending,
  }
}
