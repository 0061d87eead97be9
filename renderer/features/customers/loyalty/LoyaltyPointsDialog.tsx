/*
 * Lets the user redeem or correct a customer's points; the mode selects the texts, the request and
 * the checks. The form keeps the points as text, which pointsRefusal judges and
 * previewLoyaltyBalance turns into the expected balance. An accepted entry goes through
 * toPointsRequest to the write. Two balances are in use: the current one for display, and the
 * larger of the first and the current one as the limit.
 */
import { useState } from 'react'
import toast from 'react-hot-toast'
import { loyaltyErrorMessage } from '@/features/loyalty/errors'
import { formatPoints } from '@/features/loyalty/ruleTexts'
import type { Customer } from '@/services/api/customers'
import { loyaltyApi, type PointsRequest } from '@/services/api/loyalty'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberTextField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { finiteOrZero } from '@/utils/numbers'
import {
  insufficientPointsText,
  type PointsMode,
  pointsRefusal,
  previewLoyaltyBalance,
  toPointsRequest,
} from './points'

/**
 * Both modes need an entry here, or satisfies fails to compile.
 */
const TEXTS = {
  redeem: {
    title: 'Puan Kullan',
    points: 'Kullanılacak puan',
    pointsExample: 'Ör. 50',
    descriptionExample: 'Ör. Ücretsiz fön, hediye ürün',
    submit: 'Puanı Kullan',
    done: 'Puan kullanıldı',
    failed: 'Puan kullanılamadı.',
  },
  adjust: {
    title: 'Puan Düzelt',
    points: 'Düzeltme puanı',
    pointsExample: 'Ör. 20 ya da -10',
    descriptionExample: 'Ör. Hatalı kazanım düzeltmesi',
    submit: 'Düzeltmeyi Kaydet',
    done: 'Puan düzeltildi',
    failed: 'Puan düzeltilemedi.',
  },
} satisfies Record<PointsMode, object>

const SEND = { redeem: loyaltyApi.redeemPoints, adjust: loyaltyApi.adjustPoints }

interface LoyaltyPointsDialogProps {
  mode: PointsMode
  customer: Customer
  /**
   * Current points, which may change while the dialog is open and may be below zero.
   */
  balance: number
  /** The balance. */
  seen: SeenFacts<unknown>
  onClose: () => void
}

export function LoyaltyPointsDialog({ mode, customer, balance, seen, onClose }: LoyaltyPointsDialogProps) {
  // useState keeps the value of the first render and ignores later ones. If 50 of 50 points were
  // redeemed but the answer got lost, balance may drop to 0 while firstBalance stays 50, so the
  // same 50 can be sent again.
  const [firstBalance] = useState(balance)
  // If an answer gets lost, the current balance already lacks the redeemed points. Checking only against it could refuse
  // the retry.
  const available = Math.max(firstBalance, balance)
  const texts = TEXTS[mode]
  const change = useWrite({
    // The idempotency key goes along with the request, so that a repeated attempt can be
    // recognized as the same change and not counted twice.
    send: (request: PointsRequest, { idempotencyKey }) => SEND[mode](customer.id, request, idempotencyKey),
    seen,
    changes: ['customers'],
    failed: texts.failed,
    errorText: loyaltyErrorMessage,
    onDone(data) {
      // Tests for a number instead of a truthy value, because a new balance of 0 must be shown
      // too.
      const newBalance = typeof data?.balance === 'number' ? `. Yeni bakiye: ${formatPoints(data.balance)}` : ''
      toast.success(texts.done + newBalance)
    },
    onClose,
  })
  const form = useForm({
    initialValues: { points: '', description: '' },
    // Uses the same limit as isTooMuch, so the check of the form and the disabled button agree.
    refuse: ({ points, description }) => pointsRefusal(mode, points, description, available),
    onSubmit: ({ points, description }) => change.run(toPointsRequest(points, description)),
  })
  const { points } = form.values
  // Only redeeming is blocked while typing. A correction that would take the balance below zero is
  // left to pointsRefusal.
  const isTooMuch = mode === 'redeem' && finiteOrZero(points) > available
  // Starts from the current balance, not from the limit. It is null while the text holds no
  // change, and the hint then leaves out the result.
  const newBalance = previewLoyaltyBalance(mode, balance, points)
  return (
    <RecordDialog
      title={texts.title}
      subtitle={customer.fullName}
      submitLabel={texts.submit}
      cancelLabel="Vazgeç"
      noValidate
      form={form}
      save={change}
      canSubmit={!isTooMuch}
      onClose={onClose}
    >
      <p className="mb-4">
        Mevcut bakiye: <strong className={balance < 0 ? 'text-red-ink' : ''}>{formatPoints(balance)}</strong>
      </p>
      <FormField
        label={texts.points}
        error={isTooMuch ? insufficientPointsText(available) : undefined}
        hint={
          <>
            {mode === 'adjust' && 'Artırmak için pozitif, azaltmak için eksi (-) puan girin. '}
            {newBalance !== null && (
              <span className={newBalance < 0 ? 'text-red-ink' : ''}>
                İşlem sonrası bakiye: {formatPoints(newBalance)}
              </span>
            )}
          </>
        }
      >
        <MoneyInput
          decimals={0}
          allowsMinus={mode === 'adjust'}
          inputMode={mode === 'redeem' ? 'numeric' : 'text'}
          placeholder={texts.pointsExample}
          {...numberTextField(points, form.control('points').onValueChange)}
        />
      </FormField>
      <FormField
        label={mode === 'adjust' ? 'Açıklama' : 'Açıklama (isteğe bağlı)'}
        required={mode === 'adjust'}
        className="mt-4"
      >
        <TextInput maxLength={500} placeholder={texts.descriptionExample} {...form.field('description')} />
      </FormField>
    </RecordDialog>
  )
}
