import { expect, test } from 'vitest'
import { importFault } from './checkImports.mjs'

test.each([
  ['renderer/pos/POSPage.tsx', 'renderer/ui/Modal', true],
  ['renderer/pos/POSPage.tsx', 'renderer/pos/cart', true],
  ['renderer/pos/POSPage.tsx', 'renderer/restaurant/tables', false],
  ['renderer/pos/POSPage.tsx', 'renderer/tabs/navigation', true],
  ['renderer/tabs/navigation.ts', 'renderer/pos/cart', false],
  ['renderer/services/session.ts', 'renderer/ui/Modal', false],
  ['renderer/layout/MainLayout.tsx', 'renderer/app/menuEntries', true],
  ['renderer/main.tsx', 'renderer/app/AppRoutes', true],
  ['renderer/pos/POSPage.tsx', 'bridge/printing', true],
  ['renderer/pos/POSPage.tsx', 'main/printing/printerService', false],
  ['main/index.ts', 'bridge/operations', true],
  ['main/index.ts', 'stand-ins/desktop/app', false],
  ['renderer/services/session.ts', 'stand-ins/service/service', false],
  ['renderer/services/session.test.ts', 'stand-ins/service/service', true],
])('%s may import %s: %s', (file, target, allowed) => {
  expect(importFault(file, target) === undefined).toBe(allowed)
})
