/*
 * Checks how lira, euro and dollar prices follow each other when a price is typed or a rate
 * changes. The cases build on shared starting prices, which is possible because the functions
 * return new objects or the unchanged input.
 */
import { expect, test } from 'vitest'
import { type EntryPrices, withForeign, withLira, withRate } from './entryPrices'

const none: EntryPrices = { lira: 0, eur: 0, usd: 0, typed: 'lira' }
const listed: EntryPrices = { ...none, lira: 70 }
/**
 * Without a euro rate the lira price stays 70, but the euro is remembered as typed. A later rate
 * of 40 therefore gives 2 × 40 = 80 lira.
 */
const euro = withForeign(listed, 'eur', 2, { eur: 0, usd: 30 })

test.each<[string, EntryPrices, Partial<EntryPrices>]>([
  ['lira with a euro rate', withLira(none, 1000, { eur: 40, usd: 0 }), { lira: 1000, eur: 25, usd: 0 }],
  [
    'euro, which lira and dollars follow',
    withForeign(none, 'eur', 1.2345, { eur: 35.1234, usd: 32 }),
    { lira: 43.36, eur: 1.2345, usd: 1.355 },
  ],
  ['euro without a rate', euro, { lira: 70, eur: 2, usd: 0 }],
  ['euro and then their rate', withRate(euro, 'eur', { eur: 40, usd: 32 }), { lira: 80, eur: 2, usd: 2.5 }],
  ['euro and the rate of dollars', withRate(euro, 'usd', { eur: 0, usd: 35 }), { lira: 70, eur: 2, usd: 2 }],
  ['another rate', withRate({ ...listed, eur: 3, usd: 5 }, 'eur', { eur: 35, usd: 0 }), { lira: 70, eur: 2, usd: 5 }],
  ['a rate taken away', withRate({ ...listed, eur: 3 }, 'eur', { eur: 0, usd: 0 }), { lira: 70, eur: 3 }],
  [
    'euro deleted before their rate',
    withRate(withForeign(euro, 'eur', 0, { eur: 0, usd: 0 }), 'eur', { eur: 35, usd: 0 }),
    { lira: 70, eur: 2 },
  ],
])('prices after %s', (_, prices, expected) => expect(prices).toMatchObject(expected))
