/*
 * Lets the user pick a product in a searchable, paged list and shows that product's suppliers
 * beside it. The page component keeps the choice: a click in the list hands the whole product up,
 * and the list gets back just the id, to mark the pressed row. The supplier part is keyed by the
 * product id, so choosing another product mounts it afresh, and an open analysis of the previous
 * product does not carry over. Until something is chosen, a hint takes its place.
 */
import { useState } from 'react'
import { type Product, productsApi } from '@/services/api/products'
import { PageHeader } from '@/ui/PageHeader'
import { PagerFooter } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { ProductSuppliers } from './ProductSuppliers'

/** The suppliers of the business's products, product by product. */
export default function ProductSupplierMappingsPage() {
  // Keeps the product object as it was when clicked. The supplier part therefore stays in place
  // when a new search or another page drops the product from the list.
  const [chosen, setChosen] = useState<Product | null>(null)
  return (
    <>
      <PageHeader title="Ürün-Tedarikçi Eşleştirmeleri" />
      <div className="grid items-start gap-6 cw-sm:grid-cols-[15rem_minmax(0,1fr)] cw-lg:grid-cols-[20rem_minmax(0,1fr)]">
        <ProductList chosenId={chosen?.id} onChoose={setChosen} />
        {chosen ? (
          <ProductSuppliers key={chosen.id} product={chosen} />
        ) : (
          <p className="py-12 text-center text-muted">Eşleştirmeleri görmek için sol panelden bir ürün seçin</p>
        )}
      </div>
    </>
  )
}

interface ProductListProps {
  /**
   * Undefined before the first choice; no row's id equals it then, so no button is pressed.
   */
  chosenId?: string
  onChoose: (product: Product) => void
}

/**
 * Starting page size of the list; products beyond it are reached through the search or the pager.
 */
const SHOWN_PRODUCTS = 200

function ProductList({ chosenId, onChoose }: ProductListProps) {
  const list = usePagedList<Product>({
    queryKey: ['products-mapping-list'],
    shows: ['products'],
    // Translates the list hook's names into those of the API: pageNumber becomes page, and search
    // becomes searchTerm.
    load: ({ pageNumber: page, pageSize, search: searchTerm }) => productsApi.getAll({ page, pageSize, searchTerm }),
    initialFilters: {},
    initialPageSize: SHOWN_PRODUCTS,
  })
  return (
    <section className="rounded-lg border border-line bg-surface p-4">
      <TextInput
        type="search"
        aria-label="Ürün ara"
        placeholder="Ürün ara..."
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <QueryView query={list.query} errorText="Ürünler yüklenemedi" empty="Ürün bulunamadı">
        {({ items }) => (
          <ul className="mt-3 max-h-[60vh] overflow-y-auto">
            {items.map(product => (
              <li key={product.id}>
                <button
                  type="button"
                  aria-pressed={product.id === chosenId}
                  className="flex w-full items-center gap-2 rounded-md border-transparent border-l-4 px-3 py-2 text-left hover:bg-sunken aria-pressed:border-accent aria-pressed:bg-accent-soft"
                  onClick={() => onChoose(product)}
                >
                  <span className="min-w-0 flex-1">
                    <span className="block wrap-anywhere">{product.name}</span>
                    <span className="text-faint text-xs">{product.sku || '-'}</span>
                  </span>
                  {(product.supplierCount ?? 0) > 0 && (
                    <ToneBadge tone="blue">{product.supplierCount} tedarikçi</ToneBadge>
                  )}
                </button>
              </li>
            ))}
          </ul>
        )}
      </QueryView>
      <PagerFooter {...list.pager} unit="ürün" isNarrow />
    </section>
  )
}
