/*
 * Shows the courier payments that match the chosen filters, and lets the user create a payment or
 * approve a pending one. The page owns the filters and builds the query from them; the table gets
 * the loaded rows together with that query. Approving takes two steps: the row button only
 * remembers an ID, and the question that then opens sends the request.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Check, HandCoins, Plus } from 'lucide-react'
import { useState } from 'react'
import { type CourierPaymentRecord, courierPaymentsApi, courierPaymentsQuery } from '@/services/api/courierPayments'
import { COURIER_PAYMENT_STATUS_LABELS } from '@/services/enums/courierFinance'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { useCourierChoice, useCourierNames } from '../courierNames'
import { NewPaymentDialog } from './NewPaymentDialog'
import { PayQuestion } from './PayQuestion'
import { CourierPaymentStatusBadge } from './paymentStatus'
import { isPending, owedIn, paymentStatusOf } from './payout'

/**
 * Starting value of the filters, where an empty text means that nothing is chosen. Its type also
 * limits which keys `change` accepts.
 */
const NO_FILTERS = { startDate: '', endDate: '', status: '', courierId: '' }
const STATUS_OPTIONS = toSelectOptions(COURIER_PAYMENT_STATUS_LABELS)

/** Payments to couriers, and those that wait for approval. */
export default function CourierPaymentsPage() {
  // The dialog is mounted only while this is true, so closing it discards its local state and the
  // next opening starts anew.
  const [isCreating, setCreating] = useState(false)
  const [filters, setFilters] = useState(NO_FILTERS)
  // While the rows for new filters load, the query keeps returning the previous ones as
  // placeholder data, so the table isn't emptied at each change of a filter.
  const payments = useQuery({ ...courierPaymentsQuery(filters), placeholderData: keepPreviousData })
  // Merges into the filters of the current render. Values that change together, such as both ends
  // of a period, must come in one call: a second call before the next render would start from the
  // old filters and drop the first change.
  const change = (changed: Partial<typeof NO_FILTERS>) => setFilters({ ...filters, ...changed })
  const create = () => setCreating(true)
  return (
    <>
      <PageHeader title="Kurye Ödemeleri">
        <Button icon={Plus} onClick={create}>
          Ödeme Oluştur
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap gap-3">
        <PeriodFilter list={{ filters, setFilters: change }} />
        <FilterSelect
          label="Durum"
          options={STATUS_OPTIONS}
          value={filters.status}
          onChange={status => change({ status })}
        />
        <FormField label="Kurye" className="w-56">
          <SearchableSelect
            {...useCourierChoice(filters.courierId)}
            placeholder="Tüm kuryeler"
            emptyMessage="Kurye bulunamadı"
            onChange={courierId => change({ courierId })}
          />
        </FormField>
      </div>
      <QueryView
        query={payments}
        loading={<PageLoader />}
        errorText="Kurye ödemeleri yüklenemedi."
        empty={
          <EmptyState
            icon={HandCoins}
            title="Ödeme kaydı bulunamadı"
            description="Kurye ödemeleri burada listelenecektir."
            action={{ label: 'Ödeme Oluştur', onClick: create }}
          />
        }
      >
        {rows => <PaymentTable payments={rows} query={courierPaymentsQuery(filters)} />}
      </QueryView>
      {isCreating && <NewPaymentDialog onClose={() => setCreating(false)} />}
    </>
  )
}

interface PaymentTableProps {
  payments: CourierPaymentRecord[]
  /**
   * Must be the query that the rows came from, because the approval compares the status and open
   * amount against what it holds.
   */
  query: ReturnType<typeof courierPaymentsQuery>
}

function PaymentTable({ payments, query }: PaymentTableProps) {
  const nameOf = useCourierNames(payments)
  // Holds the ID and not the record, so the question is always drawn from the current rows. Empty
  // means that nothing is asked.
  const [askedId, setAskedId] = useState('')
  // If a refetch removes the payment or shows it as no longer pending, this becomes undefined and
  // the question disappears without a click.
  const asked = payments.find(payment => payment.id === askedId && isPending(payment))
  // One write serves all rows. `owedIn` picks the facts that must not have changed since the user
  // saw them: the payment's status and its open amount.
  const approve = useWrite({
    // The key is passed on so that a repeated request can be recognized as the same approval. The
    // second argument is left undefined to reach the third.
    send: (id: string, { idempotencyKey }) => courierPaymentsApi.approvePayment(id, undefined, idempotencyKey),
    seen: factsIn(query, owedIn),
    changes: ['couriers', 'money'],
    failed: 'Ödeme onaylanamadı.',
    onClose: () => setAskedId(''),
  })
  // Built inside the component because the name and action cells need `nameOf` and `approve`. The
  // columns between them depend on the row alone and are shared.
  const columns: Column<CourierPaymentRecord>[] = [
    {
      header: 'Kurye',
      className: 'w-2/5',
      cell: payment => <span className="font-medium">{nameOf(payment) ?? '-'}</span>,
    },
    ...COLUMNS,
    {
      header: 'İşlemler',
      isActions: true,
      // Partially paid payments get no button, since `isPending` accepts only the pending status.
      // While an approval is running, the buttons of all rows are disabled, so a second one can't
      // be started from the table.
      cell: payment =>
        isPending(payment) && (
          <Button
            look="secondary"
            size="sm"
            icon={Check}
            disabled={approve.isPending}
            onClick={() => setAskedId(payment.id)}
          >
            Onayla
          </Button>
        ),
    },
  ]
  return (
    <>
      <DataTable label="Kurye Ödemeleri" rows={payments} columns={columns} />
      {asked && (
        <PayQuestion
          courier={nameOf(asked)}
          amount={asked.netPayment}
          confirmText="Onayla"
          save={approve}
          onConfirm={() => approve.run(asked.id)}
          onClose={() => setAskedId('')}
        />
      )}
    </>
  )
}

/**
 * Declared below the component that uses it. This works because the component reads it only when
 * it renders, after the whole module has run.
 */
const COLUMNS: Column<CourierPaymentRecord>[] = [
  {
    header: 'Dönem',
    from: 'lg',
    className: 'whitespace-nowrap',
    // A period with only one known end is shown as "-", not as half a range.
    cell: ({ periodStart, periodEnd }) =>
      periodStart && periodEnd ? `${toTrDateString(periodStart)} - ${toTrDateString(periodEnd)}` : '-',
  },
  { header: 'Teslimat', from: 'lg', className: 'money', cell: ({ totalDeliveries }) => totalDeliveries ?? 0 },
  {
    header: 'Kazanç',
    from: 'lg',
    className: 'money [td&]:text-green-ink',
    cell: ({ totalEarnings }) => formatTlAmount(totalEarnings),
  },
  {
    header: 'Kesinti',
    from: 'xl',
    className: 'money [td&]:text-red-ink',
    cell: ({ totalDeductions }) => formatTlAmount(totalDeductions),
  },
  { header: 'Yakıt', from: 'xl', className: 'money', cell: ({ fuelAllowance }) => formatTlAmount(fuelAllowance) },
  { header: 'Net', className: 'money [td&]:font-semibold', cell: ({ netPayment }) => formatTlAmount(netPayment) },
  { header: 'Durum', cell: payment => <CourierPaymentStatusBadge value={paymentStatusOf(payment)} /> },
  {
    header: 'Not',
    from: '2xl',
    // Long notes are cut to one line; the title attribute shows the full text on hover.
    cell: ({ note }) =>
      note ? (
        <span className="block max-w-60 truncate" title={note}>
          {note}
        </span>
      ) : (
        '-'
      ),
  },
]
