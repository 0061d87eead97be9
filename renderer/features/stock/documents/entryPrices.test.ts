/*
 * Checks that lira, euro and dollar prices follow one another by the rates, and that a missing
 * rate leaves a price alone.
 */
import { expect, test } from 'vitest'
import { withForeign, withLira, withRate } from './entryPrices'

const none = { lira: 0, eur: 0, usd: 0 }

test.each([
  ['lira with a euro rate', withLira(none, 1000, { eur: 40, usd: 0 }), { lira: 1000, eur: 25, usd: 0 }],
  [
    'euro, which lira and dollars follow',
    withForeign(none, 'eur', 1.2345, { eur: 35.1234, usd: 32 }),
    { lira: 43.36, eur: 1.2345, usd: 1.355 },
  ],
  [
    'euro without a rate',
    withForeign({ ...none, lira: 70 }, 'eur', 2, { eur: 0, usd: 30 }),
    { lira: 70, eur: 2, usd: 0 },
  ],
  ['another rate', withRate({ lira: 70, eur: 3, usd: 5 }, 'eur', 35), { lira: 70, eur: 2, usd: 5 }],
  ['a rate taken away', withRate({ lira: 70, eur: 3, usd: 5 }, 'eur', 0), { lira: 70, eur: 3, usd: 5 }],
])('prices after %s', (_, prices, expected) => expect(prices).toEqual(expected))
