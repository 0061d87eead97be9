import { PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { sumMoney } from '@/utils/money'
import { feature } from '../../feature'
import type { Fields } from '../../fields'
import { balanceOf, postAccountMovement } from '../../ledger'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'

export const cashRegisters = table({ name: '', code: '', description: '', isDefault: false, isActive: true })

export const bankAccounts = table({
  bankName: '',
  accountName: '',
  iban: '',
  currency: 'TRY',
  description: '',
  isDefault: false,
  isActive: true,
})

/** The part of a payment that one method took, and where the money went. */
export interface PaymentPart {
  method: PaymentMethod
  methodName: string
  amount: number
  reference: string | null
  cashRegisterId: string | null
  cashRegisterName: string | null
  bankAccountId: string | null
  bankAccountName: string | null
}

function registerFor(tenant: Tenant, id: string) {
  const register = id ? cashRegisters(tenant).get(id) : cashRegisters(tenant).all.find(({ isDefault }) => isDefault)
  if (!register) throw invalid('Varsayılan kasa tanımlı değil.')
  return { cashRegisterId: register.id, cashRegisterName: register.name }
}

/** Where card payments of the till go unless it names another account. */
export const defaultAccountId = (tenant: Tenant) =>
  bankAccounts(tenant).all.find(({ isDefault }) => isDefault)?.id ?? ''

function accountFor(tenant: Tenant, id: string) {
  if (!id) throw invalid('Banka hesabı seçimi zorunludur.')
  const { bankName, accountName } = bankAccounts(tenant).get(id)
  return { bankAccountId: id, bankAccountName: `${bankName} - ${accountName}` }
}

/** Cash without a register goes to the default one. */
export function readPart(tenant: Tenant, sent: Fields, method = sent.number('method')): PaymentPart {
  const amount = sent.number('amount')
  if (amount < 0) throw invalid('Ödeme tutarı negatif olamaz.')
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
  const parts = body
    .items('paymentDetails')
    .map(sent => readPart(tenant, sent))
    .filter(({ amount }) => amount > 0)
  return { parts, total: sumMoney(parts.map(({ amount }) => amount)) }
}

export const holderOf = ({ cashRegisterId, bankAccountId }: PaymentPart) => cashRegisterId ?? bankAccountId ?? ''

const withBalance = <Row extends { id: string }>(row: Row, { tenant }: { tenant: Tenant }) => ({
  ...row,
  balance: balanceOf(tenant, row.id),
})

feature({
  routes: [
    resource('/cash-registers', cashRegisters, { only: ['list', 'read'], view: withBalance }),
    resource('/bank-accounts', bankAccounts, { only: ['list', 'read'], view: withBalance }),
  ],
  open(tenant) {
    cashRegisters(tenant).add({ name: 'Ana Kasa', code: 'K001', isDefault: true })
  },
  seed({ restaurant, salon }) {
    bankAccounts(salon).add({ bankName: 'Çınar Bankası', accountName: 'Salon Hesabı', isDefault: true })
    const opening = {
      type: TransactionType.Income,
      description: 'Açılış bakiyesi',
      transactionDate: '2025-01-02T06:00:00Z',
    }
    const fill = (holder: RowOf<typeof cashRegisters> | RowOf<typeof bankAccounts>, lira: number) =>
      postAccountMovement(restaurant, holder.id, lira, opening)
    for (const register of cashRegisters(restaurant).all) fill(register, 4250)
    fill(cashRegisters(restaurant).add({ name: 'Dükkân Kasası', code: 'K002' }), 1180.5)
    fill(
      bankAccounts(restaurant).add({ bankName: 'Çınar Bankası', accountName: 'İşletme Hesabı', isDefault: true }),
      86_400,
    )
    fill(bankAccounts(restaurant).add({ bankName: 'Poyraz Bankası', accountName: 'POS Hesabı' }), 23_715.9)
  },
})
