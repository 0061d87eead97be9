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
  /** True if a bank account must be chosen: unlike for registers, there is mostly no default one. */
  needsAccount?: boolean
  registerTexts?: ComponentProps<typeof CashRegisterChoice>['texts']
  accountTexts?: ComponentProps<typeof BankAccountChoice>['texts']
}

/** Chooses the register for a cash payment, or the bank account for any other. */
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
