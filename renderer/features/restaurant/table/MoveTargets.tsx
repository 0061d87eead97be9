/*
 * Shows a dialog with the given tables grouped by zone and hands the pressed one to onChoose. It
 * writes nothing itself: the caller does the move and decides when the dialog goes away. The
 * source table keeps its place in the list, but its button is disabled.
 */
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { DialogClose, Modal } from '@/ui/Modal'
import { ToneBadge } from '@/ui/ToneBadge'
import { zoneGroups, zoneTitle } from '../floor'
import { tableStatusLabel, tableStatusTone } from '../tableStatus'

interface MoveTargetsProps {
  source: RestoTable
  tables: readonly RestoTable[]
  zones: readonly RestoZone[]
  /**
   * Asked for each table other than the source, to warn that choosing it joins two bills.
   */
  hasOpenChecks: (tableId: string) => boolean
  onChoose: (target: RestoTable) => void
  onClose: () => void
}

/** The tables to which a table's checks can be moved. */
export function MoveTargets({ source, tables, zones, hasOpenChecks, onChoose, onClose }: MoveTargetsProps) {
  // The first match wins. The source reads 'Kaynak masa' even if it has open checks, and open
  // checks hide the capacity. A free table with capacity 4 reads '4 kişi', and one whose capacity
  // is 0 or missing gets no note.
  const noteOf = ({ id, capacity }: RestoTable) => {
    if (id === source.id) return 'Kaynak masa'
    if (hasOpenChecks(id)) return 'açık hesap var'
    return capacity ? `${capacity} kişi` : ''
  }
  // Inside the zone loop, `tables` is the zone's own list and hides the prop of that name, so the
  // heading counts one zone's tables. The empty text above it looks at the whole list.
  return (
    <Modal size="3xl" title="Masa Taşı / Birleştir" onClose={onClose}>
      <p className="mb-4 text-muted">
        "{source.name}" masasındaki tüm açık adisyonların taşınacağı masayı seçin. Hedefte açık hesap varsa hesaplar
        birleştirilir.
      </p>
      {tables.length === 0 && <p className="py-6 text-center text-faint">Taşınabilecek masa bulunamadı</p>}
      {zoneGroups(tables, zones).map(({ zoneId, zone, tables }) => (
        <section key={zoneId} className="mb-4">
          <h3 className="mb-2 font-medium">
            {zoneTitle(zone)} <span className="text-muted">({tables.length} masa)</span>
          </h3>
          <div className="grid grid-cols-[repeat(auto-fill,minmax(9rem,1fr))] gap-2">
            {tables.map(table => (
              <button
                key={table.id}
                type="button"
                disabled={table.id === source.id}
                className="flex min-h-20 flex-col items-start gap-1 rounded-md border border-line-strong p-2 text-left hover:border-accent disabled:cursor-not-allowed disabled:opacity-50"
                onClick={() => onChoose(table)}
              >
                <ToneBadge tone={tableStatusTone(table.status)}>{tableStatusLabel(table.status) ?? '?'}</ToneBadge>
                <span className="font-medium wrap-anywhere">{table.name}</span>
                <span className="text-muted text-sm">{noteOf(table)}</span>
              </button>
            ))}
          </div>
        </section>
      ))}
      <DialogClose onClose={onClose} label="Vazgeç" />
    </Modal>
  )
}
