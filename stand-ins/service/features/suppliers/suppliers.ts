/*
 * Holds the supplier records and the one function through which supplier accounts are posted to
 * the ledger. Balances aren't stored on the record but taken from the ledger whenever a supplier
 * is shown. The routes are registered in two groups: reading, changing and removing one supplier
 * belongs to the supplier module, while listing and adding are also open to the modules that buy
 * or sell. The seed fills the demo restaurant with suppliers and links one of them to the demo
 * salon.
 */
import type { SupplierAccountEntryType } from '@/services/enums/finance'
import { feature, get, post } from '../../feature'
import { balanceOf, movementsOf, postAccountMovement } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { addressRoutes } from '../customers/addressBook'

/**
 * These defaults fill in what an added supplier leaves out, so a name alone is enough, and a new
 * supplier is active.
 */
export const suppliers = table({
  name: '',
  contactPerson: '',
  phone: '',
  email: '',
  address: '',
  city: '',
  district: '',
  postalCode: '',
  countryCode: null as string | null,
  taxNumber: '',
  taxOffice: '',
  notes: '',
  isActive: true,
  linkedTenantId: null as string | null,
  linkedTenantName: null as string | null,
})
type Supplier = RowOf<typeof suppliers>

/**
 * Computes the balance at each read, so it can't differ from the movements behind it.
 */
const view = (supplier: Supplier, { tenant }: { tenant: Tenant }) => ({
  ...supplier,
  balance: balanceOf(tenant, supplier.id),
})

/** A `change` above zero raises the business's debt to the supplier. */
export const postSupplierEntry = (
  tenant: Tenant,
  supplierId: string,
  type: SupplierAccountEntryType,
  change: number,
  details: { description: string; transactionDate: string; referenceNo?: string; sourceId?: string },
) => postAccountMovement(tenant, supplierId, change, { type, ...details })

/**
 * Gives both the address routes, registered with the second group below, and the address table,
 * which the seed fills.
 */
const { routes: addressPaths, addresses: supplierAddresses } = addressRoutes('/suppliers', suppliers)

/** The ids of the suppliers whom the demo's stock documents name. */
export const DEMO_SUPPLIER_IDS = { wholesale: 'marmara-toptan', farm: 'koy-urunleri', linked: 'defne-kozmetik' }

feature({
  module: 'suppliers',
  routes: resource('/suppliers', suppliers, {
    only: ['read', 'update', 'remove'],
    view,
    // A single movement blocks removal, even when the balance is zero, because the account's
    // history refers to the supplier's id.
    beforeRemove({ id }, { tenant }) {
      if (movementsOf(tenant, id).length > 0) throw conflict('Cari hareketi olan tedarikçi silinemez.')
    },
  }),
})

/** Users who buy choose a supplier, or add a new one on the spot. */
feature({
  module: ['suppliers', 'orders', 'quotes', 'invoices'],
  routes: [
    get('/suppliers', call => {
      // The balance is added before selection and paging, so each row that `selectRows` gets
      // already carries it.
      const rows = suppliers(call.tenant).all.map(supplier => view(supplier, call))
      // `as const` keeps the field names as literal types instead of plain strings.
      const search = ['name', 'contactPerson', 'phone', 'taxNumber'] as const
      return pageOf(selectRows(rows, call.query, { search }), call.query)
    }),
    post('/suppliers', call => {
      // The draft is checked before it is added, so a refused name stores nothing. A name made
      // only of spaces is refused too.
      const draft = suppliers(call.tenant).draft(call.body.raw)
      if (!draft.name.trim()) throw invalid('Firma adı zorunludur.')
      return { value: view(suppliers(call.tenant).add(draft), call) }
    }),
    addressPaths,
  ],
  // Only the restaurant receives suppliers; the salon serves as the business behind the linked
  // one.
  seed({ restaurant, salon }) {
    const { wholesale, farm, linked } = DEMO_SUPPLIER_IDS
    const known = suppliers(restaurant)
    known.add({
      id: wholesale,
      name: 'Marmara Toptan Gıda A.Ş.',
      contactPerson: 'Orhan Tekin',
      phone: '02160004410',
      email: 'siparis@marmaratoptan.test',
      address: 'Hal Yolu No: 18',
      city: 'İstanbul',
      district: 'Ataşehir',
      postalCode: '34750',
      taxNumber: '6120000458',
      taxOffice: 'Kozyatağı',
    })
    // The fixed id is needed again below, where the address names this supplier as its owner.
    known.add({ id: farm, name: 'Yayla Köy Ürünleri', contactPerson: 'Hatice Yayla', phone: '05420003161' })
    known.add({
      id: linked,
      name: 'Defne Kozmetik',
      phone: '02160003807',
      linkedTenantId: salon.id,
      linkedTenantName: salon.name,
    })
    // The last two have no fixed id, so other demo data can't name them through
    // `DEMO_SUPPLIER_IDS`. The second is inactive, which gives the list an example of that state.
    known.add({ name: 'Temiz Ev Dağıtım', phone: '02120007128' })
    known.add({ name: 'Eski Hal Komisyoncusu', isActive: false })
    supplierAddresses(restaurant).add({
      ownerId: farm,
      addressTitle: 'Depo',
      address: 'Sanayi Sokak No: 3',
      city: 'Bolu',
      district: 'Mudurnu',
      isDefault: true,
    })
  },
})
