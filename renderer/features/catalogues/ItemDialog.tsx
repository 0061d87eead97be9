/*
 * Lets the user create or edit one item of a catalogue, with its media, its technical values and
 * an optional link to a product. A stored item is first looked up in the queried catalogue, then
 * opened in the same form as a new one. The form holds all values, the parts below it show them
 * and report changes through callbacks, and `toItemRequest` turns the whole into a request on
 * saving. Until then nothing that is chosen or unlinked here is stored as part of the item.
 */
import { useQuery } from '@tanstack/react-query'
import { ImageIcon, Plus, X } from 'lucide-react'
import { useMemo, useState } from 'react'
import {
  type CatalogItem,
  type CatalogProduct,
  catalogApi,
  catalogProductsQuery,
  catalogQuery,
  catalogTechnicalDefinitionsQuery,
} from '@/services/api/catalogues'
import { Button, IconButton } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import {
  describedBy,
  type ItemForm,
  linkProduct,
  newTechnicalRow,
  type TechnicalRow,
  toItemForm,
  toItemRequest,
} from './itemForm'
import { MediaField } from './MediaField'

interface ItemDialogProps {
  /**
   * Needed for adding an item and for finding a stored one; an update is addressed by the item's
   * own id.
   */
  catalogId: string
  /** Undefined for a new record. */
  item?: CatalogItem
  onClose: () => void
}

const TITLES = { new: 'Yeni Ürün Kalemi', stored: 'Ürün Kalemini Düzenle' }

/**
 * A stored item is taken from the catalogue's query, as `item` may be older than what the server
 * has. If the catalogue no longer lists its id, the given item is opened instead. A new item has
 * nothing to load and skips this step.
 */
export const ItemDialog = ({ item, ...dialog }: ItemDialogProps) =>
  item ? (
    <EditedRecord
      query={catalogQuery(dialog.catalogId)}
      title={TITLES.stored}
      errorText="Ürün kalemi yüklenemedi."
      onClose={dialog.onClose}
    >
      {({ items = [] }) => <OpenItem item={items.find(({ id }) => id === item.id) ?? item} {...dialog} />}
    </EditedRecord>
  ) : (
    <OpenItem {...dialog} />
  )

/**
 * The form itself, for an item that is already loaded or for none. Whether `item` is given decides
 * between update and creation, in the messages too.
 */
function OpenItem({ catalogId, item, onClose }: ItemDialogProps) {
  const save = useWrite({
    // Both cases build their request the same way. The idempotency key goes with the creation
    // alone, where a repeated request could otherwise add the item twice.
    send: (values: ItemForm, { idempotencyKey }) =>
      item
        ? catalogApi.updateItem(item.id, toItemRequest(values))
        : catalogApi.addItem(catalogId, toItemRequest(values), idempotencyKey),
    changes: ['store'],
    done: item ? 'Ürün kalemi güncellendi' : 'Ürün kalemi eklendi',
    failed: item ? 'Kalem güncellenemedi' : 'Kalem eklenemedi',
    onClose,
  })
  // The memo keeps the same starting values while `item` is the same object. Without it every
  // render, so every typed letter, would convert the item anew and hand the form another object.
  // `rowNames` tells the form which property names a row in each of its two lists.
  const form = useForm({
    initialValues: useMemo(() => toItemForm(item), [item]),
    rowNames: { media: 'objectName', technicalValues: 'definitionName' },
    // Also applies to a linked product: if the user empties the name that the link filled in, the
    // item is refused.
    refuse: ({ name }) => (name.trim() ? undefined : 'Kalem adı zorunludur'),
    onSubmit: save.run,
  })
  // Takes over a product that was picked from the search. Three fields are written one by one, so
  // media and technical values stay as they are.
  const link = (product: CatalogProduct) => {
    // Computed once from the values before any of them is set, so all three fields come from the
    // same state of the form.
    const linked = linkProduct(form.values, product)
    form.setValue('productId', linked.productId)
    form.setValue('name', linked.name)
    form.setValue('description', linked.description)
  }
  return (
    <RecordDialog
      title={item ? TITLES.stored : TITLES.new}
      size="3xl"
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-5">
        <ProductLink
          isLinked={form.values.productId !== ''}
          onLink={link}
          onUnlink={() => form.setValue('productId', '')}
        />
        <FormField label="Ad" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <MediaField media={form.values.media} onChange={change => form.changeValue('media', change)} />
        <TechnicalValues {...form.control('technicalValues')} />
      </div>
    </RecordDialog>
  )
}

interface ProductLinkProps {
  /**
   * Derived from `productId`: an empty text means no link.
   */
  isLinked: boolean
  onLink: (product: CatalogProduct) => void
  /**
   * Clears the product's id alone. Name and description stay, even if they came from the product.
   */
  onUnlink: () => void
}

/**
 * Shows either the note that a product is linked or the search for one. The component stays
 * mounted across that switch, so its search text does too.
 */
function ProductLink({ isLinked, onLink, onUnlink }: ProductLinkProps) {
  const [search, setSearch] = useState('')
  // Spaces alone don't count as a search, so they neither start a request nor open the list of
  // results.
  const isSearching = search.trim() !== ''
  // Must stand above the early return, because React needs the same hooks in each render. With
  // `enabled` false nothing is fetched until something is typed.
  const products = useQuery({ ...catalogProductsQuery(search), enabled: isSearching })
  if (isLinked)
    return (
      <p className="flex items-center gap-3 rounded-md bg-accent-soft px-4 py-2 text-accent-ink">
        <span className="mr-auto">Ürün bağlı</span>
        <Button look="quiet" size="sm" onClick={onUnlink}>
          Bağlantıyı kaldır
        </Button>
      </p>
    )
  // The buttons in the results have the type `button`, without which a click on a product would
  // submit the form around them.
  return (
    <div>
      <FormField
        label="Ürün Bağlantısı (opsiyonel)"
        hint="Bir ürün seçtiğinizde ad ve açıklama otomatik doldurulur (düzenlenebilir). Aynı ürün birden çok kaleme bağlanabilir."
      >
        <TextInput
          type="search"
          placeholder="Ürün ara (ad, açıklama)..."
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
      </FormField>
      {isSearching && (
        <div className="mt-2 max-h-60 overflow-y-auto rounded-md border border-line">
          <QueryView
            query={products}
            loading={<LoadingState message="Aranıyor..." />}
            errorText="Ürünler yüklenemedi"
            empty={<p className="p-4 text-center text-faint">Sonuç bulunamadı</p>}
          >
            {rows => (
              <ul>
                {rows.map(product => (
                  <li key={product.id}>
                    <button
                      type="button"
                      className="flex w-full items-center gap-3 px-3 py-2 text-left hover:bg-sunken"
                      onClick={() => {
                        // Closes the list of results. If the text were kept, the old search would
                        // be back as soon as the user removes the link.
                        setSearch('')
                        onLink(product)
                      }}
                    >
                      {product.firstImageUrl ? (
                        <img src={product.firstImageUrl} alt="" className="size-9 rounded-sm object-cover" />
                      ) : (
                        <ImageIcon size={20} aria-hidden className="m-2 text-faint" />
                      )}
                      <span className="min-w-0">
                        {product.name}
                        {product.description && (
                          <span className="block truncate text-faint text-sm">{product.description}</span>
                        )}
                      </span>
                    </button>
                  </li>
                ))}
              </ul>
            )}
          </QueryView>
        </div>
      )}
    </div>
  )
}

interface TechnicalValuesProps {
  /**
   * The rows belong to the form; this component never changes them in place.
   */
  value: readonly TechnicalRow[]
  /**
   * Gets the complete new list, whether a row was added, changed or removed.
   */
  onValueChange: (rows: readonly TechnicalRow[]) => void
}

/**
 * Edits the list of technical values. Rows are found by their `key` and not by position, so
 * removing the first of three leaves the inputs of the other two with their own rows. Positions
 * serve for the spoken labels, which count from 1.
 */
function TechnicalValues({ value: rows, onValueChange }: TechnicalValuesProps) {
  // Until the definitions are loaded the list is empty: the selects then offer nothing, but values
  // can already be typed.
  const { data = [] } = useQuery(catalogTechnicalDefinitionsQuery())
  // Leaves out definitions that were switched off. One without the property counts as active,
  // which a plain check for true would miss.
  const offered = data.filter(({ isActive }) => isActive !== false)
  // The short form is added if there is one: "Boy" with "M" is offered as "Boy (M)".
  const options = offered.map(({ id, name, shortCode }) => ({
    value: id,
    label: shortCode ? `${name} (${shortCode})` : name,
  }))
  // Makes a new list with a new object for the changed row and the same objects for the others.
  // Properties that `changes` doesn't mention are kept, so typing a value leaves the chosen
  // definition alone.
  const change = (key: string, changes: Partial<TechnicalRow>) =>
    onValueChange(rows.map(row => (row.key === key ? { ...row, ...changes } : row)))
  // A row whose definition isn't offered, perhaps because it was switched off, shows the
  // placeholder. The row itself isn't changed by that: it keeps its definition, unit and value
  // until the user picks another one. The unit comes from the row, so it is visible even then.
  return (
    <section>
      <div className="mb-2 flex items-center justify-between">
        <h3 className="font-medium text-sm">Teknik Özellikler</h3>
        <Button look="secondary" size="sm" icon={Plus} onClick={() => onValueChange([...rows, newTechnicalRow()])}>
          Satır Ekle
        </Button>
      </div>
      {rows.length === 0 && <p className="text-faint text-sm">Teknik özellik eklemek için "Satır Ekle"</p>}
      <ul className="space-y-2">
        {rows.map(({ key, definitionId = '', unitShortCode, value }, index) => (
          <li key={key} className="flex items-center gap-2">
            <SelectInput
              aria-label={`Özellik ${index + 1}`}
              placeholder="Özellik seç..."
              options={options}
              value={options.some(option => option.value === definitionId) ? definitionId : ''}
              onChange={({ target }) => change(key, describedBy(offered.find(({ id }) => id === target.value)))}
            />
            <TextInput
              aria-label={`Değer ${index + 1}`}
              placeholder="Değer"
              value={value}
              onChange={event => change(key, { value: event.target.value })}
            />
            <span className="w-12 shrink-0 text-muted text-sm">{unitShortCode}</span>
            <IconButton
              icon={X}
              label={`Kaldır: satır ${index + 1}`}
              title="Kaldır"
              onClick={() => onValueChange(rows.filter(row => row.key !== key))}
            />
          </li>
        ))}
      </ul>
    </section>
  )
}
