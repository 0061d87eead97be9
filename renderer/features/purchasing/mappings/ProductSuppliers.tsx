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
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { NewOrEditedRecord } from '@/ui/EditedRecord'
import { EmptyState } from '@/ui/EmptyState'
import { QueryView } from '@/ui/QueryView'
import { oneOf } from '@/ui/useFreshRecord'
import { formatNumber } from '@/utils/numbers'
import { MappingFormModal } from './MappingFormModal'
import { PriceAnalysisModal } from './PriceAnalysisModal'

type Open =
  | { what: 'form' | 'analysis'; mapping?: ProductSupplierMapping }
  | { what: 'deletion'; mapping: ProductSupplierMapping }

/** Who sells one product, and what they ask for it. */
export function ProductSuppliers({ product: { id, name } }: { product: Product }) {
  const mappings = useQuery(productMappingsQuery(id))
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  const add = () => setOpen({ what: 'form' })
  return (
    <section>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <h2 className="mr-auto font-semibold text-lg">{name} - Tedarikçi Eşleştirmeleri</h2>
        {(mappings.data?.length ?? 0) > 0 && (
          <Button look="secondary" icon={ChartLine} onClick={() => setOpen({ what: 'analysis' })}>
            Fiyat Karşılaştırma
          </Button>
        )}
        <Button icon={Plus} onClick={add}>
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
            action={{ label: 'Eşleştirme ekle', onClick: add }}
          />
        }
      >
        {rows => <DataTable label="Eşleştirmeler" rows={rows} columns={columnsOf(setOpen)} />}
      </QueryView>
      {open?.what === 'form' && (
        <NewOrEditedRecord
          record={open.mapping ?? 'new'}
          queryOf={mappingId => oneOf(productMappingsQuery(id), mappingId)}
          title="Eşleştirme Düzenle"
          errorText="Eşleştirme yüklenemedi"
          onClose={close}
        >
          {mapping => <MappingFormModal productId={id} mapping={mapping} onClose={close} />}
        </NewOrEditedRecord>
      )}
      {open?.what === 'analysis' && (
        <PriceAnalysisModal
          productId={id}
          productName={name}
          supplier={open.mapping && { id: open.mapping.supplierId, name: open.mapping.supplierName }}
          onClose={close}
        />
      )}
      {open?.what === 'deletion' && (
        <ConfirmWrite
          title="Eşleştirme Sil"
          message="Bu eşleştirmeyi silmek istediğinize emin misiniz?"
          confirmText="Sil"
          cancelText="İptal"
          send={() => productSupplierMappingsApi.delete(open.mapping.id)}
          changes={['products']}
          done="Eşleştirme silindi"
          failed="Silme başarısız"
          onClose={close}
        />
      )}
    </section>
  )
}

const columnsOf = (onOpen: (open: Open) => void): Column<ProductSupplierMapping>[] => [
  {
    header: 'Tedarikçi',
    cell: mapping => (
      <button
        type="button"
        className="text-left font-medium text-accent-ink hover:underline"
        onClick={() => onOpen({ what: 'analysis', mapping })}
      >
        {mapping.supplierName}
      </button>
    ),
  },
  {
    header: 'Tedarikçi Ürün Kodu',
    noteLabel: 'Kod',
    from: 'lg',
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
    cell: ({ lastPrice }) => (lastPrice ? formatNumber(lastPrice, [2, 3]) : '-'),
  },
  {
    header: 'Tercih',
    cell: ({ isPreferred }) =>
      isPreferred && <Star size={16} aria-label="Tercih edilen" className="fill-amber text-amber" />,
  },
  {
    header: 'İşlemler',
    cell: mapping => (
      <EditAndDelete
        onEdit={() => onOpen({ what: 'form', mapping })}
        onDelete={() => onOpen({ what: 'deletion', mapping })}
      />
    ),
  },
]
