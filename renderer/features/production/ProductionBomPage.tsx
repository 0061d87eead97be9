import { Plus } from 'lucide-react'
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type BillOfMaterials, billOfMaterialsApi, bomQuery, PRODUCTION_FRESH_MS } from '@/services/api/production'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { productionErrorText } from './errorText'
import { BomFormModal } from './recipes/BomFormModal'
import { BomStatusBadge } from './statusBadges'

type Open = { what: 'create' } | { what: 'edit' | 'delete'; recipe: BillOfMaterials }

export default function ProductionBomPage() {
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <PageHeader title="Ürün Reçeteleri (BOM)">
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Reçete
        </Button>
      </PageHeader>
      <RecipeList onOpen={setOpen} />
      {open?.what === 'create' && <BomFormModal onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={bomQuery(open.recipe.id)}
          title="Reçete Düzenle"
          errorText="Reçete yüklenemedi"
          onClose={close}
        >
          {recipe => <BomFormModal recipe={recipe} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Reçeteyi Sil"
          message={`"${open.recipe.name}" reçetesini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => billOfMaterialsApi.delete(open.recipe.id)}
          changes={['production']}
          done="Reçete başarıyla silindi"
          failed="Reçete silinirken bir hata oluştu"
          errorText={productionErrorText}
          onClose={close}
        />
      )}
    </>
  )
}

function RecipeList({ onOpen }: { onOpen: (open: Open) => void }) {
  const list = usePagedList<BillOfMaterials>({
    queryKey: ['production-recipes'],
    shows: ['production'],
    load: ({ pageNumber: page, pageSize, search }) => billOfMaterialsApi.getAll({ search, page, pageSize }),
    initialFilters: {},
    dropsRows: true,
    staleTime: PRODUCTION_FRESH_MS,
  })
  return (
    <>
      <TextInput
        type="search"
        aria-label="Reçete ara"
        placeholder="Ara (isim, kod)"
        className="mb-4 max-w-md"
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Reçeteler yüklenemedi"
        empty="Henüz reçete tanımlanmamış."
      >
        {({ items }) => <DataTable label="Reçeteler" rows={items} columns={[...COLUMNS, actionColumn(onOpen)]} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

const COLUMNS: Column<BillOfMaterials>[] = [
  { header: 'Kod', from: 'md', className: 'whitespace-nowrap', cell: ({ code }) => code },
  { header: 'Reçete Adı', isMain: true, cell: ({ name }) => <span className="font-medium">{name}</span> },
  { header: 'Ürün', from: 'lg', cell: ({ productName }) => productName || '-' },
  {
    header: 'Çıktı Miktarı',
    from: 'sm',
    cell: ({ outputQuantity, outputUnit = '' }) => formatStock(outputQuantity, outputUnit),
  },
  { header: 'Versiyon', from: 'xl', cell: ({ version }) => version || 'v1' },
  { header: 'Durum', cell: ({ status }) => <BomStatusBadge value={status} /> },
  {
    header: 'Tahmini Süre',
    from: 'xl',
    cell: ({ estimatedTime }) => (estimatedTime ? `${estimatedTime} dk` : '-'),
  },
]

const actionColumn = (onOpen: (open: Open) => void): Column<BillOfMaterials> => ({
  header: 'İşlemler',
  cell: recipe => (
    <EditAndDelete
      onEdit={() => onOpen({ what: 'edit', recipe })}
      onDelete={() => onOpen({ what: 'delete', recipe })}
    />
  ),
})
