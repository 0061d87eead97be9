/*
 * Lists customers page by page, with search, a balance filter, and dialogs to create and delete.
 * The page component holds only the state of the create dialog; the list keeps its own filters and
 * the customer awaiting deletion. Both writes report a change of 'customers', which is also the
 * query key of the list. Search text and filter live in the paged list hook, which hands them to
 * `load` together with the page values.
 */
import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { type Customer, customersApi } from '@/services/api/customers'
import { Button } from '@/ui/Button'
import { CardGrid } from '@/ui/CardGrid'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { rowFacts } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { CustomerCard } from './CustomerCard'
import { CustomerFormModal } from './CustomerFormModal'
import { CustomerImport } from './import/CustomerImport'

/**
 * The values are strings because a select element yields strings; `load` turns them into booleans.
 * The third choice, all balances, is the placeholder with the empty value.
 */
const BALANCE_FILTERS = [
  { value: 'true', label: 'Borçlu' },
  { value: 'false', label: 'Bakiyesi Yok' },
]

/**
 * Keeps the create dialog beside the list rather than inside it, so opening it does not touch the
 * list's search or page.
 */
export default function CustomersPage() {
  const [isCreating, setCreating] = useState(false)
  return (
    <>
      <PageHeader title="Müşteriler" subtitle="Müşteri yönetimi ve takibi">
        <CustomerImport />
        <Button icon={UserPlus} onClick={() => setCreating(true)}>
          Yeni Müşteri
        </Button>
      </PageHeader>
      <CustomerList />
      {isCreating && <CustomerFormModal onClose={() => setCreating(false)} />}
    </>
  )
}

/**
 * Everything shown comes from one `usePagedList` object: the inputs write to it, the cards read
 * its query, and the pager is spread into the pagination.
 */
function CustomerList() {
  // Holds the whole record, not just the id, because the confirmation shows the full name and also
  // passes the row on as the facts the user saw. Null means no dialog.
  const [toDelete, setToDelete] = useState<Customer | null>(null)
  const list = usePagedList<Customer, { hasDebt: string }>({
    keptAs: 'customers',
    queryKey: ['customers'],
    shows: ['customers', 'money', 'calendar'],
    // The empty filter must become undefined before the comparison: '' === 'true' is false, so
    // without that check "all balances" would ask for customers without debt. 'true' gives true
    // and 'false' gives false. The remaining page values pass through unchanged.
    load: ({ search, hasDebt, ...page }) =>
      customersApi.getAll({
        ...page,
        searchTerm: search,
        hasDebt: hasDebt ? hasDebt === 'true' : undefined,
        includeLoyaltyPoints: true,
      }),
    initialFilters: { hasDebt: '' },
    searchDelayMs: 0,
  })
  return (
    <>
      <div className="mb-4 grid gap-3 cw-sm:grid-cols-[minmax(0,30rem)_14rem]">
        <TextInput
          type="search"
          aria-label="Müşteri ara"
          placeholder="İsim, telefon veya e-posta ile ara..."
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Bakiye"
          placeholder="Tüm Bakiyeler"
          options={BALANCE_FILTERS}
          value={list.filters.hasDebt}
          onChange={event => list.setFilters({ hasDebt: event.target.value })}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Müşteriler yüklenemedi"
        empty="Müşteri bulunamadı"
      >
        {({ items }) => (
          <CardGrid records={items}>
            {customer => <CustomerCard key={customer.id} customer={customer} onDelete={() => setToDelete(customer)} />}
          </CardGrid>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {toDelete && (
        <ConfirmWrite
          title="Müşteriyi Sil"
          message={`"${toDelete.fullName}" müşterisini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => customersApi.delete(toDelete.id)}
          seen={rowFacts(list.queryKey, toDelete, now => now)}
          changes={['customers']}
          done="Müşteri silindi"
          failed="Müşteri silinirken hata oluştu"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}
