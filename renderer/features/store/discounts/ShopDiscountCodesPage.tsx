import { type DiscountCode, shopDiscountCodesApi } from '@/services/api/discountCodes'
import { Notice } from '@/ui/Notice'
import { PagerFooter } from '@/ui/Pagination'
import { usePagedList } from '@/ui/usePagedList'
import { ORDERING_SITE } from '@/utils/build'
import { DiscountCodes } from './DiscountCodes'
import { SHOP_POOL } from './pools'

export default function ShopDiscountCodesPage() {
  const list = usePagedList<DiscountCode>({
    queryKey: [SHOP_POOL.queryKey],
    shows: ['store'],
    load: ({ pageNumber }) => shopDiscountCodesApi.list(pageNumber),
    initialFilters: {},
    staleTime: 30_000,
  })
  return (
    <DiscountCodes
      pool={SHOP_POOL}
      query={list.query}
      queryKey={list.queryKey}
      codesOf={({ items }) => items}
      notice={
        <Notice tone="blue" className="mb-4">
          Bu sayfadaki kodlar <strong>yalnızca Tarvesa e-ticaret sepetinde</strong> geçerlidir. QR menü (Lorvik) ve{' '}
          {ORDERING_SITE} siparişleri için <strong>İndirim Kodları</strong> sayfasını kullanın. İki liste{' '}
          <strong>ayrı kod havuzlarıdır</strong>: aynı kod metni iki kanalda birbirinden bağımsız var olabilir ve
          birinde yaptığınız değişiklik diğerini etkilemez.
        </Notice>
      }
      pager={<PagerFooter {...list.pager} unit="kod" disabled={list.query.isPlaceholderData} />}
    />
  )
}
