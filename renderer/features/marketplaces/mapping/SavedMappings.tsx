import { Check, X } from 'lucide-react'
import { useState } from 'react'
import { type MarketplaceProductMapping, marketplaceApi } from '@/services/api/marketplace'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { useLeaveGuard } from '@/ui/leaving'
import { LoadingState } from '@/ui/loading'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { isSame } from '@/utils/mergeEdits'
import { NO_PRODUCT, useProductOptions } from './productOptions'

interface EditedMapping {
  id: string
  productId: string
  platformProductId: string
  platformBarcode: string
  platformStockCode: string
}

type Code = 'platformProductId' | 'platformBarcode' | 'platformStockCode'

const toEdited = ({
  id,
  productId,
  platformProductId,
  platformBarcode,
  platformStockCode,
}: MarketplaceProductMapping): EditedMapping => ({
  id,
  productId,
  platformProductId: platformProductId ?? '',
  platformBarcode: platformBarcode ?? '',
  platformStockCode: platformStockCode ?? '',
})

/** The saved mappings, 50 a page. One at a time can be edited in its row. */
export function SavedMappings({ connectionId }: { connectionId: string }) {
  const [edited, setEdited] = useState<EditedMapping | null>(null)
  /** The edited mapping as it is stored. Kept here because its row may be on another page by now. */
  const [shown, setShown] = useState(edited)
  const edit = (mapping: MarketplaceProductMapping) => {
    setEdited(toEdited(mapping))
    setShown(toEdited(mapping))
  }
  const list = usePagedList<MarketplaceProductMapping>({
    queryKey: ['marketplace', 'mappings', connectionId],
    shows: ['store', 'products'],
    load: ({ pageNumber, pageSize }) => marketplaceApi.listMappings(connectionId, pageNumber, pageSize),
    initialFilters: {},
    initialPageSize: 50,
    staleTime: 0,
  })
  const isChanged = edited !== null && !isSame(edited, shown)
  useUnsavedChanges(isChanged)
  const { leave, question } = useLeaveGuard({ hasUnsaved: () => isChanged })
  const save = useWrite({
    send: ({ id, productId, ...codes }: EditedMapping) =>
      marketplaceApi.updateMapping(connectionId, id, {
        productId,
        platformProductId: codes.platformProductId || null,
        platformBarcode: codes.platformBarcode || null,
        platformStockCode: codes.platformStockCode || null,
      }),
    changes: ['store'],
    done: 'Eşleştirme güncellendi',
    failed: 'Güncelleme başarısız',
    // A late answer must not close another row that was opened meanwhile.
    onClose: (_, { id }) => setEdited(now => (now?.id === id ? null : now)),
  })
  const remove = useWrite({
    send: (mappingId: string) => marketplaceApi.deleteMapping(connectionId, mappingId),
    changes: ['store'],
    done: 'Eşleştirme kaldırıldı',
    failed: 'Silme başarısız',
  })

  const codeColumn = (header: string, name: Code): Column<MarketplaceProductMapping> => ({
    header,
    cell: mapping =>
      edited?.id === mapping.id ? (
        <TextInput
          aria-label={header}
          placeholder={header}
          disabled={save.isPending}
          className="min-w-28"
          value={edited[name]}
          onChange={event => setEdited({ ...edited, [name]: event.target.value })}
        />
      ) : (
        <span className="text-sm wrap-anywhere">{mapping[name] || '—'}</span>
      ),
  })
  const columns: Column<MarketplaceProductMapping>[] = [
    {
      header: 'Ürün',
      cell: mapping =>
        edited?.id === mapping.id ? (
          <EditedProduct
            disabled={save.isPending}
            value={edited.productId}
            onChange={productId => setEdited({ ...edited, productId })}
          />
        ) : (
          <>
            {mapping.productName}
            {mapping.productBarcode && <span className="block text-faint text-xs">{mapping.productBarcode}</span>}
          </>
        ),
    },
    codeColumn('Platform Ürün ID', 'platformProductId'),
    codeColumn('Platform Barkod', 'platformBarcode'),
    codeColumn('Stok Kodu', 'platformStockCode'),
    {
      header: 'Son Stok',
      from: 'lg',
      cell: ({ id, lastSyncedStock }) => (edited?.id === id ? '—' : (lastSyncedStock ?? '—')),
    },
    {
      header: 'Son Senkron',
      from: 'lg',
      cell: ({ id, lastSyncedAt }) =>
        edited?.id === id ? '—' : formatTime(lastSyncedAt, 'dd.MM.yyyy HH:mm:ss', { missing: '—' }),
    },
    {
      header: 'İşlem',
      isActions: true,
      className: 'whitespace-nowrap',
      cell: mapping =>
        edited?.id === mapping.id ? (
          <>
            <IconButton
              icon={Check}
              label="Kaydet"
              disabled={save.isPending || !edited.productId}
              onClick={() => save.run(edited)}
            />
            <IconButton icon={X} label="Vazgeç" disabled={save.isPending} onClick={() => setEdited(null)} />
          </>
        ) : (
          <EditAndDelete
            isDeleting={remove.isPending}
            onEdit={() => leave(() => edit(mapping))}
            onDelete={() => {
              if (window.confirm(`"${mapping.productName}" eşleştirmesi silinsin mi?`)) remove.run(mapping.id)
            }}
          />
        ),
    },
  ]
  return (
    <>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Eşleştirmeler yüklenemedi."
        empty={'Henüz bir eşleştirme yok. "Pazaryerinden İçe Aktar" sekmesinden başlayabilirsiniz.'}
      >
        {({ items }) => <DataTable label="Mevcut eşleştirmeler" rows={items} columns={columns} />}
      </QueryView>
      <CompactPager
        {...list.pager}
        hasNextPage={list.pager.page < list.pager.totalPages}
        disabled={list.query.isPlaceholderData}
      />
      {question}
    </>
  )
}

interface EditedProductProps {
  disabled: boolean
  value: string
  onChange: (productId: string) => void
}

function EditedProduct(field: EditedProductProps) {
  const products = useProductOptions()
  return (
    <SearchableSelect
      {...products}
      required
      aria-label="Eşleşen ürünümüz"
      className="min-w-60"
      placeholder={NO_PRODUCT}
      {...field}
    />
  )
}
