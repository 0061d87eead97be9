// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createStore } from 'zustand/vanilla'
import { desk, open, type Page, pay, signIn } from './testProgram'

interface Cart {
  lines: readonly string[]
}

/** Reads what the computer has kept, as each start of the program does, and answers the carts of its tables. */
async function findCarts(page: Page) {
  const { readKeptStores } = await page.does(() => import('./keptStores'))
  await page.does(readKeptStores)
  const { keptForSession } = await page.does(() => import('../keptForSession'))
  return keptForSession(() => createStore<Cart>(() => ({ lines: [] })), undefined, {
    as: 'cart',
    storeOf: cart => cart,
  })
}

/** Lets time pass until as many carts lie on the disk. */
async function written(page: Page, count: number) {
  const { listSecureKeys } = await page.does(() => import('./secureStore'))
  await vi.waitFor(async () => expect(await listSecureKeys('kept:')).toHaveLength(count), { timeout: 5000 })
}

test.each<[string, (page: Page) => unknown, readonly string[]]>([
  ['a power cut a moment later', page => written(page, 1), ['çay']],
  ['a power cut while it is being sent', page => pay(page, 'o1'), ['çay']],
  ['a power cut at once', () => {}, []],
  ['a sign-out and the same person again', page => leave(page, 'owner'), []],
  ['somebody else', page => leave(page, 'staff'), []],
])('a cart after %s', async (_, happens, expected) => {
  const page = await open(desk.service.demo.people.owner)
  const cartOf = await findCarts(page)
  page.does(() => cartOf('Salon 1').setState({ lines: ['çay'] }))
  await page.does(() => happens(page))

  const later = await open()
  const found = (await findCarts(later))('Salon 1')
  expect(found.getState().lines).toEqual(expected)
})

async function leave(page: Page, next: 'owner' | 'staff') {
  await written(page, 1)
  page.useAuthStore.getState().logout()
  await signIn(page, desk.service.demo.people[next])
}

test('an emptied cart stays empty, and the one of another table full', async () => {
  const page = await open(desk.service.demo.people.owner)
  const cartOf = await findCarts(page)
  for (const table of ['Salon 1', 'Salon 2']) page.does(() => cartOf(table).setState({ lines: ['çay'] }))
  await written(page, 2)
  page.does(() => cartOf('Salon 1').setState({ lines: [] }))
  await written(page, 1)

  const found = await findCarts(await open())
  expect(['Salon 1', 'Salon 2'].map(table => found(table).getState().lines)).toEqual([[], ['çay']])
})
