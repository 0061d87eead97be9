import { feature } from '../feature'
import { branches } from '../features/branches/branches'
import { transactionDetails } from '../features/finance/transactions'
import { appointments } from '../features/salon/dayPlan'
import { stockDocuments } from '../features/stock/stockBooking'
import { invoices } from '../features/trade/invoices'
import type { Demo } from './businesses'
// What happened in a branch has to be there first.
import './appointments'
import './finance'
import './consulting'
import './hotel'
import './maintenance'
import './production'
import './rental'
import './store'

/** The past of a business happened in its branches in turn, and now and then in none. */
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
