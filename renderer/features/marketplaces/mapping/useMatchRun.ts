/*
 * Has the server match a marketplace's products page by page once the user has confirmed, and adds
 * up the results. `useGroupRun` asks through `request` and reports back through `onAnswer`; the
 * two share the local `page`, `total` and `tally`.
 */
import { toast } from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import { useGroupRun } from '@/ui/useGroupRun'

interface MatchTally {
  saved: number
  unmatched: number
  processed: number
}

/** Matches all of a marketplace's products by barcode and code, page by page. */
export function useMatchRun(connectionId: string) {
  const run = useGroupRun<MatchTally>()
  const start = async (importTotal: number) => {
    const goods = importTotal > 0 ? `Toplam ${importTotal} pazaryeri ürünü` : 'Tüm pazaryeri ürünleri'
    if (!window.confirm(`${goods} otomatik (barkod/SKU) eşleştirilip kaydedilecek, emin misiniz?`)) return
    let [page, total, tally] = [0, importTotal, { saved: 0, unmatched: 0, processed: 0 }]
    const { kind } = await run.start({
      total,
      // Reads `page` at the time of the call. Only an answer moves it on, so a request repeated
      // without one asks for the same page.
      request: () => marketplaceApi.matchAll(connectionId, page),
      onAnswer(answer) {
        page++
        total = answer.total || total
        const [saved, processed] = [tally.saved + answer.saved, tally.processed + answer.processed]
        tally = { saved, processed, unmatched: Math.max(0, processed - saved) }
        // Processed products are capped at the total, so 300 of 250 shows as 250. With a total of
        // 0 the cap would hold progress at 0, so the plain count is passed.
        return { total, processed: total ? Math.min(processed, total) : processed, tally, hasMore: answer.hasMore }
      },
      changes: ['store'],
      failed: 'Bir sayfa 3 denemede de eşleştirilemedi, işlem durduruldu.',
    })
    if (kind === 'completed') toast.success(`${tally.saved} eşleşti ve kaydedildi, ${tally.unmatched} eşleşmedi`)
  }
  return { run, start }
}

export type Matching = ReturnType<typeof useMatchRun>
