import type { TransferType } from '../enums/finance'
import { getPage, once, post } from '../http/calls'

export interface Transfer {
  id: string
  type: TransferType
  /** In lira. */
  amount: number
  transferDate: string
  /** The register or account, as the server names it. */
  sourceDisplay: string
  destinationDisplay: string
  description?: string | null
  /** Names of the stored files, as a JSON list in a string. */
  attachments?: string | null
}

export interface NewTransfer {
  sourceCashRegisterId?: string
  sourceBankAccountId?: string
  destinationCashRegisterId?: string
  destinationBankAccountId?: string
  amount: number
  transferDate: string
  description?: string
  attachments?: string[]
}

const create = (kind: string) => (transfer: NewTransfer, idempotencyKey: string) =>
  post(`/transfers/${kind}`, transfer, once(idempotencyKey))

export const transfersApi = {
  getAll: (filter: object) => getPage<Transfer>('/transfers', filter),
  cashToCash: create('cash-to-cash'),
  cashToBank: create('cash-to-bank'),
  bankToCash: create('bank-to-cash'),
  bankToBank: create('bank-to-bank'),
}
