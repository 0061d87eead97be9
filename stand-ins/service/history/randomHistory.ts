import { accounts } from './accounts'
import { type Api, Refused } from './books'
import { deals } from './deals'
import { openShop } from './shop'
import { till } from './till'

export const HAPPENINGS = { ...till, ...deals, ...accounts }

/**
 * A random history of a shop with tables, made through the server's API. Call `goOn()` for each step, with outages and
 * restarts in between as wanted, and `faults()` at the end. The same seed makes the same history.
 */
async function beginHistory(api: Api, seed: number) {
  const shop = await openShop(api, seed)
  return {
    faults: shop.faults,
    /** Notes changes that the caller made outside this history, such as a payment on the till's screen. */
    note: shop.note,
    /** Carries out one random step, and returns its name. */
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

async function runHistory(api: Api, seed: number, length: number, lookAfterEachStep: boolean) {
  const history = await beginHistory(api, seed)
  const steps: string[] = []
  let faults: string[] = []
  while (steps.length < length && faults.length === 0) {
    steps.push(await history.goOn())
    if (lookAfterEachStep || steps.length === length) faults = await history.faults()
  }
  return { steps, faults }
}

/**
 * The steps of a history. If the books are wrong at its end, it runs again with a check after each step: `fault` then
 * names the steps up to the first one that went wrong.
 */
export async function findFault(openApi: () => Api, seed: number, length: number) {
  const whole = await runHistory(openApi(), seed, length, false)
  if (whole.faults.length === 0) return { steps: whole.steps }
  const { steps, faults } = await runHistory(openApi(), seed, length, true)
  return {
    steps: whole.steps,
    fault: [`Seed ${seed}, ${steps.length} steps: ${steps.join(', ')}`, ...faults].join('\n'),
  }
}
