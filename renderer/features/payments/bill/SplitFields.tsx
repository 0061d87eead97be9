import { Minus, Plus } from 'lucide-react'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatLira, roundMoney } from '@/utils/money'
import { formatQuantity } from '../order'
import {
  chosenQuantity,
  isTooMuch,
  type LineSelection,
  lineCosts,
  type PayableCheck,
  type PayableLine,
  type Split,
  selectionOf,
  selectQuantity,
} from './splitPayment'

interface SplitFieldsProps {
  split: Split
  remaining: number
  onChange: (change: Partial<Split>) => void
}

interface SplitItemsProps extends SplitFieldsProps {
  checks: readonly PayableCheck[]
}

export function SplitItems({ split, checks, onChange }: SplitItemsProps) {
  const select = (lines: readonly PayableLine[], choose: (line: PayableLine) => LineSelection) =>
    onChange({
      selections: { ...split.selections, ...Object.fromEntries(lines.map(line => [line.id, choose(line)])) },
    })
  const all = checks.flatMap(({ lines }) => lines)
  return (
    <section>
      <div className="flex items-center gap-1">
        <h3 className="mr-auto font-semibold">Ürünler</h3>
        <Button look="quiet" onClick={() => select(all, line => selectQuantity(line, line.unpaidQuantity))}>
          Tümünü Seç
        </Button>
        <Button look="quiet" onClick={() => select(all, line => ({ ...selectionOf(split, line), isSelected: false }))}>
          Temizle
        </Button>
      </div>
      {checks.map(check => {
        const costs = lineCosts(check, chosenQuantity(split))
        return (
          <div key={check.id}>
            <h4 className="mt-2 text-faint text-sm">Adisyon: {check.documentNo}</h4>
            <ul className="divide-y divide-line">
              {check.lines.map(line => (
                <SplitItem
                  key={line.id}
                  line={line}
                  selection={selectionOf(split, line)}
                  cost={costs.get(line.id)}
                  onSelect={selection => select([line], () => selection)}
                />
              ))}
            </ul>
          </div>
        )
      })}
    </section>
  )
}

interface SplitItemProps {
  line: PayableLine
  selection: LineSelection
  /** Of the selected quantity, in lira. */
  cost: number | undefined
  onSelect: (selection: LineSelection) => void
}

function SplitItem({ line, selection: { isSelected, quantity }, cost, onSelect }: SplitItemProps) {
  const { name, unpaidQuantity, paidQuantity, pricePerPiece } = line
  if (unpaidQuantity === 0)
    return (
      <li className="flex justify-between gap-3 py-3 opacity-60">
        {name}
        <span>
          {formatQuantity(paidQuantity)}/{formatQuantity(line.quantity)} ödendi
        </span>
      </li>
    )
  const choose = (wanted: number) => onSelect(selectQuantity(line, wanted))
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-1 py-2">
      <div className="mr-auto min-w-0">
        <Checkbox checked={isSelected} onChange={({ target }) => onSelect({ isSelected: target.checked, quantity })}>
          {name}
        </Checkbox>
        <span className="text-faint text-sm tabular-nums">{formatLira(pricePerPiece)} / adet</span>
      </div>
      <div className="flex items-center">
        <IconButton
          icon={Minus}
          label={`${name}: azalt`}
          className="size-11"
          disabled={quantity <= 0}
          onClick={() => choose(quantity - 1)}
        />
        <div className="w-20">
          <MoneyInput
            aria-label={`${name}: adet`}
            className="text-center"
            decimals={3}
            value={quantity}
            onValueChange={typed => choose(typed ?? 0)}
          />
        </div>
        <IconButton
          icon={Plus}
          label={`${name}: artır`}
          className="size-11"
          disabled={quantity >= unpaidQuantity}
          onClick={() => choose(quantity + 1)}
        />
        <span className="whitespace-nowrap text-faint tabular-nums">/ {formatQuantity(unpaidQuantity)}</span>
      </div>
      <span className="w-24 text-right font-medium tabular-nums">{isSelected && quantity > 0 && formatLira(cost)}</span>
    </li>
  )
}

export function SplitAmount({ split, remaining, onChange }: SplitFieldsProps) {
  const choose = (amount: number | null) => onChange({ amount })
  return (
    <div className="space-y-3">
      <FormField
        label="Ödenecek Tutar (₺)"
        error={
          isTooMuch(split.amount ?? 0, remaining)
            ? `Tutar, masanın kalanından (${formatLira(remaining)}) fazla olamaz.`
            : undefined
        }
      >
        <MoneyInput className="min-h-12" placeholder="örn: 4000" value={split.amount} onValueChange={choose} />
      </FormField>
      <div className="flex flex-wrap gap-2">
        <Button look="secondary" className="min-h-11" onClick={() => choose(roundMoney(remaining / 2))}>
          Kalanın Yarısı
        </Button>
        <Button look="secondary" className="min-h-11" onClick={() => choose(remaining)}>
          Tümü ({formatLira(remaining)})
        </Button>
      </div>
    </div>
  )
}

const SHARES = [25, 50, 70]

export function SplitPercentage({ split, amount, onChange }: SplitFieldsProps & { amount: number }) {
  const percentage = split.percentage ?? 0
  return (
    <div className="space-y-3">
      <FormField label="Yüzde (%)" error={percentage > 100 ? "Yüzde 100'den büyük olamaz." : undefined}>
        <MoneyInput
          className="min-h-12"
          placeholder="örn: 50"
          value={split.percentage}
          onValueChange={typed => onChange({ percentage: typed })}
        />
      </FormField>
      <div className="flex flex-wrap gap-2">
        {SHARES.map(share => (
          <Button key={share} look="secondary" className="min-h-11" onClick={() => onChange({ percentage: share })}>
            %{share}
          </Button>
        ))}
      </div>
      <p className="tabular-nums">
        Kalanın %{formatQuantity(percentage)} → {formatLira(amount)}
      </p>
    </div>
  )
}
