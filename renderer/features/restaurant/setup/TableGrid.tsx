/*
 * Lists the tables of one zone or of all zones, and opens the dialogs that add, edit, free or
 * delete them or show their QR code. The cards and the two buttons in the header only set the
 * `open` state; the branches at the end of the panel turn it into a dialog, and closing sets it
 * back to null. The grid keeps no copy of the list, so what it shows follows the tables passed in.
 */
import { Armchair, Plus, Rows3 } from 'lucide-react'
import { useState } from 'react'
import { type RestoTable, type RestoZone, restoTablesApi, restoTablesQuery } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { EmptyState } from '@/ui/EmptyState'
import { Panel } from '@/ui/Panel'
import { factsIn } from '@/ui/seenFacts'
import { recordIn } from '@/ui/useFreshRecord'
import { isInUse } from '../floor'
import { BulkTableCreateModal } from './BulkTableCreateModal'
import { tableZoneLabel, zoneNameOf } from './floorPlan'
import { QrLinkModal } from './QrLinkModal'
import { buildTableQrUrl, TABLE_QR_HINT } from './qrSheet'
import { type TableAction, TableCard } from './TableCard'
import { TableFormModal } from './TableFormModal'

/**
 * Actions on a card carry their table, while the two ways of adding have none. Checking `what`
 * first is what lets TypeScript allow open.table.
 */
type Open = { what: 'create' | 'bulk' } | { what: TableAction; table: RestoTable }

interface TableGridProps {
  tables: readonly RestoTable[]
  /**
   * Pass the full list even when one zone is shown: the cards look up zone names in it, and the
   * form uses it to move a table elsewhere.
   */
  zones: readonly RestoZone[]
  /** Undefined for the tables of all zones. */
  zone?: RestoZone
  /** Empty while guests can't reach the business's menu. */
  publicSlug: string
  /**
   * Must not be empty while publicSlug is. A card takes an empty text to mean that the link
   * exists, and would open the QR dialog with an address built from no slug.
   */
  missingLinkText: string
  /** False while an administrator sets up the business: its tables can't be served from there. */
  isServed: boolean
}

export function TableGrid({ tables, zones, zone, publicSlug, missingLinkText, isServed }: TableGridProps) {
  // One state for all dialogs, so two can't be open at once. The table in it is the one from the
  // moment of the click and doesn't change when the list is refreshed. Editing therefore uses only
  // its id and reads the record through the query.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  // Tables are matched by zone id, so one whose zone is missing from the list still shows up when
  // no zone is selected.
  const shown = zone ? tables.filter(({ zoneId }) => zoneId === zone.id) : tables
  // The bulk dialog offers only zones in use and would have nothing to choose from without one.
  // The button for a single table stays enabled, and its form tells the user to add a zone first.
  const canAddMany = zones.some(isInUse)
  // Freeing a table sends the version it had when the user clicked, so the request says which
  // state the decision was based on. That dialog closes after a failure too, and a new attempt
  // starts from the card with the table as listed by then. Deleting looks up the table's current
  // status by id as the fact the user has seen; for a table no longer in the list it is undefined.
  return (
    <Panel
      title={zone ? `Masalar - ${zone.name}` : 'Masalar'}
      actions={
        <>
          <Button
            size="sm"
            look="secondary"
            icon={Rows3}
            disabled={!canAddMany}
            title={
              canAddMany
                ? 'Önek ve adet girerek bir bölgeye birden çok masa ekleyin (ör. Masa-01 … Masa-25)'
                : 'Önce bir bölge ekleyin'
            }
            onClick={() => setOpen({ what: 'bulk' })}
          >
            Çoklu Masa Ekle
          </Button>
          <Button size="sm" icon={Plus} onClick={() => setOpen({ what: 'create' })}>
            Yeni Masa
          </Button>
        </>
      }
    >
      {shown.length > 0 ? (
        <ul className="grid grid-cols-[repeat(auto-fill,minmax(12.5rem,1fr))] gap-3">
          {shown.map(table => (
            <TableCard
              key={table.id}
              table={table}
              zoneName={zoneNameOf(table, zones)}
              missingLinkText={publicSlug ? undefined : missingLinkText}
              isServed={isServed}
              onOpen={what => setOpen({ what, table })}
            />
          ))}
        </ul>
      ) : (
        <EmptyState icon={Armchair} title="Masa bulunamadı" description="Yeni bir masa ekleyerek başlayın" />
      )}
      {open?.what === 'bulk' && <BulkTableCreateModal zones={zones} zoneId={zone?.id} onClose={close} />}
      {open?.what === 'create' && <TableFormModal zones={zones} onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={recordIn(restoTablesQuery(), open.table.id)}
          title="Masa Düzenle"
          errorText="Masa yüklenemedi"
          onClose={close}
        >
          {table => <TableFormModal table={table} zones={zones} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'qr' && (
        <QrLinkModal
          title="Masa QR Kodu"
          name={open.table.name}
          place={tableZoneLabel(open.table, zones)}
          hint={TABLE_QR_HINT}
          url={buildTableQrUrl(publicSlug, open.table.id)}
          filePrefix="masa-qr"
          onClose={close}
        />
      )}
      {open?.what === 'free' && (
        <ConfirmWrite
          title="Masayı Boşalt"
          type="warning"
          message={`"${open.table.name}" masasını boşaltmak istediğinize emin misiniz? Masa durumu "Boş" olarak güncellenecek.`}
          confirmText="Boşalt"
          send={() => restoTablesApi.updateStatus(open.table.id, RESTO_TABLE_STATUS.empty, open.table.version)}
          changes={['settings', 'floor']}
          done={`${open.table.name} masası boşaltıldı`}
          failed="Masa boşaltılamadı"
          closesOnFailure
          onClose={close}
        />
      )}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Masayı Sil"
          message={`"${open.table.name}" masasını silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          send={() => restoTablesApi.delete(open.table.id)}
          seen={factsIn(restoTablesQuery(), all => all.find(({ id }) => id === open.table.id)?.status)}
          changes={['settings', 'floor']}
          done="Masa başarıyla silindi"
          failed="Masa silinirken hata oluştu"
          onClose={close}
        />
      )}
    </Panel>
  )
}
