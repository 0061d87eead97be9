import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import { PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import { customers } from '../../../../stand-ins/service/features/customers/customers'
import { bankAccounts, cashRegisters } from '../../../../stand-ins/service/features/finance/moneyHolders'
import { CheckStatus, checks, paidOf, totalOf } from '../../../../stand-ins/service/features/restaurant/checks'
import { balanceOf } from '../../../../stand-ins/service/ledger'
import { createService } from '../../../../stand-ins/service/service'
import { clientOf } from '../../../../stand-ins/service/testClient'
import { participantRequests, participantShares, participantSums } from './participantShares'
import { NOTHING_CHOSEN, payableCheck, type Split, selectQuantity, splitAmount, toSplitRequest } from './splitPayment'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)

/** The same numbers at every run. */
let seed = 20261223
const random = (below: number) => {
  seed = (seed * 1103515245 + 12345) % 2147483648
  return Math.floor((seed / 2147483648) * below)
}
const pick = <Entry>(entries: readonly Entry[]) => {
  const entry = entries[random(entries.length)]
  if (entry === undefined) throw new Error('Nothing to pick from')
  return entry
}

const send = async (path: string, body: object) => {
  const { status, data } = await api.post(path, body)
  if (status >= 400) throw new Error(`${path}: ${status} ${JSON.stringify(data)}`)
  return data?.value ?? data
}
const till = () => ({ paymentMethod: 1 + random(4) })
const items = (guestIds: readonly (string | null)[] = [null]) =>
  Array.from({ length: 1 + random(4) }, (_, index) => ({
    name: `Yemek ${index}`,
    quantity: 1 + random(4),
    unitPrice: (1 + random(20_000)) / 100,
    vatRate: pick([0, 1, 10, 20]),
    restoTableCustomerId: pick(guestIds),
  }))

const openChecks = async (tableId: string): Promise<PosOrder[]> => {
  const { data } = await api.get('/pos/orders?statuses=1&statuses=2&statuses=3')
  return data.filter(({ restoTableId }: PosOrder) => restoTableId === tableId)
}

async function paySplits(tableId: string) {
  for (let open = await openChecks(tableId); open.length > 0; open = await openChecks(tableId)) {
    const checks = open.map(check => payableCheck(check))
    const remaining = sumMoney(checks.map(({ due }) => due))
    const unpaid = checks.flatMap(({ lines }) => lines).filter(({ unpaidQuantity }) => unpaidQuantity > 0)
    const parts: Split[] = [
      { ...NOTHING_CHOSEN, mode: 'amount', amount: Math.min(remaining, (1 + random(30_000)) / 100) },
      { ...NOTHING_CHOSEN, mode: 'percentage', percentage: pick([33, 50, 100]) },
    ]
    if (unpaid.length > 0) {
      const selections = Object.fromEntries(unpaid.map(line => [line.id, selectQuantity(line, random(4))]))
      parts.push({ ...NOTHING_CHOSEN, mode: 'items', selections })
    }
    const part = pick(parts)
    const isWorthIt = splitAmount(part, checks, remaining) > 0
    const rest: Split = { ...NOTHING_CHOSEN, mode: 'amount', amount: remaining }
    const paid = isWorthIt ? part : rest
    const { docs } = await send(`/pos/tables/${tableId}/split-pay`, { ...toSplitRequest(paid, checks), ...till() })
    const booked = sumMoney(docs.map(({ paidAmount }: { paidAmount: number }) => paidAmount))
    expect(booked).toBe(splitAmount(paid, checks, remaining))
  }
}

async function payGuests(tableId: string, customerId: string) {
  const guest = await send(`/resto-tables/${tableId}/customers`, { customerId })
  const order = () => ({ restoTableId: tableId, items: items([guest.id]) })
  await send('/pos/send-to-kitchen', order())
  await send('/pos/send-to-cashier', order())
  const shares = participantShares(await openChecks(tableId), guest.id)
  const cash = Math.min(participantSums(shares).due, random(40_000) / 100)
  const payment = { method: PaymentMethod.Cash, cashRegisterId: '', bankAccountId: '' }
  for (const { orderId, request } of participantRequests(guest, shares, cash, payment)) {
    const { orderPaid } = await send(`/pos/orders/${orderId}/pay-customer`, request)
    expect([request.customerId, orderPaid]).toEqual([customerId, true])
  }
}

test('registers, accounts, receipts and the day’s figures agree after 500 payments and reversals', async () => {
  const { data: tables } = await api.get('/resto-tables')
  const table = tables.find(({ name }: { name: string }) => name === 'Salon 7')
  const { id: customerId } = await send('/customers', { firstName: 'Ayşe', lastName: 'Kaya', phone: '5550001122' })
  const today = new Date(Date.now() + 3 * 60 * 60_000).toISOString().slice(0, 10)
  const figures = async () => {
    const receipts = (await api.get(`/pos/receipts?date=${today}&pageSize=1`)).data.summary
    const report = (await api.get(`/pos/dashboard?date=${today}`)).data.summary
    const accounts = [cashRegisters, bankAccounts, customers].flatMap(table =>
      table(restaurant).all.map(({ id }) => id),
    )
    return {
      receipts: receipts.paidTotal,
      report: report.netRevenue,
      balances: sumMoney(accounts.map(id => balanceOf(restaurant, id))),
    }
  }
  const before = await figures()

  const ways = [
    () => send('/pos/complete-sale', { items: items(), ...till() }),
    async () => {
      await send('/pos/send-to-kitchen', { restoTableId: table.id, items: items() })
      for (const { id } of await openChecks(table.id)) await send(`/pos/orders/${id}/pay`, till())
    },
    async () => {
      await send('/pos/send-to-kitchen', { restoTableId: table.id, items: items() })
      await send('/pos/send-to-kitchen', { restoTableId: table.id, items: items() })
      await paySplits(table.id)
    },
    () => payGuests(table.id, customerId),
    async () => {
      const { data } = await api.get(`/pos/receipts?date=${today}&pageSize=30`)
      const receipt = data.items.find(({ orderStatus }: PosOrder) => orderStatus === 4)
      await send(`/pos/orders/${receipt.id}/reverse`, { reason: 'Yanlış hesap', expectedVersion: receipt.version })
    },
  ]
  for (let turn = 0; turn < 500; turn++) await pick(ways)()

  const after = await figures()
  const change = (name: keyof typeof after) => sumMoney([after[name], -before[name]])
  expect(change('receipts')).toBeGreaterThan(0)
  expect([change('report'), change('balances')]).toEqual([change('receipts'), change('receipts')])
  for (const check of checks(restaurant).all.filter(({ orderStatus }) => orderStatus === CheckStatus.Paid))
    expect(paidOf(check)).toBe(totalOf(check))
})
