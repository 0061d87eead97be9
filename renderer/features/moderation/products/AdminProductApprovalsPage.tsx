/*
 * Shows the rules and the checklist above two columns: the stores, and the items of the chosen
 * one. The choice is kept here, because the list sets it and the items depend on it. Data of the
 * stores comes from the list's own query, which this page shares through the hook's result, while
 * the checklist loads separately and doesn't hold up the rest.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronDown, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { type ApprovalStore, productApprovalsAdminApi } from '@/services/api/productApprovals'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { REJECTION_NOTICE } from './decisions'
import { PROHIBITED_PRODUCT_CHECKLIST } from './riskFlags'
import { StoreItems } from './StoreItems'
import { StoreList, useStoreList } from './StoreList'
import { parseApprovalChecklist } from './serverLists'

/**
 * Text for the reader alone: nothing on this page enforces these rules, so it has to be changed
 * along with them.
 */
const RULES_TEXT =
  "Bugün var olan ürünler ve menü kalemleri onaylı sayıldı; YENİ ürün ya da içerik değişikliği (ad, açıklama, görsel, kategori, marka) onay bekler. Fiyat, stok, sıra ve aktiflik değişimi onayı etkilemez. Onaysız ürün tarvesa'de görünmez; onaysız menü kalemi online (paket / gel-al) siparişe kapalıdır — masadan QR sipariş etkilenmez."

export default function AdminProductApprovalsPage() {
  // Keeps the whole store as it was when clicked, not just its id, so that its items stay open
  // when a search or a reload leaves it out of the list.
  const [chosen, setChosen] = useState<ApprovalStore | null>(null)
  const stores = useStoreList()
  // Before the first answer there is no data, and the defaults stand for an empty list that isn't
  // a search.
  const { items = [], isSearch = false } = stores.query.data ?? {}
  // Compares ids because a reload brings new objects for the same stores.
  const isChosen = ({ tenantId }: ApprovalStore) => tenantId === chosen?.tenantId
  // The list's current entry is preferred to the one kept from the click. The key makes React
  // build StoreItems anew for another store, so that no state from the previous one is carried
  // over, while a reload of the same store leaves it in place.
  return (
    <>
      <PageHeader
        title="Ürün Onayları"
        subtitle="Online satış öncesi ürün ve menü kalemi içerik onayı (tarvesa · dulmaro · lorvik)"
      />
      <Notice tone="blue" className="mb-3">
        {RULES_TEXT}
        <span className="mt-2 block">{REJECTION_NOTICE}</span>
      </Notice>
      <Checklist />
      <div className="grid items-start gap-4 cw-sm:grid-cols-[14rem_minmax(0,1fr)] cw-lg:grid-cols-[18rem_minmax(0,1fr)]">
        <StoreList list={stores} chosenId={chosen?.tenantId} onChoose={setChosen} />
        {chosen ? (
          <StoreItems key={chosen.tenantId} store={items.find(isChosen) ?? chosen} isFromSearch={isSearch} />
        ) : (
          <p className="py-12 text-center text-faint">
            Soldan bir mağaza seçin — bekleyen ürünler ve menü kalemleri burada karara bağlanır.
          </p>
        )}
      </div>
    </>
  )
}

/** The goods that may not be sold online: the built-in list until the server's is loaded, and if that fails. */
function Checklist() {
  const [isOpen, setOpen] = useState(false)
  // The default applies as long as data is undefined, so the list and the number in the button are
  // there at once. With an infinite staleTime, an answer once loaded isn't fetched again just
  // because the page is reopened.
  const { data: entries = PROHIBITED_PRODUCT_CHECKLIST } = useQuery({
    queryKey: ['admin-product-approvals-checklist'],
    // Parsed within the query, so that an answer which makes the parser throw counts as a failed
    // load and leaves the built-in list on screen.
    queryFn: async () => parseApprovalChecklist(await productApprovalsAdminApi.getChecklist()),
    meta: { shows: [] },
    staleTime: Number.POSITIVE_INFINITY,
  })
  const Icon = isOpen ? ChevronDown : ChevronRight
  return (
    <section className="mb-4 rounded-lg border border-line bg-surface">
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex w-full items-center gap-2 px-4 py-3 text-left font-medium"
        onClick={() => setOpen(!isOpen)}
      >
        <Icon size={16} aria-hidden />
        Yasaklı ürün kontrol listesi ({entries.length})
      </button>
      {isOpen && (
        <div className="px-4 pb-4">
          <p className="mb-3 text-muted text-sm">
            Risk işaretleri yalnız anahtar kelime ipucudur — otomatik ret YOKTUR, kararı siz verirsiniz. Aşağıdaki
            yasaklı ürün kontrol listesine göre inceleyin.
          </p>
          <dl className="grid gap-3 text-sm cw-md:grid-cols-2">
            {entries.map(({ key, title, description }) => (
              <div key={key}>
                <dt className="font-medium">{title}</dt>
                {description && <dd className="text-muted">{description}</dd>}
              </div>
            ))}
          </dl>
        </div>
      )}
    </section>
  )
}
