import { useEffect, useState } from 'react'
import { getStationPrintStatus, onLocalPrintSuccess, onStationPrintModeChange } from './mode'

/** Whether this computer is a print station, as it changes with the settings and with successful prints. */
export function useStationPrintStatus() {
  const [status, setStatus] = useState(getStationPrintStatus)
  useEffect(() => {
    const readAgain = () => setStatus(getStationPrintStatus())
    const stopHearingOfMode = onStationPrintModeChange(readAgain)
    const stopHearingOfPrints = onLocalPrintSuccess(readAgain)
    return () => {
      stopHearingOfMode()
      stopHearingOfPrints()
    }
  }, [])
  return status
}
