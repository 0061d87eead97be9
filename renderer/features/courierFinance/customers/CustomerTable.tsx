/*
 * Lays out one page of customers as a table and provides the controls to move between pages. The
 * columns are a fixed list of cell functions that each read one row, and a click on a row hands
 * its profileOrderId up to open the profile. No sorting or slicing happens here: the rows are
 * shown as they come, and the pager only computes from page and total which page to ask for.
 */
import { relativeTimeText } from '@/features/courier/customerSummary'
import type { CourierCustomer } from '@/services/api/courierReports'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { formatInteger } from '@/utils/numbers'
import { ChannelBadge, CustomerPhone, SegmentBadge, SharedNumberIcon } from './customerBadges'
import { customerDisplayName, formatOrderDay, pageLabel } from './customerTexts'
import { pageCount } from './reportUrl'

interface CustomerTableProps {
  customers: readonly CourierCustomer[]
  onOpen: (orderId: string) => void
}

/**
 * The profileOrderId is both the row key and the value that is opened, so it must differ between
 * the rows of a page. COLUMNS is declared further down, which works because it is read only at
 * render, after the module has run.
 */
export const CustomerTable = ({ customers, onOpen }: CustomerTableProps) => (
  <DataTable
    label="Müşteriler"
    rows={customers}
    columns={COLUMNS}
    rowKey={({ profileOrderId }) => profileOrderId}
    onRowClick={({ profileOrderId }) => onOpen(profileOrderId)}
  />
)

/**
 * The hidden words tell users of a screen reader what choosing the row does, as the visible name
 * alone does not.
 */
const CustomerCell = ({ customer }: { customer: CourierCustomer }) => (
  <>
    <span className="flex flex-wrap items-center gap-2">
      {customerDisplayName(customer.displayName)} <span className="sr-only">profilini aç</span>
      {customer.crmCustomerId && <ToneBadge tone="green">Kayıtlı Müşteri</ToneBadge>}
      {customer.possiblySharedNumber && <SharedNumberIcon />}
    </span>
    <CustomerPhone source={customer} />
  </>
)

/**
 * Takes a whole customer as its argument, which lets COLUMNS use it directly as a cell function.
 * The channels are plain keys here, so the badge gets no label, unlike in the profile. A missing
 * list draws no badges.
 */
const Channels = ({ channels = [] }: CourierCustomer) => (
  <span className="flex flex-wrap gap-1">
    {channels.map(channel => (
      <ChannelBadge key={channel} channel={channel} />
    ))}
  </span>
)

const COLUMNS: Column<CourierCustomer>[] = [
  { header: 'Müşteri', cell: customer => <CustomerCell customer={customer} /> },
  { header: 'Kanal', from: 'xl', cell: Channels },
  {
    header: 'Sipariş',
    headerNote: 'dönem / toplam',
    className: 'money',
    // Follows the order of the header note: "3 / 12" means 3 orders in the period and 12 in all.
    cell: ({ periodOrderCount, lifetimeOrderCount }) =>
      `${formatInteger(periodOrderCount)} / ${formatInteger(lifetimeOrderCount)}`,
  },
  {
    header: 'Harcama',
    className: 'money',
    // The large amount belongs to the chosen period and the small one below it to the customer's
    // whole history, so the two differ for anyone who also ordered outside the period.
    cell: ({ periodTotalSpent, lifetimeTotalSpent }) => (
      <>
        {formatMoney(periodTotalSpent)}
        <span className="block text-faint text-xs">toplam {formatMoney(lifetimeTotalSpent)}</span>
      </>
    ),
  },
  { header: 'Ort. Sepet', from: 'xl', className: 'money', cell: ({ avgBasket }) => formatMoney(avgBasket) },
  {
    header: 'Son Sipariş',
    cell: ({ lastOrderAt }) => (
      <>
        <span className="whitespace-nowrap">{relativeTimeText(lastOrderAt)}</span>
        <span className="block text-faint text-xs">{formatOrderDay(lastOrderAt)}</span>
      </>
    ),
  },
  { header: 'Grup', from: 'lg', cell: ({ segment }) => <SegmentBadge segment={segment} /> },
]

interface CustomerPagerProps {
  page: number
  total: number
  onPage: (page: number) => void
}

export function CustomerPager({ page, total, onPage }: CustomerPagerProps) {
  const pages = pageCount(total)
  // The page comes from the address and can lie past the end until the list corrects it. With page
  // 9 of 4, the text reads "4 / 4", the next button is disabled and the previous button leads to
  // page 3. Counting back from 9 would ask for page 8, which does not exist.
  const shown = Math.min(page, pages)
  // On page 1 of 4 the previous button is disabled and the next one asks for page 2. The label
  // gets the page as it came, while the counter between the buttons uses the limited one.
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center gap-2 py-3 text-muted text-sm">
      <span className="mr-auto tabular-nums">{pageLabel(page, total)}</span>
      <Button look="secondary" size="sm" disabled={page <= 1} onClick={() => onPage(Math.max(1, shown - 1))}>
        Önceki
      </Button>
      <span className="tabular-nums">
        {shown} / {pages}
      </span>
      <Button look="secondary" size="sm" disabled={page >= pages} onClick={() => onPage(Math.min(pages, page + 1))}>
        Sonraki
      </Button>
    </nav>
  )
}
