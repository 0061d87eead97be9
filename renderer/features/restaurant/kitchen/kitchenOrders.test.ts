import { expect, test } from 'vitest'
import { kitchenOrderAgeMinutes, kitchenOrderAgeText, kitchenOrderAgeTone } from './kitchenOrders'

test.each([
  ['10:00:01', 'fresh', 'Az önce'],
  ['10:04:59', 'fresh', '4 dk önce'],
  ['10:05:00', 'waiting', '5 dk önce'],
  ['10:10:59', 'waiting', '10 dk önce'],
  ['10:11:00', 'late', '11 dk önce'],
  ['12:05:00', 'late', '2 saat 5 dk önce'],
  ['09:58:00', 'fresh', 'Az önce'],
])('at %s an order of 10:00 is %s', (time, tone, text) => {
  const minutes = kitchenOrderAgeMinutes({ documentDate: '2026-03-01T10:00:00' }, new Date(`2026-03-01T${time}Z`))
  expect([kitchenOrderAgeTone(minutes), kitchenOrderAgeText(minutes)]).toEqual([tone, text])
})
