/*
 * Holds the tables of registers, banks and bank accounts and turns what a request says about a
 * payment into a PaymentPart that names the place of the money. Every part is built by readPart,
 * which picks a register for cash and a bank account for any other method; readPayment and
 * readHolder both go through it. Balances live in the ledger under the record's id, and openWith
 * books the first one. At the end the file sets up the default register of a new business and the
 * demo records.
 */
import { BankAccountType, CashMovementType } from '@/services/enums/finance'
import { PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import { feature } from '../../feature'
import { Fields } from '../../fields'
import { movementsOf, OPENING, postAccountMovement } from '../../ledger'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'

/**
 * There is no balance field: the amount follows from the ledger movements under the register's id.
 */
export const cashRegisters = table({ name: '', code: '', description: '', isDefault: false, isActive: true })

export const banks = table({ name: '', code: '', logoUrl: '', isActive: true })

export const bankAccounts = table({
  bankId: '',
  accountName: '',
  accountNo: '',
  iban: '',
  branchCode: '',
  branchName: '',
  accountType: BankAccountType.Current,
  currency: 'TRY',
  description: '',
  isDefault: false,
  isActive: true,
})

/** Amount that was paid by one method, with the register or bank account that received or paid it. */
export interface PaymentPart {
  method: PaymentMethod
  methodName: string
  amount: number
  reference: string | null
  /**
   * readPart fills either the register's id and name or the bank account's, and leaves the other
   * two null.
   */
  cashRegisterId: string | null
  cashRegisterName: string | null
  bankAccountId: string | null
  bankAccountName: string | null
}

function registerFor(tenant: Tenant, id: string) {
  // An empty id means the default register. A business without one gets an error instead of a
  // payment that belongs nowhere.
  const register = id ? cashRegisters(tenant).get(id) : cashRegisters(tenant).all.find(({ isDefault }) => isDefault)
  if (!register) throw invalid('Varsayılan kasa tanımlı değil.')
  return { cashRegisterId: register.id, cashRegisterName: register.name }
}

/** Bank account for card payments at the till that name no other. */
export const defaultAccountId = (tenant: Tenant) =>
  bankAccounts(tenant).all.find(({ isDefault }) => isDefault)?.id ?? ''

/**
 * An unknown or missing bank gives an empty name, so a view never fails because of it.
 */
export const bankNameOf = (tenant: Tenant, bankId: string | null) => banks(tenant).find(bankId ?? '')?.name ?? ''

/**
 * Unlike cash, a bank payment has no fallback here: the caller must name the account. Accounts in
 * other currencies are refused because the amounts of these payments are in lira.
 */
function accountFor(tenant: Tenant, id: string) {
  if (!id) throw invalid('Banka hesabı seçimi zorunludur.')
  const { bankId, accountName, currency } = bankAccounts(tenant).get(id)
  if (currency !== 'TRY') throw invalid(`"${accountName}" bir ${currency} hesabı; TL işlemi yapılamaz.`)
  return { bankAccountId: id, bankAccountName: `${bankNameOf(tenant, bankId)} - ${accountName}` }
}

/** Cash without a register goes to the default one. */
export function readPart(tenant: Tenant, sent: Fields, method = sent.number('method')): PaymentPart {
  const amount = sent.number('amount')
  // Zero passes here; readPayment drops such parts later.
  if (amount < 0) throw invalid('Ödeme tutarı negatif olamaz.')
  // The spread at the end overwrites two of the four nulls. Any method other than cash needs a
  // bank account, even a number without a label, which is shown as "Diğer".
  return {
    method,
    methodName: PAYMENT_METHODS[method as PaymentMethod]?.label ?? 'Diğer',
    amount,
    reference: sent.textOrNull('reference'),
    cashRegisterId: null,
    cashRegisterName: null,
    bankAccountId: null,
    bankAccountName: null,
    ...(method === PaymentMethod.Cash
      ? registerFor(tenant, sent.text('cashRegisterId', ''))
      : accountFor(tenant, sent.text('bankAccountId', ''))),
  }
}

/** The `paymentDetails` of a request. */
export function readPayment(tenant: Tenant, body: Fields) {
  // Each part is read before the zero ones are dropped, so a part of 0 must still name a usable
  // register or account. Amounts of 100, 0 and 50 give two parts and a total of 150.
  const parts = body
    .items('paymentDetails')
    .map(sent => readPart(tenant, sent))
    .filter(({ amount }) => amount > 0)
  return { parts, total: sumMoney(parts.map(({ amount }) => amount)) }
}

/**
 * The id returned is the ledger account that the part moves money in or out of.
 */
export const holderOf = ({ cashRegisterId, bankAccountId }: PaymentPart) => cashRegisterId ?? bankAccountId ?? ''

/**
 * The register or account that a form names: the account if there is one, else the register, else the default register.
 */
export function readHolder(
  tenant: Tenant,
  { amount, ...ids }: Record<'cashRegisterId' | 'bankAccountId', string | null> & { amount: number },
) {
  // Wrapping the values in Fields sends them through the same checks as a request. The method is
  // passed separately, so the wrapped values need no `method` field.
  return readPart(
    tenant,
    new Fields({ ...ids, amount }),
    ids.bankAccountId ? PaymentMethod.BankTransfer : PaymentMethod.Cash,
  )
}

/** Books the balance that an account had when the business began to use the program. */
export function openWith(
  tenant: Tenant,
  accountId: string,
  balance: number,
  transactionDate = new Date().toISOString(),
) {
  // A movement of 0 would say nothing and would keep the record from being removed.
  if (balance === 0) return
  // The sign chooses the type, and the signed balance is booked as it is: -200 becomes an expense
  // of -200.
  const type = balance > 0 ? CashMovementType.Income : CashMovementType.Expense
  postAccountMovement(tenant, accountId, balance, {
    type,
    description: 'Açılış bakiyesi',
    transactionDate,
    sourceId: OPENING,
  })
}

const OPENED_AT = '2025-01-02T06:00:00Z'

feature({
  usage: {
    // Counts the movements of every register, opening balances included.
    cashTransactions: tenant =>
      cashRegisters(tenant).all.reduce((sum, { id }) => sum + movementsOf(tenant, id).length, 0),
  },
  // Payments in cash that name no register need a default one, so a new business starts with it.
  open(tenant) {
    cashRegisters(tenant).add({ name: 'Ana Kasa', code: 'K001', isDefault: true })
  },
  seed({ restaurant, salon }) {
    // The account must be added first, because the opening balance is booked under its new id.
    const openAccount = (tenant: Tenant, balance: number, account: Partial<RowOf<typeof bankAccounts>>) =>
      openWith(tenant, bankAccounts(tenant).add(account).id, balance, OPENED_AT)
    openAccount(salon, 0, {
      bankId: banks(salon).add({ name: 'Çınar Bankası', code: 'CINAR' }).id,
      accountName: 'Salon Hesabı',
      isDefault: true,
    })
    // The ids come back in the order of the list. The third bank's id isn't kept because no
    // account is opened there.
    const [cinar, poyraz] = [
      { name: 'Çınar Bankası', code: 'CINAR' },
      { name: 'Poyraz Bankası', code: 'POYRAZ' },
      { name: 'Yakamoz Katılım', code: 'YKMZ' },
    ].map(bank => banks(restaurant).add(bank).id)
    // This loop has to run before further registers are added, or they would receive 4250 as well.
    for (const { id } of cashRegisters(restaurant).all) openWith(restaurant, id, 4250, OPENED_AT)
    const shopTill = cashRegisters(restaurant).add({ name: 'Dükkân Kasası', code: 'K002' })
    openWith(restaurant, shopTill.id, 1180.5, OPENED_AT)
    cashRegisters(restaurant).add({
      name: 'Eski Kasa',
      code: 'K003',
      description: 'Tadilattan önceki',
      isActive: false,
    })
    openAccount(restaurant, 86_400, {
      bankId: cinar,
      accountName: 'İşletme Hesabı',
      accountNo: '6180-4471',
      iban: 'TR00 0099 9000 0006 1804 4710 01',
      branchName: 'Moda',
      isDefault: true,
    })
    openAccount(restaurant, 23_715.9, { bankId: poyraz, accountName: 'POS Hesabı' })
    // The balance is in euro, so totals must convert it, and accountFor refuses the account for
    // lira payments.
    openAccount(restaurant, 1_240.5, { bankId: poyraz, accountName: 'Euro Hesabı', currency: 'EUR' })
  },
})
