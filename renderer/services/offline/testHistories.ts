import { expect, test, vi } from 'vitest'
import { desk, goOffline, goOnline, open, pay, resetDeskAndComputer, settled, signIn } from './testProgram'

/** The same numbers for the same seed. */
function createRandom(seed: number) {
  let state = seed
  const next = () => {
    // The mask keeps 31 bits, so the state is never negative. Seed 1 gives 1103527590, and next()
    // returns about 0.514.
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff
    return state / 0x7fffffff
  }
  return {
    next,
    // next() can return exactly 1, which makes the index one too large; the first choice then
    // stands in.
    pick: <T>(choices: readonly [T, ...T[]]): T => choices[Math.floor(next() * choices.length)] ?? choices[0],
  }
}

const cashiers = ['owner', 'staff'] as const

/**
 * Plays thirty random steps of users and network at one computer. Then expects that every accepted payment was carried
 * out once, or is in quarantine.
 */
async function playHistory(seed: number) {
  const random = createRandom(seed)
  resetDeskAndComputer()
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
      // An unanswered payment doesn't lengthen the list yet, so the random part keeps the next
      // order's name apart.
      const order = `${seed}-${accepted.length}-${Math.floor(random.next() * 1e6)}`
      const payment = pay(page, order).then(
        ({ status }) => status < 300 && accepted.push(order),
        () => {},
      )
      // Sometimes the next step, such as a restart, comes before the answer.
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
    // Payments come up in about 45 of 100 steps: 0.4 directly, and one in eleven of the remaining
    // 0.6.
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
  // The order is the fourth part: '/pos/orders/7-0-12/pay' gives '7-0-12'. Orders contain no
  // slash, so the split is exact.
  const taken = desk.book.map(({ address }) => address.split('/')[3])
  const quarantined = (await page.allWrites()).flatMap(({ quarantine, url }) => (quarantine ? [url.split('/')[3]] : []))
  expect(new Set(taken).size, `seed ${seed}: taken twice`).toBe(taken.length)
  const accountedFor = new Set([...taken, ...quarantined])
  expect(
    accepted.filter(order => !accountedFor.has(order)),
    `seed ${seed}: vanished`,
  ).toEqual([])
}

/** Split over several files, the histories run side by side. */
export const testHistories = (first: number, last: number) =>
  test(`in histories ${first} to ${last} no accepted payment vanishes and none is taken twice`, async () => {
    for (let seed = first; seed <= last; seed++) await playHistory(seed)
  })
