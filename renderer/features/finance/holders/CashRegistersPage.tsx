/*
 * Lists the cash registers page by page and opens the dialogs that create, edit, delete or show
 * the movements of one. The page component holds a single `open` state; the list's buttons set it
 * through `onOpen`, and each dialog clears it through `close`. Writes name 'money' in `changes`
 * and the list names it in `shows`, which ties the list to those writes. Write permission is read
 * once in the page and handed down to the row buttons.
 */
import { ArrowLeftRight, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { type CashRegister, cashRegisterQuery, cashRegistersApi } from '@/services/api/moneyHolders'
import { useAuthStore } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { HIDDEN_FROM } from '@/ui/containerWidth'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { ListSearch } from '@/ui/ListSearch'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { Balance } from '../Amount'
import { CashRegisterFormModal } from './CashRegisterFormModal'
import { MakeDefaultButton } from './MakeDefaultButton'
import { RegisterMovementsDialog } from './MovementsDialog'

/**
 * Every dialog but the create one needs a register, and the union makes the compiler insist on it:
 * checking `what` is enough to read `open.register`.
 */
type Open = { what: 'create' } | { what: 'edit' | 'movements' | 'delete'; register: CashRegister }

/**
 * An edit goes through `EditedRecord` with a query for the id, so the form is filled from that
 * query's record and not from the table row. The movements and delete dialogs start from the row
 * itself.
 */
export default function CashRegistersPage() {
  // Null means that no dialog is open. As one value holds the choice, two dialogs can't be open at
  // once.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  const mayWrite = useAuthStore(session => session.canWriteModule('cash_registers'))
  return (
    <>
      <PageHeader title="Kasa Yönetimi">
        {mayWrite && (
          <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
            Yeni Kasa
          </Button>
        )}
      </PageHeader>
      <RegisterList mayWrite={mayWrite} onOpen={setOpen} />
      {open?.what === 'create' && <CashRegisterFormModal onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={cashRegisterQuery(open.register.id)}
          title="Kasa Düzenle"
          errorText="Kasa yüklenemedi"
          onClose={close}
        >
          {register => <CashRegisterFormModal register={register} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'movements' && <RegisterMovementsDialog register={open.register} onClose={close} />}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Kasayı Sil"
          message={`"${open.register.name}" kasasını silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => cashRegistersApi.delete(open.register.id)}
          changes={['money']}
          done="Kasa başarıyla silindi"
          failed="Kasa silinirken bir hata oluştu"
          onClose={close}
        />
      )}
    </>
  )
}

/**
 * What the row buttons need from the page. `RegisterList` takes it as its props and passes it on
 * whole to `actionColumn`.
 */
interface RegisterActions {
  mayWrite: boolean
  onOpen: (open: Open) => void
}

/**
 * The empty text depends on the search: with a search term it says that nothing matches, without
 * one that no register has been defined yet.
 */
function RegisterList(actions: RegisterActions) {
  const list = usePagedList<CashRegister, { withPassive: boolean }>({
    queryKey: ['cashRegisters'],
    shows: ['money'],
    // The hook's names are mapped to those of the request here. With `withPassive` false the
    // request asks for `isActive: true`; with it true, `isActive` is undefined and never false,
    // because the aim is to add passive registers, not to show them alone.
    load: ({ pageNumber: page, pageSize, search: searchTerm, withPassive }) =>
      cashRegistersApi.getPage({ page, pageSize, searchTerm, isActive: withPassive ? undefined : true }),
    initialFilters: { withPassive: false },
    searchDelayMs: 0,
    staleTime: 0,
  })
  return (
    <>
      <ListSearch list={list} label="Kasa ara" placeholder="Ara (isim, kod)" />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kasalar yüklenemedi"
        empty={list.search ? 'Aramanıza uyan kasa yok' : 'Henüz kasa tanımlanmamış.'}
      >
        {({ items }) => <DataTable label="Kasalar" rows={items} columns={[...COLUMNS, actionColumn(actions)]} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * These columns depend on neither permission nor callbacks, so they are built once at module
 * level. The action column is appended at render time.
 */
const COLUMNS: Column<CashRegister>[] = [
  {
    header: 'Kasa',
    // The badge beside the name stands in for the separate default column, which appears from
    // `md`. Both use the same breakpoint; changing one alone would show the mark twice or not at
    // all at some widths.
    cell: ({ name, description, isDefault }) => (
      <>
        <span className="font-medium">{name}</span>{' '}
        {isDefault && (
          <ToneBadge tone="blue" className={HIDDEN_FROM.md}>
            Varsayılan
          </ToneBadge>
        )}
        {description && <span className="block text-faint text-sm">{description}</span>}
      </>
    ),
  },
  { header: 'Kod', from: 'md', cell: ({ code }) => code },
  { header: 'Bakiye', className: 'money', cell: ({ balance }) => <Balance value={balance} /> },
  {
    header: 'Varsayılan',
    from: 'md',
    hasNote: false,
    cell: ({ isDefault }) => (isDefault ? <ToneBadge tone="blue">Varsayılan</ToneBadge> : '-'),
  },
  {
    header: 'Durum',
    from: 'md',
    cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
  },
]

/**
 * A function and not a constant, because the buttons depend on the permission and the callback of
 * the current render.
 */
const actionColumn = ({ mayWrite, onOpen }: RegisterActions): Column<CashRegister> => ({
  header: 'İşlemler',
  isActions: true,
  // The default register can be neither deleted nor made default again, so those two buttons are
  // left out for it. A user without write permission sees just the movements button; a writer sees
  // movements and edit on the default register, and all four on any other. A passive register
  // keeps its star button, but disabled.
  cell(register) {
    const { id, isDefault, isActive } = register
    // Returns a click handler and doesn't open anything by itself: `open('edit')` gives a function
    // that later calls `onOpen` with this row's register.
    const open = (what: 'edit' | 'movements' | 'delete') => () => onOpen({ what, register })
    return (
      <span className="flex">
        {mayWrite && !isDefault && (
          <MakeDefaultButton
            id={id}
            send={cashRegistersApi.setDefault}
            done="Varsayılan kasa değiştirildi"
            failed="Varsayılan kasa değiştirilirken bir hata oluştu"
            disabled={!isActive}
          />
        )}
        <IconButton icon={ArrowLeftRight} label="Hareketler" onClick={open('movements')} />
        {mayWrite && <IconButton icon={Pencil} label="Düzenle" onClick={open('edit')} />}
        {mayWrite && !isDefault && <IconButton icon={Trash2} label="Sil" onClick={open('delete')} />}
      </span>
    )
  },
})
