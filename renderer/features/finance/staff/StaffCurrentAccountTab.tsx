/*
 * Shows a card with the balance of each employee, and below the cards the account entries of the
 * one selected. Clicking a card stores the employee and page 1 together, and that pair drives the
 * query for the entries. The form for a new entry opens in a dialog, whose values and receipt
 * filters are kept in the tab so that closing it loses nothing. Throughout, a balance above zero
 * is money that the business owes the employee.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import {
  type StaffAccountBalance,
  type StaffAccountTransaction,
  staffAccountBalancesQuery,
  staffAccountTransactionsQuery,
} from '@/services/api/staffAccounts'
import {
  STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS as LABELS,
  StaffAccountTransactionType as Type,
} from '@/services/enums/finance'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { createFormStore } from '@/ui/useForm'
import { toTrDateString } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { NO_RECEIPT_FILTERS } from './ReceiptPicker'
import { StaffEntryDialog } from './StaffEntryDialog'
import { newStaffEntry } from './staffEntry'

/**
 * Adds the plus that marks a balance above zero. Zero gets no sign, and a minus is left to
 * `formatTlPrice`.
 */
const signed = (lira: number) => `${lira > 0 ? '+' : ''}${formatTlPrice(lira)}`

/** Debts of the business to its employees, and of employees to the business. */
export function StaffCurrentAccountTab() {
  // Also the source of the name above the entries, which falls back to "Personel" if the employee
  // isn't in the loaded balances.
  const balances = useQuery(staffAccountBalancesQuery())
  // Employee and page change as one value. With separate states, a new employee could be asked for
  // with the page number of the previous one.
  const [selected, setSelected] = useState<{ staffId: string; page: number } | null>(null)
  const [isAdding, setAdding] = useState(false)
  // Kept outside the dialog: a half-filled form is still there when the dialog opens again.
  const [entryStore] = useState(() => createFormStore(newStaffEntry()))
  // Kept here for the same reason as the form: the dialog is unmounted when it closes.
  const [receiptFilters, setReceiptFilters] = useState(NO_RECEIPT_FILTERS)
  return (
    <div className="space-y-4">
      <QueryView query={balances} errorText="Personel bakiyeleri yüklenemedi" empty="Henüz personel yok">
        {rows => (
          <div className="grid gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-3 cw-xl:grid-cols-4">
            {rows.map(member => (
              <BalanceCard
                key={member.staffId}
                member={member}
                isSelected={member.staffId === selected?.staffId}
                onSelect={() => setSelected({ staffId: member.staffId, page: 1 })}
              />
            ))}
          </div>
        )}
      </QueryView>
      <Button icon={Plus} onClick={() => setAdding(true)}>
        Cari Hareket Ekle
      </Button>
      {selected && (
        <Transactions
          {...selected}
          name={balances.data?.find(({ staffId }) => staffId === selected.staffId)?.fullName ?? 'Personel'}
          onPageChange={page => setSelected({ ...selected, page })}
        />
      )}
      {isAdding && (
        <StaffEntryDialog
          store={entryStore}
          receiptFilters={receiptFilters}
          onReceiptFiltersChange={setReceiptFilters}
          onClose={() => setAdding(false)}
        />
      )}
    </div>
  )
}

/**
 * The colours take the side of the business. A balance of 500 is its debt and is red, -200 is the
 * employee's debt and is green, and zero is faint.
 */
function balanceMeaning(balance: number) {
  if (balance > 0) return { text: 'Salon borcu', tone: 'text-red-ink' }
  return balance < 0 ? { text: 'Personel borcu', tone: 'text-green-ink' } : { text: 'Bakiye sıfır', tone: 'text-faint' }
}

interface BalanceCardProps {
  member: StaffAccountBalance
  isSelected: boolean
  onSelect: () => void
}

function BalanceCard({ member: { fullName, title, balance }, isSelected, onSelect }: BalanceCardProps) {
  const { text, tone } = balanceMeaning(balance)
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className={`rounded-lg border p-4 text-left hover:shadow-raised ${isSelected ? 'border-accent bg-accent-soft' : 'border-line bg-surface'}`}
      onClick={onSelect}
    >
      <span className="block font-medium">{fullName}</span>
      {title && <span className="block text-muted text-sm">{title}</span>}
      <span className={`mt-2 block font-bold text-lg tabular-nums ${tone}`}>{signed(balance)}</span>
      <span className="text-muted text-sm">{text}</span>
    </button>
  )
}

/**
 * Defined outside the component so that it stays the same function on each render. React calls a
 * ref again when its function changes, so an inline one would scroll at every render. It gets null
 * when the element goes away, hence the `?.`.
 */
const showBelow = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'center' })

/**
 * Pages count from 1, and the parent holds the current one.
 */
interface TransactionsProps {
  staffId: string
  name: string
  page: number
  onPageChange: (page: number) => void
}

/**
 * The span's key is the employee's id, so choosing another employee makes a new span and scrolls
 * again, while turning a page leaves the view where it is.
 */
function Transactions({ staffId, name, page, onPageChange }: TransactionsProps) {
  const transactions = useQuery({
    ...staffAccountTransactionsQuery(staffId, page),
    placeholderData: page > 1 ? keepPreviousData : undefined,
  })
  return (
    <Panel title={`${name} - Cari Hareketleri`}>
      {/* Scrolls to the entries. They open below the employees' cards, where they could be out of sight. */}
      <span key={staffId} ref={showBelow} />
      <QueryView
        query={transactions}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Cari hareketler yüklenemedi"
      >
        {({ items = [], totalPages = 1, currentBalance = 0 }) => (
          <>
            <p className="mb-3">
              Güncel Bakiye: <Running lira={currentBalance} />
            </p>
            {items.length > 0 ? (
              <DataTable label="Cari Hareketler" rows={items} columns={COLUMNS} />
            ) : (
              <p className="py-6 text-center text-faint">Cari hareket bulunamadı</p>
            )}
            {totalPages > 1 && (
              <p className="mt-3 flex items-center justify-end gap-3">
                <Button look="secondary" size="sm" disabled={page === 1} onClick={() => onPageChange(page - 1)}>
                  Önceki
                </Button>
                {page} / {totalPages}
                <Button look="secondary" size="sm" disabled={page >= totalPages} onClick={() => onPageChange(page + 1)}>
                  Sonraki
                </Button>
              </p>
            )}
          </>
        )}
      </QueryView>
    </Panel>
  )
}

/**
 * Follows the colours of the cards for debts, but zero is green here, not faint.
 */
const Running = ({ lira }: { lira: number }) => (
  <span className={`font-medium tabular-nums ${lira > 0 ? 'text-red-ink' : 'text-green-ink'}`}>{signed(lira)}</span>
)

/**
 * Partial on purpose of its type: an entry type that isn't listed gets the fallback tone from the
 * column below.
 */
const TYPE_TONES: Partial<Record<number, BadgeTone>> = {
  [Type.ExpensePayment]: 'red',
  [Type.Salary]: 'blue',
  [Type.Advance]: 'amber',
  [Type.Repayment]: 'red',
  [Type.Bonus]: 'green',
  [Type.Deduction]: 'orange',
  [Type.ExpenseReceipt]: 'gray',
  [Type.PosSale]: 'indigo',
  [Type.RestoSale]: 'teal',
}

/**
 * The amount is shown as it is, without a plus. Only the balance after the entry gets a sign and a
 * colour.
 */
const COLUMNS: Column<StaffAccountTransaction>[] = [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: ({ transactionDate }) => toTrDateString(transactionDate) },
  {
    header: 'Tür',
    isMain: true,
    // A name that comes with the entry wins; the label for its number is used when that name is
    // empty.
    cell: ({ type, typeName }) => <ToneBadge tone={TYPE_TONES[type] ?? 'green'}>{typeName || LABELS[type]}</ToneBadge>,
  },
  { header: 'Tutar', className: 'money', cell: ({ amount }) => formatTlPrice(amount) },
  { header: 'Bakiye', className: 'money', cell: ({ balanceAfter }) => <Running lira={balanceAfter} /> },
  { header: 'Açıklama', from: 'md', cell: ({ description }) => description || '-' },
]
