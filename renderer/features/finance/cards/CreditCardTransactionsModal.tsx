/*
 * Shows a card's limit, debt and remaining credit above a paged list of its movements, which can
 * be narrowed by period. Two queries feed the dialog: one for the card itself and one for the
 * movements. Both have a staleTime of 0, so cached data counts as outdated at once. The type of a
 * movement alone decides its colour and sign.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type CreditCard,
  type CreditCardTransaction,
  creditCardQuery,
  creditCardsApi,
} from '@/services/api/creditCards'
import { CREDIT_CARD_MOVEMENT_TYPE_LABELS, CreditCardMovementType as Type } from '@/services/enums/finance'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { formatCardMoney } from './cardMoney'
import { creditLeft } from './usage'

const NO_FILTERS = { startDate: '', endDate: '' }

/**
 * The card from the list fills the heading and the figures until the query answers, so the dialog
 * never opens empty. The remaining credit is worked out by creditLeft from the limit and debt
 * shown beside it, not taken from the server's own figure, so the three always add up.
 */
export function CreditCardTransactionsModal({ card: listed, onClose }: { card: CreditCard; onClose: () => void }) {
  // The debt must agree with the newest movement, so it isn't taken from the list behind the dialog.
  const { data: card = listed } = useQuery({ ...creditCardQuery(listed.id), staleTime: 0 })
  // The card's id is part of the key, as otherwise the cached movements of one card could appear
  // under another.
  const list = usePagedList<CreditCardTransaction, typeof NO_FILTERS>({
    queryKey: ['creditCardTransactions', card.id],
    shows: ['money'],
    // Renames pageNumber to the API's page. An unset date is '' in the filter and is sent as
    // undefined, which leaves that end of the period open.
    load: ({ pageNumber: page, pageSize, startDate, endDate }) =>
      creditCardsApi.getTransactions(card.id, {
        page,
        pageSize,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })
  return (
    <Modal title="Kart Hareketleri" subtitle={card.name} size="4xl" onClose={onClose}>
      <div className="mb-4 grid gap-3 cw-sm:grid-cols-3">
        <FigureCard label="Limit" value={formatCardMoney(card.creditLimit)} />
        <FigureCard
          label="Güncel Borç"
          value={<span className="text-red-ink">{formatCardMoney(card.currentDebt)}</span>}
        />
        <FigureCard
          label="Kullanılabilir"
          value={<span className="text-green-ink">{formatCardMoney(creditLeft(card))}</span>}
        />
      </div>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter list={list} className="w-40" />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kart hareketleri yüklenemedi"
        empty="Bu kart için hareket bulunmuyor."
      >
        {({ items }) => <DataTable label="Kart Hareketleri" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * The wider type admits numbers without a label, so the lookup may give undefined and the compiler
 * accepts the fallback text.
 */
const LABELS: Partial<Record<number, string>> = CREDIT_CARD_MOVEMENT_TYPE_LABELS

/**
 * Any type other than these two counts as raising the debt, including one without a label.
 */
const lowersDebt = ({ type }: CreditCardTransaction) => type === Type.Payment || type === Type.Refund
const toneOf = (row: CreditCardTransaction) => (lowersDebt(row) ? 'text-green-ink' : 'text-red-ink')

const COLUMNS: Column<CreditCardTransaction>[] = [
  { header: 'Tarih', cell: ({ transactionDate }) => toTrDateString(transactionDate) },
  {
    header: 'Tip',
    from: 'sm',
    // The suffix gives the instalment and their total: number 2 of 6 reads "(2/6)". It is left out
    // when the count is missing or 0.
    cell: row => (
      <span className={toneOf(row)}>
        {LABELS[row.type] ?? 'Bilinmiyor'}
        {row.installmentCount ? ` (${row.installmentNo}/${row.installmentCount})` : ''}
      </span>
    ),
  },
  { header: 'Açıklama', cell: ({ merchantName, description }) => merchantName || description || '-' },
  {
    header: 'Tutar',
    className: 'money',
    // The sign comes from the type and not from the amount: 250 is shown with a minus for a
    // payment and with a plus for a purchase.
    cell: row => (
      <span className={`font-medium ${toneOf(row)}`}>
        {lowersDebt(row) ? '-' : '+'}
        {formatCardMoney(row.amount)}
      </span>
    ),
  },
  { header: 'Borç', from: 'sm', className: 'money', cell: ({ debtAfter }) => formatCardMoney(debtAfter) },
]
