/*
 * Draws one table of the grid and reports which action the user picked. It writes nothing and
 * opens no dialog itself: a click goes to onOpen with the action's name, and the grid does the
 * rest.
 */
import { MapPin, QrCode } from 'lucide-react'
import toast from 'react-hot-toast'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { Button, IconButton } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { ToneBadge } from '@/ui/ToneBadge'
import { isInUse } from '../floor'
import { tableStatusLabel, tableStatusTone } from '../tableStatus'

/**
 * The grid stores these names as the `what` of its open dialog, so a new action needs a branch
 * there as well.
 */
export type TableAction = 'free' | 'qr' | 'edit' | 'delete'

interface TableCardProps {
  table: RestoTable
  zoneName: string
  /** Why the table has no code yet. */
  missingLinkText?: string
  /**
   * Controls both the status badge and the button that frees the table. That button also needs a
   * status other than empty.
   */
  isServed: boolean
  onOpen: (action: TableAction) => void
}

/**
 * Without a link the QR button only looks disabled. It stays clickable so that a click can explain
 * the reason in a toast. Capacity goes through Boolean because React would print a bare 0.
 */
export function TableCard({ table, zoneName, missingLinkText, isServed, onOpen }: TableCardProps) {
  const { name, capacity, status } = table
  return (
    <li
      className={`flex flex-col gap-1 rounded-lg border border-line p-3 ${isInUse(table) ? 'bg-surface' : 'bg-sunken text-muted'}`}
    >
      <div className="flex flex-wrap items-center justify-between gap-x-2">
        <h3 className="font-semibold text-lg wrap-anywhere">{name}</h3>
        {isServed && <ToneBadge tone={tableStatusTone(status)}>{tableStatusLabel(status) ?? 'Bilinmiyor'}</ToneBadge>}
      </div>
      <p className="flex items-center gap-1 text-muted text-sm">
        <MapPin size={14} aria-hidden className="shrink-0" />
        {zoneName || '-'}
      </p>
      {Boolean(capacity) && <p className="text-faint text-sm">Kapasite: {capacity} kişi</p>}
      <div className="mt-auto flex items-center justify-end pt-2">
        {isServed && status !== RESTO_TABLE_STATUS.empty && (
          <Button look="secondary" size="sm" title="Masayı Boşalt" className="mr-auto" onClick={() => onOpen('free')}>
            Boşalt
          </Button>
        )}
        <IconButton
          icon={QrCode}
          label="Masa QR Kodu"
          {...(missingLinkText && { title: missingLinkText, className: 'opacity-50' })}
          onClick={() => (missingLinkText ? toast.error(missingLinkText) : onOpen('qr'))}
        />
        <EditAndDelete onEdit={() => onOpen('edit')} onDelete={() => onOpen('delete')} />
      </div>
    </li>
  )
}
