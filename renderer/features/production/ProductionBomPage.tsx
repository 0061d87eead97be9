/*
 * Shows the recipes as a searchable, paged list and offers dialogs to create, edit and delete
 * them. usePagedList supplies the rows, the search text and the pager, while useRecordDialogs
 * supplies the row actions and the dialogs and is given the key of the list's query. Deletion and
 * list are tied by the name "production": the one declares it as changed, the other as shown.
 */
import { Plus } from 'lucide-react'
import { formatStock } from '@/features/products/stockTexts'
import { type BillOfMaterials, billOfMaterialsApi, bomQuery } from '@/services/api/production'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { productionErrorText } from './errorText'
import { BomFormModal } from './recipes/BomFormModal'
import { BomStatusBadge } from './statusBadges'

export default function ProductionBomPage() {
  const list = usePagedList<BillOfMaterials>({
    queryKey: ['production-recipes'],
    shows: ['production'],
    // The list hook speaks of pageNumber and the service of page, hence the renaming.
    load: ({ pageNumber: page, pageSize, search }) => billOfMaterialsApi.getAll({ search, page, pageSize }),
    initialFilters: {},
    dropsRows: true,
  })
  // Has to follow usePagedList, because it needs the query key from there.
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: bomQuery,
    listKey: list.queryKey,
    title: 'Reçete Düzenle',
    errorText: 'Reçete yüklenemedi',
    form: (recipe, onClose) => <BomFormModal recipe={recipe} onClose={onClose} />,
    deletionOf: ({ id, name }) => ({
      title: 'Reçeteyi Sil',
      message: `"${name}" reçetesini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`,
      confirmText: 'Evet, Sil',
      cancelText: 'İptal',
      // Takes the id from the same row as the name in the question, so what is deleted is what the
      // user confirmed.
      send: () => billOfMaterialsApi.delete(id),
      changes: ['production'],
      done: 'Reçete başarıyla silindi',
      failed: 'Reçete silinirken bir hata oluştu',
      errorText: productionErrorText,
    }),
  })
  return (
    <>
      <PageHeader title="Ürün Reçeteleri (BOM)">
        <Button icon={Plus} onClick={create}>
          Yeni Reçete
        </Button>
      </PageHeader>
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
        {({ items }) => (
          <DataTable
            label="Reçeteler"
            rows={items}
            columns={[...COLUMNS, { header: 'İşlemler', isActions: true, cell: actionsOf }]}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {dialogs}
    </>
  )
}

/**
 * Defined outside the component, so the columns are made once and not on each render. The column
 * with the actions is added in the page, as actionsOf exists only there.
 */
const COLUMNS: Column<BillOfMaterials>[] = [
  { header: 'Kod', from: 'md', className: 'whitespace-nowrap', cell: ({ code }) => code },
  { header: 'Reçete Adı', isMain: true, cell: ({ name }) => <span className="font-medium">{name}</span> },
  { header: 'Ürün', from: 'lg', cell: ({ productName }) => productName || '-' },
  {
    header: 'Çıktı Miktarı',
    from: 'sm',
    // An undefined unit becomes an empty text before it reaches formatStock.
    cell: ({ outputQuantity, outputUnit = '' }) => formatStock(outputQuantity, outputUnit),
  },
  { header: 'Versiyon', from: 'xl', cell: ({ version }) => version || 'v1' },
  { header: 'Durum', cell: ({ status }) => <BomStatusBadge value={status} /> },
  {
    header: 'Tahmini Süre',
    from: 'xl',
    // Zero counts as not given: 45 shows as "45 dk", while 0 and a missing value both show as "-".
    cell: ({ estimatedTime }) => (estimatedTime ? `${estimatedTime} dk` : '-'),
  },
]
