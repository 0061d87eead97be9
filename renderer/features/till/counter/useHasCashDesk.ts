import { isModuleOffered } from '@/shell/app/menuVisibility'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { useModeMenu, useModuleViewer } from '@/shell/modes/useModeMenu'

const CASH_DESK = '/cashier'

/** Whether any employee can open the cash desk and find the orders sent there, even if this user can't. */
export function useHasCashDesk() {
  const isInMode = useDashboardModeStore(({ mode }) => mode !== null)
  const { sections } = useModeMenu({ isWanted: isInMode }).config
  const { viewer } = useModuleViewer()
  const isInMenu = !isInMode || sections.some(({ tiles }) => tiles.some(({ to }) => to === CASH_DESK))
  return isInMenu && isModuleOffered(CASH_DESK, 'cashier', { ...viewer, role: 'owner' })
}
