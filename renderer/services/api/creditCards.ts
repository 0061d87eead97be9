import { queryOptions } from '@tanstack/react-query'
import type { CreditCardMovementType } from '../enums/finance'
import { getPage, once, path, post } from '../http/calls'
import { recordsAt } from '../http/records'

/** A card with which the business pays. Amounts are in lira. */
export interface CreditCard {
  id: string
  name: string
  bankId?: string | null
  bankName?: string | null
  lastFourDigits?: string | null
  cardHolder?: string | null
  creditLimit: number
  /** The amount that the business owes on the card. */
  currentDebt: number
  availableCredit?: number | null
  /** Day of the month, as is `dueDay`. */
  cutOffDay: number
  dueDay: number
  isActive?: boolean
  description?: string | null
}

export interface CreditCardTransaction {
  id: string
  type: CreditCardMovementType
  /** Without a sign: the type tells the direction. */
  amount: number
  transactionDate: string
  merchantName?: string | null
  description?: string | null
  installmentNo?: number | null
  installmentCount?: number | null
  debtAfter: number
}

export interface CardExpense {
  amount: number
  transactionDate: string
  description?: string
  merchantName?: string
  /** Undefined for a single payment. */
  installmentCount?: number
}

export interface CardPayment {
  amount: number
  paymentDate: string
  /** Without `cashRegisterId` and `bankAccountId`, the default register pays. */
  cashRegisterId?: string
  bankAccountId?: string
  description?: string
}

export const creditCardsApi = {
  ...recordsAt<CreditCard, object, object>('/credit-cards'),
  getTransactions: (id: string, filter: object) =>
    getPage<CreditCardTransaction>(path`/credit-cards/${id}/transactions`, filter),
  recordExpense: (id: string, expense: CardExpense, idempotencyKey: string) =>
    post(path`/credit-cards/${id}/expense`, expense, once(idempotencyKey)),
  recordPayment: (id: string, payment: CardPayment, idempotencyKey: string) =>
    post(path`/credit-cards/${id}/payment`, payment, once(idempotencyKey)),
}

export const creditCardQuery = (id: string) =>
  queryOptions({ queryKey: ['creditCard', id], queryFn: () => creditCardsApi.getById(id), meta: { shows: ['money'] } })
