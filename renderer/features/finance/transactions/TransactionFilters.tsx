/*
 * Draws the filter bar above the transactions: search text, period and, for owners, type, cash
 * register and bank account. It holds no state of its own; values come from the parent and each
 * change is reported back. The search text travels separately from the other filters, through its
 * own value and callback.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { TransactionType } from '@/services/enums/salon'
import { Button } from '@/ui/Button'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { TransactionFilterValues } from './transactionFilter'

interface FilterProps {
  values: TransactionFilterValues
  /**
   * Receives only the fields that changed, so the parent has to merge them into the current
   * values. Replacing the values would lose the other filters.
   */
  onChange: (changed: Partial<TransactionFilterValues>) => void
}

interface TransactionFiltersProps extends FilterProps {
  isOwner: boolean
  search: string
  onSearch: (text: string) => void
  onRefresh: () => void
}

export function TransactionFilters({
  isOwner,
  values,
  onChange,
  search,
  onSearch,
  onRefresh,
}: TransactionFiltersProps) {
  return (
    <div className="my-4 flex flex-wrap items-center gap-3">
      <TextInput
        type="search"
        className="min-w-56 flex-1"
        aria-label="İşlem ara"
        placeholder="Kategori veya aciklama ara..."
        value={search}
        onChange={event => onSearch(event.target.value)}
      />
      <PeriodFilter required between="-" list={{ filters: values, setFilters: onChange }} />
      {isOwner && <OwnerFilters values={values} onChange={onChange} />}
      <Button look="secondary" icon={RefreshCw} onClick={onRefresh}>
        Yenile
      </Button>
    </div>
  )
}

/**
 * The values are strings because a select works with strings, and the filter is compared with them
 * as such. There is no entry for both types; the placeholder "Tümü" covers that.
 */
const TYPE_OPTIONS = [
  { value: String(TransactionType.Income), label: 'Gelirler' },
  { value: String(TransactionType.Expense), label: 'Giderler' },
]

/**
 * A component of its own so that its two queries start only when it is mounted, which happens for
 * owners alone. Called in the parent, the hooks would run for everybody.
 */
function OwnerFilters({ values, onChange }: FilterProps) {
  // Until the lists arrive, or if loading fails, the empty defaults leave each select with its
  // placeholder alone.
  const { data: registers = [] } = useQuery(activeCashRegistersQuery())
  const { data: accounts = [] } = useQuery(activeBankAccountsQuery())
  return (
    <>
      <SelectInput
        className="w-36!"
        aria-label="Tür"
        placeholder="Tümü"
        options={TYPE_OPTIONS}
        value={values.type}
        onChange={event => onChange({ type: event.target.value })}
      />
      <SelectInput
        className="w-40!"
        aria-label="Kasa"
        placeholder="Tüm Kasalar"
        options={registers.map(({ id, name }) => ({ value: id, label: name }))}
        value={values.cashRegisterId}
        onChange={event => onChange({ cashRegisterId: event.target.value })}
      />
      <SelectInput
        className="w-44!"
        aria-label="Banka hesabı"
        placeholder="Tüm Bankalar"
        options={accounts.map(({ id, bankName, accountName }) => ({
          value: id,
          label: `${bankName} - ${accountName}`,
        }))}
        value={values.bankAccountId}
        onChange={event => onChange({ bankAccountId: event.target.value })}
      />
    </>
  )
}
