/*
 * Shows the lines of a purchase request as an editable table, or a hint while there are none. The
 * lines belong to the parent: no copy is kept here, and an edit goes up through `onChange` as a
 * function from the old lines to the new ones. One product choice is shared by the whole table,
 * and its options are passed down to the rows. Picking a product replaces the product, its name
 * and usually the unit together, while the other fields send a partial change for the line's key.
 */
import { Trash2 } from 'lucide-react'
import { memo, useCallback } from 'react'
import { type ProductLineProps, useProductChoice, withCode } from '@/features/products/useProductChoice'
import { IconButton } from '@/ui/Button'
import { LineTable } from '@/ui/LineTable'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useLineChanges } from '@/ui/useLineChanges'
import { withSelectedOption } from '@/utils/lists'
import { type RequestDraftLine, withProduct } from './pastedLines'

interface RequestLinesProps {
  lines: readonly RequestDraftLine[]
  /**
   * Takes a function and not a finished list, so the parent can apply a change to its newest lines
   * instead of those of the last render.
   */
  onChange: (change: (lines: readonly RequestDraftLine[]) => readonly RequestDraftLine[]) => void
}

/**
 * Matches the six cells of `LineRow` in order; the empty one stands above the delete button.
 */
const HEADERS = ['#', 'Ürün', 'Miktar', 'Birim', 'Açıklama', '']

export function RequestLines({ lines, onChange }: RequestLinesProps) {
  const products = useProductChoice('', withCode)
  const { find } = products
  const { change, remove } = useLineChanges(onChange)
  // Keeps its identity while `find` and `onChange` keep theirs, which `LineRow` needs to skip
  // renders.
  const choose = useCallback(
    (key: number, productId: string) => {
      const product = find(productId)
      // An id that `find` doesn't know changes nothing. Lines with another key stay the same
      // objects, so their rows needn't render. A unit of "Kg" typed on a blank line survives the
      // choice, but on a line that already has a product or a pasted name the product's unit
      // replaces it.
      if (product) onChange(before => before.map(line => (line.key === key ? withProduct(line, product) : line)))
    },
    [find, onChange],
  )
  // Stands after the hooks, because React needs them to run in the same order on each render, with
  // or without lines.
  if (lines.length === 0)
    return (
      <p className="py-8 text-center text-muted">
        Henüz kalem eklenmedi. "Kalem Ekle" veya "Excel'den Aktar" butonlarını kullanın.
      </p>
    )
  return (
    <LineTable label="Kalemler" headers={HEADERS}>
      <tbody>
        {lines.map((line, index) => (
          <LineRow
            key={line.key}
            no={index + 1}
            line={line}
            options={products.options}
            list={products.list}
            onChange={change}
            onChoose={choose}
            onRemove={remove}
          />
        ))}
      </tbody>
    </LineTable>
  )
}

const LineRow = memo(function LineRow({
  no,
  line,
  options,
  list,
  onChange,
  onChoose,
  onRemove,
}: ProductLineProps<RequestDraftLine>) {
  // A name without an id marks a pasted row whose product wasn't found: its text shows below the
  // select until a product is chosen. An emptied quantity is stored as 0.
  const { key, productId, productName, quantity, unit, description } = line
  return (
    <tr className="border-line border-t align-top">
      <td className="py-2 pr-2 text-faint tabular-nums">{no}</td>
      <td className="min-w-56 py-2 pr-2">
        <SearchableSelect
          {...list}
          required
          aria-label={`Ürün, satır ${no}`}
          options={withSelectedOption(options, productId, productName)}
          value={productId}
          onChange={id => onChoose(key, id)}
          placeholder="Ürün seçin"
          emptyMessage="Ürün bulunamadı"
        />
        {!productId && productName && (
          <span className="mt-1 block text-amber-ink text-sm">"{productName}" ürünlerde bulunamadı</span>
        )}
      </td>
      <td className="w-28 py-2 pr-2">
        <MoneyInput
          decimals={3}
          className="text-right"
          aria-label={`Miktar, satır ${no}`}
          value={quantity}
          onValueChange={value => onChange(key, { quantity: value ?? 0 })}
        />
      </td>
      <td className="w-28 py-2 pr-2">
        <TextInput
          aria-label={`Birim, satır ${no}`}
          value={unit}
          onChange={event => onChange(key, { unit: event.target.value })}
        />
      </td>
      <td className="min-w-40 py-2 pr-2">
        <TextInput
          aria-label={`Açıklama, satır ${no}`}
          value={description}
          onChange={event => onChange(key, { description: event.target.value })}
        />
      </td>
      <td className="py-2">
        <IconButton icon={Trash2} label={`Kalemi sil, satır ${no}`} onClick={() => onRemove(key)} />
      </td>
    </tr>
  )
})
