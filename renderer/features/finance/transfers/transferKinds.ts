/*
 * Describes the four kinds of transfer in one table and derives the preselection, the checks and
 * the request fields from it. Each kind names the side that the money leaves and the side that it
 * reaches, and the functions look these up by key instead of treating each kind separately. The
 * dialog works with keys, while stored transfers carry a type number, which transferKindOf leads
 * back to its kind.
 */
import type { BankAccount, CashRegister } from '@/services/api/moneyHolders'
import { type NewTransfer, transfersApi } from '@/services/api/transfers'
import { TransferType } from '@/services/enums/finance'
import type { BadgeTone } from '@/ui/ToneBadge'

export type Side = 'cash' | 'bank'

interface TransferKind {
  type: TransferType
  label: string
  badge: readonly [BadgeTone, string]
  from: Side
  to: Side
  /**
   * The key is passed on with the request so that a repeated attempt can be recognised as the same
   * transfer.
   */
  send: (transfer: NewTransfer, idempotencyKey: string) => Promise<unknown>
}

/**
 * The order here is the order of the choices in the dialog. The key type is derived from this
 * list, so a new key makes the compiler demand an entry in TRANSFER_KINDS.
 */
export const TRANSFER_KEYS = ['cash-to-cash', 'cash-to-bank', 'bank-to-cash', 'bank-to-bank'] as const
export type TransferKey = (typeof TRANSFER_KEYS)[number]

/**
 * Type numbers must differ between the entries, because transferKindOf returns the first match.
 */
export const TRANSFER_KINDS: Record<TransferKey, TransferKind> = {
  'cash-to-cash': {
    type: TransferType.CashToCash,
    label: 'Kasadan Kasaya',
    badge: ['green', 'Kasa→Kasa'],
    from: 'cash',
    to: 'cash',
    send: transfersApi.cashToCash,
  },
  'cash-to-bank': {
    type: TransferType.CashToBank,
    label: 'Kasadan Bankaya',
    badge: ['blue', 'Kasa→Banka'],
    from: 'cash',
    to: 'bank',
    send: transfersApi.cashToBank,
  },
  'bank-to-cash': {
    type: TransferType.BankToCash,
    label: 'Bankadan Kasaya',
    badge: ['purple', 'Banka→Kasa'],
    from: 'bank',
    to: 'cash',
    send: transfersApi.bankToCash,
  },
  'bank-to-bank': {
    type: TransferType.BankToBank,
    label: 'Bankadan Bankaya',
    badge: ['indigo', 'Banka→Banka'],
    from: 'bank',
    to: 'bank',
    send: transfersApi.bankToBank,
  },
}

/**
 * Gives undefined for an unknown number, so callers need a fallback.
 */
export const transferKindOf = (type: number) => Object.values(TRANSFER_KINDS).find(kind => kind.type === type)

/**
 * The field names equal the values of Side, which lets a kind's "from" and "to" index the lists
 * directly.
 */
export interface Holders {
  cash: readonly CashRegister[]
  bank: readonly BankAccount[]
}

/** The two sides of a transfer: registers and accounts by their ids. */
interface Sides {
  sourceId: string
  targetId: string
}

/**
 * Prefers the default holder, then the first in the list; an empty list gives "", which
 * transferRefusal treats as not chosen.
 */
const firstOf = (holders: readonly { id: string; isDefault: boolean }[]) =>
  (holders.find(({ isDefault }) => isDefault) ?? holders[0])?.id ?? ''

/**
 * Preselected source and target of a transfer. Between two registers or two accounts the target stays empty, because it
 * can't be guessed.
 */
export function likelySides(key: TransferKey, holders: Holders): Sides {
  const { from, to } = TRANSFER_KINDS[key]
  return { sourceId: firstOf(holders[from]), targetId: from === to ? '' : firstOf(holders[to]) }
}

/**
 * Lower-case names for use inside the refusal sentences.
 */
const NAMES = { cash: 'kasa', bank: 'banka hesabı' }

/** Why a transfer can't be sent as it is typed. */
export function transferRefusal(key: TransferKey, amount: number | null, { sourceId, targetId }: Sides) {
  const { from, to } = TRANSFER_KINDS[key]
  // Comes first, so a wrong amount is reported before missing sides. The first test covers null, 0
  // and NaN, the second negative amounts.
  if (!amount || amount <= 0) return 'Geçerli bir tutar giriniz'
  // With equal sides the name is said once for both; otherwise each side gets its own.
  if (!sourceId || !targetId)
    return from === to
      ? `Kaynak ve hedef ${NAMES[from]} seçiniz`
      : `Kaynak ${NAMES[from]} ve hedef ${NAMES[to]} seçiniz`
  if (sourceId === targetId) return `Kaynak ve hedef ${NAMES[from]} aynı olamaz`
}

/**
 * Names the ids after the kind's sides: cash-to-bank gives sourceCashRegisterId and
 * destinationBankAccountId. The other two fields are absent, not empty.
 */
export function toSidesRequest(key: TransferKey, { sourceId, targetId }: Sides) {
  const { from, to } = TRANSFER_KINDS[key]
  return {
    [from === 'cash' ? 'sourceCashRegisterId' : 'sourceBankAccountId']: sourceId,
    [to === 'cash' ? 'destinationCashRegisterId' : 'destinationBankAccountId']: targetId,
  }
}
