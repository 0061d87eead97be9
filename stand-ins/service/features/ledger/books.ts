/*
 * Builds the journal from the movements of money and adds it up by account. Each holder of a
 * balance, such as a till, customer or paper, is first given an account code. Its movements then
 * become entries of two lines that cancel out, joined by the entries written by hand. Only the
 * latter are stored, so the rest is worked out anew at each call. The statements take the numbered
 * journal and pass it to turnover.
 */
import { CustomerAccountEntryType } from '@/services/enums/customers'
import {
  JournalEntryStatus,
  PaperDirection,
  JournalEntrySourceType as Source,
  SupplierAccountEntryType,
} from '@/services/enums/finance'
import { TransactionType } from '@/services/enums/salon'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { movementsOf, OPENING } from '../../ledger'
import type { Tenant } from '../../people'
import { table } from '../../tables'
import { customers } from '../customers/customers'
import { creditCards } from '../finance/creditCards'
import { bankAccounts, cashRegisters } from '../finance/moneyHolders'
import { papers } from '../finance/papers'
import { categoryOf } from '../finance/transactions'
import { staff } from '../staff/staff'
import { suppliers } from '../suppliers/suppliers'
import { inLira } from './currencies'

// Double-entry accounting, computed from the ledger: each movement of money is an entry on two accounts of the chart.
// Every statement adds these entries up.

interface EntryLine {
  code: string
  /** In lira; a credit is below zero. */
  debit: number
}

/** Entries without a movement of money, such as depreciation. Drafts don't count in the statements. */
export const writtenEntries = table({
  entryDate: '',
  description: '',
  entryType: Source.General,
  status: JournalEntryStatus.Posted,
  lines: [] as EntryLine[],
})

type Movement = ReturnType<typeof movementsOf>[number]

interface Account {
  id: string
  code: string
  source: Source
  /** Whether the balance is a debt of the business. */
  isDebt?: boolean
  /**
   * Left out for accounts kept in lira.
   */
  currency?: string
  /** Code of the opposite account for a movement without a counterpart in another account. */
  against: (movement: Movement) => string
}

const EXPENSES = '770'

/**
 * Lists each row that can have movements with its code in the chart. A new kind of holder has to
 * be added here, or its movements never reach the books.
 */
function accountsOf(tenant: Tenant): Account[] {
  const each = (rows: { id: string }[], account: Omit<Account, 'id'>): Account[] =>
    rows.map(({ id }) => ({ id, ...account }))
  // A reversal goes back to what it undoes. Money paid out to reverse income goes to 610, and
  // money coming in to reverse an expense lowers 770. Without a category, money in counts as sales
  // on 600 and money out as an expense.
  const againstMoney = ({ id, type }: Movement) => {
    const { isReversal = false, categoryName } = categoryOf(tenant, id) ?? {}
    if (type === TransactionType.Expense) return isReversal ? '610' : EXPENSES
    if (isReversal) return EXPENSES
    return categoryName === 'Diğer Gelir' ? '649' : '600'
  }
  return [
    ...each(cashRegisters(tenant).all, { code: '100', source: Source.Cash, against: againstMoney }),
    ...bankAccounts(tenant).all.map(({ id, currency }) => ({
      id,
      code: '102',
      source: Source.Bank,
      currency,
      against: againstMoney,
    })),
    ...each(creditCards(tenant).all, { code: '309', source: Source.General, isDebt: true, against: () => EXPENSES }),
    ...each(customers(tenant).all, {
      code: '120',
      source: Source.SaleInvoice,
      against: ({ type }) =>
        type === CustomerAccountEntryType.Refund || type === CustomerAccountEntryType.Adjustment ? '610' : '600',
    }),
    ...each(suppliers(tenant).all, {
      code: '320',
      source: Source.PurchaseInvoice,
      isDebt: true,
      against: ({ type }) => (type === SupplierAccountEntryType.Adjustment ? '659' : '153'),
    }),
    ...each(staff(tenant).all, { code: '335', source: Source.General, isDebt: true, against: () => EXPENSES }),
    ...papers(tenant).all.map(({ id, kind, direction }) => {
      // The first code of each pair is for papers received, the second for papers given.
      const [source, codes] =
        kind === 'cheque' ? [Source.Cheque, ['101', '103']] : [Source.PromissoryNote, ['121', '321']]
      const isDebt = direction === PaperDirection.Given
      // A paper that settles no other account counts as an advance: 159 when given, 340 when
      // received.
      return { id, source, isDebt, code: codes[isDebt ? 1 : 0] ?? '', against: () => (isDebt ? '159' : '340') }
    }),
  ]
}

/** A transfer or settled debt moves two accounts. Both movements become one entry. */
function movementEntries(tenant: Tenant) {
  // A debt that grows is a credit, so its sign is turned. A supplier balance rising by 200 becomes
  // -200 on 320, while a till rising by 200 becomes 200 on 100.
  const movements = accountsOf(tenant).flatMap(account =>
    movementsOf(tenant, account.id).map(movement => ({
      ...movement,
      account,
      debit: inLira(tenant, account.currency ?? 'TRY', account.isDebt ? -movement.change : movement.change),
    })),
  )
  // Pairs are found by id across all accounts, so this map must hold every movement before any
  // entry is made.
  const byId = new Map(movements.map(movement => [movement.id, movement]))
  // For each movement, the debits of the movements that name it as their source.
  const answered = new Map<string, number[]>()
  for (const { sourceId, debit } of movements)
    if (sourceId && byId.has(sourceId)) answered.set(sourceId, [...(answered.get(sourceId) ?? []), debit])
  return movements.flatMap(movement => {
    const { id, account, description, transactionDate } = movement
    const other = byId.get(movement.sourceId ?? '')
    // A movement with a source is booked in full against it. The source keeps only what its
    // answers leave over. A transfer of 500 from till to bank gives -500 + 500 = 0 for the till,
    // while a sale of 100 on account with 60 paid leaves 100 - 60 = 40.
    const debit = other ? movement.debit : sumMoney([movement.debit, ...(answered.get(id) ?? [])])
    // The other movement of the pair already carries the whole entry, so booking this one too
    // would count it twice.
    if (debit === 0) return []
    const isOpening = movement.sourceId === OPENING
    // A known partner comes first, then capital for opening balances, and only then the account's
    // own rule.
    const against = other?.account.code ?? (isOpening ? '500' : account.against(movement))
    return {
      id,
      entryDate: turkeyDayOf(transactionDate),
      description,
      entryType: isOpening ? Source.Opening : other ? pairSource(other.account, account) : account.source,
      status: JournalEntryStatus.Posted,
      lines: [
        { code: account.code, debit },
        { code: against, debit: -debit },
      ],
    }
  })
}

/**
 * The first account is that of the source movement, and its code decides. The second one's own
 * source is used only when the first is no customer, supplier, till or bank.
 */
function pairSource({ code }: Account, { source }: Account): Source {
  if (code === '120') return Source.CustomerPayment
  if (code === '320') return Source.SupplierPayment
  return code === '100' || code === '102' ? Source.Transfer : source
}

/** The journal, oldest entry first. Numbers follow the calendar. */
export const entriesOf = (tenant: Tenant) =>
  [...writtenEntries(tenant).all, ...movementEntries(tenant)]
    .sort((a, b) => a.entryDate.localeCompare(b.entryDate))
    .map((entry, index) => ({
      ...entry,
      entryNo: `YF-${entry.entryDate.slice(0, 4)}-${String(index + 1).padStart(6, '0')}`,
    }))
/**
 * The entry number is a position in the sorted journal. An entry added with an earlier date
 * therefore shifts the numbers of all later ones.
 */
export type BookEntry = ReturnType<typeof entriesOf>[number]

/** Debits and credits of each account in the posted entries of the wanted days. */
export function turnover(entries: BookEntry[], isWanted: (day: string) => boolean) {
  const accounts = new Map<string, { debits: number[]; credits: number[] }>()
  for (const { entryDate, status, lines } of entries) {
    if (status !== JournalEntryStatus.Posted || !isWanted(entryDate)) continue
    for (const { code, debit } of lines) {
      const account = accounts.get(code) ?? { debits: [], credits: [] }
      accounts.set(code, account)
      // Credits are stored without their minus sign, so both totals come out positive.
      if (debit > 0) account.debits.push(debit)
      else account.credits.push(-debit)
    }
  }
  return new Map(
    Array.from(accounts, ([code, { debits, credits }]) => {
      const [debit, credit] = [sumMoney(debits), sumMoney(credits)]
      // The balance is debit minus credit, so accounts that normally hold credits come out below
      // zero. Sales of 1000 on 600 give -1000.
      return [code, { debit, credit, balance: sumMoney([debit, -credit]) }]
    }),
  )
}
