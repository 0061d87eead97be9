/*
 * Checks the logic behind the module panels without rendering anything or calling a server. The
 * first table follows a module through a click, from its state to the flag in the request. The
 * second compares the server's answers after saving a mode with the texts that users get.
 */
import { expect, test } from 'vitest'
import type { TenantModuleSetting } from '@/services/api/modules'
import { moduleState, restrictionsToSend } from './moduleStates'
import { savedModulesMessages } from './savedModules'

/**
 * A module that nothing restricts or hides. `flags` is spread last, so a test's own values win.
 */
const setting = (moduleKey: string, flags: Partial<TenantModuleSetting> = {}): TenantModuleSetting => ({
  moduleKey,
  isRestricted: false,
  isGloballyHidden: false,
  ...flags,
})

// A click moves a module within one of two pairs: active and restricted, or openedHere and
// closedEverywhere. `isGloballyHidden` picks the pair and a click never changes it. Core modules
// stay core.
test.each([
  // The last two columns: the state after a click, and the flag that is then sent.
  ['active', setting('pos'), 'restricted', true],
  ['restricted', setting('pos', { isRestricted: true }), 'active', false],
  ['openedHere', setting('pos', { isGloballyHidden: true }), 'closedEverywhere', true],
  ['closedEverywhere', setting('pos', { isGloballyHidden: true, isRestricted: true }), 'openedHere', false],
  // A core module by its key alone: the server doesn't mark it as always visible.
  ['core', setting('support_tickets', { isRestricted: true }), 'core', undefined],
  ['core', setting('pos', { isAlwaysVisible: true }), 'core', undefined],
] as const)('a module that is %s', (state, module, afterClick, sent) => {
  // The flags on the screen first equal the stored one and then its opposite, as after a click. An
  // `undefined` in the last column means that the request must leave the module out, which differs
  // from sending false.
  const { moduleKey, isRestricted } = module
  expect(moduleState(module, { [moduleKey]: isRestricted })).toBe(state)
  const clicked = { [moduleKey]: !isRestricted }
  expect(moduleState(module, clicked)).toBe(afterClick)
  expect(restrictionsToSend([module], clicked)).toEqual(sent === undefined ? [] : [{ moduleKey, isRestricted: sent }])
})

// Each answer is tested with a count of 5. The two failures compare only the part of the text
// where the failed keys go: a full stop without keys, a colon and the list with them.
test.each([
  [{}, ['5 modül kaydedildi']],
  [
    { enabledModuleKeys: ['pos', 'orders'] },
    ["5 modül kaydedildi; 2'si işletmede kapalıydı, otomatik etkinleştirildi."],
  ],
  [
    { enabledModuleKeys: ['pos'], globallyHiddenKeys: ['cargo', 'hotel'] },
    [
      "5 modül kaydedildi; 1'si işletmede kapalıydı, otomatik etkinleştirildi.",
      "Şu modüller global olarak gizli olduğu için gösterilemez: cargo, hotel. Modül Ayarları'ndan (global görünürlük) açılmaları gerekir.",
    ],
  ],
  [{ alignmentFailed: true }, [expect.stringContaining('etkinleştirilemedi. Bu modüller')]],
  [
    { alignmentFailed: true, alignmentFailedKeys: ['pos', 'cargo'], enabledModuleKeys: ['orders'] },
    [expect.stringContaining('etkinleştirilemedi: pos, cargo Bu modüller')],
  ],
])('a saved mode of which the server tells %o', (answer, texts) =>
  expect(savedModulesMessages(answer, 5).map(({ text }) => text)).toEqual(texts),
)
