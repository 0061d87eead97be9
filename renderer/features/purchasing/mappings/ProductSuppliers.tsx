/*
 * Shows the supplier mappings of one product in a table, from which they are added, edited,
 * deleted and compared by price. One query feeds the table, and the record dialogs build their
 * lookup from the same query definition. The price analysis is a separate piece of state: null
 * keeps it closed, an empty object opens it for all suppliers, and an object with a mapping opens
 * it for that supplier. The comparison button appears once at least one mapping is loaded, so it
 * is absent while loading.
 */
import { useQuery } from '@tanstack/react-query'
import { ChartLine, Link2, Plus, Star } from 'lucide-react'
import { useState } from 'react'
import type { Product } from '@/services/api/products'
import {
  type ProductSupplierMapping,
  productMappingsQuery,
  productSupplierMappingsApi,
} from '@/services/api/supplierMappings'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { QueryView } from '@/ui/QueryView'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatNumber } from '@/utils/numbers'
import { MappingFormModal } from './MappingFormModal'
import { ProductPriceAnalysisModal } from './ProductPriceAnalysisModal'

/** The suppliers of one product, with their prices. */
export function ProductSuppliers({ product: { id, name } }: { product: Product }) {
  // Data is undefined until the first load succeeds, which is why the header below counts it as
  // zero rows.
  const mappings = useQuery(productMappingsQuery(id))
  /** The supplier whose prices are analysed, or all suppliers if `mapping` is undefined. */
  const [analysis, analyse] = useState<{ mapping?: ProductSupplierMapping } | null>(null)
  // The three results belong together: create serves both add buttons, actionsOf fills the last
  // table column, and dialogs must be rendered below for any of them to show something.
  const { create, actionsOf, dialogs } = useRecordDialogs({
    // The record to edit is found by its id within this product's mappings, so the dialog and the
    // table draw on the same source.
    queryOf: mappingId => recordIn(productMappingsQuery(id), mappingId),
    title: 'Eşleştirme Düzenle',
    errorText: 'Eşleştirme yüklenemedi',
    // The product id comes from this component and not from the mapping, so the form does not
    // depend on a mapping to know its product.
    form: (mapping, onClose) => <MappingFormModal productId={id} mapping={mapping} onClose={onClose} />,
    deletionOf: mapping => ({
      title: 'Eşleştirme Sil',
      message: 'Bu eşleştirmeyi silmek istediğinize emin misiniz?',
      confirmText: 'Sil',
      cancelText: 'İptal',
      // The change is declared under 'products', the same name that the product list beside this
      // part shows. That list displays a supplier count for each product, which a deletion alters.
      send: () => productSupplierMappingsApi.delete(mapping.id),
      changes: ['products'],
      done: 'Eşleştirme silindi',
      failed: 'Silme başarısız',
    }),
  })
  return (
    <section>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <h2 className="mr-auto font-semibold text-lg">{name} - Tedarikçi Eşleştirmeleri</h2>
        {(mappings.data?.length ?? 0) > 0 && (
          <Button look="secondary" icon={ChartLine} onClick={() => analyse({})}>
            Fiyat Karşılaştırma
          </Button>
        )}
        <Button icon={Plus} onClick={create}>
          Eşleştirme Ekle
        </Button>
      </div>
      <QueryView
        query={mappings}
        errorText="Eşleştirmeler yüklenemedi"
        empty={
          <EmptyState
            icon={Link2}
            title="Bu ürün için tedarikçi eşleştirmesi yok"
            action={{ label: 'Eşleştirme ekle', onClick: create }}
          />
        }
      >
        {rows => (
          <DataTable
            label="Eşleştirmeler"
            rows={rows}
            columns={[
              ...columnsOf(mapping => analyse({ mapping })),
              { header: 'İşlemler', isActions: true, cell: actionsOf },
            ]}
          />
        )}
      </QueryView>
      {dialogs}
      {analysis && (
        <ProductPriceAnalysisModal
          productId={id}
          productName={name}
          supplier={analysis.mapping && { id: analysis.mapping.supplierId, name: analysis.mapping.supplierName }}
          onClose={() => analyse(null)}
        />
      )}
    </section>
  )
}

/**
 * Takes the click handler as a parameter because these columns live outside the component and
 * cannot reach its state. The actions column is added by the component itself, since it needs
 * actionsOf.
 */
const columnsOf = (onAnalyse: (mapping: ProductSupplierMapping) => void): Column<ProductSupplierMapping>[] => [
  {
    header: 'Tedarikçi',
    // The supplier's name doubles as the button that opens the price analysis narrowed to this
    // mapping's supplier.
    cell: mapping => (
      <button
        type="button"
        className="text-left font-medium text-accent-ink hover:underline"
        onClick={() => onAnalyse(mapping)}
      >
        {mapping.supplierName}
      </button>
    ),
  },
  {
    header: 'Tedarikçi Ürün Kodu',
    noteLabel: 'Kod',
    from: 'lg',
    // An empty code counts as missing here, because || also replaces an empty text, which ?? would
    // let through.
    cell: ({ supplierProductCode }) => supplierProductCode || '-',
  },
  {
    header: 'Tedarikçi Ürün Adı',
    noteLabel: 'Ad',
    from: 'xl',
    cell: ({ supplierProductName }) => supplierProductName || '-',
  },
  {
    header: 'Son Fiyat',
    className: 'money',
    // A price of 0 is falsy and so shows as a dash, just like a missing price.
    cell: ({ lastPrice }) => (lastPrice ? formatNumber(lastPrice, [2, 3]) : '-'),
  },
  {
    header: 'Tercih',
    // When the mapping is not preferred the cell's value is false, which React renders as nothing.
    cell: ({ isPreferred }) =>
      isPreferred && <Star size={16} aria-label="Tercih edilen" className="fill-amber text-amber" />,
  },
]
