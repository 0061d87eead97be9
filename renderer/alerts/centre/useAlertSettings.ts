/*
 * Polls the restaurant's order settings and passes them on in two ways. Effects push the alarm's
 * sound, its ring time and the look of receipts into setters outside React, while the return value
 * carries the settings and the gates derived from them at each render. The main hook must stay
 * mounted for later changes to be applied. A second, smaller hook reads the same settings for the
 * courier ticket switch and applies nothing.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { setReceiptFontStyle, setReceiptHeaderTitle } from '@/print/receiptLook'
import { asAlertGate } from '@/services/alertQueries'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useOnlineSalesEnabled } from '@/services/session'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { hasRestaurantModules } from '@/utils/modules'
import { pollUntilLoadedInterval } from '@/utils/polling'
import { setAlarmRingSeconds, setOrderSound } from '../sound/alarm'
import { alertGates, printsCourierTickets } from './gates'

/** Settings that were changed on another computer apply here after this time at the latest. */
const REFRESH_MS = 5 * 60_000

/** Applies the business's settings for alerts and receipts. Returns them, and which alerts concern the user. */
export function useAlertSettings() {
  const { hasModuleAccess, moduleSettings } = useModuleViewer().viewer
  const hasOnlineSales = useOnlineSalesEnabled()
  const { data: settings } = useQuery({
    ...asAlertGate(restoOrderSettingsQuery()),
    enabled: hasRestaurantModules(moduleSettings),
    refetchInterval: pollUntilLoadedInterval(REFRESH_MS),
    refetchIntervalInBackground: true,
  })
  const sound = settings?.orderNotificationSoundUrl
  // Depends on the sound's address alone, so a poll that brings the same one sets nothing again.
  useEffect(() => setOrderSound(sound), [sound])
  const ringSeconds = settings?.alarmRingSeconds
  useEffect(() => setAlarmRingSeconds(ringSeconds), [ringSeconds])
  useEffect(() => {
    // Until the settings arrive, receipts keep the look they have.
    if (!settings) return
    const { receiptFontFamily: fontFamily, receiptFontSizePx: fontSizePx, receiptFontBold: bold } = settings
    setReceiptFontStyle({ fontFamily, fontSizePx, bold })
    setReceiptHeaderTitle(settings.effectiveReceiptHeaderTitle, settings.tenantId)
  }, [settings])
  // Without settings the gates for guests' orders stay shut. Those for the kitchen, couriers and
  // online sales don't depend on them.
  return { settings, gates: alertGates({ modules: moduleSettings, hasModuleAccess, hasOnlineSales, settings }) }
}

/**
 * Reads as enabled while the settings load, since only an explicit false turns the tickets off.
 */
export const useCourierKitchenPrintSetting = () => ({
  enabled: printsCourierTickets(useQuery(restoOrderSettingsQuery()).data),
})
