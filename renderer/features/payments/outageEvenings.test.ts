import { isDeepStrictEqual } from 'node:util'
import { expect, test } from 'vitest'
import { posApi } from '@/services/api/pos'
import { restoTablesApi } from '@/services/api/restoTables'
import { clearNotice, getOfflineSyncStatus, useOfflineStatus } from '@/services/offline/status'
import { syncNow } from '@/services/offline/sync'
import { keepWritesInThisFile } from '@/testQueue'
import { signInToDemo } from '@/testScreen'
import { sumMoney } from '@/utils/money'
import { cashRegisters } from '../../../stand-ins/service/features/finance/moneyHolders'
import { balanceOf } from '../../../stand-ins/service/ledger'
import { createService } from '../../../stand-ins/service/service'
import { hasQueuedPartPayment, payCheck, payRest } from './bill/payChecks'
import { amountDue, type OpenCheck } from './order'
import { openBillsNow } from './useWaitingBills'
import { hasLockedLines } from './waitingBills'

keepWritesInThisFile()

const duesOf = (checks: readonly OpenCheck[]) => {
  const dues: Record<string, number> = {}
  for (const check of checks)
    if (check.restoTableId) dues[check.restoTableId] = sumMoney([dues[check.restoTableId], amountDue(check)])
  return dues
}

/**
 * Takes thirty random steps at a cash desk without a server. The amounts due on its screens must stay while the queue
 * is sent, and must match the server's afterwards.
 */
async function playEvening(seed: number) {
  let state = seed
  const random = (below: number) => {
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff
    return Math.floor((state / 0x80000000) * below)
  }
  const pick = <Entry>(entries: readonly Entry[]) => entries[random(entries.length)]
  const service = await signInToDemo({ service: createService({ log: () => {} }) })
  const { restaurant } = service.demo
  const inRegisters = () => sumMoney(cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))
  const listed = await posApi.getOpenOrders()
  const tables = (await restoTablesApi.getAll()).slice(0, 6)
  const before = inRegisters()
  clearNotice()
  service.next.online = false
  await syncNow()

  const cash = { paymentMethod: 1 }
  const taken: number[] = []
  const steps = {
    async order(tableId: string) {
      const item = { name: 'Yemek', quantity: 1 + random(4), unitPrice: (1 + random(20_000)) / 100, vatRate: 10 }
      await posApi.sendToCashier({ restoTableId: tableId, items: [item] })
    },
    async change(_: string, bill: readonly OpenCheck[]) {
      const check = pick(bill.filter(each => !hasLockedLines(each) && !each.paidAmount))
      const line = pick(check?.lines ?? [])
      if (!check || !line || line.parentLineId) return
      const expectedVersion = check.version
      if (random(3) === 0) await posApi.deleteOrderLine(check.id, line.id, expectedVersion)
      else await posApi.updateOrderLineQuantity(check.id, line.id, { quantity: 1 + random(5), expectedVersion })
    },
    async move(tableId: string, bill: readonly OpenCheck[]) {
      const target = pick(tables.filter(({ id }) => id !== tableId))
      if (bill.length > 0 && target)
        await restoTablesApi.move(
          tableId,
          { targetTableId: target.id, confirmMerge: true },
          { moved: bill.map(({ id }) => id) },
        )
    },
    async payPart(tableId: string, orders: readonly OpenCheck[]) {
      const amount = Math.min(sumMoney(orders.map(amountDue)), (1 + random(30_000)) / 100)
      if (amount <= 0) return
      taken.push(amount)
      await payRest({ orders, tableId }, amount, cash, crypto.randomUUID())
    },
    async pay(tableId: string, orders: readonly OpenCheck[]) {
      const due = sumMoney(orders.map(amountDue))
      taken.push(due)
      if (hasQueuedPartPayment({ orders })) await payRest({ orders, tableId }, due, cash, crypto.randomUUID())
      else for (const order of orders) await payCheck(order, cash)
    },
  }
  for (let step = 0; step < 30; step++) {
    const { id = '' } = pick(tables) ?? {}
    const bill = openBillsNow(listed).checks.filter(({ restoTableId }) => restoTableId === id)
    await pick(Object.values(steps))?.(id, bill)
  }

  const shown = duesOf(openBillsNow(listed).checks)
  const flickers: object[] = []
  const end = useOfflineStatus.subscribe(({ waiting, justSent }) => {
    const now = duesOf(openBillsNow(listed).checks)
    if (waiting.length + justSent.length > 0 && !isDeepStrictEqual(now, shown)) flickers.push(now)
  })
  service.next.online = true
  // The first search for the server may have begun before it was back.
  await expect.poll(() => syncNow().then(() => getOfflineSyncStatus().pendingCount)).toBe(0)
  end()
  expect(flickers, `seed ${seed}`).toEqual([])
  expect(getOfflineSyncStatus(), `seed ${seed}`).toMatchObject({ failed: [], notice: null })
  expect(duesOf(await posApi.getOpenOrders()), `seed ${seed}`).toEqual(shown)
  expect(inRegisters(), `seed ${seed}`).toBe(sumMoney([before, ...taken]))
}

test('after ten evenings without a server, bills and registers are what the cash desk has shown', async () => {
  for (let seed = 1; seed <= 10; seed++) await playEvening(seed)
})
