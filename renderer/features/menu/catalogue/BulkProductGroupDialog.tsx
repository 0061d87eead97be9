/*
 * Lets the user filter the dishes of the menu, tick many of them and send their ids with one
 * product group in a single write. The dialog owns the filters and the set of selected ids;
 * `Selection` shows the found dishes and hands back a new set on each change. Choosing a category
 * replaces the selection, whereas searching only changes what is listed. What gets sent is the
 * whole selection, including dishes that the current search hides.
 */
import { useQuery } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { type MenuItem, menuCategoriesQuery, menuItemsApi, menuItemsQuery } from '@/services/api/menu'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useWrite } from '@/ui/useWrite'
import { normalizeSearchText } from '@/utils/text'
import { groupOptions, useGroupName, useProductGroups } from './productGroups'

/**
 * Exactly 1000 selected dishes can still be sent; at 1001 the submit button is blocked and a
 * message asks for a smaller selection.
 */
const MOST_AT_ONCE = 1000
/**
 * Limits only the rows drawn, not what the button for all selects. With 350 found dishes, 300 rows
 * appear, the last entry reports 50 more, and the button selects all 350.
 */
const MOST_SHOWN = 300
/** The entry that takes the chosen items out of their groups. */
const NO_GROUP = '__clear__'
/**
 * One constant array, so that `items` keeps its identity while the query has no data. A new `[]`
 * on each render would make the memo of `found` run again every time.
 */
const NO_ITEMS: MenuItem[] = []

/**
 * Both conditions must hold. An empty category id lets every category through, and a search that
 * normalizes to an empty string matches every name. Both sides are normalized alike, so they stay
 * comparable.
 */
function findItems(items: readonly MenuItem[], categoryId: string, search: string) {
  const text = normalizeSearchText(search)
  return items.filter(
    item => (!categoryId || item.categoryId === categoryId) && normalizeSearchText(item.name).includes(text),
  )
}

/** Assigns many dishes at once to a product group, which decides on their kitchen printer. */
export function BulkProductGroupDialog({ onClose }: { onClose: () => void }) {
  const menu = useQuery(menuItemsQuery())
  const { data: items = NO_ITEMS } = menu
  const { data: categories = [] } = useQuery(menuCategoriesQuery())
  const groups = useProductGroups()
  // Empty means that nothing is chosen yet and blocks submitting. That is why removing the group
  // needs a value of its own, `NO_GROUP`, instead of the empty string.
  const [groupId, setGroupId] = useState('')
  const [categoryId, setCategoryId] = useState('')
  const [search, setSearch] = useState('')
  // Holds ids, not items, and is never changed in place: each change sets a new set, which is how
  // React notices it.
  const [selected, setSelected] = useState<ReadonlySet<string>>(new Set())
  // The list follows the search text 200 ms after the last change, so the whole menu isn't
  // filtered and drawn again on every key.
  const settledSearch = useDebouncedValue(search, 200)
  const found = useMemo(() => findItems(items, categoryId, settledSearch), [items, categoryId, settledSearch])
  const isTooMany = selected.size > MOST_AT_ONCE

  const apply = useWrite({
    // The entry for no group becomes null here; a real choice goes out as its id. The empty choice
    // can't arrive, as `canSubmit` requires a group.
    send: (ids: string[]) => menuItemsApi.bulkProductGroup(ids, groupId === NO_GROUP ? null : groupId),
    changes: ['products'],
    done: data => `${data.updatedCount ?? 0} ürünün grubu güncellendi`,
    failed: 'Ürün grupları güncellenemedi',
    onClose,
  })
  // Choosing a category selects its dishes at once, narrowed by the search text. Going back to all
  // categories selects nothing, so the whole menu is never picked by accident. Whatever was ticked
  // before is lost, as the field's label says.
  const chooseCategory = (id: string) => {
    setCategoryId(id)
    // Takes the text as typed, not the delayed one, so the selection fits the list that appears
    // once the delay is over. Later typing leaves the selection alone.
    setSelected(new Set(id ? findItems(items, id, search).map(item => item.id) : []))
  }

  return (
    <RecordDialog
      title="Ürün Gruplarını Ayarla"
      size="lg"
      submitLabel="Uygula"
      savingLabel="Uygulanıyor..."
      cancelLabel="Vazgeç"
      canSubmit={selected.size > 0 && groupId !== '' && !isTooMany}
      save={apply}
      onSubmit={() => apply.run([...selected])}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField
          label="Ürün Grubu"
          required
          hint="Seçili ürünlerin ürün grubu (yazıcı ataması için kullanılır) bu değerle güncellenir."
        >
          <SelectInput
            placeholder="Ürün grubu seçin..."
            options={[{ value: NO_GROUP, label: 'Grup yok (temizle)' }, ...groupOptions(groups)]}
            value={groupId}
            onChange={({ target }) => setGroupId(target.value)}
          />
        </FormField>
        <div className="grid gap-4 cw-xs:grid-cols-2">
          <FormField label="Kategori (seçim sıfırlanır)">
            <SelectInput
              placeholder="Tüm kategoriler"
              options={categories.map(({ id, name }) => ({ value: id, label: name }))}
              value={categoryId}
              onChange={({ target }) => chooseCategory(target.value)}
            />
          </FormField>
          <FormField label="Ürün Ara">
            <TextInput
              placeholder="Ürün adı..."
              value={search}
              onChange={({ target }) => setSearch(target.value)}
              // Enter would send the form, and so change all selected items, while the user is still searching.
              onKeyDown={event => {
                if (event.key === 'Enter') event.preventDefault()
              }}
            />
          </FormField>
        </div>
        <QueryView query={menu} errorText="Menü öğeleri yüklenemedi">
          {() => <Selection items={found} selected={selected} onSelect={setSelected} isTooMany={isTooMany} />}
        </QueryView>
        {isTooMany && (
          <p role="alert" className="text-red-ink text-sm">
            Tek seferde en fazla {MOST_AT_ONCE} ürün güncellenebilir. Seçimi daraltın (şu an {selected.size} ürün
            seçili).
          </p>
        )}
      </div>
    </RecordDialog>
  )
}

interface SelectionProps {
  items: MenuItem[]
  selected: ReadonlySet<string>
  /**
   * Receives the complete new selection, not just the ids that changed.
   */
  onSelect: (selected: ReadonlySet<string>) => void
  isTooMany: boolean
}

/** The found items with their check boxes. Items that the search hides stay selected. */
function Selection({ items, selected, onSelect, isTooMany }: SelectionProps) {
  const groupName = useGroupName()
  // Taken from all found items, before the list is cut to the rows shown, so the button for all
  // also covers those beyond the limit.
  const ids = items.map(({ id }) => id)
  // `every` is true for an empty list, so the length check keeps the button from offering to clear
  // when nothing was found.
  const isAllSelected = ids.length > 0 && ids.every(id => selected.has(id))
  // Adds or removes the given ids and keeps the rest. With a, b selected, adding b, c gives a, b,
  // c, since the set drops the duplicate; removing b, c from that leaves a.
  const select = (changed: string[], isSelected: boolean) =>
    onSelect(new Set(isSelected ? [...selected, ...changed] : [...selected].filter(id => !changed.includes(id))))
  return (
    <div>
      <div className="mb-2 flex items-center justify-between gap-3">
        <Button look="secondary" size="sm" disabled={ids.length === 0} onClick={() => select(ids, !isAllSelected)}>
          {isAllSelected ? 'Seçimi temizle' : 'Tümünü seç'}
        </Button>
        <p className={isTooMany ? 'font-medium text-red-ink' : 'text-muted'}>{selected.size} ürün seçildi</p>
      </div>
      <ul className="max-h-72 divide-y divide-line overflow-y-auto rounded-md border border-line">
        {items.length === 0 && <li className="p-4 text-center text-muted">Ürün bulunamadı.</li>}
        {items.slice(0, MOST_SHOWN).map(item => (
          <li key={item.id} className="flex items-center gap-3 px-3 py-2">
            <Checkbox
              className="min-w-0 flex-1"
              hint={item.categoryName ?? undefined}
              checked={selected.has(item.id)}
              onChange={({ target }) => select([item.id], target.checked)}
            >
              {item.name}
            </Checkbox>
            <span className="text-muted text-sm">{groupName(item) ?? '-'}</span>
          </li>
        ))}
        {items.length > MOST_SHOWN && (
          <li className="p-3 text-amber-ink text-sm">
            {items.length - MOST_SHOWN} ürün daha var — aramayla daraltın. (Seçim işlemleri filtrelenen {items.length}{' '}
            ürünün tamamında geçerlidir.)
          </li>
        )}
      </ul>
    </div>
  )
}
