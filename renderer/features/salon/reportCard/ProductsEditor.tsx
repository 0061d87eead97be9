import { Plus, Trash2 } from 'lucide-react'
import { activeProductSource, type Product } from '@/services/api/products'
import type { ReportCard } from '@/services/api/reportCards'
import { Button, IconButton } from '@/ui/Button'
import { QuantityInput } from '@/ui/QuantityInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { type ReportCardValues, usedProductName, withNextProduct } from './reportCard'

type Products = Pick<ReportCardValues, 'products' | 'nextProduct'>

/** The field that tells products with the same name apart. */
export type ProductNote = 'brand' | 'categoryName'

const toOption = {
  brand: ({ id, name, brand }: Product) => ({ value: id, label: name, subLabel: brand || undefined }),
  categoryName: ({ id, name, categoryName }: Product) => ({
    value: id,
    label: name,
    subLabel: categoryName || undefined,
  }),
}

interface ProductsEditorProps {
  value: Products
  /** Of the stored card. */
  stored: ReportCard['products']
  note: ProductNote
  onChange: (products: Products) => void
}

/** The products that were used in the visit. */
export function ProductsEditor({ value, stored, note, onChange }: ProductsEditorProps) {
  const { products, nextProduct } = value
  const { options, list } = useRecordSearch(
    activeProductSource,
    [nextProduct, ...products].map(({ productId }) => productId),
    toOption[note],
  )
  const isUsed = (id: string) => products.some(({ productId }) => productId === id)
  return (
    <section>
      <h3 className="mb-1 font-medium text-sm">Kullanilan Urunler</h3>
      <div className="flex items-center gap-2">
        <SearchableSelect
          aria-label="Urun"
          className="min-w-0 flex-1"
          placeholder="Urun Seciniz"
          emptyMessage="Urun bulunamadi"
          {...list}
          options={options.filter(option => !isUsed(option.value))}
          value={nextProduct.productId}
          onChange={productId => onChange({ products, nextProduct: { ...nextProduct, productId } })}
        />
        <QuantityInput
          label="Miktar"
          value={nextProduct.quantity}
          onValueChange={quantity => onChange({ products, nextProduct: { ...nextProduct, quantity } })}
        />
        <Button
          look="secondary"
          icon={Plus}
          disabled={!nextProduct.productId}
          onClick={() => onChange({ products: withNextProduct(value), nextProduct: { productId: '', quantity: 1 } })}
        >
          Ekle
        </Button>
      </div>
      <ul className="mt-2 space-y-2">
        {products.map(used => {
          const known = stored?.find(({ productId }) => productId === used.productId)
          const choice = options.find(({ value }) => value === used.productId)
          const { label, subLabel } = choice ?? { label: usedProductName(known) }
          return (
            <li key={used.productId} className="flex items-center gap-2 rounded-md bg-sunken px-3 py-1">
              <span className="min-w-0 flex-1">
                {label}
                {subLabel && <span className="block text-faint text-xs">{subLabel}</span>}
              </span>
              <span className="text-sm">Miktar:</span>
              <QuantityInput
                label={`${label}: miktar`}
                value={used.quantity}
                onValueChange={quantity =>
                  onChange({ nextProduct, products: products.map(one => (one === used ? { ...one, quantity } : one)) })
                }
              />
              <IconButton
                icon={Trash2}
                label={`${label}: kaldır`}
                onClick={() => onChange({ nextProduct, products: products.filter(one => one !== used) })}
              />
            </li>
          )
        })}
      </ul>
    </section>
  )
}
