/*
 * Lets the item form turn a dish into a combo and edit the ordered list of dishes it consists of.
 * The rows live in the form's values, not in local state: ComponentFields builds a changed row and
 * passes it up, and ComboEditor puts it into a new array that goes back with form.setValue. The
 * dishes a row can be linked to come from the menu items query, narrowed by componentCandidates.
 * Linking is optional, so a row can also be just a typed name with a quantity and an extra price.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronDown, ChevronUp, Plus, X } from 'lucide-react'
import { type MenuItem, menuItemsQuery } from '@/services/api/menu'
import { MenuStockTrackingMode } from '@/services/enums/menu'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { moveEntry } from '@/utils/lists'
import {
  type ComponentRow,
  componentCandidates,
  EMPTY_COMPONENT,
  type ItemFieldsProps,
  linkComponent,
} from './itemForm'
import { groupOptions, useMayChooseGroup, useProductGroups } from './productGroups'

interface ComboEditorProps extends ItemFieldsProps {
  /** The edited item, which can't be a component of itself. Undefined for a new record. */
  item?: MenuItem
}

/** A combo is several dishes at one price. */
export function ComboEditor({ form, item }: ComboEditorProps) {
  const { isCombo, components } = form.values
  // Takes a complete new array. Rows are replaced, not mutated, because EMPTY_COMPONENT is one
  // shared object that several new rows can point to.
  const change = (rows: ComponentRow[]) => form.setValue('components', rows)
  // Doesn't fetch while the item isn't a combo. Until there is data the list is [], so the rows
  // already render but have no dishes to link.
  const { data: items = [] } = useQuery({ ...menuItemsQuery(), enabled: isCombo })
  const candidates = componentCandidates(items, item)

  // Unticking returns early and keeps the components, so ticking again brings the same rows back.
  // The stock tracking mode isn't restored: a Recipe item that is ticked and unticked ends up as
  // Direct.
  const switchCombo = (isOn: boolean) => {
    form.setValue('isCombo', isOn)
    if (!isOn) return
    form.setValue('stockTrackingMode', MenuStockTrackingMode.Direct)
    // A blank row is added only to an empty list: 0 rows become 1, while 3 existing rows stay as
    // they are.
    if (components.length === 0) change([EMPTY_COMPONENT])
  }

  // Rows have no id, so the key joins the row count and the index. Removing one of three rows
  // turns "3 1" into "2 1", which remounts the remaining rows, so none inherits the inner state of
  // its removed neighbour. A move keeps the count and therefore the keys; the rows then just
  // receive each other's values.
  return (
    <div className="space-y-3">
      <Checkbox checked={isCombo} onChange={({ target }) => switchCombo(target.checked)}>
        Bu bir menü/combo
      </Checkbox>
      {isCombo && (
        <section aria-label="Menü bileşenleri" className="space-y-3 rounded-md border border-line bg-sunken p-4">
          <p className="text-muted text-sm">
            Menü, tek fiyatla satılan birden çok ürünün paketidir. Yukarıdaki <strong>Fiyat</strong> alanı menünün satış
            fiyatıdır.
          </p>
          {components.length === 0 && <p className="text-muted">Henüz bileşen eklenmedi.</p>}
          {components.map((row, index) => (
            <ComponentFields
              key={`${components.length} ${index}`}
              row={row}
              candidates={candidates}
              isFirst={index === 0}
              isLast={index === components.length - 1}
              onChange={changed => change(components.with(index, changed))}
              onMove={step => change(moveEntry(components, index, index + step))}
              onRemove={() => change(components.toSpliced(index, 1))}
            />
          ))}
          <Button look="secondary" size="sm" icon={Plus} onClick={() => change([...components, EMPTY_COMPONENT])}>
            Bileşen Ekle
          </Button>
        </section>
      )}
    </div>
  )
}

interface ComponentFieldsProps {
  row: ComponentRow
  /**
   * The same list for each row. It doesn't depend on the other rows, so a dish linked in one row
   * stays on offer in the next.
   */
  candidates: MenuItem[]
  isFirst: boolean
  isLast: boolean
  /**
   * Expects the whole row, not a patch, so the handlers spread the current row before setting
   * their field.
   */
  onChange: (row: ComponentRow) => void
  /**
   * The step is added to the row's index: -1 takes row 2 to 1. Disabling the buttons by isFirst
   * and isLast keeps the target within the list.
   */
  onMove: (step: 1 | -1) => void
  onRemove: () => void
}

function ComponentFields({ row, candidates, isFirst, isLast, onChange, onMove, onRemove }: ComponentFieldsProps) {
  const mayChooseGroup = useMayChooseGroup()
  const groups = useProductGroups()
  // A found dish goes through linkComponent together with the current row. An id that matches no
  // candidate only unlinks the row, and the typed name, quantity and prices stay.
  const link = (id: string) => {
    const dish = candidates.find(candidate => candidate.id === id)
    onChange(dish ? linkComponent(row, dish) : { ...row, menuItemId: '' })
  }
  // A cleared extra price is stored as 0, whereas the quantity is stored just as MoneyInput
  // reports it.
  return (
    <div className="space-y-3 rounded-md border border-line p-3">
      <div className="flex items-center gap-1">
        <SearchableSelect
          className="mr-1 min-w-0 flex-1"
          aria-label="Menü öğesi"
          placeholder={row.menuItemId ? 'Ürün seç' : 'Mevcut ürün seç (opsiyonel)'}
          emptyMessage="Öğe bulunamadı"
          options={candidates.map(({ id, name, categoryName }) => ({
            value: id,
            label: name,
            subLabel: categoryName ?? undefined,
          }))}
          value={row.menuItemId}
          onChange={link}
        />
        <IconButton icon={ChevronUp} label="Yukarı" disabled={isFirst} onClick={() => onMove(-1)} />
        <IconButton icon={ChevronDown} label="Aşağı" disabled={isLast} onClick={() => onMove(1)} />
        <IconButton icon={X} label="Bileşeni kaldır" onClick={onRemove} />
      </div>
      <div className="grid gap-3 cw-xs:grid-cols-[2fr_1fr_1fr]">
        <FormField label="Bileşen Adı *">
          <TextInput
            placeholder="Örn. Kola"
            value={row.name}
            onChange={({ target }) => onChange({ ...row, name: target.value })}
          />
        </FormField>
        <FormField label="Adet">
          <MoneyInput
            decimals={0}
            placeholder="1"
            value={row.quantity}
            onValueChange={quantity => onChange({ ...row, quantity })}
          />
        </FormField>
        <FormField label="Ek Fiyat (₺)">
          <MoneyInput
            emptyWhenZero
            placeholder="0,00"
            value={row.extraPrice}
            onValueChange={extra => onChange({ ...row, extraPrice: extra ?? 0 })}
          />
        </FormField>
      </div>
      {mayChooseGroup && (
        <FormField label="Ürün Grubu (yazıcı yönlendirme)">
          <SelectInput
            placeholder="Varsayılan"
            options={groupOptions(groups, row.productGroupId)}
            value={row.productGroupId}
            onChange={({ target }) => onChange({ ...row, productGroupId: target.value })}
          />
        </FormField>
      )}
    </div>
  )
}
