import type { PendingQrOrder } from '@/services/api/restoQrOrders'
import { QR_ORDER_APPROVAL_RUNS, RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { parseServerTimestamp } from '@/utils/dates'
import { groupBy } from '@/utils/lists'
import { formatNumber } from '@/utils/numbers'

// Orders that guests place with the QR code on their table, for every screen that shows them.

/** How guests' orders get into the kitchen. */
type QrOrderApprovalMode = 'approval' | 'auto_kitchen'

export const QR_ORDER_APPROVAL_MODE_OPTIONS = [
  {
    key: 'approval',
    label: 'Garson onayı (önerilen)',
    hint: 'Sipariş masada "QR siparişi – onay bekliyor" olarak düşer ve alarm çalar. Personel "Onayla" deyince mutfağa gider.',
  },
  {
    key: 'auto_kitchen',
    label: 'Doğrudan mutfağa',
    hint: 'Sipariş onay beklemeden mutfağa gönderilir ve mutfak fişi otomatik basılır; personel bildirim alır. Otomatik mutfak fişi için en az bir cihazda mutfak yazıcısı tanımlı ve "Mutfağa gönderilince fiş bas" ayarı açık olmalıdır; açıkken 30 dk içinde hiçbir cihazda basılmayan fişler "Mutfak fişi otomatik basılmadı" uyarısıyla gösterilir.',
  },
] as const satisfies { key: QrOrderApprovalMode; label: string; hint: string }[]

export const AUTO_KITCHEN_WARNING_TEXT =
  'Dikkat: Masadaki QR kod kalıcıdır. Daha önce bu masada oturup QR\'ı okutmuş biri, masa başka misafirler için aktifken de mutfağa doğrudan sipariş gönderebilir. Önerilen: "Garson onayı".'

export const normalizeQrApprovalMode = (mode: unknown): QrOrderApprovalMode =>
  mode === 'auto_kitchen' ? mode : 'approval'

/** Shown when an approval fails and the server sends no text of its own. */
export const QR_APPROVAL_ERROR_TEXTS = {
  TABLE_CLOSED: 'Masa aktif değil. Önce masayı aktif edin ya da talebi reddedin.',
  ALREADY_DECIDED: 'Bu talep zaten sonuçlandırılmış.',
  APPROVAL_IN_PROGRESS: 'Talep başka bir cihazda işleniyor.',
  MENU_ITEM_UNAVAILABLE: 'Talepteki bir ürün artık menüde yok. Talebi reddedebilirsiniz.',
  NOT_FOUND: 'Sipariş talebi bulunamadı.',
}

export const QR_REJECT_QUICK_REASONS = [
  'Ürün tükendi',
  'Mutfak şu an sipariş almıyor',
  'Sipariş garsona zaten verildi',
  'Masada kimse yok / hatalı sipariş',
]
export const QR_REJECT_REASON_MAX = 300

export const pendingQrOrdersSorted = (orders: readonly PendingQrOrder[]) =>
  orders
    .filter(({ status }) => status === 'pending')
    .sort((a, b) => (a.createdAt < b.createdAt ? -1 : Number(a.createdAt > b.createdAt)))

export const groupByRestoTable = <Row extends { restoTableId?: string | null }>(rows: readonly Row[]) =>
  groupBy(rows, ({ restoTableId }) => restoTableId)

export const pendingQrOrdersByTable = (orders: readonly PendingQrOrder[]) =>
  groupByRestoTable(pendingQrOrdersSorted(orders))

/** "stuck": an approval has stopped half-way and may be tried again. */
export function qrApprovalState({ statusCode, isStale }: PendingQrOrder): 'ready' | 'processing' | 'stuck' {
  if (statusCode !== QR_ORDER_APPROVAL_RUNS) return 'ready'
  return isStale === true ? 'stuck' : 'processing'
}

const { empty, occupied, reserved, billRequested } = RESTO_TABLE_STATUS

/** True while guests sit at the table: only then can their order be approved. */
export const isTableOpenStatus = (status: number) => status === occupied || status === billRequested

/** True when the table can be marked as taken without an order. */
export const canActivateTable = (status: number, openOrders: number) =>
  openOrders === 0 && (status === empty || status === reserved)

/** True when the table can be freed, because nothing was ordered there. */
export const canCloseEmptyTable = (status: number, openOrders: number, cartLines: number) =>
  isTableOpenStatus(status) && openOrders === 0 && cartLines === 0

interface ApprovalAnswer {
  priceChanged?: boolean
  previousSubTotal?: number
  newSubTotal?: number
}

/** Null when the menu's prices are still those that the guest saw. */
export const priceChangedNotice = ({ priceChanged, previousSubTotal, newSubTotal }: ApprovalAnswer) =>
  priceChanged === true
    ? `Menü fiyatı değişmiş: talep ${formatNumber(previousSubTotal, 2)} TL → mutfağa ${formatNumber(newSubTotal, 2)} TL olarak gönderildi.`
    : null

export function minutesAgoText(time: string | null | undefined, now = Date.now()): string {
  const then = parseServerTimestamp(time)
  if (!then) return ''
  const minutes = Math.floor((now - then.getTime()) / 60_000)
  return minutes < 1 ? 'az önce' : `${minutes} dk önce`
}
