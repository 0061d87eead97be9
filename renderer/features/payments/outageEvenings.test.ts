import { isDeepStrictEqual } from 'node:util'
import { QueryObserver } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { openChecksQuery, posApi } from '@/services/api/pos'
import { restoTablesApi } from '@/services/api/restoTables'
import { clearNotice, getOfflineSyncStatus, isOnline, useOfflineStatus } from '@/services/offline/status'
import { syncNow } from '@/services/offline/sync'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { openSession, signIn } from '@/shell/auth/signIn'
import { keepWritesInThisFile } from '@/testQueue'
import { signInToDemo } from '@/testScreen'
import { sumMoney } from '@/utils/money'
import { wait } from '@/utils/wait'
import { cashRegisters } from '../../../stand-ins/service/features/finance/moneyHolders'
import { balanceOf } from '../../../stand-ins/service/ledger'
import { createService } from '../../../stand-ins/service/service'
import { hasChangedMeanwhile, hasUnsentFormerBill, payAmount, wholePayments } from './bill/payChecks'
import { amountDue, isUnsent, type OpenCheck } from './order'
import { openBillsNow } from './useWaitingBills'
import { hasLockedLines } from './waitingBills'

keepWritesInThisFile()

const duesOf = (checks: readonly OpenCheck[]) => {
  const dues: Record<string, number> = {}
  for (const check of checks)
    if (check.restoTableId) dues[check.restoTableId] = sumMoney([dues[check.restoTableId], amountDue(check)])
  return dues
}

/** What the cash desk does when the server is back: it rests, works on, or is left to a colleague for a while. */
type Ending = 'rest' | 'work' | 'colleague'

/**
 * Takes thirty random steps at a cash desk without a server, and more after its return. At the end the amounts due on
 * the screen must match the server's, and the registers must hold the money that was taken.
 */
async function playEvening(seed: number, ending: Ending) {
  let state = seed
  const random = (below: number) => {
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff
    return Math.floor((state / 0x80000000) * below)
  }
  const pick = <Entry>(entries: readonly Entry[]) => entries[random(entries.length)]
  const service = await signInToDemo({ service: createService({ log: () => {} }) })
  const { restaurant, people } = service.demo
  const inRegisters = () => sumMoney(cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))
  const tables = (await restoTablesApi.getAll()).slice(0, 6)
  const before = inRegisters()
  clearNotice()

  const queryClient = createQueryClient()
  const closeDesk = new QueryObserver(queryClient, openChecksQuery()).subscribe(() => {})
  const refresh = () => queryClient.refetchQueries()
  await refresh()
  const shownChecks = () => openBillsNow(queryClient.getQueryData(openChecksQuery().queryKey) ?? []).checks

  const cash = { paymentMethod: 1 }
  const taken: number[] = []
  const payments = {
    async order(tableId: string) {
      const item = { name: 'Yemek', quantity: 1 + random(4), unitPrice: (1 + random(20_000)) / 100, vatRate: 10 }
      await posApi.sendToCashier({ restoTableId: tableId, items: [item] }, crypto.randomUUID())
    },
    async payPart(tableId: string, orders: readonly OpenCheck[]) {
      const bill = { orders, tableId, tableName: tableId }
      const amount = Math.min(sumMoney(orders.map(amountDue)), (1 + random(30_000)) / 100)
      if (amount <= 0 || (isOnline() && hasUnsentFormerBill(bill, getOfflineSyncStatus().waiting))) return
      // The server books an amount on the table's oldest checks. Beside a colleague's orders it may be the wrong one.
      if (ending === 'colleague' && (orders.length > 1 || orders.some(({ id }) => isUnsent(id)))) return
      taken.push(amount)
      await payAmount(bill, amount, cash, crypto.randomUUID())
    },
    async pay(tableId: string, orders: readonly OpenCheck[]) {
      const bill = { orders, tableId, tableName: tableId }
      const hasChanged = await hasChangedMeanwhile(queryClient, bill)
      if (hasChanged) return
      taken.push(...orders.map(amountDue))
      for (const { pay } of wholePayments({ ...bill, isUnread: hasChanged === undefined }, cash, crypto.randomUUID()))
        await pay()
    },
  }
  const changes = {
    async change(_: string, bill: readonly OpenCheck[]) {
      const check = pick(bill.filter(each => !hasLockedLines(each) && !each.paidAmount))
      const line = pick(check?.lines ?? [])
      if (!check || !line || line.parentLineId) return
      const expectedVersion = check.version
      if (random(3) === 0) await posApi.deleteOrderLine(check.id, line.id, expectedVersion)
      else {
        const quantity = (line.quantity ?? 0) + 1 + random(4)
        await posApi.updateOrderLineQuantity(check.id, line.id, { quantity, expectedVersion })
      }
    },
    async move(tableId: string, bill: readonly OpenCheck[]) {
      const target = pick(tables.filter(({ id }) => id !== tableId))
      if (bill.length > 0 && target)
        await restoTablesApi.move(
          tableId,
          { targetTableId: target.id, confirmMerge: true },
          { place: tableId, moved: bill.map(({ id }) => id) },
        )
    },
  }
  // A colleague who signs in ends the changes that wait.
  const steps = Object.values(ending === 'colleague' ? payments : { ...payments, ...changes })
  async function work() {
    for (let step = 0; step < 30; step++) {
      const { id = '' } = pick(tables) ?? {}
      const bill = shownChecks().filter(({ restoTableId }) => restoTableId === id)
      await pick(steps)?.(id, bill)
      if (!isOnline()) continue
      await refresh()
      await wait(random(4))
    }
  }

  const setOnline = async (online: boolean) => {
    service.next.online = online
    // The first search for the server may have begun before the change.
    await expect.poll(() => syncNow().then(isOnline)).toBe(online)
  }
  /** Those of a colleague wait until the colleague signs in. */
  const sendOwnWrites = () =>
    expect
      .poll(async () => {
        await syncNow()
        const { pendingCount, heldCount } = getOfflineSyncStatus()
        return pendingCount - heldCount
      })
      .toBe(0)
  const changePerson = async ({ email, password }: typeof people.owner) => {
    useAuthStore.getState().logout()
    openSession(await signIn(email, password))
    await sendOwnWrites()
    await refresh()
  }

  await setOnline(false)
  await work()
  const shown = duesOf(shownChecks())
  const flickers: object[] = []
  const look = () => {
    if (!isDeepStrictEqual(duesOf(shownChecks()), shown)) flickers.push(duesOf(shownChecks()))
  }
  if (ending === 'colleague') {
    service.next.online = true
    await changePerson(people.staff)
    await work()
    await changePerson(people.owner)
  }
  const stopLooking = ending === 'rest' ? useOfflineStatus.subscribe(look) : () => {}
  service.next.online = true
  const sent = syncNow()
  if (ending === 'work') await work()
  if (ending === 'rest') for (let step = 0; step < 10; step++) await refresh()
  await sent
  await sendOwnWrites()
  // Each may have paid an order that the other had to send first.
  if (ending === 'colleague') for (const person of [people.staff, people.owner]) await changePerson(person)
  await refresh()
  stopLooking()
  closeDesk()

  const evening = `seed ${seed}, ${ending}`
  expect(flickers, evening).toEqual([])
  expect(getOfflineSyncStatus(), evening).toMatchObject({ pendingCount: 0, failed: [], notice: null })
  const { checks } = await posApi.getOpenOrders()
  expect(duesOf(checks), evening).toEqual(duesOf(shownChecks()))
  expect(inRegisters(), evening).toBe(sumMoney([before, ...taken]))
}

test.each<[string, Ending]>([
  ['the desk rests while they are sent', 'rest'],
  ['the desk works on while they are sent', 'work'],
  ['a colleague works there before they are sent', 'colleague'],
])('ten evenings without a server are booked as the cash desk has shown them when %s', async (_, ending) => {
  for (let seed = 1; seed <= 10; seed++) await playEvening(seed, ending)
})

test('a bill of two checks is paid by a second press after a gateway has lost the answer to the first', async () => {
  const service = await signInToDemo()
  const { checks } = await posApi.getOpenOrders()
  const orders = checks.filter(({ tableNo }) => tableNo === 'Salon 5')
  const key = crypto.randomUUID()
  const press = async () => {
    for (const { pay } of wholePayments({ orders }, { paymentMethod: 1 }, key)) await pay()
  }
  service.next.drop('/pos/orders', 502)
  await expect(press()).rejects.toThrow()
  await press()
  const { checks: left } = await posApi.getOpenOrders()
  expect([orders.length, checks.length - left.length]).toEqual([2, 2])
})
