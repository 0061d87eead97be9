/*
 * Shows the order mode switch to everyone and, to the owner alone, a button that opens the order
 * settings. EditedRecord supplies the settings while the dialog is open, and OrderSettingsDialog
 * takes its start value from them. A ticket setting that is missing counts as on, because only an
 * explicit false switches it off.
 */
import { Settings } from 'lucide-react'
import { useState } from 'react'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { OrderModeSwitch } from '../OrderModeSwitch'
import { OrderSettingsDialog } from './OrderSettingsDialog'

/** The settings for orders at the tables. */
export function OrderModeTools() {
  const isOwner = useIsOwner()
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  return (
    <>
      <OrderModeSwitch />
      {isOwner && (
        <IconButton icon={Settings} label="Sipariş Ayarları" className="size-11" onClick={() => setOpen(true)} />
      )}
      {isOpen && (
        <EditedRecord
          query={restoOrderSettingsQuery()}
          title="Masa Sipariş Ayarları"
          errorText="Ayarlar alınamadı"
          onClose={close}
        >
          {({ printKitchenOrderOnSend }) => (
            <OrderSettingsDialog printsKitchenTicket={printKitchenOrderOnSend !== false} onClose={close} />
          )}
        </EditedRecord>
      )}
    </>
  )
}
