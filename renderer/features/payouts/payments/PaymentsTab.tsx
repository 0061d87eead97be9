/*
 * Shows the payments as a paged table under a set of filters. Filters, search text, pager and
 * query come in through the list object, so a filter change goes to the list and returns as new
 * rows. Kept here are only the period being edited and the message about a faulty one. Filters
 * reports that message upwards, and the tab prints it between the filters and the table. A click
 * on a row passes the payment id to onOpen, and a click on a tenant name narrows the list to that
 * tenant.
 */
import { useState } from 'react'
import { TEST_PAYMENT_TEXT } from '@/features/payments/payoutRefunds'
import type { MarketplacePaymentRow } from '@/services/api/marketplaceAdmin'
import { PayoutPaymentStatus as Status } from '@/services/enums/store'
import { PLATFORM_SEARCH } from '@/services/lists'
import { Chip } from '@/ui/Chip'
import { type Column, DataTable } from '@/ui/DataTable'
import { FilterChips } from '@/ui/FilterChips'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { PagerFooter } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { ServerView } from '@/ui/ServerView'
import { TenantFilterChip } from '@/ui/TenantFilterChip'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { toKurus } from '@/utils/money'
import { positiveOrZero } from '@/utils/numbers'
import { marketplaceLoadText, NOT_ENABLED } from '../errorTexts'
import { CHANNEL_LABELS, formatAmount, labelOrUnknown, PAYMENT_STATUS_LABELS, PaymentStatusBadge } from '../vocabulary'
import { hasPaymentAlert, hasRefundInProgress, REFUND_IN_PROGRESS_TEXT } from './paymentState'
import { periodFault } from './period'
import type { PaymentsList } from './usePaymentsList'

/**
 * The list keeps the status as a string, so the numeric enum values are converted here and again
 * wherever the status is compared. Statuses that have no chip can still be chosen in the select,
 * which is built from PAYMENT_STATUS_LABELS.
 */
const QUICK_FILTERS = [
  { value: '', label: 'Tümü' },
  { value: String(Status.TransferUnknown), label: 'Sonucu Bilinmeyen' },
  { value: String(Status.TransferReturned), label: 'Geri Dönenler' },
  { value: String(Status.TransferFailed), label: 'Aktarım Başarısız' },
  { value: String(Status.OnHold), label: 'Bekletmeye Alınanlar' },
  { value: String(Status.RefundRequired), label: 'İade Gerekli' },
  { value: String(Status.ReadyForTransfer), label: 'Aktarıma Hazır' },
]

/**
 * Object.entries returns the numeric keys as strings, which suits the string filters, and in
 * ascending order whatever order they were written in: { 2: 'B', 1: 'A' } gives the option '1'
 * first.
 */
const optionsOf = (labels: Record<number, string>) => Object.entries(labels).map(([value, label]) => ({ value, label }))

interface PaymentsTabProps {
  list: PaymentsList
  onOpen: (paymentId: string) => void
}

/** The ledger of all card payments. */
export function PaymentsTab({ list, onOpen }: PaymentsTabProps) {
  // Held by the tab and not by Filters, because the message is rendered outside the filter block.
  // Undefined means that the period is valid.
  const [fault, setFault] = useState<string>()
  const { status } = list.filters
  // The explanatory notices follow the chosen filters and not the rows, so they appear even when
  // the result is empty. The pager is hidden only if the first load failed; after a failed refetch
  // the earlier rows are still there to page through. It is disabled while placeholder rows are
  // shown, so nobody pages on from rows that do not belong to the current request.
  return (
    <>
      <Filters list={list} onFault={setFault} />
      {fault && (
        <p role="alert" className="mb-4 text-red-ink">
          {fault}
        </p>
      )}
      {list.filters.isBlocked && (
        <Notice tone="red" className="mb-4">
          Bu ödemelerde parası satıcıya ulaşmış (ya da ulaşmış olabilecek) bir transfer talimatı var ve karşılığında
          satıcı borcu kaydı yok; tek ödeme koruması aktarımı reddetti. Saatlik transfer işi bu ödemeleri atlar ve alarm
          yazmaz — bu liste olmadan sessizce beklerler. PayTR panelinden mutabakat yapın (gerekirse iade edin); "Serbest
          bırak" ya da "Şimdi aktar" korumayı yeniden değerlendirir.
        </Notice>
      )}
      {status === String(Status.TransferReturned) && (
        <Notice tone="orange" className="mb-4">
          <strong>Geri dönen ödemeler:</strong> alıcı banka hesabı hatası (yanlış IBAN/ad) nedeniyle PayTR'ye geri dönen
          aktarımlar. Tutar PayTR alt hesabında bekler. Satıcı IBAN'ını düzeltip hesap yeniden ONAYLANDIKTAN sonra "Geri
          döneni yeniden gönder" ile hesaptan gönder talimatı verin.
        </Notice>
      )}
      {status === String(Status.TransferUnknown) && (
        <Notice tone="red" className="mb-4">
          <strong>Sonucu bilinmeyen aktarımlar</strong> KÖRLEMESİNE yeniden gönderilmez. PayTR panelinde trans_id ile
          aktarımın durumunu kontrol edip "Belirsiz aktarımı çöz" ile sonucu işleyin.
        </Notice>
      )}
      <ServerView
        query={list.query}
        errorTitle="Ödemeler yüklenemedi"
        errorText={marketplaceLoadText}
        missing={NOT_ENABLED}
        empty="Kayıt bulunamadı"
      >
        {({ items }) => (
          <DataTable
            label="Ödemeler"
            rows={items}
            columns={columnsFor((tenantId, tenantName) => list.setFilters({ tenantId, tenantName }))}
            rowKey={({ payment }) => payment.id}
            onRowClick={({ payment }) => onOpen(payment.id)}
          />
        )}
      </ServerView>
      {!list.query.isLoadingError && (
        <PagerFooter {...list.pager} unit="ödeme" disabled={list.query.isPlaceholderData} />
      )}
    </>
  )
}

interface FiltersProps {
  list: PaymentsList
  /**
   * Called on every change of the period, with undefined to clear an earlier message.
   */
  onFault: (fault: string | undefined) => void
}

function Filters({ list, onFault }: FiltersProps) {
  const { status, channel, isBlocked, startDate, endDate } = list.filters
  // A missing count becomes 0 and a fraction is cut off, so 3.7 reads as 3. The chip leaves the
  // number out when the query is in error, since a 0 would then look like a real result.
  const blockedCount = Math.floor(positiveOrZero(list.query.data?.beside?.confirmedAttemptBlockedCount))
  // A draft of the period, separate from the filters of the list so that it can hold an invalid
  // one. The list's dates are read only on mount; afterwards choosePeriod alone changes the draft.
  const [period, setPeriod] = useState({ startDate, endDate })
  const choosePeriod = (change: Partial<typeof period>) => {
    // The change is merged into the draft and not into list.filters. If a new start was refused,
    // the list still has the old start; when the end is then corrected, the new start has to go
    // along with it.
    const chosen = { ...period, ...change }
    // Stored before the check, so the inputs keep showing what was chosen even if it is refused.
    setPeriod(chosen)
    const fault = periodFault(chosen)
    onFault(fault)
    // An invalid period is never requested: the rows of the last valid one stay.
    if (!fault) list.setFilters(chosen)
  }
  return (
    <div className="mb-4 space-y-4">
      <div className="flex flex-wrap gap-2">
        <FilterChips
          label="Durum"
          options={QUICK_FILTERS}
          value={status}
          onChange={chosen => list.setFilters({ status: chosen })}
        />
        <Chip isChosen={isBlocked} onClick={() => list.setFilters({ isBlocked: !isBlocked })}>
          <span className={isBlocked || blockedCount > 0 ? 'text-red-ink' : ''}>
            Tek ödeme kapısında bekleyen{!list.query.isError && ` (${blockedCount})`}
          </span>
        </Chip>
        <TenantFilterChip list={list} />
      </div>
      <div className="grid items-end gap-3 cw-sm:grid-cols-4 cw-xl:grid-cols-6">
        <FormField label="Sipariş no / merchant_oid / trans_id (tam eşleşme)" className="cw-sm:col-span-2">
          <TextInput
            type="search"
            maxLength={PLATFORM_SEARCH.maxLength}
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        <FilterSelect
          label="Durum"
          options={optionsOf(PAYMENT_STATUS_LABELS)}
          value={status}
          onChange={status => list.setFilters({ status })}
        />
        <FilterSelect
          label="Kanal"
          options={optionsOf(CHANNEL_LABELS)}
          value={channel}
          onChange={channel => list.setFilters({ channel })}
        />
        <PeriodFilter list={{ filters: period, setFilters: choosePeriod }} />
      </div>
    </div>
  )
}

/**
 * The actual transfer time wins over the estimate, so a transferred payment no longer shows its
 * forecast. With neither, the cell is a dash.
 */
function transferText({ transferredAt, estimatedTransferDate }: MarketplacePaymentRow['payment']) {
  if (transferredAt) return `Aktarıldı: ${formatIstanbulDateTime(transferredAt)}`
  return estimatedTransferDate ? `Tahmini: ${formatIstanbulDateTime(estimatedTransferDate)}` : '-'
}

/**
 * A function and not a constant, because the tenant cell needs a callback that sets the filters of
 * the current list.
 */
const columnsFor = (filterTenant: (id: string, name: string) => void): Column<MarketplacePaymentRow>[] => [
  { header: 'Tarih', className: 'min-w-44', cell: ({ payment }) => formatIstanbulDateTime(payment.createdAt) },
  {
    header: 'İşletme',
    // isTestPayment is the plain field of the row here, not the paymentState function of the same
    // name that the dialog uses. The name is passed along with the id because the list stores
    // both; a missing name becomes an empty text.
    cell: ({ tenantId, tenantName, isTestPayment }) => (
      <>
        <button
          type="button"
          title="Bu işletmenin ödemelerini filtrele"
          className="text-left text-accent-ink hover:underline"
          onClick={() => filterTenant(tenantId, tenantName ?? '')}
        >
          {tenantName || '-'}
        </button>
        {isTestPayment && (
          <ToneBadge tone="blue" wrap className="mt-1">
            {TEST_PAYMENT_TEXT}
          </ToneBadge>
        )}
      </>
    ),
  },
  {
    header: 'Kanal / Sipariş',
    from: 'md',
    cell: ({ payment }) => (
      <>
        {labelOrUnknown(CHANNEL_LABELS, payment.channel)}
        <span className="block whitespace-nowrap font-mono text-sm">{payment.orderNo || '-'}</span>
      </>
    ),
  },
  { header: 'Tutar', className: 'money', cell: ({ payment }) => formatAmount(payment.amount) },
  {
    header: 'PayTR ücreti',
    from: 'lg',
    className: 'money',
    // Only null or undefined counts as pending; a fee of 0 is shown as an amount.
    cell: ({ payment }) => (payment.fee == null ? 'Bekleniyor' : formatAmount(payment.fee)),
  },
  { header: 'Net', from: 'lg', className: 'money', cell: ({ payment }) => formatAmount(payment.net) },
  {
    header: 'İade',
    from: 'xl',
    className: 'money',
    // Compared in whole kuruş, so a refund of 0 gives a dash instead of a zero amount.
    cell: ({ payment }) => (toKurus(payment.refunded) > 0 ? formatAmount(payment.refunded) : '-'),
  },
  {
    header: 'Durum',
    className: 'min-w-40',
    cell: row => (
      <div className="flex flex-col items-start gap-1">
        <PaymentStatusBadge value={row.payment.status} />
        {hasPaymentAlert(row) && <ToneBadge tone="red">ALARM</ToneBadge>}
        {hasRefundInProgress(row) && (
          <ToneBadge tone="orange" wrap>
            {REFUND_IN_PROGRESS_TEXT}
          </ToneBadge>
        )}
      </div>
    ),
  },
  { header: 'Aktarım', from: '2xl', cell: ({ payment }) => transferText(payment) },
]
