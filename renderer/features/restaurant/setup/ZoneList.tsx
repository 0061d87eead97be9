/*
 * Lists the zones of a restaurant floor beside the number of tables in each, and lets a user pick
 * one or manage them. Selection belongs to the parent: `selectedId` comes in, and a click on a row
 * only calls `onSelect`. The dialogs for creating, editing and deleting are driven by the local
 * `open` state, which the buttons set and `close` resets. After a successful delete the parent is
 * told to show the tables of all zones again.
 */
import { Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import {
  type RestoTable,
  type RestoZone,
  restoTablesQuery,
  restoZonesApi,
  restoZonesQuery,
} from '@/services/api/restoTables'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EditedRecord } from '@/ui/EditedRecord'
import { Panel } from '@/ui/Panel'
import { factsIn } from '@/ui/seenFacts'
import { recordIn } from '@/ui/useFreshRecord'
import type { RestoBrand } from '@/utils/brands'
import { isInUse } from '../floor'
import { zoneBrandLabel } from './floorPlan'
import { ZoneFormModal } from './ZoneFormModal'

/**
 * Edit and delete carry the zone that they were opened for; creating has none to carry.
 */
type Open = { what: 'create' } | { what: 'edit' | 'delete'; zone: RestoZone }

/**
 * A table whose `zoneId` matches no zone is counted under "Tümü" alone, so the counts of the zones
 * can add up to less than the total.
 */
const tablesIn = (tables: readonly RestoTable[], { id }: RestoZone) => tables.filter(({ zoneId }) => zoneId === id)

interface ZoneListProps {
  zones: readonly RestoZone[]
  /**
   * Has to hold the tables of all zones, not just of the selected one: the total and the count in
   * each row are taken from it.
   */
  tables: readonly RestoTable[]
  /** Undefined where the business has a single brand. */
  brands?: readonly RestoBrand[]
  /**
   * Without an id the "Tümü" row is marked; an id that no zone has marks no row.
   */
  selectedId?: string
  /** Called without an id for the tables of all zones. */
  onSelect: (zoneId?: string) => void
}

export function ZoneList({ zones, tables, brands, selectedId, onSelect }: ZoneListProps) {
  // A single state for three dialogs, so two can't be open together. The zone in it is as it was
  // at the click: editing uses just its id to find the record through `restoZonesQuery`, while
  // deleting also shows its name and counts its tables through `restoTablesQuery` instead of the
  // `tables` prop.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <Panel
      title="Bölgeler"
      actions={
        <Button size="sm" icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Bölge
        </Button>
      }
    >
      <ul className="space-y-1">
        <ZoneRow isSelected={!selectedId} onSelect={() => onSelect()}>
          <span className="font-medium">Tümü</span>
          <span className="block text-muted text-sm">{tables.length} masa</span>
        </ZoneRow>
        {zones.map(zone => (
          <ZoneRow
            key={zone.id}
            isSelected={zone.id === selectedId}
            onSelect={() => onSelect(zone.id)}
            actions={
              <EditAndDelete
                onEdit={() => setOpen({ what: 'edit', zone })}
                onDelete={() => setOpen({ what: 'delete', zone })}
              />
            }
          >
            <span className="font-medium wrap-anywhere">{zone.name}</span>{' '}
            <ActiveBadge isActive={isInUse(zone)} offTone="gray" />
            <span className="block text-muted text-sm">{tablesIn(tables, zone).length} masa</span>
            {brands && <span className="block text-purple-ink text-sm">{zoneBrandLabel(zone, brands)}</span>}
          </ZoneRow>
        ))}
      </ul>
      {zones.length === 0 && <p className="py-6 text-center text-faint">Henüz bölge eklenmemiş</p>}
      {open?.what === 'create' && <ZoneFormModal brands={brands} onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={recordIn(restoZonesQuery(), open.zone.id)}
          title="Bölge Düzenle"
          errorText="Bölge yüklenemedi"
          onClose={close}
        >
          {zone => <ZoneFormModal zone={zone} brands={brands} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Bölgeyi Sil"
          message={`"${open.zone.name}" bölgesini silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          send={() => restoZonesApi.delete(open.zone.id).then(() => onSelect())}
          seen={factsIn(restoTablesQuery(), all => tablesIn(all, open.zone).length)}
          changes={['settings', 'floor']}
          done="Bölge başarıyla silindi"
          failed="Bölge silinirken hata oluştu"
          onClose={close}
        />
      )}
    </Panel>
  )
}

interface ZoneRowProps {
  isSelected: boolean
  onSelect: () => void
  actions?: ReactNode
  children: ReactNode
}

/**
 * The actions stand next to the select button, not inside it: HTML allows no button within a
 * button, and a click on "edit" would bubble up and select the zone too.
 */
const ZoneRow = ({ isSelected, onSelect, actions, children }: ZoneRowProps) => (
  <li className={`flex items-center rounded-md pr-1 ${isSelected ? 'bg-accent-soft' : 'hover:bg-sunken'}`}>
    <button type="button" aria-pressed={isSelected} className="min-w-0 flex-1 px-3 py-2 text-left" onClick={onSelect}>
      {children}
    </button>
    {actions}
  </li>
)
