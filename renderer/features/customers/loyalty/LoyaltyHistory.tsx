/*
 * Renders a customer's point movements as a table, or one line of text when there are none. The
 * columns are constant, and each cell works from a single transaction. The type and points columns
 * share isTakenBack, so the badge for a withdrawn earning and its struck-through number appear
 * together.
 */
import { Undo2 } from 'lucide-react'
import type { LoyaltyTransaction } from '@/services/api/loyalty'
import { LoyaltyTransactionType } from '@/services/enums/loyalty'
import { type Column, DataTable } from '@/ui/DataTable'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { formatInteger } from '@/utils/numbers'
import { joined } from '@/utils/text'

const { Earn, Redeem, Adjustment, Reversal } = LoyaltyTransactionType

/**
 * Partial, because the type column falls back to gray for a type without a tone.
 */
const TONES: Partial<Record<LoyaltyTransactionType, BadgeTone>> = {
  [Earn]: 'green',
  [Redeem]: 'blue',
  [Adjustment]: 'amber',
  [Reversal]: 'red',
}

/**
 * Only earnings count. A reversed movement of another type keeps its usual look.
 */
const isTakenBack = ({ type, isReversed }: LoyaltyTransaction) => type === Earn && isReversed === true

/**
 * The check for withdrawn earnings must come first, or their positive points would be shown in
 * green like valid ones.
 */
function pointsClass(transaction: LoyaltyTransaction) {
  if (isTakenBack(transaction)) return 'text-faint line-through'
  return transaction.points < 0 ? 'text-red-ink' : 'text-green-ink'
}

const COLUMNS: Column<LoyaltyTransaction>[] = [
  {
    header: 'Tarih',
    className: 'whitespace-nowrap',
    cell: ({ createdAt }) => formatIstanbulDateTime(createdAt),
  },
  {
    header: 'Tür',
    cell: transaction => (
      <span className="inline-flex flex-wrap gap-1">
        <ToneBadge tone={TONES[transaction.type] ?? 'gray'}>{transaction.typeName}</ToneBadge>
        {isTakenBack(transaction) && (
          <ToneBadge tone="red">
            <Undo2 size={12} aria-hidden /> Geri alındı
          </ToneBadge>
        )}
      </span>
    ),
  },
  { header: 'Açıklama', from: 'sm', cell: ({ ruleName, description }) => joined(' — ', ruleName, description) || '-' },
  {
    header: 'Kaynak',
    from: 'md',
    // When both parts are missing, the joined text is empty and the dash takes its place.
    cell: ({ sourceTypeName, sourceLabel }) => joined(' · ', sourceTypeName, sourceLabel) || '-',
  },
  {
    header: 'Puan',
    className: 'money',
    // A negative number brings its own minus, so only the plus is added: 20 is shown as +20, and 0
    // has no sign.
    cell: transaction => (
      <span className={pointsClass(transaction)}>
        {transaction.points > 0 && '+'}
        {formatInteger(transaction.points)}
      </span>
    ),
  },
  { header: 'İşlemi Yapan', from: 'lg', cell: ({ createdByName }) => createdByName || '-' },
]

export const LoyaltyHistory = ({ transactions }: { transactions: readonly LoyaltyTransaction[] }) =>
  transactions.length > 0 ? (
    <DataTable label="Puan Hareketleri" rows={transactions} columns={COLUMNS} />
  ) : (
    <p className="py-6 text-center text-muted">Henüz puan hareketi bulunmuyor</p>
  )
