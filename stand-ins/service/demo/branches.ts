import { feature } from '../feature'
import { branches } from '../features/branches/branches'
import { transactionDetails } from '../features/finance/transactions'
import { appointments } from '../features/salon/dayPlan'
import { stockDocuments } from '../features/stock/stockBooking'
import { invoices } from '../features/trade/invoices'
import type { Demo } from './businesses'
// Imported first: these files seed the records that are spread over the branches here.
import './appointments'
import './finance'
import './consulting'
import './hotel'
import './maintenance'
import './production'
import './rental'
import './store'

/** Assigns the records of each business to its branches in turn, and now and then to none. */
function spreadOverBranches({ restaurant, salon }: Demo) {
  for (const tenant of [restaurant, salon]) {
    const places = [
      ...branches(tenant)
        .all.filter(({ isActive }) => isActive)
        .map(({ id }) => id),
      null,
    ]
    for (const records of [transactionDetails, stockDocuments, appointments])
      for (const [index, { id }] of records(tenant).all.entries())
        Object.assign(records(tenant).get(id), { branchId: places[index % places.length] })
    for (const invoice of invoices(tenant).all)
      invoice.branchId = stockDocuments(tenant).find(invoice.stockDocumentId ?? '')?.branchId ?? null
  }
}

feature({ seed: spreadOverBranches })
