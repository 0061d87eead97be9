import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { PaymentMethod } from '@/services/enums/payments'

export interface PaymentChoice {
  method: PaymentMethod
  /** Like `bankAccountId`, "" if the business has none. */
  cashRegisterId: string
  bankAccountId: string
}

/**
 * The default register or account if none is chosen. A chosen one stays even if a colleague removes it: the money must not
 * be booked to another one without the cashier's knowledge.
 */
const chosenOrUsual = (holders: readonly { id: string; isDefault: boolean }[], chosenId: string) =>
  chosenId || ((holders.find(({ isDefault }) => isDefault) ?? holders[0])?.id ?? '')

/** The method of a payment, and the register or account that gets the money. */
export function usePaymentChoice() {
  const { data: registers = [] } = useQuery({ ...activeCashRegistersQuery(), staleTime: 0 })
  const { data: accounts = [] } = useQuery({ ...activeBankAccountsQuery(), staleTime: 0 })
  const [wanted, want] = useState<PaymentChoice>({ method: PaymentMethod.Cash, cashRegisterId: '', bankAccountId: '' })
  const value: PaymentChoice = {
    method: wanted.method,
    cashRegisterId: chosenOrUsual(registers, wanted.cashRegisterId),
    bankAccountId: chosenOrUsual(accounts, wanted.bankAccountId),
  }
  return {
    value,
    registers,
    accounts,
    choose: (change: Partial<PaymentChoice>) => want(before => ({ ...before, ...change })),
  }
}

/** A choice with its own method, which starts as cash. Register and account are those of the shared choice. */
export function useOwnMethod(shared: ReturnType<typeof usePaymentChoice>): typeof shared {
  const [method, setMethod] = useState(PaymentMethod.Cash)
  return {
    ...shared,
    value: { ...shared.value, method },
    choose: ({ method: chosen = method, ...holder }) => {
      setMethod(chosen)
      shared.choose(holder)
    },
  }
}

/** As requests name it: cash goes into a register, everything else to the bank. */
export const toTill = ({ method, cashRegisterId, bankAccountId }: PaymentChoice) => ({
  paymentMethod: method,
  ...(method === PaymentMethod.Cash
    ? { cashRegisterId: cashRegisterId || undefined }
    : { bankAccountId: bankAccountId || undefined }),
})
