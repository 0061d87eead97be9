/*
 * Renders the equipment screen of the maintenance section: a table with search, filters and pages,
 * plus dialogs to create, edit and view a record. One nullable state value in the page decides
 * which dialog is mounted, so two of them can't be open at once. The list knows nothing of the
 * dialogs: it hands a row to a callback, and the page turns the row's id into that state.
 * Ownership is checked in the page and reaches the table as a missing edit callback.
 */
import { Eye, Pencil, Plus } from 'lucide-react'
import { useState } from 'react'
import { type Equipment, maintenanceApi } from '@/services/api/maintenance'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatIsoDateDotted } from '@/utils/days'
import { joined } from '@/utils/text'
import { CustomerFilter } from './CustomerFilter'
import { EquipmentDetailDialog } from './equipment/EquipmentDetail'
import { EditedEquipment, EquipmentForm } from './equipment/EquipmentForm'

/**
 * Only an id is kept, not the row, because the dialogs for editing and viewing are given nothing
 * else of the record. The union ties the id to those two cases, so an edit without an id doesn't
 * compile.
 */
type Open = { what: 'create' } | { what: 'edit' | 'detail'; id: string }

export default function MaintenanceEquipmentPage() {
  const isOwner = useIsOwner()
  const [open, setOpen] = useState<Open | null>(null)
  // Shared by all three dialogs. Going back to null unmounts whichever is shown, so its local
  // state is gone when it is opened again.
  const close = () => setOpen(null)
  return (
    <>
      <PageHeader title="Ekipmanlar" subtitle="Müşteri ekipman kartları ve periyodik bakım planları">
        {isOwner && (
          <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
            Yeni Ekipman
          </Button>
        )}
      </PageHeader>
      <EquipmentList
        onOpen={({ id }) => setOpen({ what: 'detail', id })}
        onEdit={isOwner && (({ id }) => setOpen({ what: 'edit', id }))}
      />
      {open?.what === 'create' && <EquipmentForm onClose={close} />}
      {open?.what === 'edit' && <EditedEquipment id={open.id} onClose={close} />}
      {open?.what === 'detail' && (
        <EquipmentDetailDialog id={open.id} onEdit={() => setOpen({ what: 'edit', id: open.id })} onClose={close} />
      )}
    </>
  )
}

interface EquipmentListProps {
  onOpen: (equipment: Equipment) => void
  /**
   * False is what `isOwner && ...` in the page yields for users who aren't owners; the row then
   * gets no edit button.
   */
  onEdit: ((equipment: Equipment) => void) | false
}

function EquipmentList({ onOpen, onEdit }: EquipmentListProps) {
  const list = usePagedList<Equipment, { customerId: string; includeInactive: boolean }>({
    queryKey: ['maintenance-equipment'],
    shows: ['equipment'],
    // The hook calls the page `pageNumber` while the API expects `page`, hence the renaming. An
    // empty `customerId` means that no customer is chosen and goes out as undefined, so {
    // pageNumber: 2, customerId: '' } turns into { page: 2, customerId: undefined }. The other
    // values, such as `includeInactive`, pass through unchanged.
    load: ({ pageNumber: page, customerId, ...asked }) =>
      maintenanceApi.getEquipmentList({ ...asked, page, customerId: customerId || undefined }),
    initialFilters: { customerId: '', includeInactive: false },
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <FormField label="Ara" className="min-w-60 max-w-md flex-1">
          <TextInput
            type="search"
            placeholder="Ekipman, müşteri, marka, seri no..."
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        <CustomerFilter value={list.filters.customerId} onChange={customerId => list.setFilters({ customerId })} />
        <Checkbox
          className="mb-2"
          checked={list.filters.includeInactive}
          onChange={event => list.setFilters({ includeInactive: event.target.checked })}
        >
          Pasifleri göster
        </Checkbox>
      </div>
      <QueryView query={list.query} errorText="Ekipmanlar yüklenemedi" empty="Ekipman bulunamadı">
        {({ items }) => (
          <DataTable
            label="Ekipmanlar"
            rows={items}
            columns={[...COLUMNS, actions(onOpen, onEdit)]}
            rowClass={({ isActive }) => (isActive ? '' : 'bg-sunken text-muted')}
            onRowClick={onOpen}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * Stands below the component that reads it, which works because the component body runs only at
 * render, when the module has been evaluated. These columns are built once; the actions column
 * depends on callbacks and is therefore added at each render.
 */
const COLUMNS: Column<Equipment>[] = [
  {
    header: 'Ekipman',
    // The dash appears when `joined` returns an empty text, so that the second line of the cell is
    // not left blank.
    cell: ({ name, brand, model, serialNo }) => (
      <>
        {name}
        <span className="block text-faint text-sm">{joined(' • ', brand, model, serialNo) || '-'}</span>
      </>
    ),
  },
  { header: 'Tür', from: 'xl', cell: ({ equipmentTypeName }) => equipmentTypeName },
  {
    header: 'Müşteri',
    from: 'sm',
    cell: ({ customerName, customerPhone }) => (
      <>
        {customerName}
        {customerPhone && <span className="block text-faint text-sm">{customerPhone}</span>}
      </>
    ),
    // The same two values as in the cell, but as one plain text with a separator. A change to what
    // the cell shows probably belongs here too.
    note: ({ customerName, customerPhone }) => joined(' • ', customerName, customerPhone),
  },
  { header: 'Konum', from: 'lg', cell: ({ location }) => location || '-' },
  {
    header: 'Sonraki Bakım',
    className: 'whitespace-nowrap',
    // Both conditions must hold for a date to appear. A due date without an active plan still
    // reads "Plan yok", and so does an active plan that has no due date.
    cell: ({ hasActivePlan, nextDueDate }) =>
      hasActivePlan && nextDueDate ? formatIsoDateDotted(nextDueDate) : <span className="text-faint">Plan yok</span>,
  },
  {
    header: 'Durum',
    cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
  },
]

/**
 * A function rather than a constant, since the buttons need the callbacks of the current render.
 * The detail button calls the same `onOpen` as a click on the row.
 */
const actions = (onOpen: EquipmentListProps['onOpen'], onEdit: EquipmentListProps['onEdit']): Column<Equipment> => ({
  header: 'İşlem',
  isActions: true,
  cell: equipment => (
    <span className="flex">
      {onEdit && <IconButton icon={Pencil} label="Düzenle" onClick={() => onEdit(equipment)} />}
      <IconButton icon={Eye} label="Detay" onClick={() => onOpen(equipment)} />
    </span>
  ),
})
