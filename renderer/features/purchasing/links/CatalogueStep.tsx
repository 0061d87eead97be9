import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Minus, Plus, ShoppingCart } from 'lucide-react'
import { ordersApi, type SupplierProduct } from '@/services/api/orders'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { formatMoney } from '@/utils/money'
import { addToBasket, type BasketLine, changeBasket, orderedLines } from './basket'

interface CatalogueStepProps {
  linkId: string
  search: string
  onSearch: (text: string) => void
  basket: readonly BasketLine[]
  onChange: (basket: readonly BasketLine[]) => void
  onShowBasket: () => void
}

export function CatalogueStep({ linkId, search, onSearch, basket, onChange, onShowBasket }: CatalogueStepProps) {
  const products = useQuery({
    queryKey: ['supplierProducts', linkId, search],
    queryFn: () => ordersApi.getSupplierProducts(linkId, search || undefined),
    // The products belong to the supplier: no write of this business changes them.
    meta: { shows: [] },
    placeholderData: keepPreviousData,
  })
  const inBasket = orderedLines(basket)
  const quantityOf = (productId: string) => basket.find(line => line.productId === productId)?.quantity ?? 0
  const choice: Column<SupplierProduct> = {
    header: 'Ekle',
    cell(product) {
      const quantity = quantityOf(product.productId)
      const step = (by: number) => onChange(changeBasket(basket, product.productId, { quantity: quantity + by }))
      if (quantity === 0)
        return (
          <Button size="sm" aria-label={`Ekle: ${product.name}`} onClick={() => onChange(addToBasket(basket, product))}>
            Ekle
          </Button>
        )
      return (
        <span className="inline-flex items-center gap-1">
          <IconButton icon={Minus} label={`Azalt: ${product.name}`} onClick={() => step(-Math.min(1, quantity))} />
          <span className="min-w-8 text-center tabular-nums">{quantity}</span>
          <IconButton icon={Plus} label={`Artır: ${product.name}`} onClick={() => step(1)} />
        </span>
      )
    },
  }
  return (
    <>
      <div className="mb-4 flex gap-3">
        <TextInput
          type="search"
          aria-label="Ürün ara"
          placeholder="Ürün ara (isim, SKU, barkod)..."
          value={search}
          onChange={event => onSearch(event.target.value)}
          // A scanner ends each code with Enter, which would go on to the next step.
          onKeyDown={event => event.key === 'Enter' && event.preventDefault()}
        />
        {inBasket.length > 0 && (
          <Button look="secondary" icon={ShoppingCart} onClick={onShowBasket}>
            Sepet ({inBasket.length})
          </Button>
        )}
      </div>
      <QueryView
        query={products}
        loading={<LoadingState message="Ürünler yükleniyor..." />}
        errorText="Tedarikçinin ürünleri yüklenemedi"
        empty="Ürün bulunamadı"
      >
        {rows => (
          <DataTable
            label="Tedarikçinin ürünleri"
            rows={rows}
            rowKey={({ productId }) => productId}
            rowClass={({ productId }) => (quantityOf(productId) > 0 ? 'bg-accent-soft' : '')}
            columns={[...COLUMNS, choice]}
          />
        )}
      </QueryView>
    </>
  )
}

const COLUMNS: Column<SupplierProduct>[] = [
  {
    header: 'Ürün',
    cell: ({ name, sku, barcode }) => (
      <>
        {name}
        {(sku || barcode) && <span className="block text-faint text-xs">{sku || barcode}</span>}
      </>
    ),
  },
  { header: 'Kategori', from: 'sm', cell: ({ categoryName }) => categoryName || '-' },
  { header: 'Birim Fiyat', className: 'money', cell: ({ salePrice }) => formatMoney(salePrice) },
]
