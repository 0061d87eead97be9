/*
 * Loads the stores whose items wait for a decision and shows them as a searchable, paged list of
 * buttons. `useStoreList` fetches and filters the pages, and `StoreList` only displays the result
 * that its parent hands over. Each loaded page carries a mark telling whether it came from a
 * search, and the hint and the text for an empty list follow that mark. The badges for a store's
 * open channels are exported because the store's own view shows them too.
 */
import { type ApprovalStore, productApprovalsAdminApi } from '@/services/api/productApprovals'
import { PLATFORM_SEARCH } from '@/services/lists'
import { PagerFooter } from '@/ui/Pagination'
import { ServerView } from '@/ui/ServerView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useNow } from '@/ui/useNow'
import { usePagedList } from '@/ui/usePagedList'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { formatAgeShort, pendingTotal, storePendingSummary } from './decisions'
import { APPROVALS_NOT_ENABLED, approvalLoadText } from './errorTexts'
import { PAGE_SIZE, parseApprovalStorePage } from './serverLists'

/**
 * `isSearch` is stored with the page and not derived from the input field. The texts therefore
 * describe the rows on screen, even while a new search is being typed or loaded.
 */
type StorePage = ReturnType<typeof parseApprovalStorePage> & { isSearch: boolean }

/** Stores with items that wait for a decision. A search finds the other stores too. */
export const useStoreList = () =>
  usePagedList<ApprovalStore, object, StorePage>({
    queryKey: ['admin-product-approvals', 'stores'],
    shows: ['products'],
    // Without a search, stores that have nothing waiting are removed after loading. Only `items`
    // is filtered and the other fields stay as parsed, so a page can show fewer rows than the
    // server counted for it.
    load: async ({ pageNumber: page, pageSize, search }) => {
      const filter = { page, pageSize, q: search }
      const found = parseApprovalStorePage(await productApprovalsAdminApi.listStores(filter))
      // Only undefined means that there is no search. An empty string would count as one and would
      // switch the filter below off.
      const isSearch = search !== undefined
      return { ...found, isSearch, items: found.items.filter(store => isSearch || pendingTotal(store) > 0) }
    },
    initialFilters: {},
    initialPageSize: PAGE_SIZE,
    searchDelayMs: PLATFORM_SEARCH.delayMs,
    staleTime: 0,
    retry: retryUnlessRefused,
  })

interface StoreListProps {
  /**
   * Created by the parent with `useStoreList` and passed in, so the parent can read the same list
   * that is shown here.
   */
  list: ReturnType<typeof useStoreList>
  /**
   * Undefined while no store is open; then no button is marked as pressed.
   */
  chosenId: string | undefined
  /**
   * Passes the whole store as it was loaded, not just its id, so the receiver has name and counts
   * without another request.
   */
  onChoose: (store: ApprovalStore) => void
}

export function StoreList({ list, chosenId, onChoose }: StoreListProps) {
  const now = useNow()
  // Before the first page has arrived there is no data, and the texts are those of the list
  // without a search.
  const isSearch = list.query.data?.isSearch ?? false
  return (
    <section aria-label="Mağazalar" className="rounded-lg border border-line bg-surface p-3">
      <TextInput
        type="search"
        aria-label="Mağaza ara"
        placeholder="Mağaza adı / slug ara"
        maxLength={PLATFORM_SEARCH.maxLength}
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <p className="my-2 text-faint text-xs">
        {isSearch
          ? 'Arama sonuçları bekleyeni olmayan mağazaları da içerir (onaylı ürünü yayından kaldırmak için).'
          : 'Yalnız bekleyen kalemi olan mağazalar — en eski bekleyen önce.'}
      </p>
      <ServerView
        query={list.query}
        errorTitle="Mağazalar yüklenemedi"
        errorText={approvalLoadText}
        missing={APPROVALS_NOT_ENABLED}
        empty={isSearch ? 'Aramaya uyan mağaza yok.' : 'Onay bekleyen ürün ya da menü kalemi yok.'}
      >
        {({ items }) => (
          <ul className="space-y-1">
            {items.map(store => (
              <li key={store.tenantId}>
                <button
                  type="button"
                  aria-pressed={store.tenantId === chosenId}
                  className="w-full rounded-md px-3 py-2 text-left hover:bg-sunken aria-pressed:bg-accent-soft"
                  onClick={() => onChoose(store)}
                >
                  <StoreSummary store={store} now={now} />
                </button>
              </li>
            ))}
          </ul>
        )}
      </ServerView>
      {!list.query.isLoadingError && (
        <PagerFooter {...list.pager} unit="mağaza" isNarrow disabled={list.query.isPlaceholderData} />
      )}
    </section>
  )
}

/**
 * The content of one store's button. It is built from spans because a button may not contain block
 * elements such as paragraphs or lists.
 */
function StoreSummary({ store, now }: { store: ApprovalStore; now: Date }) {
  const { tenantName, slug, oldestSubmittedAt } = store
  // Measured from the oldest waiting item. Undefined for a missing or future time, and then only
  // the date is shown, if there is one.
  const age = formatAgeShort(oldestSubmittedAt, now)
  // The sum of products and menu items. The red badge is left out at 0, which happens only in
  // search results, since the plain list has no such stores.
  const waiting = pendingTotal(store)
  return (
    <span className="block text-sm">
      <span className="flex items-center gap-2">
        <strong className="mr-auto min-w-0 font-medium wrap-anywhere">{tenantName || '-'}</strong>
        {waiting > 0 && <ToneBadge tone="red">{waiting}</ToneBadge>}
      </span>
      {slug && <span className="block text-faint text-xs">{slug}</span>}
      <span className="block text-muted text-xs">{storePendingSummary(store)}</span>
      {oldestSubmittedAt && (
        <span className="block text-muted text-xs">
          En eski bekleyen: {formatIstanbulDateTime(oldestSubmittedAt)}
          {age && ` (${age})`}
        </span>
      )}
      <ChannelBadges store={store} />
    </span>
  )
}

/**
 * The two channels are independent: a store can have both badges, one, or none.
 */
export const ChannelBadges = ({ store: { ecommerceOpen, menuOrderingOpen } }: { store: ApprovalStore }) => (
  <span className="mt-1 flex flex-wrap gap-1">
    {ecommerceOpen && <ToneBadge tone="indigo">E-ticaret</ToneBadge>}
    {menuOrderingOpen && <ToneBadge tone="orange">Restoran</ToneBadge>}
  </span>
)
