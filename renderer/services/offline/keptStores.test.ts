// @vitest-environment happy-dom
import toast from 'react-hot-toast'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createStore, type StoreApi } from 'zustand/vanilla'
import { fieldsOf } from '@/utils/foreignData'
import { desk, goOffline, open, type Page, pay, signIn } from './testProgram'

interface Cart {
  lines: readonly string[]
  guest?: string
}

/** Reads the carts on disk, as each start of the program does. Returns a function that finds a table's cart. */
async function findCarts(page: Page, meanwhile = () => {}) {
  const { readKeptStores } = await page.does(() => import('./keptStores'))
  const reading = page.does(readKeptStores)
  meanwhile()
  await reading
  const { keptForSession } = await page.does(() => import('../keptForSession'))
  return keptForSession(
    () => createStore<Cart>(() => ({ lines: [] })),
    cart => cart.getState().lines.length > 0 && { title: 'Sepet', page: '/pos' },
    { as: 'cart', storeOf: cart => cart },
  )
}

/** Waits until `count` carts are on the disk. */
async function written(page: Page, count: number) {
  const { listSecureKeys } = await page.does(() => import('./secureStore'))
  await vi.waitFor(async () => expect(await listSecureKeys('kept:')).toHaveLength(count), { timeout: 5000 })
}

test.each<[string, (page: Page) => unknown, readonly string[]]>([
  ['a power cut a moment later', page => written(page, 1), ['çay']],
  ['a power cut while it is being sent', page => pay(page, 'o1'), ['çay']],
  ['a power cut at once', () => {}, []],
  ['a sign-out and the same user again', page => leave(page, 'logout', 'owner'), []],
  ['a sign-out and another user', page => leave(page, 'logout', 'staff'), []],
  ['an ended session and the same user again', page => leave(page, 'endSession', 'owner'), ['çay']],
  ['an ended session and another user', page => leave(page, 'endSession', 'staff'), []],
])('a cart after %s', async (_, happens, expected) => {
  const page = await open(desk.service.demo.people.owner)
  const cartOf = await findCarts(page)
  page.does(() => cartOf('Salon 1').setState({ lines: ['çay'] }))
  await page.does(() => happens(page))

  const later = await open()
  const found = (await findCarts(later))('Salon 1')
  expect(found.getState().lines).toEqual(expected)
})

async function leave(page: Page, way: 'logout' | 'endSession', next: 'owner' | 'staff') {
  await written(page, 1)
  page.does(() => page.useAuthStore.getState()[way]())
  const later = await open()
  await findCarts(later)
  await signIn(later, desk.service.demo.people[next])
}

test('an emptied cart comes back empty and without its guest, the cart of another table comes back full', async () => {
  const page = await open(desk.service.demo.people.owner)
  const cartOf = await findCarts(page)
  for (const table of ['Salon 1', 'Salon 2']) page.does(() => cartOf(table).setState({ lines: ['çay'], guest: 'Ali' }))
  await written(page, 2)
  page.does(() => cartOf('Salon 1').setState({ lines: [] }))
  await written(page, 1)

  const found = await findCarts(await open())
  expect(['Salon 1', 'Salon 2'].map(table => found(table).getState())).toEqual([
    { lines: [] },
    { lines: ['çay'], guest: 'Ali' },
  ])
})

test('only a cart in another version’s format is dropped, with a notice, and not one from before formats had numbers', async () => {
  const toasts = vi.spyOn(toast, 'error')
  onTestFinished(() => toasts.mockRestore())
  const page = await open(desk.service.demo.people.owner)
  const cartOf = await findCarts(page)
  const tables = ['Salon 1', 'Salon 2', 'Salon 3']
  for (const table of tables) page.does(() => cartOf(table).setState({ lines: ['çay'] }))
  await written(page, 3)
  const { changeSecure, readSecure } = await page.does(() => import('./secureStore'))
  const storeAs = async (table: string, format?: number) => {
    const stored = await readSecure(`kept:cart:${table}`)
    const value = { ...fieldsOf(stored.kind === 'found' && stored.value), format }
    await changeSecure({ put: { [`kept:cart:${table}`]: value } })
  }
  await page.does(() => storeAs('Salon 1'))
  await page.does(() => storeAs('Salon 2', 99))

  const found = await findCarts(await open())
  expect(tables.map(table => found(table).getState().lines)).toEqual([['çay'], [], ['çay']])
  expect(toasts.mock.calls.map(([text]) => text)).toEqual([expect.stringMatching(/^Yarım kalan sepet .* açılamıyor/)])
})

/** Shortens the time after which a store that doesn't open is given up: it passes in real time. */
function shortenTimeouts() {
  const { timeout } = AbortSignal
  const sooner = vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => timeout.call(AbortSignal, ms / 50))
  onTestFinished(() => sooner.mockRestore())
}

const findNoCarts = (page: Page) => findCarts(page, () => vi.advanceTimersByTime(3000))

async function leaveCartOnDisk() {
  const page = await open(desk.service.demo.people.owner)
  const cart = (await findCarts(page))('Salon 1')
  page.does(() => cart.setState({ lines: ['çay'] }))
  await written(page, 1)
}

test('a cart of the last run is unsent work before its screen has loaded', async () => {
  await leaveCartOnDisk()
  const page = await open()
  const { readKeptStores } = await page.does(() => import('./keptStores'))
  await page.does(readKeptStores)
  const { branchWork, unsentWork } = await page.does(() => import('../keptForSession'))
  const works = () => [unsentWork(() => true), branchWork(() => true)]
  expect(works()).toEqual([['Yarım kalan sepet'], ['Yarım kalan sepet']])
  await findCarts(page)
  expect(works()).toEqual([['Sepet'], []])
})

/** Starts the program with a cart on the disk, while the system's key store waits for its password. */
async function startLocked() {
  await leaveCartOnDisk()
  shortenTimeouts()
  let typePassword = () => {}
  const isOpen = new Promise<void>(resolve => {
    typePassword = resolve
  })
  const decrypt = window.desktopBridge?.safeStorageDecrypt
  window.desktopBridge = {
    ...window.desktopBridge,
    safeStorageDecrypt: text => isOpen.then(() => decrypt?.(text) ?? null),
  }
  const page = await open()
  const cartOf = await findNoCarts(page)
  const cart = cartOf('Salon 1')
  expect(cart.getState().lines).toEqual([])
  return { page, cartOf, cart, typePassword }
}

const holds = (page: Page, cart: StoreApi<Cart>, lines: readonly string[]) =>
  vi.waitFor(async () => {
    await page.does(() => vi.advanceTimersByTimeAsync(300))
    expect(cart.getState().lines).toEqual(lines)
  })

test('a cart that is found late shows at once', async () => {
  const { page, cart, typePassword } = await startLocked()
  typePassword()
  await holds(page, cart, ['çay'])
})

test.each<[string, (cart: StoreApi<Cart>) => Promise<StoreApi<Cart>>]>([
  [
    'is sent',
    async cart => {
      cart.setState({ lines: [] })
      return cart
    },
  ],
  ['falls to a power cut', async () => (await findCarts(await open()))('Salon 1')],
])('a cart that is found late waits until the one begun meanwhile %s', async (_, ends) => {
  const { page, cart, typePassword } = await startLocked()
  page.does(() => cart.setState({ lines: ['kahve'] }))
  typePassword()
  const { foundStores } = await page.does(() => import('./keptStores'))
  await vi.waitFor(() => expect(foundStores('cart:')).toEqual(['Salon 1']))
  await holds(page, cart, ['kahve'])

  await holds(page, await ends(cart), ['çay'])
})

test('a cart that is found late is never given to another user', async () => {
  const { page, cartOf, typePassword } = await startLocked()
  await signIn(page, desk.service.demo.people.staff)
  typePassword()
  await written(page, 0)
  expect(cartOf('Salon 1').getState().lines).toEqual([])
})

test('a store that never opens holds up neither the start nor a sale, and an outage is told', async () => {
  shortenTimeouts()
  vi.spyOn(indexedDB, 'open').mockReturnValue(new IDBOpenDBRequest())
  const page = await open(desk.service.demo.people.owner)
  const cart = (await findNoCarts(page))('Salon 1')
  page.does(() => cart.setState({ lines: ['çay'] }))
  expect(await pay(page, 'o1')).toMatchObject({ status: 200 })
  goOffline()
  await expect(pay(page, 'o2')).rejects.toThrow()
})
