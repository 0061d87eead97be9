import type { ComponentProps } from 'react'
import { BankAccountChoice } from './BankAccountChoice'
import { CashRegisterChoice } from './CashRegisterChoice'

interface MoneyHolder {
  cashRegisterId: string
  bankAccountId: string
}

interface MoneyHolderChoiceProps extends Pick<ComponentProps<typeof BankAccountChoice>, 'unit' | 'showsBalance'> {
  isCash: boolean
  value: MoneyHolder
  onChange: (chosen: Partial<MoneyHolder>) => void
  /** There is a default register, but mostly no default account. */
  needsAccount?: boolean
  registerTexts?: ComponentProps<typeof CashRegisterChoice>['texts']
  accountTexts?: ComponentProps<typeof BankAccountChoice>['texts']
}

/** Where a payment goes or comes from: cash has a register, everything else an account. */
export const MoneyHolderChoice = ({
  isCash,
  value: { cashRegisterId, bankAccountId },
  onChange,
  needsAccount,
  registerTexts,
  accountTexts,
  ...look
}: MoneyHolderChoiceProps) =>
  isCash ? (
    <CashRegisterChoice
      {...look}
      texts={registerTexts}
      value={cashRegisterId}
      onChange={id => onChange({ cashRegisterId: id })}
    />
  ) : (
    <BankAccountChoice
      {...look}
      required={needsAccount}
      texts={accountTexts}
      value={bankAccountId}
      onChange={id => onChange({ bankAccountId: id })}
    />
  )
