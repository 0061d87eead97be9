/*
 * Creates a credit card, or edits the one that it is given. valuesOf turns the card into form
 * values, the form hands them to save.run on submit, and send converts them back into the fields
 * of the API. The presence of card decides the API call, the texts and which fields appear: the
 * opening debt only for a new card, the active flag only for an existing one.
 */
import { useQuery } from '@tanstack/react-query'
import { type CreditCard, creditCardsApi } from '@/services/api/creditCards'
import { banksQuery } from '@/services/api/moneyHolders'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'

/**
 * Gives each input a value that it can show: empty strings for missing texts and strings for the
 * days, which are edited as text. The casts let the money fields become null when they are
 * emptied. currentDebt starts at 0 even for an existing card, which is harmless because an update
 * leaves it out.
 */
const valuesOf = (card?: CreditCard) => ({
  bankId: card?.bankId ?? '',
  name: card?.name ?? '',
  lastFourDigits: card?.lastFourDigits ?? '',
  cardHolder: card?.cardHolder ?? '',
  creditLimit: (card?.creditLimit ?? 0) as number | null,
  currentDebt: 0 as number | null,
  cutOffDay: String(card?.cutOffDay ?? 1),
  dueDay: String(card?.dueDay ?? 15),
  isActive: card?.isActive ?? true,
  description: card?.description ?? '',
})

interface CreditCardFormModalProps {
  /** Undefined for a new record. */
  card?: CreditCard
  onClose: () => void
}

export function CreditCardFormModal({ card, onClose }: CreditCardFormModalProps) {
  const { data: banks = [] } = useQuery(banksQuery())
  const save = useWrite({
    // currentDebt and isActive are split off first because each belongs to one of the two calls
    // only. The rest is shared: the days become numbers again, an emptied limit becomes 0, and
    // empty texts become undefined.
    send({ currentDebt, isActive, ...values }: ReturnType<typeof valuesOf>, { idempotencyKey }) {
      const { name, creditLimit, cutOffDay, dueDay, ...texts } = values
      const fields = {
        name,
        creditLimit: creditLimit ?? 0,
        cutOffDay: Number(cutOffDay),
        dueDay: Number(dueDay),
        bankId: texts.bankId || undefined,
        lastFourDigits: texts.lastFourDigits || undefined,
        cardHolder: texts.cardHolder || undefined,
        description: texts.description || undefined,
      }
      // Only the create call passes the idempotency key, which lets a repeated request be
      // recognised instead of adding a second card. The update names its record by id.
      return card
        ? creditCardsApi.update(card.id, { ...fields, isActive })
        : creditCardsApi.create({ ...fields, currentDebt: currentDebt ?? 0 }, idempotencyKey)
    },
    changes: ['money'],
    done: card ? 'Kredi kartı güncellendi' : 'Kredi kartı başarıyla oluşturuldu',
    failed: card ? 'Kart güncellenirken hata oluştu' : 'Kart oluşturulurken hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues: valuesOf(card), onSubmit: save.run })
  const bankOptions = banks.map(({ id, name }) => ({ value: id, label: name }))
  // Both day fields share this function so that their bounds and their blur rule stay the same.
  // Number('') is 0, so an empty field becomes '1' on blur, and so does a typed 0. A value such as
  // '15' is left alone.
  const dayField = (name: 'cutOffDay' | 'dueDay', label: string) => (
    <FormField label={label} required>
      <TextInput
        type="number"
        min={1}
        max={31}
        step={1}
        value={form.values[name]}
        onChange={form.handleChange(name)}
        // Replaces an empty field on blur only. Done while typing, the "1" would turn a 5 into 15.
        onBlur={() => Number(form.values[name]) || form.setValue(name, '1')}
      />
    </FormField>
  )
  return (
    <RecordDialog
      title={card ? 'Kart Düzenle' : 'Yeni Kredi Kartı'}
      size="2xl"
      save={save}
      form={form}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Banka">
          <SelectInput
            placeholder="Seçiniz"
            options={withSelectedOption(bankOptions, form.values.bankId, card?.bankName)}
            {...form.field('bankId')}
          />
        </FormField>
        <FormField label="Kart Adı" required>
          <TextInput placeholder="Örn: İş Kartı" {...form.field('name')} />
        </FormField>
        <FormField label="Son 4 Hane">
          <TextInput placeholder="1234" maxLength={4} {...form.field('lastFourDigits')} />
        </FormField>
        <FormField label="Kart Sahibi">
          <TextInput {...form.field('cardHolder')} />
        </FormField>
        <FormField label="Kredi Limiti" required>
          <MoneyInput {...form.control('creditLimit')} />
        </FormField>
        {!card && (
          <FormField label="Mevcut Borç">
            <MoneyInput {...form.control('currentDebt')} />
          </FormField>
        )}
        {dayField('cutOffDay', 'Hesap Kesim Günü')}
        {dayField('dueDay', 'Son Ödeme Günü')}
        <FormField label="Açıklama" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        {card && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
