/*
 * Turns the marketplaces' platforms, order statuses and kinds of synchronisation into the badges,
 * labels and amounts that the screens show. The tables are keyed by the shared enums, so a new
 * member needs its own entry here.
 */
import {
  MarketplacePlatform as Platform,
  MarketplaceOrderStatus as Status,
  MarketplaceSyncType as Type,
} from '@/services/enums/marketplaces'
import { statusPill } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'

export const PlatformBadge = statusPill({
  [Platform.Trendyol]: ['orange', 'Trendyol'],
  [Platform.N11]: ['purple', 'N11'],
  [Platform.Hepsiburada]: ['amber', 'Hepsiburada'],
  [Platform.Ciceksepeti]: ['pink', 'Çiçeksepeti'],
  [Platform.AmazonTr]: ['teal', 'Amazon TR'],
  [Platform.Demo]: ['gray', 'Demo / Test'],
  [Platform.Shopify]: ['green', 'Shopify'],
})

const SYNC_TYPE_LABELS: Partial<Record<number, string>> = {
  [Type.Stock]: 'Stok',
  [Type.Products]: 'Ürün',
  [Type.ConnectionTest]: 'Bağlantı Testi',
}
/**
 * A type without an entry reads "Sipariş", and so does an unknown number. A new kind of
 * synchronisation would therefore pass for an order one until it gets a label.
 */
export const syncTypeLabel = (type: number) => SYNC_TYPE_LABELS[type] ?? 'Sipariş'

/**
 * These labels are for the filter only. The badge below shows the status value itself, so the two
 * can differ in wording.
 */
export const MARKETPLACE_ORDER_STATUS_FILTERS = [
  { value: Status.New, label: 'Yeni' },
  { value: Status.HandedOver, label: 'Kargoya Aktarıldı' },
  { value: Status.Delivered, label: 'Teslim' },
  { value: Status.Cancelled, label: 'İptal' },
  { value: Status.Returned, label: 'İade' },
]

/** Shows the status as the server writes it. */
export const MarketplaceOrderStatusBadge = statusPill(
  {
    [Status.New]: ['amber', Status.New],
    [Status.HandedOver]: ['purple', Status.HandedOver],
    [Status.Delivered]: ['green', Status.Delivered],
    [Status.Cancelled]: ['red', Status.Cancelled],
    [Status.Returned]: ['orange', Status.Returned],
  },
  { unknownLabel: String },
)

/** In the order's own currency. */
export const formatOrderMoney = (amount: number | null | undefined, unit: string | null | undefined) =>
  formatMoney(amount, { unit, place: 'before', missing: '-' })
