import type { ReactNode } from 'react'
import type { MarketplacePaymentDetail } from '@/services/api/marketplaceAdmin'
import { Checkbox } from '@/ui/Checkbox'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { AmountField } from '../AmountField'
import { formatKurus } from '../vocabulary'
import { type ActionForm, REFERENCE_MAX, resolveUnknownOutcomes } from './actions'
import type { PaymentAction } from './actionTexts'
import { instructionDebts, refundableKurus } from './paymentState'

interface FieldsProps {
  form: ActionForm
  detail: MarketplacePaymentDetail
  onChange: (change: Partial<ActionForm>) => void
}

const TRANSFER_OUTCOMES = {
  transferred: 'Aktarıldı (panelde başarılı görünüyor)',
  not_transferred: 'Aktarılmadı (panelde yok / reddedilmiş) → yeni trans_id ile yeniden sıraya al',
  returned: 'Geri döndü / gönderilmedi → geri dönenler listesine al (yeniden gönderim ayrıca yapılır)',
}

const REFUND_OUTCOMES = [
  { value: 'refunded', label: 'İade edildi (PayTR panelinde iade görünüyor)' },
  { value: 'not_refunded', label: 'İade edilmedi (panelde iade yok) → iade işaretini kaldır' },
]

const FIELDS: Partial<Record<PaymentAction, (props: FieldsProps) => ReactNode>> = {
  refund({ form, detail, onChange }) {
    const most = refundableKurus(detail.payment.payment)
    return (
      <AmountField
        label={`İade tutarı (TL, en çok ${formatKurus(most)})`}
        wholeKurus={most}
        value={form.amountText}
        onChange={amountText => onChange({ amountText })}
      />
    )
  },
  'set-fee': ({ form, onChange }) => (
    <AmountField
      label="PayTR panelinde görünen işlem ücreti (TL)"
      value={form.amountText}
      onChange={amountText => onChange({ amountText })}
    />
  ),
  'resolve-unknown': ({ form, detail, onChange }) => (
    <>
      <ChoiceButtons
        label="PayTR panelinde teyit edilen sonuç"
        options={resolveUnknownOutcomes(detail).map(value => ({ value, label: TRANSFER_OUTCOMES[value] }))}
        value={form.outcome}
        onChange={outcome => onChange({ outcome })}
      />
      {form.outcome === 'transferred' && (
        <FormField label="PayTR referansı (isteğe bağlı)">
          <TextInput
            maxLength={REFERENCE_MAX}
            className="font-mono"
            value={form.reference}
            onChange={event => onChange({ reference: event.target.value })}
          />
        </FormField>
      )}
    </>
  ),
  'resolve-refund': ({ form, onChange }) => (
    <ChoiceButtons
      label="PayTR panelinde teyit edilen iade sonucu"
      options={REFUND_OUTCOMES}
      value={form.outcome}
      onChange={outcome => onChange({ outcome })}
    />
  ),
  release: ({ form, onChange }) => (
    <Checkbox checked={form.immediate} onChange={event => onChange({ immediate: event.target.checked })}>
      Bekleme süresini atla — hemen aktarıma hazır yap
    </Checkbox>
  ),
  'cancel-instruction-debt'({ form, detail, onChange }) {
    const debts = instructionDebts(detail)
    const only = debts.length === 1 ? (debts[0]?.id ?? '') : ''
    return (
      <>
        <ChoiceButtons
          label="Borcu iptal edilecek talimat"
          options={debts.map(({ id, label }) => ({ value: id, label }))}
          value={form.attemptId || only}
          onChange={attemptId => onChange({ attemptId })}
        />
        <Checkbox checked={form.panelConfirmed} onChange={event => onChange({ panelConfirmed: event.target.checked })}>
          PayTR panelinden teyit ettim: bu talimat GERİ DÖNDÜ (satıcı bu tutarı ALMADI).
        </Checkbox>
      </>
    )
  },
}

/** The fields that an action needs besides its reason. */
export const ActionFields = ({ action, ...props }: FieldsProps & { action: PaymentAction }) => FIELDS[action]?.(props)
