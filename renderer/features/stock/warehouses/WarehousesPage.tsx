/*
 * Runs the warehouse management page: a searchable, paged list plus the dialogs opened from it.
 * The page holds a single state value saying which dialog is open and for which warehouse; the
 * list's action buttons set it through a callback and each dialog clears it on close. Making a
 * warehouse the default is the exception, since it is written straight from the list without a
 * dialog. The writes name the same 'settings' and 'stock' groups that the list declares it shows.
 */
import { ArrowLeftRight, Boxes, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { type Warehouse, warehouseQuery, warehousesApi } from '@/services/api/warehouses'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { ListSearch } from '@/ui/ListSearch'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { IfCanOpen } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { WarehouseFormModal } from './WarehouseFormModal'
import { WarehouseMovementsModal } from './WarehouseMovementsModal'
import { WarehouseStocksModal } from './WarehouseStocksModal'

/**
 * Tagged by what: 'create' carries no warehouse, while the other four must have one. Checking what
 * therefore lets the page read open.warehouse without a null test. A new dialog needs a tag here
 * and a matching branch in the page.
 */
type Open = { what: 'create' } | { what: 'edit' | 'stocks' | 'movements' | 'delete'; warehouse: Warehouse }

export default function WarehousesPage() {
  // Null means no dialog. With one value for all of them, two dialogs can't be open together.
  // Because open is a const, its narrowed type also holds inside the send callback of the delete
  // dialog. Editing uses just the id from here: the record is queried again, and the form receives
  // that result instead of the list row.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <PageHeader title="Depo Yönetimi">
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Depo
        </Button>
      </PageHeader>
      <WarehouseList onOpen={setOpen} />
      {open?.what === 'create' && <WarehouseFormModal onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={warehouseQuery(open.warehouse.id)}
          title="Depo Düzenle"
          errorText="Depo yüklenemedi"
          onClose={close}
        >
          {warehouse => <WarehouseFormModal warehouse={warehouse} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'stocks' && <WarehouseStocksModal warehouse={open.warehouse} onClose={close} />}
      {open?.what === 'movements' && <WarehouseMovementsModal warehouse={open.warehouse} onClose={close} />}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Depoyu Sil"
          message={`"${open.warehouse.name}" deposunu silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => warehousesApi.delete(open.warehouse.id)}
          changes={['settings', 'stock']}
          done="Depo başarıyla silindi"
          failed="Depo silinirken bir hata oluştu"
          onClose={close}
        />
      )}
    </>
  )
}

function WarehouseList({ onOpen }: { onOpen: (open: Open) => void }) {
  const list = usePagedList<Warehouse, { withPassive: boolean }>({
    queryKey: ['warehouses'],
    shows: ['settings', 'stock'],
    // Without passive records the request asks for isActive true. With them it sends undefined
    // rather than false, as false would ask for the passive ones alone.
    load: ({ pageNumber, pageSize, search, withPassive }) =>
      warehousesApi.getAll({
        page: pageNumber,
        pageSize,
        searchTerm: search,
        isActive: withPassive ? undefined : true,
      }),
    initialFilters: { withPassive: false },
    searchDelayMs: 0,
  })
  // Takes the warehouse id from the row button as its input. The hook sits in the list, not in the
  // column, because cells are plain functions built on each render and one write state serves all
  // rows.
  const makeDefault = useWrite({
    send: warehousesApi.setDefault,
    changes: ['settings', 'stock'],
    done: 'Varsayılan depo değiştirildi',
    failed: 'Varsayılan depo değiştirilirken bir hata oluştu',
  })
  return (
    <>
      <ListSearch list={list} label="Depo ara" placeholder="Ara (isim, kod)" />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Depolar yüklenemedi"
        empty={list.search ? 'Aramanıza uyan depo yok' : 'Henüz depo tanımlanmamış.'}
      >
        {({ items }) => (
          <DataTable
            label="Depolar"
            rows={items}
            columns={[...COLUMNS, defaultColumn(makeDefault.run), STATUS_COLUMN, actionColumn(onOpen)]}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * These columns need nothing from the component, so they stay constant. The default and action
 * columns need callbacks and are made by functions during render, then placed around the status
 * column.
 */
const COLUMNS: Column<Warehouse>[] = [
  {
    header: 'Depo',
    cell: ({ name, description }) => (
      <>
        <span className="font-medium">{name}</span>
        {description && <span className="block text-faint text-sm">{description}</span>}
      </>
    ),
  },
  { header: 'Kod', from: 'sm', cell: ({ code }) => code },
  { header: 'Adres', from: 'lg', cell: ({ address }) => address || '-' },
]

const STATUS_COLUMN: Column<Warehouse> = {
  header: 'Durum',
  cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
}

/**
 * Builds the column around the write callback, which gets the id alone.
 */
const defaultColumn = (onMakeDefault: (id: string) => void): Column<Warehouse> => ({
  header: 'Varsayılan',
  // The current default shows a badge in place of the button, so it can't be chosen again. For the
  // others the button is disabled while the warehouse is passive, which means it has to be
  // activated through the edit form first.
  cell: ({ id, isDefault, isActive }) =>
    isDefault ? (
      <ToneBadge tone="blue">Varsayılan</ToneBadge>
    ) : (
      <Button look="secondary" size="sm" disabled={!isActive} onClick={() => onMakeDefault(id)}>
        Varsayılan Yap
      </Button>
    ),
})

/**
 * Each button reports a tag and its row to the page, which decides what to render; nothing is
 * opened or deleted here.
 */
const actionColumn = (onOpen: (open: Open) => void): Column<Warehouse> => ({
  header: 'İşlemler',
  isActions: true,
  // The movements button depends on access to the stock movements page, as it shows the same kind
  // of data. The delete button is left out for the default warehouse, so another one must be made
  // default before this one can be deleted from the list.
  cell: warehouse => (
    <span className="flex">
      <IconButton icon={Boxes} label="Stoklar" onClick={() => onOpen({ what: 'stocks', warehouse })} />
      <IfCanOpen page="/stock-movements">
        <IconButton icon={ArrowLeftRight} label="Hareketler" onClick={() => onOpen({ what: 'movements', warehouse })} />
      </IfCanOpen>
      <IconButton icon={Pencil} label="Düzenle" onClick={() => onOpen({ what: 'edit', warehouse })} />
      {!warehouse.isDefault && (
        <IconButton icon={Trash2} label="Sil" onClick={() => onOpen({ what: 'delete', warehouse })} />
      )}
    </span>
  ),
})
