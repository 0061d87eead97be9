import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type CourierPaymentRecord, courierPaymentsApi, courierPaymentsQuery } from '@/services/api/courierPayments'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { createTryStore } from '@/ui/tries'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { useCourierNames } from '../courierNames'
import { PayQuestion } from '../payments/PayQuestion'
import { PayoutStatusBadge } from '../payments/paymentStatus'
import { isPayable, owedIn, paymentStatusOf, remainingOf } from '../payments/payout'
import { NewPayoutDialog } from './NewPayoutDialog'
import { type PartialAmount, PayoutActions } from './PayoutActions'

/** Payments to couriers by period, with their open amounts. */
export function PayoutsTab() {
  const [isCreating, setCreating] = useState(false)
  return (
    <>
      <div className="mb-4 flex justify-end">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Odeme Olustur
        </Button>
      </div>
      <QueryView
        query={useQuery(courierPaymentsQuery())}
        loading={<PageLoader />}
        errorText="Ödemeler yüklenemedi."
        empty="Odeme kaydi bulunamadi."
      >
        {payments => <PayoutTable payments={payments} />}
      </QueryView>
      {isCreating && <NewPayoutDialog onClose={() => setCreating(false)} />}
    </>
  )
}

function PayoutTable({ payments }: { payments: CourierPaymentRecord[] }) {
  const nameOf = useCourierNames(payments)
  const [askedId, setAskedId] = useState('')
  /** Partial amounts that are being typed, by payment id. */
  const [parts, setParts] = useState<Readonly<Partial<Record<string, PartialAmount>>>>({})
  const setPart = (id: string, part: PartialAmount) => setParts(before => ({ ...before, [id]: part }))
  const asked = payments.find(payment => payment.id === askedId && isPayable(payment))
  const [tries] = useState(createTryStore)
  const pay = useWrite({
    send: ({ id, amount }: { id: string; amount?: number }, { idempotencyKey }) =>
      courierPaymentsApi.approvePayment(id, amount, idempotencyKey),
    // Another amount after a lost answer is questioned first: it may be the first one corrected.
    about: tries,
    seen: factsIn(courierPaymentsQuery(), (rows, { id }: { id: string }) => owedIn(rows, id)),
    changes: ['couriers', 'money'],
    failed: 'Ödeme kaydedilemedi.',
    onClose(_, { id }) {
      setAskedId('')
      setPart(id, undefined)
    },
  })
  useOpenQuestion(
    pay,
    payments.some(payment => isPayable(payment) && parts[payment.id] !== undefined),
  )
  const columns: Column<CourierPaymentRecord>[] = [
    {
      header: 'Kurye',
      className: 'w-2/5',
      cell: payment => (
        <span className="font-medium">{nameOf(payment) ?? `Kurye #${payment.courierId.slice(0, 8)}`}</span>
      ),
    },
    ...COLUMNS,
    {
      header: 'Islemler',
      isActions: true,
      cell: payment =>
        isPayable(payment) && (
          <PayoutActions
            remaining={remainingOf(payment)}
            isPaying={pay.isPending}
            onPayAll={() => setAskedId(payment.id)}
            part={parts[payment.id]}
            onPartChange={part => setPart(payment.id, part)}
            onPay={amount => pay.run({ id: payment.id, amount })}
          />
        ),
    },
  ]
  return (
    <>
      <DataTable label="Kurye Odemeleri" rows={payments} columns={columns} />
      {asked && (
        <PayQuestion
          courier={nameOf(asked)}
          amount={remainingOf(asked)}
          confirmText="Tamamini Ode"
          save={pay}
          onConfirm={() => pay.run({ id: asked.id })}
          onClose={() => setAskedId('')}
        />
      )}
    </>
  )
}

const money = (
  header: string,
  amountOf: (payment: CourierPaymentRecord) => number | undefined,
  column: Partial<Column<CourierPaymentRecord>> = {},
): Column<CourierPaymentRecord> => ({
  header,
  ...column,
  className: `money ${column.className ?? ''}`,
  cell: payment => formatTlAmount(amountOf(payment)),
})

const COLUMNS: Column<CourierPaymentRecord>[] = [
  {
    header: 'Donem',
    from: 'lg',
    className: 'whitespace-nowrap',
    cell: ({ periodStart, periodEnd }) =>
      periodStart ? `${toTrDateString(periodStart)} - ${toTrDateString(periodEnd)}` : '-',
  },
  { header: 'Teslimat', from: '2xl', className: 'money', cell: ({ totalDeliveries }) => totalDeliveries ?? 0 },
  money('Kazanc', ({ totalEarnings }) => totalEarnings, { from: 'xl', className: '[td&]:text-green-ink' }),
  money('Kesinti', ({ totalDeductions }) => totalDeductions, { from: '2xl', className: '[td&]:text-red-ink' }),
  money('Yakit', ({ fuelAllowance }) => fuelAllowance, { from: '2xl' }),
  money('Net', ({ netPayment }) => netPayment, { from: 'xl' }),
  money('Odenen', ({ paidAmount }) => paidAmount, { from: 'md', className: '[td&]:text-blue-ink' }),
  money('Kalan', remainingOf, { className: '[td&]:text-orange-ink' }),
  { header: 'Durum', cell: payment => <PayoutStatusBadge value={paymentStatusOf(payment)} /> },
]
