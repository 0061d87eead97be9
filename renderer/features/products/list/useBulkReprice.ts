import toast from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import { useGroupRun } from '@/ui/useGroupRun'

const PAGE_SIZE = 100

interface Pricing {
  /** In percent, like `vatRate`. */
  profitPercent: number | null
  vatRate: number | null
  /** In lira. A desi is the unit that carriers charge by: weight or volume, whichever is more. */
  shippingPerDesi: number | null
  /** False if only the marketplaces get the new prices. */
  applyToExistingProducts: boolean
  /** Empty for all marketplaces. */
  connectionId: string
}

export const USUAL_PRICING: Pricing = {
  profitPercent: null,
  vatRate: 20,
  shippingPerDesi: null,
  applyToExistingProducts: true,
  connectionId: '',
}

/** Prices the products and sends them to the marketplaces, a page at a time. */
export function useBulkReprice() {
  const run = useGroupRun()
  const reprice = async (pricing: Pricing) => {
    let offset = 0
    const sums = { total: 0, priced: 0, succeeded: 0, failed: 0 }
    const outcome = await run.start({
      request: () =>
        marketplaceApi.bulkPriceAndPush({
          profitPercent: pricing.profitPercent ?? 0,
          vatRate: pricing.vatRate ?? 0,
          shippingPerDesi: pricing.shippingPerDesi ?? 0,
          connectionId: pricing.connectionId || null,
          applyToExistingProducts: pricing.applyToExistingProducts,
          offset,
          limit: PAGE_SIZE,
        }),
      onAnswer(data) {
        sums.total = data.total || sums.total
        sums.priced += data.pricedCount
        sums.succeeded += data.succeeded
        sums.failed += data.failed
        offset += PAGE_SIZE
        const { total, priced, succeeded, failed } = sums
        // By pages, not by `priced`: products that can't be priced are processed too.
        const processed = Math.min(offset, total || priced)
        return { total, processed, succeeded, failed, failures: data.failedItems, hasMore: data.hasMore }
      },
      changes: ['products'],
      failed: 'Bir grup 3 denemede de aktarılamadı, işlem durduruldu.',
    })
    if (outcome.kind === 'completed')
      toast.success(`Aktarım tamam: Fiyatlanan ${sums.priced}, Push başarılı ${sums.succeeded}, Hata ${sums.failed}`)
  }
  return { run, reprice }
}
