import { createServer } from 'node:http'
import { beforeEach, expect, test } from 'vitest'
import { host } from '../hostState'
import {
  configureAppOrigins,
  decideNavigation,
  decidePermission,
  decidePopupNavigation,
  decidePopupWindowOpen,
  decideWindowOpen,
} from './windowOpenPolicy'

const APP = 'http://127.0.0.1:47831'
const PAGE_FOLDER = 'file:///C:/Program%20Files/Korvanta/renderer'

beforeEach(() => {
  host.localServer = createServer()
  configureAppOrigins({ allowDevServer: false, rendererFileRootHref: PAGE_FOLDER })
})

const decisions = (url: unknown) =>
  [decideWindowOpen, decideNavigation, decidePopupNavigation, decidePopupWindowOpen].map(decide => decide(url).action)

const refusedEverywhere = ['deny', 'deny', 'deny', 'deny']
const elsewhere = ['external', 'external', 'allow', 'external']

test.each([
  // Decisions when the main window opens a window, the main window navigates, a pop-up navigates, a pop-up opens one.
  ['', ['allow', 'allow', 'allow', 'deny']],
  ['about:blank#print', ['allow', 'allow', 'allow', 'deny']],
  [`${APP}/index.html`, ['deny', 'allow', 'deny', 'deny']],
  [`blob:${APP}/7f3c`, ['allow', 'deny', 'allow', 'deny']],
  ['file:///c:/program%20files/korvanta/RENDERER/index.html', ['deny', 'allow', 'deny', 'deny']],
  ['https://example.com/a?b#c', elsewhere],
  ['http://localhost:5173/', elsewhere],
  ['http://127.0.0.1:47832/', elsewhere],
  ['blob:https://example.com/7f3c', refusedEverywhere],
  [`${PAGE_FOLDER}/../secret.html`, refusedEverywhere],
  [`${PAGE_FOLDER}/%2e%2e/secret.html`, refusedEverywhere],
  [`${PAGE_FOLDER}/..%2Fsecret.html`, refusedEverywhere],
  [`${PAGE_FOLDER}-old/index.html`, refusedEverywhere],
  ['file://server/C:/Program%20Files/Korvanta/renderer/index.html', refusedEverywhere],
  ['data:text/html,x', refusedEverywhere],
  ['javascript:alert(1)', refusedEverywhere],
  ['https://user:secret@example.com/', refusedEverywhere],
  ['https://example.com:0/', refusedEverywhere],
  ['https://example.com/a b', refusedEverywhere],
  ['https://example.com/\n', refusedEverywhere],
  [undefined, refusedEverywhere],
])('%s', (url, expected) => expect(decisions(url)).toEqual(expected))

test('an address over 2000 characters is refused, also when only its normal form is that long', () => {
  for (const path of ['x'.repeat(2000), 'ş'.repeat(400)]) {
    expect(decisions(`https://example.com/${path}`)).toEqual(refusedEverywhere)
  }
})

test('the browser gets the address that was tested, not the text', () => {
  expect(decideWindowOpen('HTTPS:\\\\Example.COM/x')).toEqual({ action: 'external', url: 'https://example.com/x' })
})

test('the content server’s address is trusted only while the host’s own server answers there', () => {
  host.localServer = undefined
  expect(decisions(`${APP}/index.html`)).toEqual(elsewhere)
  expect(decisions(`blob:${APP}/7f3c`)).toEqual(refusedEverywhere)
  expect(decidePermission({ permission: 'notifications', requestingUrl: APP, fromMainWindow: true })).toBe(false)
})

test('the development server is trusted only when allowed', () => {
  configureAppOrigins({ allowDevServer: true })
  expect(decideNavigation('http://localhost:5173/')).toEqual({ action: 'allow' })
  expect(decideNavigation(`${PAGE_FOLDER}/index.html`)).toEqual({ action: 'deny' })
})

test('a page folder outside Windows is compared letter by letter', () => {
  configureAppOrigins({ allowDevServer: false, rendererFileRootHref: 'file:///opt/korvanta/renderer/' })
  expect(decideNavigation('file:///opt/korvanta/renderer/index.html').action).toBe('allow')
  expect(decideNavigation('file:///opt/Korvanta/renderer/index.html').action).toBe('deny')
})

test.each([
  [true, { permission: 'notifications' }],
  [false, { permission: 'notifications', fromMainWindow: false }],
  [false, { permission: 'notifications', requestingUrl: 'https://example.com/' }],
  [false, { permission: 'media' }],
  [true, { permission: 'openExternal', isStatusCheck: true }],
  [true, { permission: 'openExternal', externalUrl: 'MAILTO:destek@example.com' }],
  [false, { permission: 'openExternal', externalUrl: 'tel:' }],
  [false, { permission: 'openExternal', externalUrl: 'mailto:a b' }],
  [false, { permission: 'openExternal', externalUrl: 'https://example.com/' }],
  [false, { permission: 'openExternal' }],
])('%s for %o', (isGranted, query) => {
  expect(decidePermission({ requestingUrl: `${APP}/index.html`, fromMainWindow: true, ...query })).toBe(isGranted)
})
