/*
 * Shows the movements of a cash register or bank account in one shared dialog, with a period
 * filter, a description search and the current balance. Two exported wrappers adapt each kind of
 * holder by supplying its texts, its request and the function that explains its movement types.
 * The balance comes from a query for the holder, while the rows come from a paged list with its
 * own query. Both use a `staleTime` of 0, so reopening the dialog doesn't settle for cached
 * figures.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type BankAccount,
  type BankAccountTransaction,
  bankAccountQuery,
  bankAccountsApi,
  type CashRegister,
  type CashRegisterTransaction,
  cashRegisterQuery,
  cashRegistersApi,
} from '@/services/api/moneyHolders'
import type { ListPage } from '@/services/lists'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { Balance, Movement } from '../Amount'
import { bankMovementType, cashMovementType, type MovementType } from './movementTypes'

/**
 * The table reads fields that both kinds share. The meaning of `type` differs between them, so it
 * has to go through the matching `typeOf`.
 */
type Transaction = CashRegisterTransaction | BankAccountTransaction

interface MovementsDialogProps {
  title: string
  subtitle: string
  /**
   * The part of a register or account that the dialog needs. `currency` is optional, and the
   * formatters get undefined where it is missing.
   */
  holder: { id: string; balance: number; currency?: string }
  empty: string
  /**
   * Gets the holder's id apart from the filter, which lets the API's own functions be passed in
   * directly.
   */
  load: (id: string, filter: object) => Promise<ListPage<Transaction>>
  /**
   * Must belong to the same kind of holder as `load`, since it decides the label and the direction
   * of every row.
   */
  typeOf: (type: number) => MovementType
  onClose: () => void
}

/**
 * Also serves as the type of the filters. An empty text means that this end of the period is open.
 */
const NO_FILTERS = { startDate: '', endDate: '' }

/** Incoming and outgoing money of a register or account. */
function MovementsDialog({ title, subtitle, holder, empty, load, typeOf, onClose }: MovementsDialogProps) {
  const { id, balance, currency } = holder
  // The id in the query key keeps the pages of different holders apart in the cache.
  const list = usePagedList<Transaction, typeof NO_FILTERS>({
    queryKey: ['holderTransactions', id],
    shows: ['money'],
    // Empty dates become undefined so that no empty text is sent as a date: a start of
    // '2024-03-01' with no end gives `startDate: '2024-03-01'` and `endDate: undefined`.
    load: ({ pageNumber: page, pageSize, search: searchTerm, startDate, endDate }) =>
      load(id, { page, pageSize, searchTerm, startDate: startDate || undefined, endDate: endDate || undefined }),
    initialFilters: NO_FILTERS,
    searchDelayMs: 0,
    staleTime: 0,
  })
  return (
    <Modal title={title} subtitle={subtitle} size="4xl" onClose={onClose}>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter list={list} className="w-40" />
        <FormField label="Açıklama Ara" className="min-w-48 flex-1">
          <TextInput
            type="search"
            placeholder="Açıklamada ara..."
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        <p className="rounded-md bg-sunken px-4 py-2">
          <span className="block text-faint text-xs">Güncel Bakiye</span>
          <Balance value={balance} currency={currency} />
        </p>
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Hareketler yüklenemedi"
        empty={empty}
      >
        {({ items }) => <DataTable label={title} rows={items} columns={columnsFor(typeOf, currency)} />}
      </QueryView>
      <Pagination {...list.pager} />
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * Built per render because the cells depend on the kind of holder and its currency.
 */
const columnsFor = (typeOf: MovementsDialogProps['typeOf'], currency?: string): Column<Transaction>[] => [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: ({ transactionDate }) => toTrDateString(transactionDate) },
  {
    header: 'Tip',
    from: 'md',
    // A type without a tone is shown as plain text. That is the case for bank movements, whose
    // types carry no tone.
    cell({ type }) {
      const { label, tone } = typeOf(type)
      return tone ? <ToneBadge tone={tone}>{label}</ToneBadge> : label
    },
  },
  {
    header: 'Açıklama',
    // An empty description is shown as a dash, and the reference takes a second line only if there
    // is one.
    cell: ({ description, referenceNo }) => (
      <>
        {description || '-'}
        {referenceNo && <span className="block text-faint text-xs">Ref: {referenceNo}</span>}
      </>
    ),
  },
  {
    header: 'Tutar',
    className: 'money',
    // The direction isn't read from the amount but from the type, so a wrong `isIn` would show the
    // money as flowing the other way.
    cell: ({ type, amount }) => <Movement value={amount} currency={currency} isIn={typeOf(type).isIn} />,
  },
  {
    header: 'Bakiye',
    from: 'md',
    className: 'money',
    // The balance right after this movement, as stored with it; nothing is added up here, so
    // filtering or paging doesn't alter it.
    cell: ({ balanceAfter }) => formatMoney(balanceAfter, { unit: currency, place: 'before' }),
  },
]

// The balance must agree with the newest movement, so it isn't taken from the list behind the dialog.
export const RegisterMovementsDialog = ({ register, onClose }: { register: CashRegister; onClose: () => void }) => (
  <MovementsDialog
    title="Kasa Hareketleri"
    subtitle={`${register.name} (${register.code})`}
    holder={useQuery({ ...cashRegisterQuery(register.id), staleTime: 0 }).data ?? register}
    empty="Bu kasa için hareket bulunmuyor."
    load={cashRegistersApi.getTransactions}
    typeOf={cashMovementType}
    onClose={onClose}
  />
)

/**
 * Works like the register's dialog. Until the query has data, the balance is that of the row the
 * user clicked, so the dialog can open at once; name and bank are taken from that row throughout.
 */
export const AccountMovementsDialog = ({ account, onClose }: { account: BankAccount; onClose: () => void }) => (
  <MovementsDialog
    title="Hesap Hareketleri"
    subtitle={`${account.bankName} - ${account.accountName}`}
    holder={useQuery({ ...bankAccountQuery(account.id), staleTime: 0 }).data ?? account}
    empty="Bu hesap için hareket bulunmuyor."
    load={bankAccountsApi.getTransactions}
    typeOf={bankMovementType}
    onClose={onClose}
  />
)
