/*
 * Sells one service package to a given customer through a dialog. The form holds the package id, a
 * single payment row, a staff id and notes; choosing a package copies its price into the payment
 * row, and whatever the user then leaves unpaid is announced as an addition to the customer's
 * balance. On submit, saleRefusal is the form's check, and the values become one request for the
 * sale write. That write also names the figures the user relied on, so that a sale isn't booked on
 * terms that have changed since.
 */
import { useQuery } from '@tanstack/react-query'
import { MoneyHolderChoice } from '@/features/payments/MoneyHolderChoice'
import { newPaymentRow, type PaymentRow, toPaymentDetail, withMethod } from '@/features/payments/paymentRows'
import type { Customer } from '@/services/api/customers'
import { activePackagesQuery, customerPackagesApi, type PackageSaleRequest } from '@/services/api/packages'
import { allStaffQuery } from '@/services/api/staff'
import { MONEY_METHODS, PAYMENT_METHODS, PaymentMethod, paymentMethodOptions } from '@/services/enums/payments'
import { staffName } from '@/services/staffName'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatLira, roundMoney } from '@/utils/money'

const METHODS = paymentMethodOptions(MONEY_METHODS, 'plain')

const REGISTER_TEXTS = { title: 'Kasa Secimi', folded: 'Varsayilan: Ana Kasa', none: 'Varsayilan (Ana Kasa)' }
const ACCOUNT_TEXTS = { label: 'Banka Hesabi', none: 'Banka hesabi seciniz' }

/**
 * Returns the text that blocks the sale, or undefined if nothing does. The package comes first, so
 * a form that lacks both package and account reports the package. Cash passes without an account,
 * and every other method needs one. The amount isn't checked here: an empty one is sold as 0 paid.
 */
function saleRefusal({ packageId, payment }: { packageId: string; payment: PaymentRow }) {
  if (!packageId) return 'Lutfen bir paket secin'
  if (payment.method === PaymentMethod.Cash || payment.bankAccountId) return
  return `${PAYMENT_METHODS[payment.method].plain} odemesi icin banka hesabi secimi zorunludur`
}

export function PackageSaleModal({ customer, onClose }: { customer: Customer; onClose: () => void }) {
  const { data: packages = [], isError, refetch } = useQuery(activePackagesQuery())
  const { data: staff = [] } = useQuery(allStaffQuery())
  const sale = useWrite({
    send: (request: PackageSaleRequest, { idempotencyKey }) =>
      customerPackagesApi.sell(customer.id, request, idempotencyKey),
    seen: factsIn(activePackagesQuery(), (rows, { packageId }: PackageSaleRequest) => {
      const offer = rows.find(({ id }) => id === packageId)
      return [offer?.price, offer?.sessionCount, offer?.validityDays]
    }),
    changes: ['money'],
    failed: 'Paket satisi basarisiz oldu',
    onClose,
  })
  const form = useForm({
    initialValues: { packageId: '', payment: newPaymentRow(), staffId: '', notes: '' },
    refuse: saleRefusal,
    // The form keeps empty choices as '' because its inputs need strings; `||` turns them into
    // undefined for the request. The amount uses `??`, as null is its empty state and a typed 0 is
    // a real value.
    onSubmit: ({ packageId, payment, staffId, notes }) =>
      sale.run({
        packageId,
        paidAmount: payment.amount ?? 0,
        paymentDetails: [toPaymentDetail(payment)],
        staffId: staffId || undefined,
        notes: notes || undefined,
      }),
  })
  const { packageId, payment } = form.values
  // Spreads the row of the current render, so a handler should put all its changes to the payment
  // into one call; a second call would start from the same old row.
  const changePayment = (changed: Partial<PaymentRow>) => form.setValue('payment', { ...payment, ...changed })
  const chosen = packages.find(({ id }) => id === packageId)
  // A price of 3000 with 2700 paid leaves 300, and an empty amount leaves the full price.
  // Overpaying makes this negative, which the `rest > 0` test below keeps out of the hint.
  const rest = chosen ? roundMoney(chosen.price - (payment.amount ?? 0)) : 0

  return (
    <RecordDialog
      isFinal
      title="Paket Sat"
      subtitle={`Musteri: ${customer.fullName}`}
      size="xl"
      noValidate
      cancelLabel="Iptal"
      submitLabel="Paketi Sat"
      form={form}
      save={sale}
      onClose={onClose}
    >
      <div className="space-y-4">
        {isError && <ErrorState variant="inline" message="Paketler yüklenemedi" onRetry={() => refetch()} />}
        <FormField
          label="Paket Secin"
          required
          hint={chosen && `${chosen.sessionCount} seans, ${chosen.validityDays} gun gecerlilik`}
        >
          <SelectInput
            placeholder="Paket secin..."
            options={packages.map(({ id, name, price, sessionCount }) => ({
              value: id,
              label: `${name} - ${formatLira(price)} (${sessionCount} Seans)`,
            }))}
            value={packageId}
            onChange={event => {
              // A new choice overwrites an amount typed earlier, but keeps the payment method and
              // account. An id that isn't in the list, such as the empty one, resets the amount to
              // null.
              const id = event.target.value
              form.setValue('packageId', id)
              changePayment({ amount: packages.find(definition => definition.id === id)?.price ?? null })
            }}
          />
        </FormField>
        <FormField
          label="Odeme Tutari (TL)"
          hint={rest > 0 && `Kalan tutar (${formatLira(rest)}) musteri bakiyesine eklenecektir.`}
        >
          <MoneyInput placeholder="0,00" value={payment.amount} onValueChange={amount => changePayment({ amount })} />
        </FormField>
        <ChoiceButtons
          label="Odeme Yontemi"
          options={METHODS}
          value={payment.method}
          onChange={method => form.setValue('payment', withMethod(payment, method))}
        />
        <MoneyHolderChoice
          isCash={payment.method === PaymentMethod.Cash}
          needsAccount
          registerTexts={REGISTER_TEXTS}
          accountTexts={ACCOUNT_TEXTS}
          value={payment}
          onChange={changePayment}
        />
        <FormField label="Personel" hint="Secilmezse isletme sahibine islenir">
          <SelectInput
            placeholder="Seciniz (Istege bagli)"
            options={staff.map(member => ({ value: member.id, label: staffName(member, 'Isimsiz') }))}
            {...form.field('staffId')}
          />
        </FormField>
        <FormField label="Notlar">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
