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
  expect(saveAfterToggle(grantAllModules())).toEqual(['pos', 'staff'])
  expect(saveAfterToggle(revokeAllModules())).toEqual(['customers'])
})

test.each([
  ['a list that a colleague changed too', ['pos', 'staff', 'hotel'], ['staff', 'hotel']],
  ['full access that a colleague gave meanwhile', [], ['staff']],
])('a module that was taken away stays so, over %s', (_, now, saved) => {
  const [shown, chosen] = [parseModulePermissions(['pos', 'staff']), parseModulePermissions(['staff'])]
  expect(mergePermissions(shown, chosen, parseModulePermissions(now))).toMatchObject({ modules: saved })
})

test('a module brings what it needs itself, not what that needs', () => {
  const included = includedModuleKeys(parseModulePermissions(['quote_requests', 'products']), ENABLED)
  expect([...included]).toEqual(['supplier_quotes', 'suppliers'])
})
