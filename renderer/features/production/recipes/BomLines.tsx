import { Plus, Trash2 } from 'lucide-react'
import { memo, type ReactNode, useCallback } from 'react'
import type { ProductChoice, ProductLineProps } from '@/features/products/useProductChoice'
import { Button, IconButton } from '@/ui/Button'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useLineChanges } from '@/ui/useLineChanges'
import { withSelectedOption } from '@/utils/lists'
import { type DraftLine, newLine, withMaterial } from './lines'

interface BomLinesProps {
  lines: readonly DraftLine[]
  products: ProductChoice
  onChange: (change: (lines: readonly DraftLine[]) => readonly DraftLine[]) => void
}

/** In a wide form each material takes one line. Otherwise it is a block with a caption at each field. */
const GRID =
  'grid grid-cols-2 gap-2 cw-sm:grid-cols-[minmax(0,4fr)_minmax(0,2fr)_minmax(0,1.5fr)_minmax(0,1.5fr)_minmax(0,2fr)_2rem]'

export function BomLines({ lines, products, onChange }: BomLinesProps) {
  const { find } = products
  const { change, remove, add } = useLineChanges(onChange)
  const choose = useCallback(
    (key: number, productId: string) => {
      const product = find(productId)
      if (product) onChange(before => before.map(line => (line.key === key ? withMaterial(line, product) : line)))
    },
    [find, onChange],
  )
  return (
    <section>
      <div className="mb-2 flex items-center gap-3">
        <h3 className="mr-auto font-semibold">Malzeme Listesi</h3>
        <Button look="secondary" size="sm" icon={Plus} onClick={() => add(newLine())}>
          Malzeme Ekle
        </Button>
      </div>
      {lines.length === 0 ? (
        <p className="py-6 text-center text-muted">Henüz malzeme eklenmemiş. Yukarıdaki butona tıklayarak ekleyin.</p>
      ) : (
        <>
          <div aria-hidden className={`${GRID} hidden text-faint text-sm cw-sm:grid`}>
            {['Ürün', 'Miktar', 'Birim', 'Fire %', 'Not'].map(header => (
              <span key={header}>{header}</span>
            ))}
          </div>
          <ul>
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
          </ul>
        </>
      )}
    </section>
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
}: ProductLineProps<DraftLine>) {
  const { key, productId, productName, quantity, unit, wastePercentage, notes } = line
  return (
    <li className={`${GRID} mt-2 rounded-md border border-line p-3 cw-sm:border-transparent cw-sm:p-0`}>
      <Field caption="Ürün" className="col-span-2 cw-sm:col-span-1">
        <SearchableSelect
          {...list}
          required
          aria-label={`Ürün, satır ${no}`}
          options={withSelectedOption(options, productId, productName)}
          value={productId}
          onChange={id => onChoose(key, id)}
          placeholder="Ürün seçin..."
        />
      </Field>
      <Field caption="Miktar">
        <MoneyInput
          decimals={3}
          aria-label={`Miktar, satır ${no}`}
          value={quantity}
          onValueChange={value => onChange(key, { quantity: value ?? 0 })}
        />
      </Field>
      <Field caption="Birim">
        <TextInput
          aria-label={`Birim, satır ${no}`}
          value={unit ?? ''}
          onChange={event => onChange(key, { unit: event.target.value })}
        />
      </Field>
      <Field caption="Fire %">
        <MoneyInput
          decimals={1}
          aria-label={`Fire %, satır ${no}`}
          value={wastePercentage}
          onValueChange={value => onChange(key, { wastePercentage: value ?? 0 })}
        />
      </Field>
      <Field caption="Not">
        <TextInput
          aria-label={`Not, satır ${no}`}
          placeholder="Not"
          value={notes ?? ''}
          onChange={event => onChange(key, { notes: event.target.value })}
        />
      </Field>
      <IconButton
        icon={Trash2}
        label={`Malzemeyi sil, satır ${no}`}
        className="self-center"
        onClick={() => onRemove(key)}
      />
    </li>
  )
})

const Field = ({ caption, className = '', children }: { caption: string; className?: string; children: ReactNode }) => (
  <div className={className}>
    <span aria-hidden className="text-faint text-xs uppercase cw-sm:hidden">
      {caption}
    </span>
    {children}
  </div>
)
