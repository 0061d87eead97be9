import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import type { BusinessMode } from '@/services/api/businessModes'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { businessModesQuery } from '@/shell/modes/useModeMenu'
import { useMayCloseAllTabs, useOuterNavigate } from '@/shell/tabs/navigation'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { apiErrorToastId } from '@/utils/apiErrors'
import { PANEL_PATH } from '@/utils/paths'
import { markOverduePollingQueriesStale } from '@/utils/polling'

/** Changes the mode of the whole business, one change at a time. */
export function useModeChange() {
  const queryClient = useQueryClient()
  const navigateOuter = useOuterNavigate()
  const mayCloseAllTabs = useMayCloseAllTabs()
  const { busy, run } = useSingleFlight()
  const [kind, setKind] = useState<'activating' | 'leaving'>()
  /** The list of modes also says which one is active. */
  const refreshModes = () => queryClient.invalidateQueries(businessModesQuery)

  const changeMode = (nextKind: typeof kind, change: () => Promise<void>, failure: string) =>
    run(async () => {
      if (!useDashboardModeStore.getState().modeRestored) return
      setKind(nextKind)
      try {
        await change()
      } catch (error) {
        toast.error(failure, { id: apiErrorToastId(error) })
      }
    })

  async function openMode(chosen: BusinessMode) {
    const { mode, activeModeId, modeView, launcherRequested, activateMode, setModeView } =
      useDashboardModeStore.getState()
    if (chosen.id === activeModeId) {
      markOverduePollingQueriesStale(queryClient)
      return setModeView('pos')
    }
    // A change from one mode to another closes all tabs; a change from the classic panel restores the mode's tabs.
    const resetTabSession = mode !== null && modeView === 'pos' && launcherRequested
    if (resetTabSession && !mayCloseAllTabs()) return
    await activateMode(chosen, { resetTabSession })
    refreshModes()
  }

  async function openPanel() {
    if (!mayCloseAllTabs()) return
    const { mode, deactivateMode, hydrateFromServer } = useDashboardModeStore.getState()
    if (mode) {
      await deactivateMode()
      refreshModes()
    } else {
      // A late answer about the active mode would replace the panel's page, and the text typed there.
      hydrateFromServer(null)
    }
    navigateOuter(PANEL_PATH)
  }

  return {
    isActivating: busy && kind === 'activating',
    isLeaving: busy && kind === 'leaving',
    chooseMode: (chosen: BusinessMode) => changeMode('activating', () => openMode(chosen), 'Mod etkinleştirilemedi'),
    leaveMode: () => changeMode('leaving', openPanel, 'Moddan çıkılamadı'),
  }
}
