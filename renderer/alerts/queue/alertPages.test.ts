// @vitest-environment happy-dom
import { expect, onTestFinished, test } from 'vitest'
import { UserRole } from '@/services/enums/users'
import { useAuthStore } from '@/services/session'
import { alertPage, hearsTables } from './alertPages'

const { SalonOwner, Staff } = UserRole
const TABLE_ORDER = { kind: 'order', route: '/resto-orders' } as const
const COUNTER_ORDER = { kind: 'order', route: '/cashier' } as const
const WAITER_CALL = { kind: 'call', route: '/resto-orders' } as const

type Pages = (string | undefined)[] | 'silent'

test.each<[who: string, role: UserRole, modules: string[] | null, Pages]>([
  ['the owner', SalonOwner, null, ['/resto-orders', '/cashier', '/resto-orders']],
  ['an employee with every right', Staff, null, ['/resto-orders', '/cashier', '/resto-orders']],
  ['a waiter', Staff, ['resto_orders'], ['/resto-orders', undefined, '/resto-orders']],
  ['a cashier', Staff, ['cashier', 'kitchen'], ['/cashier', '/cashier', undefined]],
  ['a cook', Staff, ['kitchen'], ['/kitchen', '/kitchen', undefined]],
  ['a seller at the counter', Staff, ['resto_pos'], [undefined, undefined, undefined]],
  ["the shop's assistant", Staff, ['pos', 'products', 'pos_sales', 'online_orders'], 'silent'],
  ["the hotel's receptionist", Staff, ['hotel_rooms', 'hotel_reservations', 'hotel_folio'], 'silent'],
  ['a dispatcher', Staff, ['courier', 'customers'], 'silent'],
])('orders and calls from the tables lead %s to the right page', (_, role, modules, pages) => {
  const user = { id: 'user', firstName: '', lastName: '', email: '', role }
  useAuthStore.getState().login(user, 'token', null, null, modules)
  onTestFinished(useAuthStore.getState().logout)
  expect(hearsTables() ? [TABLE_ORDER, COUNTER_ORDER, WAITER_CALL].map(alertPage) : 'silent').toEqual(pages)
})
