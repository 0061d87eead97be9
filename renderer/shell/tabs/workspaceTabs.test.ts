import { expect, test, vi } from 'vitest'
import { asPress } from '@/utils/presses'
import { activeWorkspaceTab, type TabMenu } from './model'
import { createWorkspaceTabs, type TabsSurroundings } from './workspaceTabs'

const menuOf = (...routes: string[]): TabMenu => ({ routes: new Set(routes), hubRoutes: new Set(), labels: new Map() })
const NO_MENU = menuOf()
const RESTO = menuOf('/cashier', '/kitchen', '/customers')

/** The layout, its router and the messages that a workspace shows. */
function startWorkspace(change: Partial<TabsSurroundings> = {}) {
  const history = ['/dashboard']
  const seen = { refusals: 0, readings: 0 }
  const location = () => ({ pathname: history.at(-1) ?? '', search: '' })
  let around: TabsSurroundings = {
    enabled: true,
    storageKey: 'workspaceTabs.v1:1:1',
    menu: RESTO,
    isMenuReady: true,
    generation: 0,
    location: location(),
    isHistoryStep: false,
    ...change,
  }
  const tabs = createWorkspaceTabs(around, {
    address: () => history.at(-1) ?? '',
    navigate: (path, { replace }) => {
      if (replace) history.pop()
      history.push(path)
    },
    isRoutable: path => path !== '/nowhere',
    beforeSwitch: () => {},
    refetchPage: () => {
      seen.readings++
    },
    showTabLimit: () => {
      seen.refusals++
    },
  })
  const update = (next: Partial<TabsSurroundings> = {}) => {
    around = { ...around, location: location(), ...next }
    tabs.update(around)
  }
  const show = () => {
    const { open } = tabs.store.getState()
    if (!open) return 'off'
    const active = activeWorkspaceTab(open)
    return open.tabs.map(tab => (tab === active ? `*${tab.path}` : tab.path)).join(' ')
  }
  const idOf = (path: string) => tabs.store.getState().open?.tabs.find(tab => tab.path === path)?.id ?? ''
  update()
  return { tabs, update, show, idOf, history, seen }
}

test('the window shows the visible tab; only another page is a step back', () => {
  const { tabs, idOf, show, history } = startWorkspace()
  expect(show()).toBe('*/dashboard /cashier /kitchen')
  tabs.selectTab(idOf('/cashier'))
  tabs.reportTabPath(idOf('/cashier'), '/cashier?open=1', 'replace')
  tabs.reportTabPath(idOf('/cashier?open=1'), '/customers', 'push')
  tabs.reportTabPath(idOf('/kitchen'), '/kitchen?late=1', 'push')
  expect(show()).toBe('/dashboard */customers /kitchen?late=1')
  expect(history).toEqual(['/cashier?open=1', '/customers'])
})

test('a press on the visible tab or its menu entry fetches its data again', () => {
  const { tabs, idOf, history, seen } = startWorkspace()
  tabs.focusOrOpen('/kitchen')
  expect(seen.readings).toBe(0)
  tabs.focusOrOpen('/kitchen')
  tabs.selectTab(idOf('/kitchen'))
  expect([seen.readings, history]).toEqual([2, ['/dashboard', '/kitchen']])
})

test('an address from outside opens in its tab', () => {
  const { update, show, history } = startWorkspace()
  history.push('/customers/7')
  update()
  history.push('/kitchen')
  update()
  expect(show()).toBe('/dashboard /cashier */kitchen /customers/7')
})

test('tabs come back only for the same user and business', () => {
  const first = startWorkspace()
  first.tabs.focusOrOpen('/customers')
  const again = startWorkspace()
  expect(again.show()).toBe('/dashboard /cashier /kitchen */customers')
  expect(again.history).toEqual(['/customers'])
  again.update({ storageKey: 'workspaceTabs.v1:1:2' })
  expect([again.show(), again.history]).toEqual(['*/dashboard /cashier /kitchen', ['/dashboard']])
  again.tabs.openTab('/customers', 'Müşteriler')
  expect(startWorkspace({ storageKey: 'workspaceTabs.v1:1:2' }).show()).toBe('*/dashboard /cashier /kitchen')
})

test('the menu, once known, chooses the first tabs unless the user was quicker', () => {
  const untouched = startWorkspace({ menu: NO_MENU, isMenuReady: false })
  expect(untouched.show()).toBe('*/dashboard')
  const homeId = untouched.idOf('/dashboard')
  untouched.update({ menu: RESTO, isMenuReady: true })
  expect(untouched.show()).toBe('*/dashboard /cashier /kitchen')
  // The first tab isn't replaced: the user may have begun something in it.
  expect(untouched.idOf('/dashboard')).toBe(homeId)

  const touched = startWorkspace({ menu: NO_MENU, isMenuReady: false, storageKey: 'other' })
  touched.tabs.openTab('/settings', 'Ayarlar')
  touched.update({ menu: RESTO, isMenuReady: true })
  expect(touched.show()).toBe('/dashboard */settings')
})

test('another menu closes the hidden tabs of pages that it lacks, and after a restart the visible one too', () => {
  const { tabs, idOf, update, show } = startWorkspace()
  tabs.focusOrOpen('/customers')
  tabs.selectTab(idOf('/cashier'))
  const menu = menuOf('/kitchen', '/hotel/rooms')
  update({ menu })
  expect(show()).toBe('/dashboard */cashier /kitchen')
  expect(startWorkspace({ menu }).show()).toBe('*/dashboard /kitchen')
})

test('a new session of the mode renders every screen from scratch, on the pages that the new menu has', () => {
  const { tabs, idOf, update, show, history } = startWorkspace()
  tabs.selectTab(idOf('/cashier'))
  update({ menu: NO_MENU, isMenuReady: false, generation: 1 })
  expect([show(), tabs.store.getState().generation, history.at(-1)]).toEqual(['*/dashboard', 1, '/dashboard'])
  update({ menu: menuOf('/kitchen'), isMenuReady: true })
  expect(show()).toBe('*/dashboard /kitchen')
})

test('leaving for the window turns the tabs off until the layout wants them again', () => {
  const { tabs, update, show, history } = startWorkspace()
  tabs.navigateOuter('/panel')
  update()
  expect([show(), history.at(-1)]).toEqual(['off', '/panel'])
  update({ enabled: false })
  history.push('/dashboard')
  update({ enabled: true })
  expect([show(), history.at(-1)]).toEqual(['*/dashboard /cashier /kitchen', '/dashboard'])
})

test('an unsafe address never reaches the window', () => {
  const warnings = vi.spyOn(console, 'warn').mockReturnValue()
  const { tabs, history } = startWorkspace()
  tabs.navigateOuter('//elsewhere.example')
  tabs.reportTabPath('x', '/a b', 'push')
  expect(tabs.focusOrOpen('/nowhere')).toBe(false)
  expect(history).toEqual(['/dashboard'])
  warnings.mockRestore()
})

test('the ninth tab: refused from the strip, refused without replacing, else the oldest makes room', () => {
  const { tabs, show, seen } = startWorkspace({ storageKey: 'full' })
  for (const name of 'abcde') tabs.openTab(`/${name}`, name)
  tabs.openTab('/f', 'f')
  tabs.focusOrOpen('/f', 'f', { evict: false })
  expect([show(), seen.refusals]).toEqual(['/dashboard /cashier /kitchen /a /b /c /d */e', 2])
  tabs.focusOrOpen('/f')
  expect(show()).toBe('/cashier /kitchen /a /b /c /d /e */f')
})

test('another page replaces one with unsaved changes only if the user agrees', () => {
  const { tabs, update, show, idOf, history } = startWorkspace({ storageKey: 'leaving' })
  const follow = (path: string) => {
    history.push(path)
    update()
  }
  follow('/customers/7')
  tabs.watchScreen(idOf('/customers/7'), () => true)
  tabs.selectTab(idOf('/kitchen'))
  for (const wish of [follow, (path: string) => asPress(() => tabs.focusOrOpen(path))]) {
    wish('/customers/8')
    expect([show(), history.at(-1)]).toEqual(['/dashboard /cashier /kitchen */customers/7', '/customers/7'])
    tabs.answerLeaving(false)
    update()
    expect([show(), history.at(-1)]).toEqual(['/dashboard /cashier /kitchen */customers/7', '/customers/7'])
  }
  follow('/customers/7?sekme=2')
  expect(show()).toBe('/dashboard /cashier /kitchen */customers/7?sekme=2')

  follow('/customers/8')
  tabs.selectTab(idOf('/kitchen'))
  tabs.answerLeaving(true)
  expect(show()).toBe('/dashboard /cashier */kitchen /customers/7?sekme=2')

  follow('/customers/8')
  tabs.answerLeaving(true)
  expect([show(), history.at(-1)]).toEqual(['/dashboard /cashier /kitchen */customers/8', '/customers/8'])
  tabs.focusOrOpen('/customers/9')
  expect(show()).toBe('/dashboard /cashier /kitchen */customers/9')
})

test('half-filled forms: their tabs stay when others make room, and ask before they close', () => {
  const { tabs, show, idOf, seen } = startWorkspace({ storageKey: 'changed' })
  for (const name of 'abcde') tabs.openTab(`/${name}`, name)
  const saved = ['/dashboard', '/cashier', '/kitchen', '/a', '/b', '/c', '/d'].map(path =>
    tabs.watchScreen(idOf(path), () => true),
  )
  tabs.focusOrOpen('/f')
  expect([show(), seen.refusals]).toEqual(['/dashboard /cashier /kitchen /a /b /c /d */e', 1])
  saved[1]?.()
  tabs.focusOrOpen('/f')
  expect(show()).toBe('/dashboard /kitchen /a /b /c /d /e */f')

  tabs.closeTab(idOf('/a'))
  tabs.answerClosing(false)
  expect(show()).toBe('/dashboard /kitchen */a /b /c /d /e /f')
  tabs.closeTab(idOf('/a'))
  tabs.answerClosing(true)
  tabs.closeTab(idOf('/e'))
  expect(show()).toBe('/dashboard /kitchen */b /c /d /f')
})
