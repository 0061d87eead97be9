/*
 * Lets the user pick one approved expense receipt that an employee paid and hasn't got back yet.
 * The parent owns the employee, the filters and the chosen id; this part only loads the matching
 * receipts and reports changes. Each change of employee or filter gives a new query key, and so a
 * new load. Until an employee is chosen, a hint takes the place of the filters and the list.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { Check } from 'lucide-react'
import { type ExpenseReceipt, expenseReceiptsApi } from '@/services/api/expenseReceipts'
import { ExpenseReceiptStatus } from '@/services/enums/finance'
import { LoadingState } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatTlPrice } from '@/utils/money'
import { EXPENSE_TYPE_OPTIONS } from '../expenses/ExpenseTypeField'

/**
 * Empty strings mean no filter. The parent starts its state from this object, and the type of the
 * filters is derived from it, so a new filter begins here and must also join the query key and the
 * request below.
 */
export const NO_RECEIPT_FILTERS = { expenseType: '', startDate: '', endDate: '' }
type Filters = typeof NO_RECEIPT_FILTERS

/** Receipts that an employee paid for the business and wasn't reimbursed for yet. */
const unpaidReceiptsQuery = (paidByStaffId: string, { expenseType, startDate, endDate }: Filters) =>
  queryOptions({
    queryKey: ['staff-expense-receipts', paidByStaffId, expenseType, startDate, endDate],
    queryFn: async () => {
      // Asks for one page of at most 100 receipts, and the list has no pager. Empty filters are
      // sent as undefined.
      const { items } = await expenseReceiptsApi.getAll({
        paidByStaffId,
        status: ExpenseReceiptStatus.Approved,
        pageSize: 100,
        excludePaid: true,
        expenseType: expenseType || undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      })
      return items
    },
    meta: { shows: ['money'] },
    staleTime: 0,
  })

/**
 * `value` is the id of the chosen receipt and marks its row, while `onChoose` hands over the whole
 * receipt. Changing a filter doesn't touch the choice, so the chosen receipt may be absent from
 * the rows shown.
 */
interface ReceiptPickerProps {
  staffId: string
  filters: Filters
  onFiltersChange: (filters: Filters) => void
  value: string
  onChoose: (receipt: ExpenseReceipt) => void
}

export function ReceiptPicker({ staffId, filters, onFiltersChange, value, onChoose }: ReceiptPickerProps) {
  // Without an employee the query stays off. Otherwise it would ask for receipts with an empty
  // `paidByStaffId`.
  const receipts = useQuery({ ...unpaidReceiptsQuery(staffId, filters), enabled: staffId !== '' })
  return (
    <fieldset className="rounded-md border border-line p-3">
      <legend className="px-1 font-medium text-sm">Gider Fişi Seçimi *</legend>
      {staffId === '' ? (
        <p className="text-muted">Önce personel seçiniz.</p>
      ) : (
        <>
          <div className="mb-3 flex flex-wrap gap-2">
            <PeriodFilter
              list={{ filters, setFilters: change => onFiltersChange({ ...filters, ...change }) }}
              between=""
              type={{
                label: 'Gider Türü',
                all: 'Tüm Türler',
                options: EXPENSE_TYPE_OPTIONS,
                value: filters.expenseType,
                // `onFiltersChange` expects the full set of filters, so the old ones are spread
                // first; without that, choosing a type would lose the dates.
                onChange: expenseType => onFiltersChange({ ...filters, expenseType }),
              }}
            />
          </div>
          <QueryView
            query={receipts}
            loading={<LoadingState message="Yükleniyor..." />}
            errorText="Gider fişleri yüklenemedi"
            empty={<p className="text-muted">Onaylanmış gider fişi bulunamadı</p>}
          >
            {rows => (
              <ul className="max-h-48 divide-y divide-line overflow-y-auto">
                {rows.map(receipt => (
                  <li key={receipt.id}>
                    <button
                      type="button"
                      aria-pressed={receipt.id === value}
                      className={`flex w-full items-center gap-2 px-2 py-2 text-left hover:bg-sunken ${receipt.id === value ? 'bg-accent-soft text-accent-ink' : ''}`}
                      onClick={() => onChoose(receipt)}
                    >
                      <Check size={16} aria-hidden className={receipt.id === value ? '' : 'invisible'} />
                      <span className="text-sm">{formatIsoDateDotted(receipt.expenseDate)}</span>
                      <ToneBadge tone="gray">{receipt.expenseType}</ToneBadge>
                      <span className="min-w-0 flex-1 truncate">{receipt.title}</span>
                      <span className="tabular-nums">{formatTlPrice(receipt.amount)}</span>
                    </button>
                  </li>
                ))}
              </ul>
            )}
          </QueryView>
        </>
      )}
    </fieldset>
  )
}
