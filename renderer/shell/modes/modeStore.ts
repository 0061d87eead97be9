import { useEffect } from 'react'
import { create } from 'zustand'
import { type BusinessMode, businessModesApi } from '@/services/api/businessModes'
import { onSessionReset } from '@/services/session'
import { KIOSK_BUILD } from '@/utils/build'
import { errorSummary } from '@/utils/errorSummary'
import { isRecord } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'

/**
 * The business mode that this business works in: a setting of the server, the same on all of its devices. This copy
 * survives a restart, so that the mode's screens show at once.
 */

/** The mode's own screen, or the classic panel limited to the mode's modules. */
type DashboardModeView = 'pos' | 'panel'

interface DashboardMode {
  /** Theme key of the active mode; null in the classic panel. */
  mode: string | null
  activeModeId: string | null
  activeModuleKeys: readonly string[]
  modeView: DashboardModeView
  /** False after a change of tenant, until the server has said which mode is active there. */
  modeRestored: boolean
  /** Increases with every change of the mode: an answer that was requested before the change is outdated. */
  modeGeneration: number
  /** Increases when every open screen must be rendered from scratch in the new mode. */
  tabSessionEpoch: number
  /** The user wants to see all modes while one is active. */
  launcherRequested: boolean
}

interface DashboardModeActions {
  activateMode: (mode: BusinessMode, options?: { resetTabSession?: boolean }) => Promise<void>
  deactivateMode: () => Promise<void>
  /** Takes over the active mode from the server's answer. Null if no mode is active. */
  hydrateFromServer: (mode: BusinessMode | null) => void
  restoreFromServer: () => Promise<void>
  refreshActiveModeAfterEdit: (modeId: string) => Promise<void>
  setModeView: (view: DashboardModeView) => void
  requestLauncher: () => void
  clearLauncherRequest: () => void
}

const NO_MODE = {
  mode: null,
  activeModeId: null,
  activeModuleKeys: [],
  modeView: 'pos',
  launcherRequested: false,
} satisfies Partial<DashboardMode>

/** How long the launcher waits for the server before it lets the user choose anyway. */
const RESTORE_TIMEOUT_MS = 5000

const KEYS = {
  mode: 'dashboardMode',
  id: 'dashboardModeId',
  moduleKeys: 'dashboardModuleKeys',
  view: 'dashboardModeView',
  restorePending: 'dashboardModeRestorePending',
}

function readStored() {
  return {
    mode: readLocal(KEYS.mode) || null,
    activeModeId: readLocal(KEYS.id) || null,
    activeModuleKeys: (readLocal(KEYS.moduleKeys) ?? '').split(' ').filter(Boolean),
    modeView: readLocal(KEYS.view) === 'panel' ? ('panel' as const) : ('pos' as const),
    modeRestored: readLocal(KEYS.restorePending) !== '1',
  }
}

export const useDashboardModeStore = create<DashboardMode & DashboardModeActions>()((set, get) => {
  const setMode = (mode: BusinessMode | null, changes: Partial<DashboardMode> = {}) =>
    set(({ modeGeneration }) => ({
      ...NO_MODE,
      ...(mode && { mode: mode.themeKey, activeModeId: mode.id, activeModuleKeys: mode.moduleKeys ?? [] }),
      modeRestored: true,
      modeGeneration: modeGeneration + 1,
      ...changes,
    }))

  /** Fetches the active mode; null if there is none. Undefined without an answer, or if the mode has changed since. */
  async function fetchActiveMode() {
    const { modeGeneration } = get()
    try {
      const answer: unknown = await businessModesApi.getActive()
      if (modeGeneration !== get().modeGeneration) return undefined
      return isBusinessMode(answer) ? answer : null
    } catch {
      return undefined
    }
  }

  return {
    ...readStored(),
    modeGeneration: 0,
    tabSessionEpoch: 0,
    launcherRequested: false,

    async activateMode(mode, { resetTabSession = false } = {}) {
      await reportFailure('activate', businessModesApi.activate(mode.id))
      setMode(mode, { tabSessionEpoch: get().tabSessionEpoch + (resetTabSession ? 1 : 0) })
    },

    async deactivateMode() {
      await reportFailure('deactivate', businessModesApi.deactivate())
      setMode(null)
    },

    hydrateFromServer(mode) {
      const { activeModeId, modeView } = get()
      if (!mode || mode.isActive === false) return setMode(null)
      setMode(mode, { modeView: mode.id === activeModeId ? modeView : 'pos' })
    },

    async restoreFromServer() {
      const { modeGeneration } = get()
      const stopWaiting = () => {
        if (modeGeneration === get().modeGeneration) set({ modeRestored: true })
      }
      const timer = setTimeout(stopWaiting, RESTORE_TIMEOUT_MS)
      const mode = await fetchActiveMode()
      clearTimeout(timer)
      if (mode === undefined) stopWaiting()
      else get().hydrateFromServer(mode)
    },

    async refreshActiveModeAfterEdit(modeId) {
      if (modeId !== get().activeModeId) return
      const mode = await fetchActiveMode()
      if (mode?.id === modeId) get().hydrateFromServer(mode)
    },

    setModeView: modeView => set({ modeView, launcherRequested: false }),
    requestLauncher: () => set({ launcherRequested: true }),
    clearLauncherRequest: () => set({ launcherRequested: false }),
  }
})

const isBusinessMode = (answer: unknown): answer is BusinessMode =>
  isRecord(answer) && typeof answer.id === 'string' && typeof answer.themeKey === 'string'

/** Logs a failure and passes it on: the caller tells the user. */
async function reportFailure(step: string, request: Promise<unknown>) {
  try {
    await request
  } catch (error) {
    console.error(`[DashboardMode] ${step} failed`, errorSummary(error))
    throw error
  }
}

useDashboardModeStore.subscribe(state => {
  writeLocal(KEYS.mode, state.mode)
  writeLocal(KEYS.id, state.activeModeId)
  writeLocal(KEYS.moduleKeys, state.mode && state.activeModuleKeys.join(' '))
  writeLocal(KEYS.view, state.modeView)
  writeLocal(KEYS.restorePending, state.modeRestored ? null : '1')
})

// The new business has a mode of its own. Until the server has named it, no mode is active.
onSessionReset(reset => {
  if (reset !== 'tenantChanged') return
  const { modeGeneration } = useDashboardModeStore.getState()
  useDashboardModeStore.setState({ ...NO_MODE, modeRestored: false, modeGeneration: modeGeneration + 1 })
})

/** Asks the server for the active mode as long as it isn't known, such as after a change of tenant. */
export function useDashboardModeRestore(isBusinessUser: boolean) {
  const { modeRestored, modeGeneration, restoreFromServer } = useDashboardModeStore()
  const mustAsk = isBusinessUser && !KIOSK_BUILD && !modeRestored
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of the mode voids the answer that was asked for.
  useEffect(() => {
    if (mustAsk) restoreFromServer()
  }, [mustAsk, modeGeneration, restoreFromServer])
}
