/*
 * Lists the payout accounts of the sellers for an administrator, who can search them, filter them
 * by status and open one in a dialog. usePagedList holds the search text, the filter and the page,
 * and its query feeds the row count, the table and the pager. The page starts with the accounts
 * that wait for approval. While the rows on screen are only placeholders for the next result, the
 * pager is disabled, and it is absent if the first load failed.
 */
import { useState } from 'react'
import { marketplaceAdminApi, type SellerAccountRow } from '@/services/api/marketplaceAdmin'
import { PayoutAccountStatus } from '@/services/enums/store'
import { PLATFORM_SEARCH } from '@/services/lists'
import { type Column, DataTable } from '@/ui/DataTable'
import { FilterChips } from '@/ui/FilterChips'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { PagerFooter } from '@/ui/Pagination'
import { RowCount } from '@/ui/RowCount'
import { ServerView } from '@/ui/ServerView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { AccountDialog } from './accounts/AccountDialog'
import { IBAN_CHANGED_TEXT } from './accounts/decisions'
import { marketplaceLoadText, NOT_ENABLED } from './errorTexts'
import { ACCOUNT_TYPE_LABELS, AccountStatusBadge, formatKurus, labelOrUnknown, PAGE_SIZE } from './vocabulary'

/**
 * Undefined is a real choice here: it reaches listAccounts as no status, which asks for accounts
 * of every status.
 */
const STATUS_FILTERS: { value: PayoutAccountStatus | undefined; label: string }[] = [
  { value: PayoutAccountStatus.Pending, label: 'Onay Bekleyen' },
  { value: PayoutAccountStatus.Approved, label: 'Onaylı' },
  { value: PayoutAccountStatus.Rejected, label: 'Reddedilen' },
  { value: PayoutAccountStatus.Suspended, label: 'Askıya Alınan' },
  { value: undefined, label: 'Tümü' },
]

/**
 * `||` rather than `??` in the text cells, so that an empty name also shows a dash instead of a
 * blank cell.
 */
const COLUMNS: Column<SellerAccountRow>[] = [
  { header: 'İşletme', cell: ({ tenantName }) => tenantName || '-' },
  { header: 'Hesap ünvanı', from: 'md', cell: ({ account }) => account.legalName || '-' },
  { header: 'Tür', from: 'xl', cell: ({ account }) => labelOrUnknown(ACCOUNT_TYPE_LABELS, account.accountType) },
  {
    header: 'IBAN',
    from: 'xl',
    cell: ({ account }) => <span className="font-mono text-sm">{account.ibanMasked || '-'}</span>,
  },
  {
    header: 'Durum',
    // The review badge depends on its own flag, not on the status, so an account that is already
    // approved can carry it as well after its IBAN has changed.
    cell: ({ account }) => (
      <div className="flex flex-col items-start gap-1">
        <AccountStatusBadge value={account.status} />
        {account.requiresReview && (
          <ToneBadge tone="red" title={IBAN_CHANGED_TEXT} wrap>
            IBAN değişti — inceleme gerekli
          </ToneBadge>
        )}
      </div>
    ),
  },
  {
    header: 'Açık borç',
    from: 'sm',
    className: 'money',
    // Amounts are in kuruş, a hundredth of a lira, so 12550 stands for 125.50 lira. A missing debt
    // counts as 0, and anything that isn't above 0 shows a dash.
    cell: ({ outstandingDebtKurus = 0 }) =>
      outstandingDebtKurus > 0 ? <span className="text-red-ink">{formatKurus(outstandingDebtKurus)}</span> : '-',
  },
  {
    header: 'Güncelleme',
    from: 'lg',
    // An account that was never updated shows when it was created.
    cell: ({ account }) => formatIstanbulDateTime(account.updatedAt ?? account.createdAt),
  },
]

export default function AdminMarketplaceAccountsPage() {
  // Holds the clicked row itself, not its id. The dialog therefore stays open with that row even
  // if a reload drops it from the list, for example because its status no longer fits the filter.
  const [opened, setOpened] = useState<SellerAccountRow | null>(null)
  // `status` is optional because the filter for all accounts has none. The stale time of 0 makes
  // loaded rows count as outdated at once, so that they aren't relied on for long when others may
  // decide on the same accounts.
  const list = usePagedList<SellerAccountRow, { status?: PayoutAccountStatus }>({
    queryKey: ['admin-marketplace-accounts'],
    shows: ['store'],
    // The list counts with `pageNumber`, while the API calls it `page`. The search text and status
    // go to the server as well, so they apply to all pages, not just to the loaded rows.
    load: ({ pageNumber: page, pageSize, status, search }) =>
      marketplaceAdminApi.listAccounts({ page, pageSize, status, search }),
    initialFilters: { status: PayoutAccountStatus.Pending },
    initialPageSize: PAGE_SIZE,
    searchDelayMs: PLATFORM_SEARCH.delayMs,
    staleTime: 0,
    retry: retryUnlessRefused,
  })
  const { status } = list.filters
  // Chooses the text for an empty list: under the pending filter it says that nothing waits for
  // approval, under the others only that no account was found.
  const isWaiting = status === PayoutAccountStatus.Pending
  return (
    <>
      <PageHeader title="Satıcı Hesap Onayları" subtitle="PayTR Pazaryeri — işletmelerin ödeme (IBAN) hesapları">
        <RowCount list={list} unit="hesap" />
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-end gap-4">
        <FormField label="Ara" className="w-full max-w-96">
          <TextInput
            type="search"
            maxLength={PLATFORM_SEARCH.maxLength}
            placeholder="İşletme adı veya hesap ünvanı"
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        <FilterChips
          label="Durum"
          options={STATUS_FILTERS}
          value={status}
          onChange={chosen => list.setFilters({ status: chosen })}
        />
      </div>
      <ServerView
        query={list.query}
        errorTitle="Hesaplar yüklenemedi"
        errorText={marketplaceLoadText}
        missing={NOT_ENABLED}
        empty={isWaiting ? 'Onay bekleyen hesap yok' : 'Hesap bulunamadı'}
      >
        {({ items }) => (
          <DataTable
            label="Satıcı hesapları"
            rows={items}
            columns={COLUMNS}
            rowKey={({ account }) => account.id}
            onRowClick={setOpened}
          />
        )}
      </ServerView>
      {!list.query.isLoadingError && (
        <PagerFooter {...list.pager} unit="hesap" disabled={list.query.isPlaceholderData} />
      )}
      {opened && <AccountDialog opened={opened} onClose={() => setOpened(null)} />}
    </>
  )
}
