import { randomUUID } from 'node:crypto'
import { turkeyDayOf } from '@/utils/days'
import type { Tenant } from './people'
import { type RowOf, table } from './tables'

/**
 * Whole units, halves away from zero. Cutting the number to 15 digits first keeps 4.015 from ending up just below its
 * half.
 */
function toUnits(value: number, unitsPerOne: number) {
  if (!Number.isFinite(value)) throw new RangeError(`Can't post ${value}`)
  const units = Number((Math.abs(value) * unitsPerOne).toPrecision(15))
  return Math.sign(value) * Math.round(units)
}

const KURUS = 100
const THOUSANDTHS = 1000

interface AccountMovement {
  id: string
  /** Reason for the movement. Customers, suppliers and tills each have their own numbers. */
  type: number
  /** In lira; above zero raises the balance. */
  change: number
  transactionDate: string
  description: string
  referenceNo: string
  /** The sale, invoice or transfer behind it. */
  sourceId: string | null
}

/** The `sourceId` of the balance that an account had when the business began to use the program. */
export const OPENING = 'opening'

/** Of customers, suppliers, tills, bank accounts, cards and staff members, by their ids. */
const accounts = table({ movements: [] as AccountMovement[] })

const writtenMovements = (tenant: Tenant, accountId: string) => accounts(tenant).find(accountId)?.movements ?? []

const sum = (movements: AccountMovement[]) => movements.reduce((kurus, { change }) => kurus + toUnits(change, KURUS), 0)

/** In lira. */
export const balanceOf = (tenant: Tenant, accountId: string) => sum(writtenMovements(tenant, accountId)) / KURUS

/**
 * Sorted by day, and within a day in the order in which they were written. A back-dated movement changes every balance
 * after it.
 */
export function movementsOf(tenant: Tenant, accountId: string) {
  let kurus = 0
  return writtenMovements(tenant, accountId)
    .map(movement => ({ movement, day: turkeyDayOf(movement.transactionDate) }))
    .sort((a, b) => a.day.localeCompare(b.day))
    .map(({ movement }) => {
      kurus += toUnits(movement.change, KURUS)
      return { ...movement, amount: Math.abs(movement.change), balanceAfter: kurus / KURUS }
    })
}

/**
 * The only way in which money moves: every balance is the sum of its movements. `change` is in lira; above zero raises
 * the balance, such as a customer's debt or the money in a till.
 */
export function postAccountMovement(
  tenant: Tenant,
  accountId: string,
  change: number,
  details: Partial<AccountMovement> & { type: number },
): AccountMovement {
  const account = accounts(tenant).find(accountId) ?? accounts(tenant).add({ id: accountId })
  const movement = {
    id: randomUUID(),
    transactionDate: new Date().toISOString(),
    description: '',
    referenceNo: '',
    sourceId: null,
    ...details,
    change: toUnits(change, KURUS) / KURUS,
  }
  account.movements.push(movement)
  return movement
}

/** Changes a movement that was entered wrongly. */
export function correctMovement(
  tenant: Tenant,
  accountId: string,
  movementId: string,
  corrected: Partial<Pick<AccountMovement, 'change' | 'transactionDate' | 'description'>>,
) {
  const movement = writtenMovements(tenant, accountId).find(({ id }) => id === movementId)
  if (movement) Object.assign(movement, corrected)
}

/** Without rounding errors: 0.1 kg and 0.2 kg are 0.3 kg. */
export const sumQuantities = (quantities: number[]) =>
  quantities.reduce((sum, quantity) => sum + toUnits(quantity, THOUSANDTHS), 0) / THOUSANDTHS

const stocks = table({ thousandths: 0 })

export const stockMovements = table({
  productId: '',
  warehouseId: '',
  /** From 10 on, the goods leave the stock. */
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
  const change = toUnits(Math.abs(quantity), THOUSANDTHS) * (type < 10 ? 1 : -1)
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
