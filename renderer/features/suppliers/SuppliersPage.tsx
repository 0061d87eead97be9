/*
 * Lists the suppliers page by page with a search, and opens the dialogs for creating and deleting
 * one. The paged list is the shared source: its query feeds the table and its pager the
 * pagination. Two pieces of local state decide which dialog is open. The delete column only stores
 * the clicked row there; the write itself is sent from the confirmation, and closing that clears
 * the row again.
 */
import { Trash2, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { SupplierFormModal } from '@/features/supplierChoice/SupplierFormModal'
import { type Supplier, suppliersApi } from '@/services/api/suppliers'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { Link } from '@/ui/Link'
import { ListSearch } from '@/ui/ListSearch'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { rowFacts } from '@/ui/seenFacts'
import { usePagedList } from '@/ui/usePagedList'
import { SupplierBalance } from './SupplierBalance'

export default function SuppliersPage() {
  const [isCreating, setCreating] = useState(false)
  // Holds the whole row and not just the id: the question quotes the name, and name and balance
  // are passed on as the facts the user saw when deciding.
  const [toDelete, setToDelete] = useState<Supplier | null>(null)
  // Tagged with 'money' as well, because the balance column depends on payments, and the payment
  // dialog's write names only 'money' among its changes.
  const list = usePagedList<Supplier, { withPassive: boolean }>({
    keptAs: 'suppliers',
    queryKey: ['suppliers'],
    shows: ['suppliers', 'money'],
    // With `withPassive` off, `isActive: true` is sent. With it on, undefined leaves the condition
    // out; false would instead read as a request for passive suppliers alone.
    load: ({ pageNumber: page, pageSize, search: searchTerm, withPassive }) =>
      suppliersApi.getAll({ page, pageSize, searchTerm, isActive: withPassive ? undefined : true }),
    initialFilters: { withPassive: false },
    searchDelayMs: 0,
  })
  return (
    <>
      <PageHeader title="Tedarikçi Yönetimi">
        <Button icon={UserPlus} onClick={() => setCreating(true)}>
          Yeni Tedarikçi
        </Button>
      </PageHeader>
      <ListSearch list={list} label="Tedarikçi ara" placeholder="Ara (isim, telefon, vergi no)" />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Tedarikçiler yüklenemedi"
        empty="Tedarikçi bulunamadı"
      >
        {({ items }) => <DataTable label="Tedarikçiler" rows={items} columns={[...COLUMNS, deletion(setToDelete)]} />}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && <SupplierFormModal onClose={() => setCreating(false)} />}
      {toDelete && (
        <ConfirmWrite
          title="Tedarikçiyi Sil"
          message={`"${toDelete.name}" tedarikçisini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => suppliersApi.delete(toDelete.id)}
          seen={rowFacts(list.queryKey, toDelete, ({ name, balance }) => [name, balance])}
          changes={['suppliers']}
          done="Tedarikçi başarıyla silindi"
          failed="Tedarikçi silinirken bir hata oluştu"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

/**
 * Can stand below the component, since it is read only when the page renders, after the module has
 * been evaluated. These cells need no page state, unlike the delete column, which is added during
 * render.
 */
const COLUMNS: Column<Supplier>[] = [
  {
    header: 'Tedarikçi',
    cell: ({ id, name, contactPerson }) => (
      <>
        <Link to={`/suppliers/${id}`} className="font-medium text-accent-ink wrap-anywhere hover:underline">
          {name}
        </Link>
        {contactPerson && <span className="block text-faint text-sm">{contactPerson}</span>}
      </>
    ),
  },
  { header: 'İletişim', from: 'md', cell: ({ phone, email }) => twoLines(phone, email) },
  {
    header: 'Vergi Bilgisi',
    from: 'lg',
    // The check keeps the prefix away from a missing number: '1234567890' gives 'VKN: 1234567890',
    // while null or '' passes through and `twoLines` drops that line.
    cell: ({ taxNumber, taxOffice }) => twoLines(taxNumber && `VKN: ${taxNumber}`, taxOffice),
  },
  { header: 'Bakiye', className: 'money', cell: ({ balance }) => <SupplierBalance balance={balance} /> },
  { header: 'Durum', from: 'xs', cell: ({ isActive }) => <ActiveBadge isActive={isActive} /> },
]

/**
 * A function and not a constant, because the button needs the page's setter.
 */
const deletion = (onDelete: (supplier: Supplier) => void): Column<Supplier> => ({
  header: 'İşlemler',
  isActions: true,
  cell: supplier => <IconButton icon={Trash2} label="Sil" onClick={() => onDelete(supplier)} />,
})

/** Null without any text: a table cell that renders nothing is folded away. */
function twoLines(first?: string | null, second?: string | null) {
  // Decided before the JSX, because a fragment with two falsy children is still a React element
  // and not null.
  if (!first && !second) return null
  return (
    <>
      {first && <span className="block">{first}</span>}
      {second && <span className="block text-faint">{second}</span>}
    </>
  )
}
