/*
 * Checks the permission helpers mostly by what would be saved: stored lists are parsed, changed or
 * merged, and serialized again. That way the tests cover the stored format, in which an empty list
 * means full access, along with the logic.
 */
import { expect, test } from 'vitest'
import {
  grantAllModules,
  includedModuleKeys,
  mergePermissions,
  parseModulePermissions,
  revokeAllModules,
  serializeModulePermissions,
  toggleModulePermission,
} from './modulePermissions'

/**
 * Order matters for the expected lists: full access is expanded to these keys in this order before
 * a module is taken out.
 */
const ENABLED = ['customers', 'pos', 'staff']
const NONE = ['__no_module_access__']

test.each([
  ['everything', [], []],
  ['nothing', NONE, NONE],
  ['some, each once', ['pos', '', 'pos', 'staff'], ['pos', 'staff']],
  ['a module that the business switched off since', ['hotel_rooms', 'pos'], ['pos']],
  ['only such a module', ['hotel_rooms'], NONE],
])('%s is stored again as it was meant', (_, stored, saved) => {
  expect(serializeModulePermissions(parseModulePermissions(stored), ENABLED)).toEqual(saved)
})

test('a module is taken from an employee with full access, and given to an employee without any', () => {
  const saveAfterToggle = (state: ReturnType<typeof grantAllModules>) =>
    serializeModulePermissions(toggleModulePermission(state, 'customers', ENABLED), ENABLED)
  // Full access first becomes the three enabled keys, then 'customers' is dropped. Starting from
  // no access, the same toggle adds it.
  expect(saveAfterToggle(grantAllModules())).toEqual(['pos', 'staff'])
  expect(saveAfterToggle(revokeAllModules())).toEqual(['customers'])
})

// Columns are what the user saw, what the user chose, what is stored by now, and the result. In
// the second row the user removed 'pos' while a colleague granted full access: the three enabled
// keys less 'pos' leave 'customers' and 'staff'.
test.each([
  ['One module less', ['pos', 'staff'], ['staff'], 'one more', ['pos', 'staff', 'customers'], ['staff', 'customers']],
  ['One module less', ['pos', 'staff'], ['staff'], 'full access', [], ['customers', 'staff']],
  ['All but one', [], ['customers', 'staff'], 'two of three', ['pos', 'staff'], ['staff']],
  ['None', ['pos'], NONE, 'one more', ['pos', 'staff'], NONE],
  ['Full access', ['pos'], [], 'another one', ['staff'], []],
])('%s, from %j to %j, is merged into a colleague’s choice of %s', (_, shown, chosen, __, now, saved) => {
  const merged = mergePermissions(
    parseModulePermissions(shown),
    parseModulePermissions(chosen),
    parseModulePermissions(now),
    ENABLED,
  )
  expect(serializeModulePermissions(merged, ENABLED)).toEqual(saved)
})

// The needed keys are absent from the chosen list, otherwise they would be filtered out as already
// granted. `ENABLED` has no influence here, because a restricted state uses its own list.
test('a module brings what it needs itself, not what that needs', () => {
  const included = includedModuleKeys(parseModulePermissions(['quote_requests', 'products']), ENABLED)
  expect([...included]).toEqual(['supplier_quotes', 'suppliers'])
})
