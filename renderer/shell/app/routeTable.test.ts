/*
 * Checks that page files, route table and sidebar agree, since they refer to each other only by
 * text that the compiler can't verify. Each check filters out the offenders and expects an empty
 * list, so a failure prints their names.
 */
import { expect, test } from 'vitest'
import { SIDEBAR } from './menuEntries'
import { CALL_CENTER_PAGES, ROUTE_TABLE } from './routeTable'

const OUTSIDE_THE_TABLE = ['LoginPage', 'ForgotPasswordPage', 'RegisterPage', 'MainLayout', 'CallCenterLayout']

test('every page has a file, and every page file an address and a name of its own', () => {
  const routed = new Set([
    ...OUTSIDE_THE_TABLE,
    ...[...ROUTE_TABLE, ...ROUTE_TABLE.flatMap(({ children = [] }) => children), ...CALL_CENTER_PAGES].map(
      ({ page }) => page,
    ),
  ])
  const names = Object.keys(import.meta.glob('../../{shell,features}/**/*{Page,Layout}.tsx')).map(file =>
    file.replace(/.*\/|\.tsx$/g, ''),
  )
  // `indexOf` finds the first file of a name, so a second one with that name is reported.
  // `pageRegistry.tsx` would silently keep only one of them.
  expect(names.filter((name, index) => !routed.has(name) || names.indexOf(name) !== index)).toEqual([])
  expect([...routed].filter(name => !names.includes(name))).toEqual([])
})

test('every entry of the menu leads to a page', () => {
  const paths = new Set(ROUTE_TABLE.map(({ path }) => `/${path}`))
  expect(SIDEBAR.flatMap(({ items }) => items.map(({ to }) => to)).filter(to => !paths.has(to))).toEqual([])
})
