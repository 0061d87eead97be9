// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { computer, desk, goOffline, goOnline, open, pay, settled, signIn, startAnew } from './testProgram'

/** The same numbers for the same seed. */
function createRandom(seed: number) {
  let state = seed
  const next = () => {
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff
    return state / 0x7fffffff
  }
  return {
    next,
    pick: <T>(choices: readonly [T, ...T[]]): T => choices[Math.floor(next() * choices.length)] ?? choices[0],
  }
}

test('in 200 histories of 30 steps no accepted payment vanishes and none is taken twice', async () => {
  const cashiers = ['owner', 'staff'] as const
  for (let seed = 1; seed <= 200; seed++) {
    const random = createRandom(seed)
    startAnew()
    const { demo } = desk.service
    let page = await open(demo.people.owner)
    const accepted: string[] = []

    const visitSalon = async () => {
      const { token, user, originalTenant } = page.useAuthStore.getState()
      if (!token || user?.role !== 'SalonOwner' || originalTenant) return
      const { token: visiting, refreshToken } = await page.does(() =>
        page.post<{ token: string; refreshToken: string }>('/tenant-links/switch', { targetTenantId: demo.salon.id }),
      )
      page.does(() =>
        page.useAuthStore
          .getState()
          .switchTenantContext(visiting, { id: demo.salon.id, name: 'Salon' }, undefined, { refreshToken }),
      )
    }
    const steps: Record<string, () => unknown> = {
      pay: async () => {
        const order = `${seed}-${accepted.length}-${Math.floor(random.next() * 1e6)}`
        const payment = pay(page, order).then(
          ({ status }) => status < 300 && accepted.push(order),
          () => {},
        )
        // Sometimes the page goes away before the answer.
        if (random.next() < 0.9) await payment
      },
      outage: goOffline,
      end: goOnline,
      wait: () => page.does(() => vi.advanceTimersByTimeAsync(random.pick([100, 5000, 60_000]))),
      loseAnswer: () => desk.service.next.drop('/pos'),
      conflict: () => desk.refuseNext(409),
      failure: () => desk.refuseNext(500),
      restart: async () => {
        page = await open()
      },
      changePerson: async () => {
        if (!desk.service.next.online) return
        page.does(() => page.useAuthStore.getState().logout())
        await signIn(page, demo.people[random.pick(cashiers)])
      },
      visit: () => desk.service.next.online && visitSalon(),
      comeHome: () => page.does(() => page.useAuthStore.getState().returnToOriginalTenant()),
    }
    const names = Object.keys(steps)
    for (let step = 0; step < 30; step++) {
      const name = random.next() < 0.4 ? 'pay' : (names[Math.floor(random.next() * names.length)] ?? 'pay')
      await steps[name]?.()
    }

    goOnline()
    for (const cashier of cashiers) {
      page = await open(demo.people[cashier])
      await settled(page)
      await visitSalon()
      await settled(page)
    }
    const taken = desk.book.map(({ address }) => address.split('/')[3])
    const quarantined = (await page.allWrites()).flatMap(({ quarantine, url }) =>
      quarantine ? [url.split('/')[3]] : [],
    )
    expect(new Set(taken).size, `seed ${seed}: taken twice`).toBe(taken.length)
    const accountedFor = new Set([...taken, ...quarantined])
    expect(
      accepted.filter(order => !accountedFor.has(order)),
      `seed ${seed}: vanished`,
    ).toEqual([])
  }
}, 120_000)

test('a page killed twenty times while it sends fifty writes sends each of them once, in order', async () => {
  const page = await open(desk.service.demo.people.owner)
  goOffline()
  const orders = Array.from({ length: 50 }, (_, index) => `o${index}`)
  for (const order of orders) await pay(page, order)
  goOnline()
  for (let kill = 1; kill <= 20; kill++) {
    const short = await computer.open()
    short.does(short.startOfflineEngine)
    const enough = Math.min(desk.book.length + 2, orders.length)
    // Each time a little further on the way between two writes.
    while (desk.book.length < enough) {
      await new Promise(resolve => setImmediate(resolve))
      // The server may still be busy with what the page before was sending.
      await short.does(() => vi.advanceTimersByTimeAsync(10))
    }
    for (let turn = 0; turn < kill; turn++) await new Promise(resolve => setImmediate(resolve))
  }
  await settled(await open())
  expect(desk.book.map(({ address }) => address.split('/')[3])).toEqual(orders)
})
