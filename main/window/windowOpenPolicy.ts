import { normalizeExternalUrl, parseUrl } from '@bridge/webAddress'
import { host } from '../hostState'

/**
 * A window inherits its opener's bridge, so a foreign address must never open inside the program. These functions
 * decide about addresses as they arrive; `windowGuards.ts` carries out the decisions.
 */

/** Must never change: the page's local storage belongs to its origin, which includes the port. */
export const LOCAL_SERVER_PORT = 47831
export const PACKAGED_APP_ORIGIN = `http://127.0.0.1:${LOCAL_SERVER_PORT}`
export const DEV_SERVER_ORIGIN = 'http://localhost:5173'

type PageDecision = { action: 'allow' } | { action: 'deny' }
export type AddressDecision = PageDecision | { action: 'external'; url: string }

const ALLOW = { action: 'allow' } as const
const DENY = { action: 'deny' } as const

let isDevServerAllowed = false
let rendererFileRoot: string | undefined

export function configureAppOrigins(options: { allowDevServer: boolean; rendererFileRootHref?: string }) {
  isDevServerAllowed = options.allowDevServer
  const root = parseUrl(options.rendererFileRootHref)
  rendererFileRoot = root?.protocol === 'file:' && !root.host ? root.href.replace(/\/?$/, '/') : undefined
}

/** While the host's own server isn't running, another program may answer at its address. */
const isTrustedOrigin = (origin: string) =>
  (origin === PACKAGED_APP_ORIGIN && host.localServer !== undefined) ||
  (origin === DEV_SERVER_ORIGIN && isDevServerAllowed)

/** A page that asks for an empty window writes its content itself. */
const isBlankTarget = (url: unknown) => typeof url === 'string' && /^(about:blank(#.*)?)?$/s.test(url)

function isAppOrigin(value: unknown) {
  const url = parseUrl(value)
  // `url.origin` of a blob address is that of the address inside it, but the blob may be a downloaded document.
  return !!url && /^https?:$/.test(url.protocol) && isTrustedOrigin(url.origin)
}

const isOwnBlobUrl = (url: unknown) =>
  typeof url === 'string' && url.startsWith('blob:') && isAppOrigin(url.slice('blob:'.length))

function isRendererFileUrl(value: unknown) {
  const url = parseUrl(value)
  if (!rendererFileRoot || url?.protocol !== 'file:' || url.host || /%2f|%5c/i.test(url.pathname)) return false
  return /^file:\/\/\/[a-z]:\//i.test(rendererFileRoot)
    ? url.href.toLowerCase().startsWith(rendererFileRoot.toLowerCase())
    : url.href.startsWith(rendererFileRoot)
}

/** Undefined for the program's own addresses: a pop-up or browser would run a second program there, also signed in. */
const foreignUrl = (url: unknown) => (isAppOrigin(url) ? undefined : normalizeExternalUrl(url))

const isAppDocumentUrl = (url: unknown) => isAppOrigin(url) || isRendererFileUrl(url)

/** For a window that the main window's page opens. */
export const decideWindowOpen = (url: unknown): AddressDecision =>
  isBlankTarget(url) || isOwnBlobUrl(url) ? ALLOW : decidePopupWindowOpen(url)

/** For a navigation of the main window's page. */
export const decideNavigation = (url: unknown): AddressDecision =>
  isBlankTarget(url) || isAppDocumentUrl(url) ? ALLOW : decidePopupWindowOpen(url)

/** For a navigation of any other page. */
export const decidePopupNavigation = (url: unknown): PageDecision =>
  isBlankTarget(url) || isOwnBlobUrl(url) || foreignUrl(url) ? ALLOW : DENY

/** For a window that any other page opens. */
export function decidePopupWindowOpen(value: unknown): AddressDecision {
  const url = foreignUrl(value)
  return url ? { action: 'external', url } : DENY
}

const APP_ALLOWED_PERMISSIONS = ['notifications', 'clipboard-sanitized-write', 'fullscreen']

interface PermissionQuery {
  permission: string
  requestingUrl: unknown
  fromMainWindow: boolean
  /** The address that the page wants another program to open. */
  externalUrl?: unknown
  /** The page only reads the permission's state, and requests nothing. */
  isStatusCheck?: boolean
}

export function decidePermission(query: PermissionQuery) {
  if (!query.fromMainWindow || !isAppDocumentUrl(query.requestingUrl)) return false
  if (query.permission !== 'openExternal') return APP_ALLOWED_PERMISSIONS.includes(query.permission)
  return query.isStatusCheck === true || /^(mailto|tel):./i.test(parseUrl(query.externalUrl)?.href ?? '')
}
