/*
 * Defines prepaid packages of sessions, sells them to customers, and tracks them until they are
 * used up, expire or are cancelled. A sale copies the name, price and session count into its own
 * row, so later edits of the definition don't alter it. It also logs the activity, books the
 * payment and charges any unpaid rest to the customer's account; a cancellation undoes that charge
 * and credits a refund. The status isn't stored: viewSold derives it, and using a session or
 * removing a definition depends on it.
 */
import { randomUUID } from 'node:crypto'
import { CustomerAccountEntryType as EntryType, CustomerPackageStatus as Status } from '@/services/enums/customers'
import { ActivityLogType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { daysAgo } from '../../days'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { feature, get, post, put } from '../../feature'
import { Fields } from '../../fields'
import { selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { cancelCharge, postEntry } from '../customers/customerAccounts'
import { customers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import { type PaymentPart, readPayment } from '../finance/moneyHolders'
import { bookPayment } from '../finance/transactions'
import { salonServices } from '../salon/salonServices'
import { staff } from '../staff/staff'

export const packages = table({
  name: '',
  description: '',
  price: 0,
  sessionCount: 1,
  validityDays: 30,
  isActive: true,
})
type Package = RowOf<typeof packages>

export const customerPackages = table({
  customerId: '',
  packageId: '',
  packageName: '',
  packagePrice: 0,
  paidAmount: 0,
  /** The charge in the customer's account for the unpaid part of the price; null when there is none. */
  chargeId: null as string | null,
  purchaseDate: '',
  expiryDate: '',
  totalSessions: 0,
  isCancelled: false,
  usages: [] as {
    id: string
    usageDate: string
    serviceName: string
    staffName: string
    notes: string
    /** The appointment whose report card used the session. */
    appointmentId?: string
  }[],
})
type SoldPackage = RowOf<typeof customerPackages>

/**
 * Works out the state on each call from the usages, the expiry date and the cancel flag. Nothing
 * is written back, so a package expires without any job that updates its row.
 */
export function viewSold(sold: SoldPackage) {
  const usedSessions = sold.usages.length
  const remainingSessions = sold.totalSessions - usedSessions
  // Both sides are UTC strings from toISOString, so comparing them as text compares the times.
  const isExpired = sold.expiryDate < new Date().toISOString()
  // Completed wins over Expired: with 3 of 3 sessions used, a package stays Completed after its
  // expiry date; with 6 of 10 used, it becomes Expired.
  const openStatus = remainingSessions === 0 ? Status.Completed : isExpired ? Status.Expired : Status.Active
  const status = sold.isCancelled ? Status.Cancelled : openStatus
  return { ...sold, usedSessions, remainingSessions, status, canBeUsed: status === Status.Active }
}

interface Sale {
  packageId: string
  /** Undefined: the package's own price. */
  price?: number
  paidAmount: number
  paymentDetails: PaymentPart[]
  purchaseDate?: string
}

/** Sells a package to a customer. The unpaid part of the price is charged to the customer's account. */
export function sellPackage(
  tenant: Tenant,
  customerId: string,
  { packageId, paidAmount, paymentDetails, purchaseDate, ...sale }: Sale,
) {
  const { name, sessionCount, validityDays, ...definition } = packages(tenant).get(packageId)
  // Only an undefined price falls back to the definition, so an explicit 0 sells the package for
  // free.
  const { price = definition.price } = sale
  // Checked before the first row is added, so this refusal leaves nothing behind. Callers must see
  // to it that paymentDetails add up to paidAmount, since the two aren't compared here.
  if (paidAmount > price) throw invalid('Ödenen tutar paket fiyatını aşamaz.')
  // One moment dates the sale, its expiry, the log entry and the bookings. A 60-day package bought
  // 30 days ago therefore has 30 days left.
  const moment = purchaseDate ?? new Date().toISOString()
  const sold = customerPackages(tenant).add({
    customerId,
    packageId,
    packageName: name,
    packagePrice: price,
    paidAmount,
    purchaseDate: moment,
    expiryDate: new Date(Date.parse(moment) + validityDays * 24 * 60 * 60_000).toISOString(),
    totalSessions: sessionCount,
  })
  const description = `${name} satışı`
  logActivity(tenant, { type: ActivityLogType.PackageSale, description, customerId, amount: price, at: moment })
  const reason = { categoryName: 'Paket Satışı', description, transactionDate: moment, sourceId: sold.id }
  bookPayment(tenant, paymentDetails, reason)
  // The seeded lunch package costs 6400 with 6000 paid, so 400 is charged; a fully paid one leaves
  // 0, and chargeId stays null.
  const rest = sumMoney([price, -paidAmount])
  if (rest > 0)
    sold.chargeId = postEntry(tenant, customerId, {
      type: EntryType.Charge,
      amount: rest,
      description,
      transactionDate: moment,
      source: 'package',
    })
  return sold
}

/** Credits the agreed refund to the customer's account, and cancels the unpaid part of the price. */
function cancelPackage(tenant: Tenant, id: string, refund: number, reason = '') {
  const sold = customerPackages(tenant).get(id)
  const { customerId, chargeId } = sold
  if (sold.isCancelled) throw conflict('Paket zaten iptal edilmiş.')
  // Up to the whole paidAmount can be refunded. The checks come before the account entries, so a
  // refusal here changes nothing.
  if (refund < 0 || refund > sold.paidAmount) throw invalid('İade tutarı ödenen tutarı aşamaz.')
  const entry = { description: reason || `${sold.packageName} iptali`, source: 'package' as const }
  // chargeId is set only when part of the price was left unpaid. With a price of 6400 and 6000
  // paid, this cancels the 400, while the refund below covers 6000 at most.
  if (chargeId) cancelCharge(tenant, customerId, chargeId, entry)
  if (refund > 0) postEntry(tenant, customerId, { type: EntryType.Refund, amount: refund, ...entry })
  // A second cancellation now meets the conflict above, so the refund isn't posted twice.
  sold.isCancelled = true
}

function useSession({ tenant, body }: Call, id: string) {
  const sold = customerPackages(tenant).get(id)
  // Refuses cancelled, used-up and expired packages, which also keeps remainingSessions from going
  // below zero here.
  if (!viewSold(sold).canBeUsed) throw conflict('Bu paketten seans kullanılamaz.')
  const [serviceId, staffId] = [body.text('serviceId', ''), body.text('staffId', '')]
  const member = staffId ? staff(tenant).get(staffId) : undefined
  const { packageName: description, customerId } = sold
  logActivity(tenant, { type: ActivityLogType.SessionUse, description, customerId, staffId: staffId || null })
  // A session counts as used because this entry exists; there is no counter to update. The newest
  // entry goes first.
  sold.usages.unshift({
    id: randomUUID(),
    usageDate: new Date().toISOString(),
    serviceName: serviceId && salonServices(tenant).get(serviceId).name,
    staffName: member ? fullName(member) : '',
    notes: body.text('notes', ''),
  })
}

const usersOf = (tenant: Tenant, { id }: Package) =>
  customerPackages(tenant).all.filter(sold => sold.packageId === id && viewSold(sold).status === Status.Active)

feature({
  module: 'packages',
  routes: [
    get('/packages/active', ({ tenant }) => ({ value: packages(tenant).all.filter(({ isActive }) => isActive) })),
    resource('/packages', packages, {
      shape: 'value',
      optional: ['description'],
      view: (definition, { tenant }) => ({
        ...definition,
        activeCustomerCount: new Set(usersOf(tenant, definition).map(({ customerId }) => customerId)).size,
      }),
      // Used-up, expired and cancelled purchases don't block removal; their rows keep the name and
      // price they were sold with.
      beforeRemove(definition, { tenant }) {
        if (usersOf(tenant, definition).length > 0) throw conflict('Bu paketi kullanan aktif müşteriler var.')
      },
    }),
  ],
})

feature({
  module: 'customers',
  routes: [
    get('/customers/:id/packages', ({ tenant, query }, id) => {
      const sold = customerPackages(tenant).all.filter(({ customerId }) => customerId === id)
      return { value: { items: selectRows(sold.map(viewSold).reverse(), query) } }
    }),
    post('/customers/:id/packages', ({ tenant, body }, id) => {
      const { parts: paymentDetails, total } = readPayment(tenant, body)
      const paidAmount = body.number('paidAmount')
      // sellPackage books the parts but records paidAmount on the purchase, so the two must be
      // equal.
      if (total !== paidAmount) throw invalid('Ödeme ayrıntıları ödenen tutarla uyuşmuyor.')
      sellPackage(tenant, customers(tenant).get(id).id, {
        packageId: body.text('packageId'),
        paidAmount,
        paymentDetails,
      })
    }),
    get('/customer-packages/:id/usage', ({ tenant }, id) => {
      const { usedSessions, totalSessions, usages } = viewSold(customerPackages(tenant).get(id))
      return { usedSessions, totalSessions, usages }
    }),
    post('/customer-packages/:id/use', useSession),
  ],
  seed: ({ restaurant }) => seedPackages(restaurant),
})

feature({
  for: ['SalonOwner'],
  routes: put('/customer-packages/:id/cancel', ({ tenant, body }, id) =>
    cancelPackage(tenant, id, body.number('refundAmount'), body.text('reason', '')),
  ),
})

function seedPackages(tenant: Tenant) {
  const define = (name: string, price: number, sessionCount: number, validityDays: number, isActive = true) =>
    packages(tenant).add({ name, price, sessionCount, validityDays, isActive })
  const lunches = define('20 Öğle Yemeği', 6400, 20, 60)
  lunches.description = 'Hafta içi öğle menüsü: çorba, ana yemek, salata.'
  const breakfasts = define('10 Kahvaltı', 3500, 10, 90)
  const workshops = define('3 Mutfak Atölyesi', 2700, 3, 180)
  define('Tanışma Kahvesi', 0, 1, 30)
  define('Yaz Menüsü Kartı', 4200, 12, 92, false)

  // Goes through sellPackage, so demo purchases get the same charges, payments and log entries as
  // real ones, only backdated.
  const sell = (definition: Package, days: number, paidAmount: number, used: number) => {
    const payment = new Fields({ paymentDetails: [{ method: PaymentMethod.Cash, amount: paidAmount }] })
    const sold = sellPackage(tenant, DEMO_CUSTOMER_IDS.regular, {
      packageId: definition.id,
      paidAmount,
      paymentDetails: readPayment(tenant, payment).parts,
      purchaseDate: daysAgo(days),
    })
    // Runs from the oldest session to the newest, so that unshift leaves the newest first. A sale
    // 100 days ago with 3 uses gets them 99, 98 and 97 days ago.
    for (let session = 1; session <= used; session++)
      sold.usages.unshift({
        id: randomUUID(),
        usageDate: daysAgo(days - session),
        serviceName: session % 2 ? 'Mutfak atölyesi' : '',
        staffName: session % 3 ? 'Emre Kaya' : '',
        notes: session === used ? 'Bir misafirle geldi.' : '',
      })
    return sold
  }
  // The four sales show one state each: active with 2 sessions left and 400 owed, completed,
  // expired with 4 sessions left, and cancelled.
  sell(lunches, 30, 6000, 18)
  sell(workshops, 100, 2700, 3)
  sell(breakfasts, 200, 3500, 6)
  sell(breakfasts, 15, 3500, 0).isCancelled = true
}
