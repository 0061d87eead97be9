import { Settings } from 'lucide-react'
import { useState } from 'react'
import { useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { OrderModeSwitch } from '../OrderModeSwitch'
import { usePrintsKitchenTicket } from '../orderSettings'
import { OrderSettingsDialog } from './OrderSettingsDialog'

/** How the business takes orders at its tables. */
export function OrderModeTools() {
  const isOwner = useIsOwner()
  const printsKitchenTicket = usePrintsKitchenTicket()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <OrderModeSwitch />
      {isOwner && (
        <IconButton icon={Settings} label="Sipariş Ayarları" className="size-11" onClick={() => setOpen(true)} />
      )}
      {isOpen && <OrderSettingsDialog printsKitchenTicket={printsKitchenTicket} onClose={() => setOpen(false)} />}
    </>
  )
}
