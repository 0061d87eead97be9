/*
 * Shows the business a paged, filterable list of its customers' card payments, with the payout
 * totals above it. usePagedList owns the page, the filter and the query; the component turns its
 * state into the totals, the status select, the table and the pager. The columns are plain data,
 * and their cells format money through formatTl and leave the status cell to PaymentState. That
 * cell combines the status label from payoutLabels with the refund view from the payments feature.
 * The list only reads: nothing here changes a payment.
 */
import { marketplacePaymentRefundView, TEST_PAYMENT_TEXT } from '@/features/payments/payoutRefunds'
import { marketplacePayoutApi, type PayoutPayment, type PayoutSummary } from '@/services/api/marketplacePayout'
import { PayoutPaymentStatus } from '@/services/enums/store'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { Spinner } from '@/ui/Spinner'
import { ToneBadge, toneClass } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { orderChannelLabel, PAYOUT_PAYMENT_STATUSES, payoutPaymentStatusInfo } from './payoutLabels'

/**
 * A missing amount is given '-' as its text, so a figure that isn't known yet can be told from a
 * real 0 TL.
 */
const formatTl = (lira: number | null | undefined) => formatMoney(lira, { unit: 'TL', missing: '-' })

/** Not offered as a filter: payments that were never made bring the business no money. */
const NEVER_PAID = [PayoutPaymentStatus.AwaitingPayment, PayoutPaymentStatus.Failed]
/**
 * Ten of the twelve known statuses remain, in the order of PAYOUT_PAYMENT_STATUSES. The values are
 * turned into strings because the select's value and the status filter are strings, from here to
 * the API call.
 */
const STATUS_OPTIONS = PAYOUT_PAYMENT_STATUSES.filter(({ value }) => !NEVER_PAID.includes(value)).map(
  ({ value, label }) => ({ value: String(value), label }),
)

/**
 * Derived from the API method, so a change in what getPayments returns, such as the summary next
 * to the items, reaches this list without a second definition to keep in step.
 */
type PaymentPage = Awaited<ReturnType<typeof marketplacePayoutApi.getPayments>>

/** The card payments of the business's customers, and how far each has come on its way to the IBAN. */
export function PaymentsList() {
  const list = usePagedList<PayoutPayment, { status: string }, PaymentPage>({
    queryKey: ['marketplace-payout', 'payments'],
    shows: ['store', 'documents'],
    // The empty string stands for all statuses and is sent as undefined, that is, as no filter.
    // The test is made on a string, so a status whose number is 0 would still be sent, since '0'
    // is truthy.
    load: ({ pageNumber: page, pageSize, status }) =>
      marketplacePayoutApi.getPayments({ page, pageSize, status: status || undefined }),
    initialFilters: { status: '' },
  })
  const { status } = list.filters
  // The spinner by the select needs both data and a fetch in progress: it marks a reload behind
  // rows that are already there, while the first load is left to QueryView. The totals likewise
  // wait for the first answer.
  const { data, isFetching } = list.query
  return (
    <div className="space-y-4">
      {data?.summary && <Totals summary={data.summary} />}
      <div className="flex items-center gap-3">
        <SelectInput
          aria-label="Durum"
          className="w-60!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
        {data && isFetching && <Spinner size="sm" />}
      </div>
      <QueryView
        query={list.query}
        errorText="Ödemeler yüklenemedi."
        empty={status ? 'Bu durumda ödeme yok.' : 'Henüz online ödeme yok.'}
      >
        {({ items }) => <DataTable label="Online ödemeler" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
      <p className="text-faint text-sm">
        PayTR ücreti, PayTR işlem dökümünden okunur (tahmin edilmez); netleşene kadar "Hesaplanıyor" görünür. Tahmini
        aktarım tarihi, bekleme süresinin bitişine göre hesaplanır; banka işlem saatlerine göre değişebilir. İptal /
        iade edilen online ödemelerde müşteriye iade PayTR üzerinden otomatik yapılır; aktarım sonrası iadeler sonraki
        aktarımınızdan mahsup edilir. "İade edilen ödemenin PayTR ücreti" borç olarak sonraki aktarımdan düşülür.
      </p>
    </div>
  )
}

/**
 * The debt card turns red only for a debt above zero. A missing debt counts as 0 for the colour
 * but still reads '-', because formatTl gets the raw value.
 */
const Totals = ({ summary }: { summary: PayoutSummary }) => (
  <div className="grid gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
    <FigureCard label="Bekleyen" value={formatTl(summary.pendingAmount)} note="Bekleme süresinde / aktarıma hazır" />
    <FigureCard label="Aktarımda" value={formatTl(summary.inTransferAmount)} note="Talimat verildi / doğrulanıyor" />
    <FigureCard label="Aktarılan (net)" value={formatTl(summary.transferredAmount)} note="IBAN'ınıza gönderilen" />
    <FigureCard
      label="Açık borç"
      value={formatTl(summary.outstandingDebt)}
      tone={(summary.outstandingDebt ?? 0) > 0 ? 'red' : undefined}
      isTinted
      note="Aktarım sonrası iadelerden; sonraki aktarımlardan düşülür"
    />
  </div>
)

/**
 * Kept outside the component, so the table gets the same array on each render. It may stand below
 * PaymentsList because it is read only when that renders, after the module has been evaluated.
 */
const COLUMNS: Column<PayoutPayment>[] = [
  { header: 'Tarih', cell: ({ paidAt, createdAt }) => toTrDateString(paidAt ?? createdAt) },
  {
    header: 'Kanal / Sipariş',
    className: 'whitespace-nowrap',
    cell: ({ orderNo, channel }) => (
      <>
        <span className="font-mono text-sm">{orderNo}</span>
        <span className="block text-muted text-sm">{orderChannelLabel(channel)}</span>
      </>
    ),
  },
  {
    header: 'Tutar',
    className: 'money',
    // The adjustment arrives as a positive number and is negated for display: an adjustment of 25
    // appears as minus 25 under the amount. The amount above it is shown as it came, without
    // subtracting the adjustment. Zero or a missing adjustment adds no second line.
    cell: ({ amount, adjustment }) => (
      <>
        {formatTl(amount)}
        {(adjustment ?? 0) > 0 && (
          <span className="block text-red-ink text-xs" title="Bu ödemeden düşülen önceki borç (mahsup)">
            Mahsup: {formatTl(-(adjustment ?? 0))}
          </span>
        )}
      </>
    ),
  },
  {
    header: 'PayTR Ücreti',
    from: 'lg',
    className: 'money',
    // The loose comparison catches both null and undefined, which mean that the fee isn't settled.
    // A fee of 0 is a known fee and is shown as money.
    cell: ({ fee }) => (fee == null ? <span className="text-faint text-xs">Hesaplanıyor</span> : formatTl(fee)),
  },
  { header: 'Net', from: 'lg', className: 'money', cell: ({ net }) => formatTl(net) },
  { header: 'Durum', cell: payment => <PaymentState payment={payment} /> },
  {
    header: 'Aktarım',
    from: 'lg',
    // A real transfer date wins over the estimate, and '-' appears only when both are missing. The
    // reference is tested separately, so it shows whenever there is one.
    cell: ({ transferredAt, estimatedTransferDate, transferReference }) => (
      <>
        {transferredAt
          ? `Aktarıldı: ${toTrDateString(transferredAt)}`
          : estimatedTransferDate
            ? `Tahmini: ${toTrDateString(estimatedTransferDate)}`
            : '-'}
        {transferReference && <span className="block text-faint text-xs">Ref: {transferReference}</span>}
      </>
    ),
  },
]

/**
 * Stacks up to three badges, for the status, the refund and a test payment, followed by the
 * refund's text lines. A payment without refund details or test mark shows the status badge alone.
 */
function PaymentState({ payment }: { payment: PayoutPayment }) {
  // Passes the server's key along with the number, so a status can still be labelled by its key
  // when the number isn't in the table.
  const { label, tone, description } = payoutPaymentStatusInfo(payment.status, payment.statusKey)
  // The text of each line also serves as its React key below, so the lines of one payment have to
  // differ from each other.
  const { badge, lines } = marketplacePaymentRefundView(payment)
  return (
    <div className="flex flex-col items-start gap-1">
      <ToneBadge tone={tone} title={description}>
        {label}
      </ToneBadge>
      {badge && (
        <ToneBadge wrap tone={badge.tone}>
          {badge.text}
        </ToneBadge>
      )}
      {payment.isTestPayment === true && (
        <ToneBadge wrap tone="orange">
          {TEST_PAYMENT_TEXT}
        </ToneBadge>
      )}
      {lines.map(({ text, tone: lineTone }) => (
        // Wraps at the badges' width: a wider text would narrow the other columns.
        <span key={text} className={`w-0 min-w-full rounded-sm px-1 text-xs ${toneClass(lineTone)}`}>
          {text}
        </span>
      ))}
    </div>
  )
}
