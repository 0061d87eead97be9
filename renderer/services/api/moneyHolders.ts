/*
 * Reads and writes a business's cash registers, bank accounts and banks. Registers and accounts
 * get the same calls from one factory, which differ only in the root address and the types, while
 * banks have a smaller set of their own. The queries wrap the reads for the cache, and all of them
 * are marked as showing money. None sets a stale time, so the query client's default applies.
 */
import { queryOptions } from '@tanstack/react-query'
import type { BankAccountType, BankMovementType, CashMovementType } from '../enums/finance'
import { get, getList, getPage, path, put, unwrapped } from '../http/calls'
import { writesAt } from '../http/records'

export interface Bank {
  id: string
  name: string
  code: string
  logoUrl?: string | null
  accountCount?: number
  isActive: boolean
}

/**
 * Leaves out `id` and `accountCount`, which aren't part of what a form fills in.
 */
export type BankInput = Pick<Bank, 'name' | 'code' | 'logoUrl' | 'isActive'>

/** Fields that cash registers and bank accounts share. */
interface MoneyHolder {
  id: string
  balance: number
  isDefault: boolean
  isActive: boolean
  description?: string | null
}

export interface CashRegister extends MoneyHolder {
  name: string
  code: string
}

export interface BankAccount extends MoneyHolder {
  bankId: string
  bankName: string
  accountName: string
  accountNo?: string | null
  iban?: string | null
  branchCode?: string | null
  branchName?: string | null
  accountType?: BankAccountType
  currency?: string
}

/**
 * `Type` is the only difference between the movements of a register and those of an account, so a
 * field added here appears in both.
 */
interface Movement<Type> {
  id: string
  type: Type
  /** Without a sign: the type tells the direction. */
  amount: number
  balanceAfter: number
  transactionDate: string
  referenceNo?: string | null
  description?: string | null
}
export type CashRegisterTransaction = Movement<CashMovementType>
export type BankAccountTransaction = Movement<BankMovementType>

/**
 * `root` is joined in front of the `path` template, and only the id is inserted through it. For
 * '/cash-registers' and the id "7", `getTransactions` asks for '/cash-registers/7/transactions'.
 * The type parameters aren't checked against `root`, so each call below must pair them correctly.
 */
const moneyHoldersApi = <Holder, Transaction>(root: '/cash-registers' | '/bank-accounts') => ({
  getAll: (filter?: object) => getList<Holder>(root, filter),
  getPage: (filter: object) => getPage<Holder>(root, filter),
  getById: (id: string) => unwrapped(get<Holder>(root + path`/${id}`)),
  getTransactions: (id: string, filter?: object) => getPage<Transaction>(root + path`/${id}/transactions`, filter),
  getBalance: (id: string) => get(root + path`/${id}/balance`),
  ...writesAt<object>(root),
  setDefault: (id: string) => put(root + path`/${id}/set-default`),
})

export const cashRegistersApi = moneyHoldersApi<CashRegister, CashRegisterTransaction>('/cash-registers')
export const bankAccountsApi = moneyHoldersApi<BankAccount, BankAccountTransaction>('/bank-accounts')

export const banksApi = {
  getAll: (filter?: object) => getList<Bank>('/banks', filter),
  getById: (id: string) => unwrapped(get<Bank>(path`/banks/${id}`)),
  ...writesAt<BankInput>('/banks'),
}

export const cashRegisterQuery = (id: string) =>
  queryOptions({
    queryKey: ['cashRegister', id],
    queryFn: () => cashRegistersApi.getById(id),
    meta: { shows: ['money'] },
  })

export const bankAccountQuery = (id: string) =>
  queryOptions({
    queryKey: ['bankAccount', id],
    queryFn: () => bankAccountsApi.getById(id),
    meta: { shows: ['money'] },
  })

export const bankQuery = (id: string) =>
  queryOptions({ queryKey: ['bank', id], queryFn: () => banksApi.getById(id), meta: { shows: ['money'] } })

/**
 * `withPassive` is part of the key, so the two lists are cached apart. `banksQuery()` asks for
 * active banks under ['banks', false]; `banksQuery(true)` leaves `isActive` undefined instead of
 * filtering by it.
 */
export const banksQuery = (withPassive = false) =>
  queryOptions({
    queryKey: ['banks', withPassive],
    queryFn: () => banksApi.getAll({ isActive: withPassive ? undefined : true, pageSize: 100 }),
    meta: { shows: ['money'] },
  })

/** Active registers, for lists of choices. */
export const activeCashRegistersQuery = () =>
  queryOptions({
    queryKey: ['cashRegisters'],
    // The key doesn't name this filter. A list with another filter needs a key of its own, or the
    // two would overwrite each other in the cache.
    queryFn: () => cashRegistersApi.getAll({ isActive: true, pageSize: 100 }),
    meta: { shows: ['money'] },
  })

/** Active accounts, for lists of choices. */
export const activeBankAccountsQuery = () =>
  queryOptions({
    queryKey: ['bankAccounts'],
    // One request for up to 100 accounts; no further page is fetched here.
    queryFn: () => bankAccountsApi.getAll({ isActive: true, pageSize: 100 }),
    meta: { shows: ['money'] },
  })
