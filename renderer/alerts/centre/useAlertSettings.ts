import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useModuleViewer } from '@/modes/useModeMenu'
import { ALERT_GATE_META } from '@/services/alertQueries'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useAuthStore } from '@/services/session'
import { hasRestaurantModules } from '@/utils/modules'
import { pollUntilLoadedInterval } from '@/utils/polling'
import { setAlarmRingSeconds, setOrderSound } from '../sound/alarm'
import { alertGates } from './gates'

const FRESH_MS = 10_000

/** What the business wants to hear of, and how. */
export function useAlertSettings() {
  const { hasModuleAccess, moduleSettings } = useModuleViewer().viewer
  const hasOnlineSales = useAuthStore(({ tenant }) => tenant?.isOnlineSalesEnabled === true)
  const { data: settings } = useQuery({
    ...restoOrderSettingsQuery(),
    enabled: hasRestaurantModules(moduleSettings),
    meta: ALERT_GATE_META,
    staleTime: FRESH_MS,
    refetchInterval: pollUntilLoadedInterval(),
    refetchIntervalInBackground: true,
  })
  const sound = settings?.orderNotificationSoundUrl
  useEffect(() => setOrderSound(sound), [sound])
  const ringSeconds = settings?.alarmRingSeconds
  useEffect(() => setAlarmRingSeconds(ringSeconds), [ringSeconds])
  return { settings, gates: alertGates({ modules: moduleSettings, hasModuleAccess, hasOnlineSales, settings }) }
}

/** Whether a courier order's kitchen ticket prints by itself; it does until the business says otherwise. */
export function useCourierKitchenPrintSetting() {
  const { data } = useQuery(restoOrderSettingsQuery())
  return { enabled: data?.printKitchenOrderOnCourierSend !== false }
}
