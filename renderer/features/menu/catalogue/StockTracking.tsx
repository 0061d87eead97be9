import { Plus, X } from 'lucide-react'
import type { RecipeLine } from '@/services/api/menu'
import { anyProductSource, type Product } from '@/services/api/products'
import { MenuStockTrackingMode } from '@/services/enums/menu'
import { Button, IconButton } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { ErrorState } from '@/ui/ErrorState'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { EMPTY_RECIPE_LINE, type ItemFieldsProps, recipeCost } from './itemForm'

/** Settings for how a sale of the item changes the stock. */
export function StockTracking({ form }: ItemFieldsProps) {
  const { isCombo, stockTrackingMode, recipeLines } = form.values
  return (
    <div className="space-y-3">
      <ChoiceButtons
        label="Stok Takibi"
        value={stockTrackingMode}
        onChange={mode => form.setValue('stockTrackingMode', mode)}
        options={[
          {
            value: MenuStockTrackingMode.Direct,
            label: 'Doğrudan Stok',
            hint: 'Otomatik stok kartı oluşturulur; satışta doğrudan stoktan düşülür.',
          },
          {
            value: MenuStockTrackingMode.Recipe,
            label: 'Reçeteli',
            hint: isCombo
              ? 'Combo/menü ürünlerinde kullanılamaz; stok bileşenlerden düşülür.'
              : 'Satışta reçetedeki malzeme stokları düşülür (ör. Hamburger → köfte + ekmek).',
            disabled: isCombo,
          },
        ]}
      />
      {stockTrackingMode === MenuStockTrackingMode.Recipe && (
        <RecipeEditor lines={recipeLines} onChange={lines => form.setValue('recipeLines', lines)} />
      )}
    </div>
  )
}

const toOption = ({ id, name, unit, barcode, sku }: Product) => ({
  value: id,
  label: name,
  subLabel: joined(' · ', unit, barcode, sku),
})

interface RecipeEditorProps {
  lines: RecipeLine[]
  onChange: (lines: RecipeLine[]) => void
}

function RecipeEditor({ lines, onChange }: RecipeEditorProps) {
  const { all, options, list, find } = useRecordSearch(
    anyProductSource,
    lines.map(({ productId }) => productId),
    toOption,
  )
  const isCostKnown = lines.every(({ productId }) => !productId || find(productId))
  const change = (index: number, changed: Partial<RecipeLine>) =>
    onChange(lines.map((line, other) => (other === index ? { ...line, ...changed } : line)))
  return (
    <section aria-label="Reçete" className="space-y-3 rounded-md border border-line bg-sunken p-4">
      {!isCostKnown && list.loadingError && (
        <ErrorState variant="inline" message="Stok ürünleri yüklenemedi" onRetry={list.onOpen} />
      )}
      {lines.length === 0 && <p className="text-muted">Henüz malzeme yok. En az bir malzeme ekleyin.</p>}
      {lines.map((line, index) => (
        <div key={index} className="flex items-center gap-2">
          <SearchableSelect
            {...list}
            required
            className="min-w-0 flex-1"
            aria-label={`Malzeme ${index + 1}`}
            placeholder="Malzeme seçin..."
            emptyMessage="Ürün bulunamadı"
            options={options}
            value={line.productId}
            onChange={productId => change(index, { productId, unit: find(productId)?.unit ?? '' })}
          />
          <div className="w-24">
            <MoneyInput
              aria-label={`Miktar ${index + 1}`}
              placeholder="Miktar"
              decimals={4}
              value={line.quantity}
              onValueChange={quantity => change(index, { quantity: quantity ?? 0 })}
            />
          </div>
          <span className="w-12 truncate text-muted text-sm">{line.unit || '-'}</span>
          <IconButton
            key={lines.length}
            icon={X}
            label="Malzemeyi kaldır"
            onClick={() => onChange(lines.toSpliced(index, 1))}
          />
        </div>
      ))}
      <div className="flex flex-wrap items-center justify-between gap-3">
        <Button look="secondary" size="sm" icon={Plus} onClick={() => onChange([...lines, EMPTY_RECIPE_LINE])}>
          Malzeme Ekle
        </Button>
        <p className="font-medium tabular-nums">
          Reçete Maliyeti: {isCostKnown ? formatMoney(recipeCost(lines, all)) : '—'}
        </p>
      </div>
    </section>
  )
}
