import { useQuery } from '@tanstack/react-query'
import { Settings } from 'lucide-react'
import { useState } from 'react'
import { OrderModeSwitch } from '@/common/restoTables/OrderModeSwitch'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { OrderSettingsDialog } from './OrderSettingsDialog'

/** Whether a table's order also comes out of the kitchen's printer when it is sent there. */
export const usePrintsKitchenTicket = () => useQuery(restoOrderSettingsQuery()).data?.printKitchenOrderOnSend !== false

/** How the business takes orders at its tables. */
export function OrderModeTools() {
  const isOwner = useIsOwner()
  const printsKitchenTicket = usePrintsKitchenTicket()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <OrderModeSwitch />
      {isOwner && (
        <IconButton icon={Settings} label="Sipariş Ayarları" className="size-10" onClick={() => setOpen(true)} />
      )}
      {isOpen && <OrderSettingsDialog printsKitchenTicket={printsKitchenTicket} onClose={() => setOpen(false)} />}
    </>
  )
}
