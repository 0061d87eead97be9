import type { Tenant } from './people'
import { type RowOf, table } from './tables'

/** Whole units, halves away from zero. The detour over 15 digits keeps 4.015 from ending up just below its half. */
function inWhole(value: number, unitsPerOne: number) {
  if (!Number.isFinite(value)) throw new RangeError(`Can't post ${value}`)
  const units = Number((Math.abs(value) * unitsPerOne).toPrecision(15))
  return Math.sign(value) * Math.round(units)
}

const KURUS = 100
const THOUSANDTHS = 1000

const balances = table({ kurus: 0 })

const accountMovements = table({
  /** The customer, supplier, till, bank account, card or staff member whose balance changed. */
  accountId: '',
  /** In the numbering of that kind of account. */
  type: 0,
  /** In lira, without a sign. */
  amount: 0,
  balanceAfter: 0,
  transactionDate: '',
  description: '',
  referenceNo: '',
  /** The sale, invoice or transfer behind it. */
  sourceId: null as string | null,
})
type AccountMovement = RowOf<typeof accountMovements>

/** In lira. */
export const balanceOf = (tenant: Tenant, accountId: string) => (balances(tenant).find(accountId)?.kurus ?? 0) / KURUS

export const movementsOf = (tenant: Tenant, accountId: string) =>
  accountMovements(tenant).all.filter(movement => movement.accountId === accountId)

/**
 * The only way in which money moves: every balance is the sum of its movements. `change` is in lira; above zero raises
 * the balance, which for a customer is what they owe and for a till what is in it.
 */
export function postAccountMovement(
  tenant: Tenant,
  accountId: string,
  change: number,
  details: Partial<AccountMovement> & { type: number },
) {
  const kurus = inWhole(change, KURUS)
  const balance = balances(tenant).find(accountId) ?? balances(tenant).add({ id: accountId })
  balance.kurus += kurus
  return accountMovements(tenant).add({
    transactionDate: new Date().toISOString(),
    ...details,
    accountId,
    amount: Math.abs(kurus) / KURUS,
    balanceAfter: balance.kurus / KURUS,
  })
}

const stocks = table({ thousandths: 0 })

export const stockMovements = table({
  productId: '',
  warehouseId: '',
  /** From 10 on the goods leave. */
  type: 0,
  /** Below zero when goods leave. */
  quantity: 0,
  unitPrice: 0,
  stockBefore: 0,
  stockAfter: 0,
  movementDate: '',
  referenceNo: '',
  supplierId: null as string | null,
  customerId: null as string | null,
  sourceId: null as string | null,
})
type StockMovement = RowOf<typeof stockMovements>

/** In one warehouse, or in all of them. */
export const stockOf = (tenant: Tenant, productId: string, warehouseId = '') =>
  (stocks(tenant).find(productId + warehouseId)?.thousandths ?? 0) / THOUSANDTHS

/** The only way in which goods move. The quantity has no sign: the type says whether they come or leave. */
export function postStockMovement(
  tenant: Tenant,
  {
    quantity,
    ...details
  }: Partial<StockMovement> & Pick<StockMovement, 'productId' | 'warehouseId' | 'type' | 'quantity'>,
) {
  const { productId, warehouseId, type } = details
  const change = inWhole(Math.abs(quantity), THOUSANDTHS) * (type < 10 ? 1 : -1)
  const stockBefore = stockOf(tenant, productId)
  for (const id of [productId, productId + warehouseId]) {
    const stock = stocks(tenant).find(id) ?? stocks(tenant).add({ id })
    stock.thousandths += change
  }
  return stockMovements(tenant).add({
    movementDate: new Date().toISOString(),
    ...details,
    quantity: change / THOUSANDTHS,
    stockBefore,
    stockAfter: stockOf(tenant, productId),
  })
}
