import { BankAccountChoice } from '@/features/payments/BankAccountChoice'
import { CashRegisterChoice } from '@/features/payments/CashRegisterChoice'

interface MoneySource {
  cashRegisterId: string
  bankAccountId: string
}

interface MoneySourceFieldsProps {
  label: string
  value: MoneySource
  onChange: (source: Partial<MoneySource>) => void
}

/**
 * Chooses a register or an account: while one is chosen, the other can't be. If both are empty, the default register is
 * used.
 */
export const MoneySourceFields = ({
  label,
  value: { cashRegisterId, bankAccountId },
  onChange,
}: MoneySourceFieldsProps) => (
  <>
    <CashRegisterChoice
      texts={{ title: label, folded: 'Varsayılan: Ana Kasa', none: 'Varsayılan (Ana Kasa)' }}
      value={cashRegisterId}
      disabled={bankAccountId !== ''}
      onChange={id => onChange({ cashRegisterId: id })}
    />
    <BankAccountChoice
      texts={{ label: 'veya Banka Hesabı', none: 'Seçiniz...' }}
      value={bankAccountId}
      disabled={cashRegisterId !== ''}
      onChange={id => onChange({ bankAccountId: id })}
    />
  </>
)
