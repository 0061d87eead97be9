/*
 * Serves the page's requests to list the brands, test a register and issue a receipt. The setting
 * and the receipt arrive as unknown values. chooseAdapter checks the setting, rebuilds it from
 * known fields and picks the adapter, and only then is a receipt read. A request that fails one of
 * these steps gets a refusal with its reason and doesn't reach an adapter.
 */
import type { FiscalReceiptRequest, FiscalReceiptResult, FiscalRegisterSetting, FiscalSaleItem } from '@bridge/fiscal'
import { isRecord } from '@bridge/foreignData'
import type { OperationName } from '@bridge/operations'
import type { Handlers } from '../serveOperations'
import { textOf, untrusted } from '../untrusted'
import { resolveAdapter } from './adapters/adapterRegistry'
import { FISCAL_BRANDS } from './brandRegistry'
import { validateConfigShape } from './security'

export const fiscalHandlers: Handlers<Extract<OperationName, `fiscal${string}`>> = {
  // The page gets a copy, as the list itself is readonly.
  fiscalListBrands: () => ({ success: true, brands: [...FISCAL_BRANDS] }),

  async fiscalTestConnection(config) {
    const { register, adapter, refusal } = chooseAdapter(config)
    return adapter ? adapter.testConnection(register) : { online: false, ...refused(refusal) }
  },

  async fiscalIssueReceipt(config, receipt): Promise<FiscalReceiptResult> {
    const { register, adapter, refusal } = chooseAdapter(config)
    if (!adapter) return { success: false, ...refused(refusal) }
    const request = readReceipt(receipt)
    if (!request) return { success: false, ...refused('Fiş kesme hatası: fiş bilgileri geçersiz.') }
    return adapter.issueSaleReceipt(register, request)
  },
}

const refused = (reason: string) => ({ adapterStatus: 'PENDING_SDK' as const, message: reason, errorMessage: reason })

/**
 * Gives either a register with its adapter or a refusal, so callers need to test only one of them.
 * The shape must be checked first, because sanitizeConfig replaces wrong values silently and would
 * hide them.
 */
function chooseAdapter(config: unknown) {
  const shape = validateConfigShape(config)
  if (!shape.ok) return { refusal: shape.error }
  const register = sanitizeConfig(config)
  const choice = resolveAdapter(register)
  return choice.adapter ? { register, adapter: choice.adapter } : { refusal: choice.reason }
}

/**
 * Doesn't convert, unlike readNumber: a port given as the text "4000" becomes undefined.
 */
const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined)

function sanitizeConfig(config: unknown): FiscalRegisterSetting {
  const raw = untrusted<FiscalRegisterSetting>(config)
  return {
    brand: textOf(raw.brand) ?? '',
    connectionType: numberOf(raw.connectionType) ?? 0,
    integrationMode: numberOf(raw.integrationMode) ?? 0,
    ipAddress: textOf(raw.ipAddress),
    port: numberOf(raw.port),
    serialPort: textOf(raw.serialPort),
    baudRate: numberOf(raw.baudRate),
    deviceSerial: textOf(raw.deviceSerial),
    appNo: textOf(raw.appNo),
    useSimulator: raw.useSimulator === true,
  }
}

/** Undefined when it isn't a receipt or holds an unreadable number: a wrong fiscal receipt can't be taken back. */
function readReceipt(value: unknown): FiscalReceiptRequest | undefined {
  if (!isRecord(value)) return
  const { amount, paymentMethod, items } = untrusted<FiscalReceiptRequest>(value)
  const receipt = {
    amount: readNumber(amount, 0),
    paymentMethod: textOf(paymentMethod),
    items: Array.isArray(items) ? items.map(readItem) : [],
  }
  // Checks the receipt's own values and those of each item. An amount of "x" has become NaN by
  // now, and one such value drops the whole receipt, not just its item.
  return [receipt, ...receipt.items].every(part => Object.values(part).every(isSound)) ? receipt : undefined
}

function readItem(value: unknown): Required<FiscalSaleItem> {
  const { name, unitPrice, quantity, vatRate, discountAmount } = untrusted<FiscalSaleItem>(value)
  return {
    name: typeof name === 'object' ? '' : String(name ?? ''),
    unitPrice: readNumber(unitPrice, 0),
    quantity: readNumber(quantity, 1),
    vatRate: readNumber(vatRate, 18),
    discountAmount: readNumber(discountAmount, 0),
  }
}

/**
 * Texts, undefined and the items array pass, as only numbers can be unsound here.
 */
const isSound = (value: unknown) => typeof value !== 'number' || Number.isFinite(value)

/**
 * Absent values get the default, while unreadable ones become NaN for isSound to find. The text
 * "45.5" gives 45.5. Objects are not handed to Number, which throws for those that can't be
 * converted.
 */
function readNumber(value: unknown, absent: number) {
  if (value === undefined || value === null) return absent
  return typeof value === 'object' ? Number.NaN : Number(value)
}
