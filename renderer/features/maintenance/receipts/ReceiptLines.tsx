/*
 * Renders the labour and part lines of a service receipt as rows with a quantity, a unit price and
 * a line total. The lines belong to the caller: a field reports its line's key and the changed
 * values, useLineChanges turns that into a change of the list, and the caller's onChange applies
 * it. New lines come from the picker under each list, through the builders in receiptForm. With
 * isEditable false, the fields are disabled and the pickers and remove buttons aren't rendered.
 */
import { Trash2 } from 'lucide-react'
import { memo, type ReactNode } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { useProductChoice } from '@/features/products/useProductChoice'
import type { Product } from '@/services/api/products'
import { IconButton } from '@/ui/Button'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useLineChanges } from '@/ui/useLineChanges'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { JobPicker } from '../JobPicker'
import { freeLine, jobLine, type LaborLine, lineTotal, type PartLine, partLine } from './receiptForm'

interface LinesProps<Line> {
  lines: readonly Line[]
  isEditable: boolean
  /**
   * Takes a function from the old lines to the new ones, not a finished list, so that two changes
   * made before the next render both count.
   */
  onChange: (change: (lines: readonly Line[]) => readonly Line[]) => void
}

export function LaborLines({ lines, isEditable, onChange }: LinesProps<LaborLine>) {
  const { change, remove, add } = useLineChanges(onChange)
  return (
    <Lines title="İşçilik Kalemleri">
      {lines.map((line, index) => (
        <LaborRow
          key={line.key}
          label={`işçilik ${index + 1}`}
          line={line}
          isEditable={isEditable}
          onChange={change}
          onRemove={remove}
        />
      ))}
      {isEditable && <JobPicker onPick={job => add(jobLine(job))} onAddFreeRow={() => add(freeLine())} />}
    </Lines>
  )
}

const withPrice = ({ id, name, currentStock, salePrice }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)} • Satış: ${formatMoney(salePrice)}`,
})

export function PartLines({ lines, isEditable, onChange }: LinesProps<PartLine>) {
  const { change, remove, add } = useLineChanges(onChange)
  const products = useProductChoice('', withPrice)
  return (
    <Lines title="Parça Kalemleri">
      {lines.map((line, index) => (
        <PartRow
          key={line.key}
          label={`parça ${index + 1}`}
          line={line}
          isEditable={isEditable}
          onChange={change}
          onRemove={remove}
        />
      ))}
      {isEditable && (
        <SearchableSelect
          {...products.list}
          required
          aria-label="Parça"
          options={products.options}
          placeholder="Ürün ara ve parça ekle..."
          emptyMessage="Ürün bulunamadı"
          onChange={id => {
            const product = products.find(id)
            // If the id isn't found, no line is added. partLine copies the product's name, stock
            // and prices now, so the line doesn't follow later changes of the product.
            if (product) add(partLine(product))
          }}
        />
      )}
    </Lines>
  )
}

const Lines = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="space-y-2">
    <h3 className="font-semibold">{title}</h3>
    {children}
  </section>
)

interface RowProps<Line> {
  /** Names the line in the labels of its fields: "parça 2". */
  label: string
  line: Line
  isEditable: boolean
  /**
   * Carries just the changed fields. The key says which line they belong to, because positions
   * shift when a line is removed.
   */
  onChange: (key: number, change: Partial<Line>) => void
  onRemove: (key: number) => void
}

const LaborRow = memo(function LaborRow(row: RowProps<LaborLine>) {
  // Typing in the description clears jobDefinitionId in the same change, so a reworded line is no
  // longer sent as the predefined job.
  const { label, line, isEditable, onChange } = row
  return (
    <PricedRow {...row}>
      <TextInput
        aria-label={`İş açıklaması, ${label}`}
        placeholder="İş açıklaması"
        disabled={!isEditable}
        value={line.description}
        onChange={event => onChange(line.key, { description: event.target.value, jobDefinitionId: undefined })}
      />
    </PricedRow>
  )
})

const PartRow = memo(function PartRow(row: RowProps<PartLine>) {
  // Zero is a real value here, so the checks below don't test for truthiness: a stock of 0 is
  // still shown, and a cost that is null or undefined is left out.
  const { productName, stock, unitCost } = row.line
  return (
    <PricedRow {...row}>
      {productName}
      <span className="block text-faint text-xs">
        {joined(
          ' • ',
          stock !== undefined && `Stok: ${formatStock(stock)}`,
          typeof unitCost === 'number' && `Maliyet: ${formatMoney(unitCost)}`,
        )}
      </span>
    </PricedRow>
  )
})

/**
 * Covers what both kinds of line share. A row's wider onChange fits, because a change of quantity
 * or unitPrice is a valid partial change of either kind.
 */
type PricedRowProps = Omit<RowProps<Pick<PartLine, 'key' | 'quantity' | 'unitPrice'>>, 'onChange'> & {
  onChange: (key: number, change: { quantity?: number | null; unitPrice?: number | null }) => void
  children: ReactNode
}

/**
 * An emptied field reports null, which lineTotal counts as 0. A quantity of 2.5 at 40 shows 100.
 */
const PricedRow = ({ label, line, isEditable, onChange, onRemove, children }: PricedRowProps) => (
  <div className="flex flex-wrap items-center gap-2 border-line border-b pb-2 cw-sm:flex-nowrap">
    <div className="min-w-0 flex-1 basis-full wrap-anywhere cw-sm:basis-0">{children}</div>
    <MoneyInput
      decimals={3}
      aria-label={`Adet, ${label}`}
      placeholder="Adet"
      className="w-20! shrink-0 text-right"
      disabled={!isEditable}
      value={line.quantity}
      onValueChange={quantity => onChange(line.key, { quantity })}
    />
    <MoneyInput
      aria-label={`Birim fiyat, ${label}`}
      placeholder="Birim Fiyat"
      className="w-28! shrink-0 text-right"
      disabled={!isEditable}
      value={line.unitPrice}
      onValueChange={unitPrice => onChange(line.key, { unitPrice })}
    />
    <span className="money ml-auto w-28 shrink-0 whitespace-nowrap font-medium">{formatMoney(lineTotal(line))}</span>
    {isEditable && <IconButton icon={Trash2} label={`Satırı kaldır: ${label}`} onClick={() => onRemove(line.key)} />}
  </div>
)
