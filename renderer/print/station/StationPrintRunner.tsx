import { useEffect } from 'react'
import { acquireRealtimeConnection, onRealtimeConnect, subscribeStationPrintJobQueued } from '@/realtime/connection'
import { useAuthStore } from '@/services/session'
import { getStationDeviceId, onLocalPrintSuccess, onStationPrintModeChange } from './mode'
import { stationOperations } from './operations'
import { useStationPrintStatus } from './useStationPrintStatus'
import { createStationPrintWorker } from './worker'

const POLL_MS = 60_000

/** Prints for the business's other devices, while this computer is one of its print stations. */
export default function StationPrintRunner() {
  const { enabled } = useStationPrintStatus()
  const tenantId = useAuthStore(({ tenant }) => tenant?.id)
  const userId = useAuthStore(({ user }) => user?.id)
  useEffect(() => (enabled && tenantId && userId ? runStation() : undefined), [enabled, tenantId, userId])
  return null
}

function runStation() {
  const worker = createStationPrintWorker(stationOperations(getStationDeviceId()))
  const resume = () => void worker.resume()
  const timer = setInterval(worker.poll, POLL_MS)
  const endings = [
    subscribeStationPrintJobQueued(worker.onJobQueued),
    onRealtimeConnect(() => void worker.resume({ afterReconnect: true })),
    onStationPrintModeChange(resume),
    onLocalPrintSuccess(resume),
    acquireRealtimeConnection(),
    () => clearInterval(timer),
    worker.dispose,
  ]
  void worker.poll()
  return () => {
    for (const end of endings) end()
  }
}
