/*
 * Moves money between two tills or bank accounts of a tenant and lists past transfers. `transfer`
 * resolves both sides to holders, makes its checks, posts one movement out and one in, and stores
 * a record under the id of the first. It posts straight to the ledger and adds no transaction
 * details, so a transfer counts as neither income nor expense. The four posting routes differ only
 * in the kinds of holder they hand to `create`.
 */
import { CashMovementType, TransferType } from '@/services/enums/finance'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { balanceOf, postAccountMovement } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { table } from '../../tables'
import { momentOf } from '../customers/customerAccounts'
import { holderOf, readHolder } from './moneyHolders'

/** Under the id of the movement that took the money from its source. */
export const transfers = table({
  type: TransferType.CashToCash,
  amount: 0,
  transferDate: '',
  sourceDisplay: '',
  destinationDisplay: '',
  description: '',
  /** A list as JSON text. */
  attachments: '',
})

/**
 * One of the two ids names the holder; the one left out is passed on as null.
 */
interface Side {
  cashRegisterId?: string | null
  bankAccountId?: string | null
}

interface NewTransfer {
  from: Side
  to: Side
  amount: number
  transferDate: string
  description?: string
  attachments?: string[]
}

export function transfer(
  tenant: Tenant,
  { from, to, amount, transferDate, description = '', attachments = [] }: NewTransfer,
) {
  const sideOf = ({ cashRegisterId = null, bankAccountId = null }: Side) =>
    readHolder(tenant, { cashRegisterId, bankAccountId, amount })
  const [source, target] = [sideOf(from), sideOf(to)]
  // Comparing holder ids works alike for registers and bank accounts.
  const [sourceId, targetId] = [holderOf(source), holderOf(target)]
  // These checks stand before the first posting, so a refusal leaves both balances untouched.
  if (amount <= 0) throw invalid('Geçerli bir tutar giriniz.')
  if (sourceId === targetId) throw conflict('Kaynak ve hedef aynı olamaz.')
  // The whole balance may leave: with 500 in the source, 500 passes and 500.01 is refused.
  if (amount > balanceOf(tenant, sourceId)) throw conflict('Kaynak bakiyesi yetersiz.')
  const [sourceDisplay, destinationDisplay] = [source, target].map(
    ({ cashRegisterName, bankAccountName }) => cashRegisterName ?? bankAccountName ?? '',
  )
  // Both movements share one moment, while the stored record keeps `transferDate` as it was given.
  const movement = { transactionDate: momentOf(transferDate) }
  // Posted first because its id links the incoming movement and becomes the id of the record.
  // Without a description each movement names the opposite side; the record's own description
  // stays empty.
  const { id } = postAccountMovement(tenant, sourceId, -amount, {
    ...movement,
    type: CashMovementType.TransferOut,
    description: description || `Hedef: ${destinationDisplay}`,
  })
  postAccountMovement(tenant, targetId, amount, {
    ...movement,
    type: CashMovementType.TransferIn,
    description: description || `Kaynak: ${sourceDisplay}`,
    sourceId: id,
  })
  // The type follows from which sides have a bank account: a register as source and an account as
  // target give `CashToBank`.
  return transfers(tenant).add({
    id,
    type: source.bankAccountId
      ? target.bankAccountId
        ? TransferType.BankToBank
        : TransferType.BankToCash
      : target.bankAccountId
        ? TransferType.CashToBank
        : TransferType.CashToCash,
    amount,
    transferDate,
    sourceDisplay,
    destinationDisplay,
    description,
    attachments: attachments.length > 0 ? JSON.stringify(attachments) : '',
  })
}

/** The path says whether source and destination are a register or a bank account. */
const create =
  (source: 'CashRegister' | 'BankAccount', target: 'CashRegister' | 'BankAccount') =>
  ({ tenant, body }: Call) =>
    transfer(tenant, {
      from: sideIn(source, body.text(`source${source}Id`)),
      to: sideIn(target, body.text(`destination${target}Id`)),
      amount: body.number('amount'),
      transferDate: body.text('transferDate'),
      description: body.text('description', ''),
      attachments: body.texts('attachments', []),
    })

const sideIn = (kind: 'CashRegister' | 'BankAccount', id: string): Side =>
  kind === 'CashRegister' ? { cashRegisterId: id } : { bankAccountId: id }

// The kinds also decide which body fields are read: cash-to-bank takes `sourceCashRegisterId` and
// `destinationBankAccountId`. The list reverses the table's order before it is filtered and paged.
feature({
  module: 'transfers',
  routes: [
    get('/transfers', ({ tenant, query }) =>
      pageOf(
        selectRows(transfers(tenant).all.reverse(), query, { search: ['description'], date: 'transferDate' }),
        query,
      ),
    ),
    post('/transfers/cash-to-cash', create('CashRegister', 'CashRegister')),
    post('/transfers/cash-to-bank', create('CashRegister', 'BankAccount')),
    post('/transfers/bank-to-cash', create('BankAccount', 'CashRegister')),
    post('/transfers/bank-to-bank', create('BankAccount', 'BankAccount')),
  ],
})
