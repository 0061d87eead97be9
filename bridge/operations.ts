/*
 * Declares every call and event between the page and the host as rows of `BRIDGE`, and derives the
 * types of both sides from those rows. An operation goes from the page through `send` to its
 * channel and is answered with a result, or with the row's refusal when the sender isn't allowed.
 * A subscription goes the other way: `read` turns the event's value into the callback's payload or
 * drops it. A changed row therefore changes the page's `desktopBridge` type with it, while the
 * channel name is the link at run time.
 */
import type {
  FiscalBrandListResult,
  FiscalDeviceStatus,
  FiscalReceiptRequest,
  FiscalReceiptResult,
  FiscalRegisterSetting,
} from './fiscal'
import { fieldsOf } from './foreignData'
import type {
  DiscoveredPrinter,
  PrintDocument,
  PrinterConfig,
  PrinterListResult,
  PrinterResult,
  PrintLogLine,
  SilentPrintOptions,
  SystemPrinterInfo,
} from './printing'

/**
 * The only connection between the screens and the host, as one table: the preload script makes `desktopBridge` from it,
 * the host registers a handler for every row, and both get their types from it.
 */

interface Operation<Args extends unknown[], Result> {
  /**
   * The literal tells the two sorts of row apart; `MembersOf` sorts the table's names by it.
   */
  kind: 'operation'
  channel: string
  /** Reduces the page's arguments to plain values. The host checks them again. */
  send: (...args: Args) => unknown[]
  /** The answer for any sender but the main window. Without a refusal, every sender is served. */
  refusal?: Result
}

interface Subscription<Payload> {
  kind: 'subscription'
  channel: string
  /** The event's value as the callback gets it; `undefined` drops the event. */
  read: (value: unknown) => Payload | undefined
}

/**
 * Stands in for `send` in rows that don't give one: the arguments pass through as they came.
 */
const unchanged = (...args: unknown[]) => args

/**
 * The type arguments are written out in each row, because the channel name alone says nothing
 * about arguments or result. `rest` is spread last so that a row's own `send` replaces the
 * default. A row without a refusal lacks the property altogether, which differs from a refusal of
 * false, 0 or null: test for its presence, not its truth.
 */
function operation<Args extends unknown[], Result>(
  channel: string,
  rest: { send?: (...args: Args) => unknown[]; refusal?: Result } = {},
): Operation<Args, Result> {
  return { kind: 'operation', channel, send: unchanged, ...rest }
}

function subscription<Payload>(channel: string, read: (value: unknown) => Payload | undefined): Subscription<Payload> {
  return { kind: 'subscription', channel, read }
}

/** "pointer": the user pressed on a field while the page had no focus. "dialog": a native dialog has just closed. */
export interface RefocusRequest {
  reason?: 'dialog' | 'pointer'
  pageHasFocus?: boolean | null
}

export interface OrderToastRequest {
  key: string
  title: string
  body: string
}

type OrderToastCloseRequest = { all: true } | { key: string }

export interface OrderToastEvent {
  key: string
  /**
   * `string & {}` accepts other strings while editors still suggest the two known ones. `read`
   * lets unknown actions through too, so a callback must expect them.
   */
  action: 'open' | 'failed' | (string & {})
}

/**
 * `satisfies` checks the shape but keeps the exact type, so the object can be spread into the list
 * refusal below.
 */
const printerRefusal = { success: false, error: 'Yetkisiz yazdirma istegi' } satisfies PrinterResult
const printerListRefusal = { ...printerRefusal, printers: [] }
const fiscalRefusalText = 'Yetkisiz mali cihaz istegi'
/**
 * Holds what both fiscal refusals share; their rows add `online: false` or `success: false`.
 * Without `as const` the status would widen to string and no longer fit `AdapterStatus`.
 */
const fiscalRefusal = {
  adapterStatus: 'PENDING_SDK',
  message: fiscalRefusalText,
  errorMessage: fiscalRefusalText,
} as const

/**
 * Has no type annotation on purpose: a general record type would erase the names and the argument
 * and result types that the types below read from each row.
 */
export const BRIDGE = {
  getAppVersion: operation<[], string>('get-app-version'),
  isPackaged: operation<[], boolean>('app:is-packaged'),
  minimizeWindow: operation<[], void>('minimize-window'),
  maximizeWindow: operation<[], void>('maximize-window'),
  closeWindow: operation<[], void>('close-window'),
  showAndFocus: operation<[], boolean>('window:show-and-focus', { refusal: false }),
  refocus: operation<[request?: RefocusRequest], boolean>('window:refocus', {
    // Any reason but exactly "pointer" is sent as "dialog", also when there is no request.
    send: request => {
      const reason = request?.reason === 'pointer' ? 'pointer' : 'dialog'
      const { pageHasFocus } = request ?? {}
      // A focus state of null or undefined is left out, not sent: `{ pageHasFocus: null }` becomes
      // `{ reason: 'dialog' }`.
      return [typeof pageHasFocus === 'boolean' ? { reason, pageHasFocus } : { reason }]
    },
    refusal: false,
  }),
  flashAttention: operation<[options?: { reveal?: boolean }], boolean>('window:flash-attention', {
    // Sends an object even without options; only an exact true asks to reveal the window.
    send: options => [options?.reveal === true ? { reveal: true } : {}],
    refusal: false,
  }),
  getWindowVisibility: operation<[], boolean>('window:get-visibility', { refusal: true }),
  onWindowVisibilityChange: subscription<boolean>('window:visibility', value => value !== false),
  showOrderToast: operation<[request: OrderToastRequest], boolean>('notification:show-order-toast', {
    // Copies just these three fields, so extra properties stay in the page. A missing request
    // gives undefined fields instead of an exception.
    send: request => [{ key: request?.key, title: request?.title, body: request?.body }],
    refusal: false,
  }),
  closeOrderToast: operation<[request: OrderToastCloseRequest], boolean>('notification:close-order-toast', {
    refusal: false,
  }),
  onOrderToastEvent: subscription<OrderToastEvent>('notification:order-toast', value => {
    // `fieldsOf` makes an empty record of a value that isn't one, so reading the fields can't
    // throw and the check below drops the event.
    const { key, action } = fieldsOf(value)
    return typeof key === 'string' && typeof action === 'string' ? { key, action } : undefined
  }),
  setKeepAwake: operation<[on: boolean], boolean>('power:set-keep-awake', {
    // Only an exact true switches it on: 1 or "true" is sent as false.
    send: on => [on === true],
    refusal: false,
  }),
  openTelUri: operation<[uri: string], boolean>('shell:open-tel', { refusal: false }),
  openRecordingUrl: operation<[url: string], boolean>('shell:open-recording', { refusal: false }),
  printerTest: operation<[config: PrinterConfig], PrinterResult>('printer:test', { refusal: printerRefusal }),
  printerCharsetTest: operation<[config: PrinterConfig], PrinterResult>('printer:charset-test', {
    refusal: printerRefusal,
  }),
  printerDiscover: operation<[], PrinterListResult<DiscoveredPrinter>>('printer:discover', {
    refusal: printerListRefusal,
  }),
  printerListSystem: operation<[], PrinterListResult<SystemPrinterInfo>>('printer:list-system', {
    refusal: printerListRefusal,
  }),
  printerPrint: operation<[config: PrinterConfig, document: PrintDocument], PrinterResult>('printer:print', {
    refusal: printerRefusal,
  }),
  printerPrintRaw: operation<[config: PrinterConfig, payload: string, isBase64: boolean], PrinterResult>(
    'printer:print-raw',
    { refusal: printerRefusal },
  ),
  printerPrintHtmlSilent: operation<[html: string, options?: SilentPrintOptions], PrinterResult>(
    'printer:print-html-silent',
    { refusal: printerRefusal },
  ),
  logPrint: operation<[line: PrintLogLine], boolean>('log:print', { refusal: false }),
  fiscalListBrands: operation<[], FiscalBrandListResult>('fiscal:list-brands', {
    refusal: { success: false, brands: [], error: fiscalRefusalText },
  }),
  fiscalTestConnection: operation<[config: FiscalRegisterSetting], FiscalDeviceStatus>('fiscal:test-connection', {
    refusal: { online: false, ...fiscalRefusal },
  }),
  fiscalIssueReceipt: operation<[config: FiscalRegisterSetting, receipt: FiscalReceiptRequest], FiscalReceiptResult>(
    'fiscal:issue-receipt',
    { refusal: { success: false, ...fiscalRefusal } },
  ),
  setWaitingWrites: operation<[count: number], boolean>('offline:set-waiting-writes', { refusal: false }),
  getWaitingWrites: operation<[], number>('offline:get-waiting-writes', { refusal: 0 }),
  safeStorageIsAvailable: operation<[], boolean>('safe-storage:is-available', { refusal: false }),
  safeStorageEncrypt: operation<[plaintext: string], string | null>('safe-storage:encrypt', { refusal: null }),
  safeStorageDecrypt: operation<[base64Ciphertext: string], string | null>('safe-storage:decrypt', { refusal: null }),
}

type Table = typeof BRIDGE
/**
 * Maps each name to itself if its row has this kind, otherwise to never, then joins the values
 * into a union, where never vanishes. For "subscription" that leaves `onWindowVisibilityChange`
 * and `onOrderToastEvent`.
 */
type MembersOf<Kind> = { [M in keyof Table]: Table[M] extends { kind: Kind } ? M : never }[keyof Table]

export type OperationName = MembersOf<'operation'>
export type SubscriptionName = MembersOf<'subscription'>
/**
 * Reads the argument tuple back out of the row, so a new parameter in the table reaches the
 * bridge's signature by itself.
 */
type OperationArgs<Name extends OperationName> = Table[Name] extends Operation<infer Args, infer _> ? Args : never
export type OperationResult<Name extends OperationName> =
  Table[Name] extends Operation<infer _, infer Result> ? Result : never
/**
 * Gives the payload without the undefined of `read`, since that value means a dropped event.
 */
export type EventPayload<Name extends SubscriptionName> =
  Table[Name] extends Subscription<infer Payload> ? Payload : never

/** The object on the page's `window`. Callers test that a member exists: an older host may lack it. */
export type DesktopBridge = {
  /**
   * Each call returns a promise, even where the row's result is void or a plain boolean.
   */
  [Name in OperationName]: (...args: OperationArgs<Name>) => Promise<OperationResult<Name>>
} & {
  /** Returns the function that unsubscribes. */
  [Name in SubscriptionName]: (callback: (payload: EventPayload<Name>) => void) => () => void
}

declare global {
  interface Window {
    /**
     * The whole object is optional as well as its members, so callers need a check for each.
     */
    desktopBridge?: Partial<DesktopBridge>
  }
}
