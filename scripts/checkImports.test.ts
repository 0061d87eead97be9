/*
 * Tries the import rules on made-up paths. Both functions judge the text alone, so no such files
 * need exist.
 */
import { expect, test } from 'vitest'
import { featureCircle, importFault } from './checkImports.mjs'

const page = 'renderer/features/till/counter/POSPage.tsx'

// After `features/`, `restaurant/floor` has two parts and may be shared.
// `restaurant/table/TableView` has three, so it stays within its feature.
test.each([
  [page, 'renderer/ui/Modal', true],
  [page, 'renderer/features/till/counter/cart', true],
  [page, 'renderer/features/restaurant/floor', true],
  [page, 'renderer/features/restaurant/table/TableView', false],
  [page, 'renderer/shell/tabs/navigation', true],
  ['renderer/shell/tabs/navigation.ts', 'renderer/features/till/cart', false],
  ['renderer/services/session.ts', 'renderer/ui/Modal', false],
  ['renderer/shell/layout/MainLayout.tsx', 'renderer/shell/app/menuEntries', true],
  ['renderer/common/cart.ts', 'renderer/utils/money', false],
  ['renderer/main.tsx', 'renderer/shell/app/AppRoutes', true],
  [page, 'bridge/printing', true],
  [page, 'main/printing/printerService', false],
  ['main/index.ts', 'bridge/operations', true],
  ['main/index.ts', 'stand-ins/desktop/app', false],
  ['renderer/services/session.ts', 'stand-ins/service/service', false],
  ['renderer/services/session.test.ts', 'stand-ins/service/service', true],
])('%s may import %s: %s', (file, target, allowed) => {
  // Any reason counts as a refusal: its wording isn't checked.
  expect(importFault(file, target) === undefined).toBe(allowed)
})

test('features may import one another, but never in a circle', () => {
  const among = (...pairs: [string, string][]) =>
    featureCircle(pairs.map(([from, to]) => [`renderer/features/${from}/a.ts`, `renderer/features/${to}/b`]))
  // Reaching `products` by two ways is no circle: the second time, it is already done.
  expect(among(['till', 'stock'], ['stock', 'products'], ['till', 'products'])).toBeUndefined()
  // The walk starts at `till`, which is cut off because the circle closes at `stock`.
  expect(among(['till', 'stock'], ['stock', 'products'], ['products', 'stock'])).toEqual(['stock', 'products', 'stock'])
})
