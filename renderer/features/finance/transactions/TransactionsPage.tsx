/*
 * Shows the transactions page: a header with an add button for those who may write, and below it a
 * paged list with filters, figures and search. Owners load everything and see the period's totals;
 * staff load by their own id and see a count instead. Period, type, register and account are
 * filtered by the service, while the search text only narrows the rows of the loaded page. The
 * figures and the list share the same filter state, and a refresh goes through the "money" subject
 * so that both are renewed.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Plus, ReceiptText } from 'lucide-react'
import { useState } from 'react'
import { type IncomeExpenseTransaction, transactionsApi } from '@/services/api/transactions'
import { useAuthStore, useIsOwner } from '@/services/session'
import { refreshSubjects } from '@/services/subjects'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { useToday } from '@/ui/useToday'
import { normalizeSearchText } from '@/utils/text'
import { QueryFigure } from '../QueryFigure'
import { AddTransactionModal } from './AddTransactionModal'
import { TransactionFilters } from './TransactionFilters'
import { TransactionSummary } from './TransactionSummary'
import { TransactionTable } from './TransactionTable'
import { toTransactionFilter, transactionFilterValues } from './transactionFilter'

/** All income and expenses for the owner; staff see their own. */
export default function TransactionsPage() {
  const isOwner = useIsOwner()
  // Decides only whether the button is shown; the button is the one way here to set isAdding.
  const mayAdd = useAuthStore(session => session.canWriteModule('transactions'))
  // The modal is mounted only while this is true, so each opening starts with fresh state.
  const [isAdding, setAdding] = useState(false)
  return (
    <>
      <PageHeader
        title={isOwner ? 'Islemler' : 'Kazanclarim'}
        subtitle={isOwner ? 'Gelir ve gider takibi' : 'Kendi islemleriniz'}
      >
        {mayAdd && (
          <Button icon={Plus} onClick={() => setAdding(true)}>
            Yeni Islem
          </Button>
        )}
      </PageHeader>
      <TransactionList isOwner={isOwner} />
      {isAdding && <AddTransactionModal isOwner={isOwner} onClose={() => setAdding(false)} />}
    </>
  )
}

function TransactionList({ isOwner }: { isOwner: boolean }) {
  const userId = useAuthStore(session => session.user?.id)
  const queryClient = useQueryClient()
  // Kept outside the list's filters, because typing here must not change what is requested.
  const [search, setSearch] = useState('')
  // The user's id is part of the key for staff, and null stands for the owner's full list. Without
  // it, people who sign in one after the other could be shown each other's cached rows.
  const list = usePagedList({
    queryKey: ['transactions', isOwner ? null : userId],
    shows: ['money'],
    // The paging values are taken out first; the rest are control values, which
    // toTransactionFilter turns into request parameters.
    load: ({ pageNumber, pageSize, ...values }) =>
      transactionsApi.getAll({
        ...toTransactionFilter(values),
        staffId: isOwner ? undefined : userId,
        pageNumber,
        pageSize,
      }),
    initialFilters: transactionFilterValues(useToday()),
    // Always fetched again: appointments and sales add transactions too.
    staleTime: 0,
  })
  const { filters, setFilters, query, pager } = list
  // Normalised once here, and compared with row texts that go through the same function.
  const wanted = normalizeSearchText(search)
  // A match in either the category or the description is enough, and a missing text counts as
  // empty. Every string includes the empty one, so a search that normalises to nothing keeps all
  // rows.
  const isWanted = ({ categoryName, description }: IncomeExpenseTransaction) =>
    [categoryName, description].some(text => normalizeSearchText(text ?? '').includes(wanted))
  return (
    <>
      {isOwner ? (
        <TransactionSummary filters={filters} />
      ) : (
        <QueryFigure label="Islem Sayisi" query={query}>
          {({ totalCount }) => totalCount}
        </QueryFigure>
      )}
      <TransactionFilters
        isOwner={isOwner}
        values={filters}
        onChange={setFilters}
        search={search}
        onSearch={text => {
          setSearch(text)
          // A new search starts again at the first page, since only the loaded page is searched.
          pager.onPageChange(1)
        }}
        // The totals above must agree with the list.
        onRefresh={() => refreshSubjects(queryClient, ['money'])}
      />
      <QueryView
        query={query}
        loading={<PageLoader />}
        errorTitle="Islemler yuklenemedi"
        errorText="Islem listesi yuklenirken bir hata olustu."
      >
        {({ items, totalPages }) => {
          // Filtering happens after loading, so the count below is that of the matches on this
          // page and not the service's total.
          const found = items.filter(isWanted)
          // With more than one page the texts say that only this page was searched: 3 matches on
          // one of 4 pages read "Bu sayfada 3 islem bulundu".
          const isPart = totalPages > 1
          return (
            <>
              <p className="mb-3 text-muted">
                {isPart && 'Bu sayfada '}
                {found.length} islem bulundu
              </p>
              {found.length > 0 ? (
                <TransactionTable rows={found} />
              ) : (
                <EmptyState
                  icon={ReceiptText}
                  title="Islem bulunamadi"
                  description={
                    search
                      ? `Arama kriterlerinize uygun islem bulunamadi.${isPart ? ' Yalnız bu sayfa arandı.' : ''}`
                      : 'Bu tarih araliginda islem bulunmuyor.'
                  }
                />
              )}
            </>
          )
        }}
      </QueryView>
      <Pagination {...pager} />
    </>
  )
}
