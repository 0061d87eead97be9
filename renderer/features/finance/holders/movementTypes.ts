/*
 * Turns the numeric movement types of registers and bank accounts into a label, a direction and,
 * for registers, a badge colour. Each kind has its own function because the numbers come from
 * separate enums. Numbers that aren't listed still give a usable result.
 */
import {
  BANK_MOVEMENT_TYPE_LABELS,
  BankMovementType as Bank,
  CASH_MOVEMENT_TYPE_LABELS,
  CashMovementType as Cash,
} from '@/services/enums/finance'
import type { BadgeTone } from '@/ui/ToneBadge'

/**
 * `isIn` is true for money coming in. Without a `tone`, the movements table shows the label as
 * plain text.
 */
export interface MovementType {
  label: string
  isIn: boolean
  tone?: BadgeTone
}

/**
 * `Partial` makes a lookup possibly undefined, so the compiler demands the fallback for unlisted
 * numbers.
 */
const CASH_TYPES: Partial<Record<number, MovementType>> = {
  [Cash.Income]: { label: CASH_MOVEMENT_TYPE_LABELS[Cash.Income], isIn: true, tone: 'green' },
  [Cash.Expense]: { label: CASH_MOVEMENT_TYPE_LABELS[Cash.Expense], isIn: false, tone: 'red' },
  [Cash.TransferIn]: { label: CASH_MOVEMENT_TYPE_LABELS[Cash.TransferIn], isIn: true, tone: 'blue' },
  [Cash.TransferOut]: { label: CASH_MOVEMENT_TYPE_LABELS[Cash.TransferOut], isIn: false, tone: 'orange' },
  [Cash.CreditCardPayment]: {
    label: CASH_MOVEMENT_TYPE_LABELS[Cash.CreditCardPayment],
    isIn: false,
    tone: 'purple',
  },
}

/**
 * Widened to any number as key, so that an unlisted type can be looked up and gives undefined.
 */
const BANK_LABELS: Partial<Record<number, string>> = BANK_MOVEMENT_TYPE_LABELS
/**
 * The bank types that count as incoming; a new incoming type has to be added here, or it shows as
 * outgoing.
 */
const INTO_THE_BANK: readonly number[] = [Bank.Deposit, Bank.TransferIn, Bank.Interest]

const UNKNOWN: MovementType = { label: 'Bilinmiyor', isIn: false, tone: 'gray' }

/**
 * The server may send a type that this version of the program doesn't know. To be on the safe side, it counts as
 * outgoing money.
 */
export const cashMovementType = (type: number): MovementType => CASH_TYPES[type] ?? UNKNOWN

/**
 * An unlisted number gets the unknown label and `isIn: false`, but no grey tone.
 */
export const bankMovementType = (type: number): MovementType => ({
  label: BANK_LABELS[type] ?? UNKNOWN.label,
  isIn: INTO_THE_BANK.includes(type),
})
