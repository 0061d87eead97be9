/*
 * Guards the agreement of three views of the same money in the demo data: the owner's report over
 * 30 days, the receipts of each day and today's dashboard.
 */
import { expect, test } from 'vitest'
import { lastDaysRange } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { createService } from '../../service'
import { clientOf } from '../../testClient'

test('a month’s report says to the kuruş what each day’s receipts and dashboard say', async () => {
  const service = createService()
  const owner = clientOf(service, service.demo.people.owner)
  const { data: report } = await owner.get('/pos/report', { params: lastDaysRange(30, new Date()) })
  expect(report.dailyBreakdown).toHaveLength(30)
  // The last day is today. It is left out here and compared with the dashboard further down.
  for (const { date, grossRevenue, reversalAmount, netRevenue } of report.dailyBreakdown.slice(0, -1)) {
    const { data: receipts } = await owner.get('/pos/receipts', { params: { date } })
    const { paidTotal, reversedTotal } = receipts.summary
    // The date stands on both sides so that a failure shows which day differs.
    expect([date, netRevenue, reversalAmount]).toEqual([date, paidTotal, reversedTotal])
    // `paidTotal` is already net: with 100 taken and 30 given back it is 70, and both add up to
    // the gross 100.
    expect(grossRevenue).toBe(sumMoney([paidTotal, reversedTotal]))
  }
  const sumOf = (amounts: object) => sumMoney(Object.values(amounts))
  expect(sumOf(report.payments)).toBe(report.totals.netRevenue)
  expect(sumOf(report.grossPayments)).toBe(report.totals.grossRevenue)
  expect(sumMoney(report.dailyBreakdown.map((day: { netRevenue: number }) => day.netRevenue))).toBe(
    report.totals.netRevenue,
  )
  const { data: today } = await owner.get('/pos/dashboard')
  expect(today.summary.netRevenue).toBe(report.dailyBreakdown.at(-1).netRevenue)
  // Relies on the demo data having exactly one check with a refund today.
  expect(today.summary.reversalCount).toBe(1)
})
