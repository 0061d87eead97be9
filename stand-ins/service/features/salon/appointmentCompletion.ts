/*
 * Turns an approved appointment into a paid one. The request is read and checked first; then the
 * money is booked, the customer's account, loyalty and activity log are updated, the appointment
 * is marked as completed and a receipt is stored under its id. The id of the booked transaction
 * links the loyalty award to the payment. The receipt keeps its own copy of names, services and
 * amounts, which the second route returns as it was stored.
 */
import { CustomerAccountEntryType as EntryType } from '@/services/enums/customers'
import { ActivityLogType } from '@/services/enums/finance'
import { LoyaltyTriggerType } from '@/services/enums/loyalty'
import { PaymentMethod } from '@/services/enums/payments'
import { AppointmentPaymentCode, AppointmentStatus, TransactionType } from '@/services/enums/salon'
import { sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import type { Service } from '../../service'
import { table } from '../../tables'
import { postEntry } from '../customers/customerAccounts'
import { customers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import { readPart } from '../finance/moneyHolders'
import { bookTransaction } from '../finance/transactions'
import { award } from '../loyalty/loyalty'
import { workerName } from './appointments'
import { bookedServices } from './booking'
import { appointments } from './dayPlan'

/** Under the appointment's id. */
export const appointmentReceipts = table({
  receiptNumber: '',
  receiptDate: '',
  customerName: '',
  staffName: '',
  lines: [] as { serviceName: string; durationMinutes: number; price: number }[],
  serviceTotal: 0,
  discountAmount: 0,
  discountPercentage: 0,
  paidAmount: 0,
  chargedAmount: 0,
  paymentMethod: AppointmentPaymentCode.Cash,
})

/** Appointments have numbers of their own for the payment methods. All other payments use `PaymentMethod`. */
const METHODS: Partial<Record<number, PaymentMethod>> = {
  [AppointmentPaymentCode.Cash]: PaymentMethod.Cash,
  [AppointmentPaymentCode.CreditCard]: PaymentMethod.CreditCard,
  [AppointmentPaymentCode.DebitCard]: PaymentMethod.DebitCard,
  [AppointmentPaymentCode.BankTransfer]: PaymentMethod.BankTransfer,
}

/** Books the payment, and marks the appointment as completed. Possible only once. */
export function complete(
  service: Service,
  tenant: Tenant,
  id: string,
  body: Fields,
  transactionDate = new Date().toISOString(),
) {
  // This is the stored row itself, so the assignment near the end changes the appointment without
  // a further call.
  const appointment = appointments(tenant).get(id)
  // The guard against paying twice: completing sets another status, so a second request for the
  // same appointment is refused here, before any money moves.
  if (appointment.status !== AppointmentStatus.Approved)
    throw conflict('Yalnızca onaylanmış randevular tamamlanabilir.')
  const paidAmount = body.number('paidAmount')
  if (paidAmount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  const paymentMethod = body.number('paymentMethod')
  // A number without an entry in METHODS gives undefined and is refused, so the transaction isn't
  // booked with an unknown method.
  const method = METHODS[paymentMethod]
  if (method === undefined) throw invalid('Ödeme yöntemi geçersiz.')
  const [cashRegisterId, bankAccountId] = [body.text('cashRegisterId', ''), body.text('bankAccountId', '')]
  const part = readPart(tenant, new Fields({ amount: paidAmount, cashRegisterId, bankAccountId }), method)
  const staffId = body.text('staffId')
  const lines = bookedServices(tenant, body.texts('serviceIds', []))
  // The services sent with the request count as the ones performed. If none are sent, those of the
  // booking are used, with the prices stored in it.
  const performed = lines.length > 0 ? lines : appointment.services
  const serviceTotal = sumMoney(performed.map(({ price }) => price))
  // The discount is what the customer paid less than the list price: services of 350 paid with 280
  // give 70, which the receipt shows as 20 percent. Paying more than the list price gives 0, not a
  // negative discount.
  const discountAmount = Math.max(0, sumMoney([serviceTotal, -paidAmount]))

  // Numbered by the count of the tenant's receipts: with 11 stored, the next is R-00012. The
  // numbers stay unique as long as no receipt is removed. It is set before the award, which uses
  // it as its label.
  const receiptNumber = `R-${String(appointmentReceipts(tenant).all.length + 1).padStart(5, '0')}`
  const description = performed.map(({ serviceName }) => serviceName).join(', ') || 'Randevu'
  const reason = { categoryName: 'Hizmet Geliri', description, transactionDate, staffId, isSale: true }
  // The first write. The checks of status, amount and payment method must stay above it, since a
  // refusal after this point would leave the money booked for an appointment that is still open.
  const sourceId = bookTransaction(tenant, TransactionType.Income, part, reason)
  // The money is booked already. Charge and payment cancel each other out: they only show the visit in the customer's
  // account.
  for (const type of [EntryType.Charge, EntryType.Payment])
    postEntry(tenant, appointment.customerId, {
      type,
      amount: paidAmount,
      description,
      transactionDate,
      source: 'appointment',
      appointmentId: id,
    })
  award(tenant, {
    customerId: appointment.customerId,
    trigger: LoyaltyTriggerType.AppointmentCompleted,
    sourceId,
    sourceTypeName: 'Randevu',
    sourceLabel: receiptNumber,
    amount: paidAmount,
    serviceIds: performed.map(({ serviceId }) => serviceId),
  })
  const { customerId } = appointment
  const activity = { description, customerId, staffId, amount: paidAmount, at: transactionDate }
  logActivity(tenant, { type: ActivityLogType.AppointmentCompleted, ...activity })
  // From here on the total is the amount paid, no longer the sum of the list prices. The employee
  // named in the request replaces the one who was planned.
  Object.assign(appointment, { status: AppointmentStatus.Completed, staffId, totalAmount: paidAmount })
  return appointmentReceipts(tenant).add({
    id,
    receiptNumber,
    receiptDate: transactionDate,
    customerName: fullName(customers(tenant).get(appointment.customerId)),
    staffName: workerName(service, tenant, staffId),
    lines: performed,
    serviceTotal,
    discountAmount,
    discountPercentage: serviceTotal > 0 ? roundTo((discountAmount / serviceTotal) * 100, 2) : 0,
    paidAmount,
    chargedAmount: paidAmount,
    paymentMethod,
  })
}

feature({
  module: 'appointments',
  routes: [
    post('/appointments/:id/complete-with-report-card', ({ service, tenant, body }, id) =>
      complete(service, tenant, id, body),
    ),
    get('/appointments/:id/receipt', ({ tenant }, id) => {
      // An appointment that hasn't been completed has no receipt, so this is also the answer for
      // one that is merely booked.
      const value = appointmentReceipts(tenant).find(id)
      if (!value) throw notFound('Bu randevu için fiş bulunamadı.')
      return { value }
    }),
  ],
})
