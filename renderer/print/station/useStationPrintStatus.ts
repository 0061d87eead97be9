import { useEffect, useState } from 'react'
import { getStationPrintStatus, onLocalPrintSuccess, onStationPrintModeChange } from './mode'

/** Whether this computer is a print station, as it changes with the settings and with successful prints. */
export function useStationPrintStatus() {
  const [status, setStatus] = useState(getStationPrintStatus)
  useEffect(() => {
    const update = () => setStatus(getStationPrintStatus())
    const unsubscribe = [onStationPrintModeChange(update), onLocalPrintSuccess(update)]
    // The mode may have changed since the render.
    update()
    return () => {
      for (const end of unsubscribe) end()
    }
  }, [])
  return status
}
