/*
 * Keeps a tenant's customers and answers the requests that list, create, import, change and remove
 * them, and also registers the routes for their addresses. Single creation and bulk import both
 * compare normalised phone numbers with those on record, then go through one function that stores
 * the row and logs the activity. Answers pass through a shared view that merges in fields
 * contributed by other features. Those contributions sit in one module-level list, which is read
 * at request time and also consulted before a removal, so a feature may register after this module
 * has loaded.
 */
import { AddressType } from '@/services/enums/addresses'
import { ActivityLogType } from '@/services/enums/finance'
import { normalizePhone } from '@/utils/phones'
import type { Call } from '../../call'
import { DEMO_CUSTOMER_IDS, OTHER_CUSTOMERS, REGULAR_CUSTOMER } from '../../demo/customers'
import { feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { logActivity } from '../finance/activityLog'
import { addressRoutes } from './addressBook'

export const customers = table({
  firstName: '',
  lastName: '',
  phone: '',
  email: '',
  birthDate: null as string | null,
  gender: 0,
  address: '',
  city: '',
  district: '',
  postalCode: '',
  notes: '',
  referralSource: '',
  isIndividual: true,
  companyName: '',
  taxNumber: '',
  taxOffice: '',
  tckn: '',
  /** 0 means none. */
  debtLimit: 0,
  acceptsMarketingSms: false,
  acceptsMarketingEmail: false,
  createdAt: '',
})
type Customer = RowOf<typeof customers>

/**
 * `figures` runs for every customer on each list request, so a slow one slows the whole list.
 */
interface CustomerPart {
  /** Fields that a feature adds to a customer. Computed for each answer, never stored. */
  figures: (tenant: Tenant, customer: Customer) => object
  /** Refuses to remove a customer whom the feature still needs. */
  beforeRemove?: (tenant: Tenant, customerId: string) => void
}
/**
 * Shared by all tenants, which is why each function in a part is handed the tenant to work on.
 */
const parts: CustomerPart[] = []
/**
 * Each feature that builds on the customers adds its own fields and rules here, so that the customers import no other
 * feature.
 */
export const describeCustomers = (part: CustomerPart) => parts.push(part)

/**
 * Later spreads win: a contributed figure that has the name of a stored field, or `fullName`,
 * replaces it in the answer. When two parts use the same name, the one registered last is seen.
 */
const view = (customer: Customer, { tenant }: { tenant: Tenant }) => ({
  ...customer,
  fullName: fullName(customer),
  ...Object.assign({}, ...parts.map(({ figures }) => figures(tenant, customer))),
})

/**
 * Scans the whole table on each call. Numbers are normalised here and by the callers, so that two
 * spellings of one number count as the same.
 */
const knownPhones = (tenant: Tenant) => new Set(customers(tenant).all.map(({ phone }) => normalizePhone(phone)))

/**
 * Checks neither the phone number nor duplicates. Callers must do both first.
 */
export function addCustomer(tenant: Tenant, details: Partial<Customer>) {
  const customer = customers(tenant).add({ createdAt: new Date().toISOString(), ...details })
  // Built from the stored row, since the id is known only once the row has been added.
  const activity = { description: 'Müşteri kaydı açıldı', customerId: customer.id, at: customer.createdAt }
  logActivity(tenant, { type: ActivityLogType.NewCustomer, ...activity })
  return customer
}

function importCustomers({ tenant, body }: Call) {
  const sent = body.items('customers')
  // Checked before the loop, so an import that is too large stores nothing at all. Exactly 500
  // still pass.
  if (sent.length > 500) throw invalid('Bir seferde en fazla 500 müşteri aktarılabilir.')
  const known = knownPhones(tenant)
  // Each contact gives either a record of why it was skipped or an empty array, which `flatMap`
  // drops. What remains are the refused contacts, and the created ones are counted by subtraction:
  // 5 sent with 2 skipped means 3 created.
  const skippedItems = sent.flatMap(contact => {
    const person = {
      firstName: contact.text('firstName', ''),
      lastName: contact.text('lastName', ''),
      phone: contact.text('phone'),
    }
    const phone = normalizePhone(person.phone)
    if (!phone) return { ...person, reason: 'Telefon numarası geçersiz' }
    if (known.has(phone)) return { ...person, reason: 'Bu telefon numarası zaten kayıtlı' }
    // Without this, a number that occurs twice in the same import would be stored twice, because
    // `known` was read before the loop.
    known.add(phone)
    addCustomer(tenant, { ...person, email: contact.text('email', '') })
    return []
  })
  return { created: sent.length - skippedItems.length, skipped: skippedItems.length, skippedItems }
}

feature({
  module: 'customers',
  routes: [
    get('/customers', call => {
      // `toReversed` makes a new array, so the order of the table itself stays as it is.
      const newestFirst = customers(call.tenant).all.toReversed()
      // The view is computed before the selection because `balance` isn't a stored field: it can
      // come only from a contributing feature, and the filter below needs it.
      const found = selectRows<RowOf<typeof customers> & { balance?: number }>(
        newestFirst.map(customer => view(customer, call)),
        call.query,
        {
          search: ['firstName', 'lastName', 'phone', 'email', 'companyName'],
          filters: {
            // 'true' keeps balances above 0, and another value keeps those of exactly 0. A
            // customer with a balance of -50 therefore matches neither. A missing balance counts
            // as 0.
            hasDebt: ({ balance = 0 }, wanted) => (wanted === 'true' ? balance > 0 : balance === 0),
            // Lets each row through, so this parameter never narrows the list.
            includeLoyaltyPoints: () => true,
          },
        },
      )
      return pageOf(found, call.query)
    }),
    post('/customers', call => {
      // The checks run on the draft, before anything is added, so a refused request leaves neither
      // a customer nor a log entry.
      const customer = customers(call.tenant).draft(call.body.raw)
      if (!customer.firstName.trim() || !normalizePhone(customer.phone))
        throw invalid('Ad ve geçerli bir telefon numarası zorunludur.')
      if (knownPhones(call.tenant).has(normalizePhone(customer.phone)))
        throw invalid('Bu telefon numarasıyla kayıtlı bir müşteri var.')
      return { value: view(addCustomer(call.tenant, customer), call) }
    }),
    post('/customers/bulk', importCustomers),
    resource('/customers', customers, {
      only: ['read', 'update', 'remove'],
      optional: [
        'email',
        'birthDate',
        'notes',
        'address',
        'referralSource',
        'companyName',
        'taxNumber',
        'taxOffice',
        'tckn',
      ],
      view,
      // A part refuses by throwing, which ends the loop and stops the removal.
      beforeRemove: ({ id }, { tenant }) => {
        for (const { beforeRemove } of parts) beforeRemove?.(tenant, id)
      },
    }),
    put('/customers/:id/debt-limit', ({ tenant, body }, id) => {
      customers(tenant).change(id, { debtLimit: body.number('debtLimit') })
    }),
  ],
  usage: { customers: tenant => customers(tenant).all.length },
  // Adds rows straight to the table and not through `addCustomer`, so these customers get no
  // activity entry.
  seed({ restaurant }) {
    const { regular, companyOverLimit, inCredit, blank } = DEMO_CUSTOMER_IDS
    const people: Partial<Customer>[] = [
      ...OTHER_CUSTOMERS,
      { id: inCredit, firstName: 'Cem', lastName: 'Karaca', phone: '0542 000 63 18' },
      {
        id: companyOverLimit,
        firstName: 'Kemal',
        lastName: 'Yılmaz',
        phone: '0216 000 77 40',
        email: 'muhasebe@yilmazinsaat.test',
        isIndividual: false,
        companyName: 'Yılmaz İnşaat ve Taahhüt Ltd. Şti.',
        taxNumber: '9870000321',
        taxOffice: 'Kadıköy',
      },
      { id: regular, ...REGULAR_CUSTOMER },
      { id: blank, firstName: 'İlayda', lastName: 'Acar', phone: '0507 000 25 90' },
    ]
    const firstDay = Date.parse('2025-01-06T08:00:00Z')
    const dayMs = 24 * 60 * 60_000
    for (const [index, person] of people.entries()) {
      // One week lies between neighbours: index 0 gets `firstDay` and index 2 a moment 14 days
      // later. The order of the array is thus also the order of age, which the reversed list
      // relies on.
      const createdAt = new Date(firstDay + index * 7 * dayMs).toISOString()
      customers(restaurant).add({ ...person, createdAt })
    }
  },
})

/**
 * The address routes need the customers table, so they are built after it and registered by a
 * second call below.
 */
const { addresses: customerAddresses, routes: addressPaths } = addressRoutes('/customers', customers)

feature({
  module: 'customers',
  routes: addressPaths,
  // The owner's id is the fixed one under which the seed above adds the regular customer.
  seed({ restaurant }) {
    const place = { ownerId: DEMO_CUSTOMER_IDS.regular, city: 'İstanbul' }
    const home = { addressTitle: 'Ev', address: 'Rıhtım Caddesi No: 12 D: 7', district: 'Kadıköy', postalCode: '34710' }
    const office = { addressTitle: 'Ofis', address: 'Bağdat Caddesi No: 240 Kat: 3', district: 'Maltepe' }
    const family = { addressTitle: 'Annesi', address: 'Çınar Sokak No: 5', district: 'Üsküdar', postalCode: '34664' }
    customerAddresses(restaurant).add({ ...place, ...home, isDefault: true })
    customerAddresses(restaurant).add({ ...place, ...office, addressType: AddressType.Invoice })
    customerAddresses(restaurant).add({ ...place, ...family, addressType: AddressType.Other })
  },
})
