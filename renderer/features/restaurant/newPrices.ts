import toast from 'react-hot-toast'
import { formatLira } from '@/utils/money'

/** Long enough for a waiter who is serving a guest to notice. */
const SHOWN_MS = 8000

/** Says which lines of an open cart cost something else by now. */
export function tellNewPrices(lines: readonly { name: string; unitPrice: number }[]) {
  const prices = lines.map(({ name, unitPrice }) => `${name} ${formatLira(unitPrice)}`)
  toast(`Fiyat değişti, sepet güncellendi: ${prices.join(', ')}`, { icon: 'ℹ️', duration: SHOWN_MS })
}
