/*
 * Records one payment that may be split over several methods. The form state holds the rows, the
 * date and a note; each edit replaces the rows, and the total and the remaining debt are worked
 * out again from them on every render. Submitting first asks paymentRefusal about the rows, then
 * turns them into payment details and runs the write with the caller's send function. The caller
 * decides which debt is being paid and where the payment goes.
 */
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { PaymentRowFields } from '@/features/payments/PaymentRowFields'
import { newPaymentRow, paymentRefusal, toPaymentDetails, totalOf } from '@/features/payments/paymentRows'
import type { PaymentRequest } from '@/services/api/customerAccounts'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney, roundMoney } from '@/utils/money'

interface PaymentDialogProps {
  title: string
  subtitle: string
  /** Shown above the payment, such as the debt. */
  figures: readonly Figure[]
  /** Shown below the figures. */
  notice?: ReactNode
  /** False while the notice is being loaded. */
  isReady?: boolean
  /** Amount to be paid, in lira. */
  due: number
  /** Label of the part of `due` that remains after this payment. */
  remainingLabel: string
  /**
   * Passed to formatMoney for the figures above the rows and for the totals in the summary, so
   * both show the same unit.
   */
  unit?: string
  /** Initial amount of the first row. */
  suggestedAmount?: number
  /**
   * The key comes from useWrite and should be passed on to the API, so that a repeated send can be
   * recognised as the same payment.
   */
  send: (payment: PaymentRequest, extra: { idempotencyKey: string }) => Promise<unknown>
  done?: string
  /**
   * Reaches RecordDialog through the rest props, together with the title, subtitle and onClose.
   */
  isFinal?: boolean
  onClose: () => void
}

interface Figure {
  /**
   * Doubles as the React key, so labels within one list of figures must differ.
   */
  label: string
  lira: number
  /**
   * Without a tone the amount keeps the normal text colour.
   */
  tone?: 'red' | 'green'
}

/**
 * Zero and negative amounts count as settled, so an overpaid debt is green as well.
 */
const debtTone = (lira: number) => (lira > 0 ? 'red' : 'green')

/** One payment, split over as many methods as the customer likes. */
export function PaymentDialog({
  figures,
  notice,
  isReady = true,
  due,
  remainingLabel,
  unit,
  suggestedAmount,
  send,
  done,
  ...dialog
}: PaymentDialogProps) {
  const payment = useWrite({
    send,
    changes: ['money'],
    done,
    failed: 'Ödeme kaydedilemedi',
    onClose: dialog.onClose,
  })
  const form = useForm({
    initialValues: {
      rows: [{ ...newPaymentRow(suggestedAmount), key: 'first' }],
      transactionDate: toLocalIsoDate(new Date()),
      description: '',
    },
    // Recognises the first row by its key: its amount follows `suggestedAmount` even after another method was chosen.
    rowNames: { rows: 'key' },
    // The check covers all rows together, since one row may stay empty as long as the payment as a
    // whole has an amount.
    refuse: values => paymentRefusal(values.rows),
    // An empty note or a cleared date is sent as undefined, not as empty text.
    onSubmit: ({ rows, transactionDate, description }) =>
      payment.run({
        paymentDetails: toPaymentDetails(rows),
        description: description || undefined,
        transactionDate: transactionDate || undefined,
      }),
  })
  const { rows } = form.values
  // Callers pass a whole new array and leave the old one unchanged. Rows are matched by identity
  // when one is changed or removed, so an edited row must be a new object while the others stay
  // the same objects. The remove button is offered only while there is more than one row, which
  // keeps the list from becoming empty.
  const setRows = (changed: typeof rows) => form.setValue('rows', changed)
  // Also controls the submit button: a total of 0 keeps it disabled, even when the notice has been
  // loaded.
  const total = totalOf(rows)
  // Rounded because subtracting decimal fractions can leave tiny remainders. With 250 due and rows
  // of 100 and 50.5, 99.5 remains and is shown in red; rows adding up to 300 give -50, shown in
  // green.
  const remaining = roundMoney(due - total)

  return (
    <RecordDialog
      size="xl"
      submitLabel="Ödemeyi Kaydet"
      form={form}
      save={payment}
      noValidate
      canSubmit={isReady && total > 0}
      summary={
        <Figures
          unit={unit}
          figures={[
            { label: 'Toplam Ödeme:', lira: total, tone: 'green' },
            { label: remainingLabel, lira: remaining, tone: debtTone(remaining) },
          ]}
        />
      }
      {...dialog}
    >
      <Figures figures={figures} unit={unit} />
      {notice}
      <div className="mt-5 mb-2 flex items-center justify-between">
        <h3 className="font-medium">Ödeme Detayları</h3>
        <Button look="quiet" size="sm" icon={Plus} onClick={() => setRows([...rows, newPaymentRow()])}>
          Ödeme Ekle
        </Button>
      </div>
      <ul className="space-y-3">
        {rows.map(row => (
          <PaymentRowFields
            key={row.key}
            row={row}
            onChange={changed => setRows(rows.map(other => (other === row ? changed : other)))}
            onRemove={rows.length > 1 ? () => setRows(rows.filter(other => other !== row)) : undefined}
          />
        ))}
      </ul>
      <div className="mt-5 grid gap-4 cw-sm:grid-cols-2">
        <FormField label="İşlem Tarihi">
          <DateInput {...form.control('transactionDate')} />
        </FormField>
        <FormField label="Açıklama (opsiyonel)">
          <TextInput placeholder="Ödeme notu..." {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

const INKS = { red: 'text-red-ink', green: 'text-green-ink' }

const Figures = ({ figures, unit }: { figures: readonly Figure[]; unit?: string }) => (
  <dl className="space-y-1">
    {figures.map(({ label, lira, tone }) => (
      <div key={label} className="flex justify-between gap-4">
        <dt className="text-muted">{label}</dt>
        <dd className={`font-semibold tabular-nums ${tone ? INKS[tone] : ''}`}>{formatMoney(lira, { unit })}</dd>
      </div>
    ))}
  </dl>
)
