import { accounts } from './accounts'
import { type Api, Refused } from './books'
import { deals } from './deals'
import { openShop } from './shop'
import { till } from './till'

export const HAPPENINGS = { ...till, ...deals, ...accounts }

/**
 * A random history of a shop with tables, told through the server's API: `await goOn()` as often as wanted, with outages
 * and restarts in between, then `await faults()`. The same seed tells the same history.
 */
async function beginHistory(api: Api, seed: number) {
  const shop = await openShop(api, seed)
  return {
    faults: shop.faults,
    /** For what somebody does besides, such as a payment at the till's screen. */
    note: shop.note,
    /** Lets one thing happen, and says what. */
    async goOn() {
      const [name, happen] = shop.pick(Object.entries(HAPPENINGS))
      try {
        await happen(shop)
        return name
      } catch (error) {
        if (error instanceof Refused) return `${name} (refused)`
        throw new Error(`Seed ${seed} fails at "${name}"`, { cause: error })
      }
    },
  }
}

async function tellHistory(api: Api, seed: number, length: number, lookAfterEachStep: boolean) {
  const history = await beginHistory(api, seed)
  const steps: string[] = []
  let faults: string[] = []
  while (steps.length < length && faults.length === 0) {
    steps.push(await history.goOn())
    if (lookAfterEachStep || steps.length === length) faults = await history.faults()
  }
  return { steps, faults }
}

/** A history's steps, and what went wrong in it after the fewest of them that show it. */
export async function findFault(openApi: () => Api, seed: number, length: number) {
  const whole = await tellHistory(openApi(), seed, length, false)
  if (whole.faults.length === 0) return { steps: whole.steps }
  const { steps, faults } = await tellHistory(openApi(), seed, length, true)
  return {
    steps: whole.steps,
    fault: [`Seed ${seed}, ${steps.length} steps: ${steps.join(', ')}`, ...faults].join('\n'),
  }
}
