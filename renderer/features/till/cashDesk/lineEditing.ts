import { isComboComponent, isUnsent, kitchenReminder, lineName } from '@/features/payments/order'
import type { LineEdit } from '@/features/payments/waitingBills'
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { createErrorText } from '@/utils/apiErrors'
import { fieldsOf } from '@/utils/foreignData'
import { finiteOrZero, positiveOrZero, readNumber } from '@/utils/numbers'

const ERRORS = {
  INVALID_STATUS: 'Bu adisyon kapanmış ya da iptal edilmiş. Liste yenilendi.',
  VERSION_CONFLICT: 'Adisyon başka bir cihazda değişti. Liste yenilendi, tekrar deneyin.',
  LINE_PARTIALLY_PAID: 'Bu üründen ödeme alınmış; silinemez.',
  LINE_QUANTITY_BELOW_PAID: 'Ödemesi alınmış adedin altına inilemez.',
  TOTAL_BELOW_PAID: 'Adisyon tutarı alınan ödemenin altına düşemez.',
  COMBO_COMPONENT_LINE: 'Menü içeriği tek başına değiştirilemez; menünün kendisini düzenleyin.',
  INVALID_QUANTITY: 'Geçersiz adet.',
  NOT_FOUND: 'Ürün bulunamadı. Liste yenilendi.',
  PACKAGE_LINE_QUANTITY_LOCKED: 'Paket satışı satırının adedi değiştirilemez; satırı silip yeniden ekleyin.',
  FOLIO_LINKED: 'Bu adisyon kapanmış bir oda folyosuna bağlı; düzenlenemez.',
  LINKED_ORDER_LOCKED: 'Bu adisyon bir online/platform siparişine bağlı; kasadan düzenlenemez.',
  MODULE_ACCESS_DENIED: 'Bu işlem için yetkiniz yok.',
  PARTICIPANT_TABLE_MISMATCH: 'Seçilen müşteri bu masaya ait değil.',
  PARTICIPANT_NOT_FOUND: 'Seçilen müşteri bulunamadı.',
}
export const LINE_GONE_TEXT = ERRORS.NOT_FOUND
export const CHECK_CHANGED_TEXT = ERRORS.VERSION_CONFLICT
export const ONE_CHANGE_OFFLINE_TEXT = 'Bağlantı yokken bir adisyonda yalnızca bir ürün değiştirilebilir.'
export const lineEditErrorText = createErrorText(ERRORS)

const UNSENT_NOTE = 'Bu adisyon henüz sunucuya iletilmedi; bağlantı gelince düzenleyebilirsiniz.'
const LINE_MAX_QUANTITY = 100_000

/** Whether the cash desk may change a check, and why not. */
export function orderEditability({ id, isExternalOrder, version }: PosOrder): { isEditable: boolean; note?: string } {
  if (isUnsent(id)) return { isEditable: false, note: UNSENT_NOTE }
  if (isExternalOrder) return { isEditable: false, note: 'Online/platform siparişi — kasadan düzenlenemez.' }
  return { isEditable: Number.isFinite(version) }
}

interface LineControls {
  canIncrease: boolean
  canDecrease: boolean
  canDelete: boolean
  /** The minus button takes the whole line away. */
  decreaseDeletes: boolean
  /** Why something isn't allowed. */
  reason?: string
}

const NO_CONTROLS: LineControls = { canIncrease: false, canDecrease: false, canDelete: false, decreaseDeletes: false }

/** The changes that a line allows. Pieces that are paid stay on the bill. */
export function lineControls(line: PosOrderLine, lines: readonly PosOrderLine[]): LineControls {
  if (isComboComponent(line)) return { ...NO_CONTROLS, reason: ERRORS.COMBO_COMPONENT_LINE }
  const quantity = finiteOrZero(line.quantity)
  const paid = positiveOrZero(line.paidQuantity)
  const hasPaidParts = lines.some(part => part.parentLineId === line.id && positiveOrZero(part.paidQuantity) > 0)
  const canDelete = paid === 0 && !hasPaidParts
  const onlyDeletable = (reason: string) => ({
    ...NO_CONTROLS,
    canDelete,
    reason: canDelete ? reason : ERRORS.LINE_PARTIALLY_PAID,
  })
  if (line.isPackageLine) return onlyDeletable(ERRORS.PACKAGE_LINE_QUANTITY_LOCKED)
  if (!Number.isInteger(quantity) || quantity < 1) return onlyDeletable('Kesirli adetli ürün yalnızca silinebilir.')
  const decreaseDeletes = quantity === 1 && canDelete
  const canDecrease = decreaseDeletes || (quantity > 1 && quantity - 1 >= paid && !hasPaidParts)
  const blocked = canDecrease ? ERRORS.LINE_PARTIALLY_PAID : ERRORS.LINE_QUANTITY_BELOW_PAID
  return {
    canIncrease: quantity < LINE_MAX_QUANTITY,
    canDecrease,
    canDelete,
    decreaseDeletes,
    reason: canDelete ? undefined : blocked,
  }
}

export function deleteLineQuestion(check: PosOrder, line: PosOrderLine) {
  const { lines = [] } = check
  const isLast = lines.every(other => other.id === line.id || isComboComponent(other))
  return [
    `${lineName(line).trim() || 'Ürün'} adisyondan silinsin mi?`,
    isLast && 'Bu adisyondaki son ürün olduğu için adisyon iptal edilecek.',
    kitchenReminder(check),
  ]
    .filter(Boolean)
    .join(' ')
}

interface LineEditResult {
  version?: number
  totalAmount?: number
  /** Whether the check was cancelled together with its last line. */
  documentCancelled: boolean
  queuedOffline: boolean
}

export function readLineEditResult(answer: unknown): LineEditResult {
  const body = fieldsOf(answer)
  return {
    version: readNumber(body.version),
    totalAmount: readNumber(body.totalAmount),
    documentCancelled: body.documentCancelled === true,
    queuedOffline: body.queuedOffline === true,
  }
}

/** The server's own figures of an edited check. */
export const applyResult = <Check extends PosOrder>(
  checks: readonly Check[],
  { orderId }: LineEdit,
  { documentCancelled, version, totalAmount }: LineEditResult,
) =>
  checks
    .filter(({ id }) => id !== orderId || !documentCancelled)
    .map(check =>
      check.id === orderId
        ? { ...check, version: version ?? check.version, totalAmount: totalAmount ?? check.totalAmount }
        : check,
    )
