/*
 * Lists the saved mappings of a connection page by page and lets one of them be edited in its row
 * or deleted. The open mapping and its edits are kept apart from the list, so that they survive a
 * refetch or a change of page. Before an edit is sent, the list is fetched again and only the
 * changed fields are laid over the newest values, which keeps corrections made elsewhere. Opening
 * another row first passes a guard for unsaved edits.
 */
import { Check, X } from 'lucide-react'
import { useState } from 'react'
import { type MarketplaceProductMapping, marketplaceApi } from '@/services/api/marketplace'
import type { ListPage } from '@/services/lists'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { useLeaveGuard } from '@/ui/leaving'
import { LoadingState } from '@/ui/loading'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { factsIn, rowIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { applyEdits, type Edits, useEdits } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { withSelectedOption } from '@/utils/lists'
import { NO_PRODUCT, productLabel, useProductOptions } from './productOptions'

type Code = 'platformProductId' | 'platformBarcode' | 'platformStockCode'
/**
 * All values are strings because they feed form fields. An empty string stands for a missing code.
 */
type Values = Record<'productId' | Code, string>

/**
 * Accepts null so that the form state also exists while no row is open. All four values are then
 * empty.
 */
const valuesOf = (mapping: MarketplaceProductMapping | null): Values => ({
  productId: mapping?.productId ?? '',
  platformProductId: mapping?.platformProductId ?? '',
  platformBarcode: mapping?.platformBarcode ?? '',
  platformStockCode: mapping?.platformStockCode ?? '',
})

interface EditedMapping {
  mapping: MarketplaceProductMapping
  /**
   * Just the changes, not the complete values, so that they can be applied to a newer state of the
   * mapping.
   */
  edits: Edits<Values>
}

/** The saved mappings, 50 a page. One at a time can be edited in its row. */
export function SavedMappings({ connectionId }: { connectionId: string }) {
  // The connection is part of the query key, so the lists of two connections are cached
  // separately. With a stale time of 0, a cached page counts as outdated at once.
  const list = usePagedList<MarketplaceProductMapping>({
    queryKey: ['marketplace', 'mappings', connectionId],
    shows: ['store', 'products'],
    load: ({ pageNumber, pageSize }) => marketplaceApi.listMappings(connectionId, pageNumber, pageSize),
    initialFilters: {},
    initialPageSize: 50,
    staleTime: 0,
  })
  /** The mapping that is edited. Kept here because its row may be on another page by now. */
  const [opened, setOpened] = useState<MarketplaceProductMapping | null>(null)
  // Prefers the row from the latest fetch. The remembered mapping is used if the row isn't in the
  // page that is loaded now.
  const latest = (opened && rowIn(list.query.data, opened)) ?? opened
  const { values, change, isEdited, reset, edits, noteTry } = useEdits(valuesOf(latest))
  // Null closes the row. The edits must be reset each time, or those of one mapping would carry
  // over to the next.
  const open = (mapping: MarketplaceProductMapping | null) => {
    setOpened(mapping)
    reset()
  }
  const { leave, question } = useLeaveGuard({ hasUnsaved: () => isEdited })
  const save = useWrite({
    // If a row was opened with product A and code S1, and the user types S1-A while a colleague
    // changes the product to B, the refetch yields B and S1. With the edit applied, B and S1-A are
    // sent.
    async send({ mapping, edits }: EditedMapping) {
      // A failed refetch throws and so ends the save before anything is sent, as the edits would
      // otherwise be laid over old values.
      const { data } = await list.query.refetch({ throwOnError: true })
      const { productId, ...codes } = applyEdits(edits, valuesOf(rowIn(data, mapping) ?? mapping))
      noteTry(edits)
      // Codes that were emptied in the form are sent as null and not as empty strings.
      await marketplaceApi.updateMapping(connectionId, mapping.id, {
        productId,
        platformProductId: codes.platformProductId || null,
        platformBarcode: codes.platformBarcode || null,
        platformStockCode: codes.platformStockCode || null,
      })
    },
    changes: ['store'],
    done: 'Eşleştirme güncellendi',
    failed: 'Güncelleme başarısız',
    // A late answer must not close another row that was opened meanwhile.
    onClose: (_, { mapping }) => opened?.id === mapping.id && open(null),
  })
  // The product of the row in the cached list is looked up along with the deletion. It is
  // undefined if the row isn't on that page.
  const remove = useWrite({
    send: (mappingId: string) => marketplaceApi.deleteMapping(connectionId, mappingId),
    seen: factsIn(
      { queryKey: list.queryKey },
      (page: ListPage<MarketplaceProductMapping>, id) => rowIn(page, { id })?.productId,
    ),
    changes: ['store'],
    done: 'Eşleştirme kaldırıldı',
    failed: 'Silme başarısız',
  })

  // Builds the three code columns alike. The computed key makes each input change its own field
  // only.
  const codeColumn = (header: string, name: Code): Column<MarketplaceProductMapping> => ({
    header,
    cell: mapping =>
      opened?.id === mapping.id ? (
        <TextInput
          aria-label={header}
          placeholder={header}
          disabled={save.isPending}
          className="min-w-28"
          value={values[name]}
          onChange={event => change({ [name]: event.target.value })}
        />
      ) : (
        <span className="text-sm wrap-anywhere">{mapping[name] || '—'}</span>
      ),
  })
  // Built on every render, because the cells read the open row, its values and the state of the
  // requests.
  const columns: Column<MarketplaceProductMapping>[] = [
    {
      header: 'Ürün',
      cell: mapping =>
        opened?.id === mapping.id ? (
          <EditedProduct
            mapping={mapping}
            disabled={save.isPending}
            value={values.productId}
            onChange={productId => change({ productId })}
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
      // The stock and the time of the last sync are hidden while the row is edited. A stock of 0
      // is shown as 0, and only a missing one as a dash.
      cell: ({ id, lastSyncedStock }) => (opened?.id === id ? '—' : (lastSyncedStock ?? '—')),
    },
    {
      header: 'Son Senkron',
      from: 'lg',
      cell: ({ id, lastSyncedAt }) =>
        opened?.id === id ? '—' : formatTime(lastSyncedAt, 'dd.MM.yyyy HH:mm:ss', { missing: '—' }),
    },
    {
      header: 'İşlem',
      isActions: true,
      className: 'whitespace-nowrap',
      // The open row offers saving and cancelling, and saving needs a product. Cancelling drops
      // the edits without a question, whereas editing another row goes through the guard.
      cell: mapping =>
        opened?.id === mapping.id ? (
          <>
            <IconButton
              data-sends
              icon={Check}
              label="Kaydet"
              disabled={save.isPending || !values.productId}
              onClick={() => save.run({ mapping, edits })}
            />
            <IconButton icon={X} label="Vazgeç" disabled={save.isPending} onClick={() => open(null)} />
          </>
        ) : (
          <EditAndDelete
            isDeleting={remove.isPending}
            onEdit={() => leave(() => open(mapping))}
            onDelete={() => {
              // Nothing is sent unless the user confirms.
              if (window.confirm(`"${mapping.productName}" eşleştirmesi silinsin mi?`)) remove.run(mapping.id)
            }}
          />
        ),
    },
  ]
  // Pages count from 1 here, unlike in the import: on page 3 of 3 there is no next one. The pager
  // is locked while the former page is still shown in place of the one being loaded.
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
  mapping: MarketplaceProductMapping
  disabled: boolean
  /**
   * Id of the chosen product. While it is empty, the row can't be saved.
   */
  value: string
  onChange: (productId: string) => void
}

/**
 * A component of its own so that the product options are requested only while a row is open.
 */
function EditedProduct({ mapping, ...field }: EditedProductProps) {
  const { options, isLoading } = useProductOptions()
  // Made from the mapping itself, so the current product has a readable name even before the
  // options are loaded.
  const label = productLabel(mapping.productName, mapping.productBarcode)
  return (
    <SearchableSelect
      options={withSelectedOption(options, field.value, label)}
      isLoading={isLoading}
      required
      aria-label="Eşleşen ürünümüz"
      className="min-w-60"
      placeholder={NO_PRODUCT}
      {...field}
    />
  )
}
