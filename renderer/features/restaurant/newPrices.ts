import toast from 'react-hot-toast'
import { formatLira } from '@/utils/money'

/** Long enough for a waiter who is serving a guest to notice. */
const SHOWN_MS = 8000

/** Tells the user which lines of an open cart have a new price. Prices are without VAT. */
export function notifyNewPrices(lines: readonly { name: string; unitPrice: number; vatRate: number }[]) {
  const prices = lines.map(
    ({ name, unitPrice, vatRate }) => `${name} ${formatLira(unitPrice)}${vatRate > 0 ? ' + KDV' : ''}`,
  )
  toast(`Fiyat değişti, sepet güncellendi: ${prices.join(', ')}`, { icon: 'ℹ️', duration: SHOWN_MS })
}
