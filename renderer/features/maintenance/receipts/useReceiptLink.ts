import { useEffect, useEffectEvent } from 'react'
import { useSearchParams } from 'react-router'
import type { OpenReceipt } from './ServiceReceiptModal'

/**
 * Opens a new receipt for the equipment or appointment in the address, and takes them out of the address. The page may
 * have been open in its tab for hours, so every change of the address counts. While another dialog is open, the receipt
 * waits.
 */
export function useReceiptLink(isFree: boolean, open: (receipt: OpenReceipt) => void) {
  const [params, setParams] = useSearchParams()
  const equipmentId = params.get('equipmentId') ?? undefined
  const appointmentId = params.get('appointmentId') ?? undefined
  const answer = useEffectEvent((asked: OpenReceipt) => {
    open(asked)
    setParams(
      rest => {
        rest.delete('equipmentId')
        rest.delete('appointmentId')
        return rest
      },
      { replace: true },
    )
  })
  useEffect(() => {
    if (equipmentId && isFree) answer({ equipmentId, appointmentId })
  }, [equipmentId, appointmentId, isFree])
}
