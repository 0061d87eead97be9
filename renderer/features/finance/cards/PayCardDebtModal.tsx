/*
 * Records a payment towards a card's debt, taken from a cash register or a bank account. The form
 * starts with the whole debt as the amount. On submit the field rules and refuse guard the input,
 * and onSubmit then reduces the form values to a payment that carries the id for the chosen source
 * only. The default bank account, once loaded, stands in when the user picks none.
 */
import { useQuery } from '@tanstack/react-query'
import { MoneyHolderChoice } from '@/features/payments/MoneyHolderChoice'
import { type CardPayment, type CreditCard, creditCardsApi } from '@/services/api/creditCards'
import { activeBankAccountsQuery } from '@/services/api/moneyHolders'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { toLocalIsoDate } from '@/utils/days'
import { formatCardMoney } from './cardMoney'

const SOURCES = [
  { value: 'cash', label: 'Kasa' },
  { value: 'bank', label: 'Banka' },
] as const
/**
 * Typed as either source, so that the form's field can change to 'bank' later.
 */
const FIRST_SOURCE: (typeof SOURCES)[number]['value'] = 'cash'

export function PayCardDebtModal({ card, onClose }: { card: CreditCard; onClose: () => void }) {
  const accounts = useQuery(activeBankAccountsQuery())
  // Undefined while the accounts load, and also when none is marked as default. In both cases a
  // bank payment needs an explicit choice, and the form says so through needsAccount and the
  // placeholder.
  const defaultAccount = accounts.data?.find(({ isDefault }) => isDefault)
  const save = useWrite({
    // The key goes along with the payment so that a repeated request can be told from a second
    // payment.
    send: (payment: CardPayment, { idempotencyKey }) => creditCardsApi.recordPayment(card.id, payment, idempotencyKey),
    changes: ['money'],
    done: 'Ödeme kaydedildi',
    failed: 'Ödeme kaydedilemedi',
    onClose,
  })
  // With a debt of 1,500 the form opens at 1,500 and accepts 0.01 up to 1,500, but refuses
  // 1,500.01. An emptied amount is null and is stopped by the required rule. Switching the source
  // clears both ids, so a register picked earlier can't linger behind a bank payment.
  const form = useForm({
    initialValues: {
      amount: card.currentDebt as number | null,
      paymentDate: toLocalIsoDate(new Date()),
      source: FIRST_SOURCE,
      cashRegisterId: '',
      bankAccountId: '',
      description: '',
    },
    validationRules: {
      amount: [
        validators.required("Tutar 0'dan büyük olmalıdır"),
        validators.min(0.01, "Tutar 0'dan büyük olmalıdır"),
        validators.max(card.currentDebt, 'Tutar borçtan fazla olamaz'),
      ],
      paymentDate: [validators.required('Tarih seçin')],
    },
    // This rule depends on two fields and on the loaded accounts, so it can't be a rule of one
    // field. A cash payment passes without a register, and a bank payment without a chosen account
    // passes only if there is a default one.
    refuse: ({ source, bankAccountId }) =>
      source === 'bank' && !bankAccountId && !defaultAccount ? 'Banka hesabı seçimi zorunludur' : undefined,
    // The fallback to 0 satisfies the type, as the rules have already refused null. A chosen
    // account takes precedence over the default one.
    onSubmit: ({ amount, paymentDate, source, cashRegisterId, bankAccountId, description }) =>
      save.run({
        amount: amount ?? 0,
        paymentDate,
        // Without any id the server takes the money from the default register. A bank payment must therefore name its
        // account, even the default one.
        ...(source === 'cash'
          ? { cashRegisterId: cashRegisterId || undefined }
          : { bankAccountId: bankAccountId || defaultAccount?.id }),
        description: description || undefined,
      }),
  })
  const { source } = form.values
  return (
    <RecordDialog
      isFinal
      title="Borç Öde"
      subtitle={`${card.name} - Güncel Borç: ${formatCardMoney(card.currentDebt)}`}
      submitLabel="Öde"
      save={save}
      form={form}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Ödeme Tutarı" required error={form.errors.amount}>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        <FormField label="Tarih" required error={form.errors.paymentDate}>
          <DateInput {...form.control('paymentDate')} />
        </FormField>
        <ChoiceButtons
          label="Ödeme Kaynağı"
          options={SOURCES}
          value={source}
          onChange={chosen => form.setValues({ source: chosen, cashRegisterId: '', bankAccountId: '' })}
        />
        <MoneyHolderChoice
          isCash={source === 'cash'}
          needsAccount={!defaultAccount}
          registerTexts={{ title: 'Kasa', folded: 'Varsayılan: Ana Kasa', none: 'Varsayılan (Ana Kasa)' }}
          accountTexts={{ label: 'Banka Hesabı', none: defaultAccount ? 'Varsayılan Hesap' : 'Seçiniz' }}
          unit="₺"
          value={form.values}
          onChange={form.setValues}
        />
        <FormField label="Açıklama">
          <TextInput {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
