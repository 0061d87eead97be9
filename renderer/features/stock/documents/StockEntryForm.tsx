import { useQuery } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import type { NewStockDocument } from '@/services/api/stock'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { StockDocumentType } from '@/services/enums/stock'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FoldedSelect } from '@/ui/FoldedSelect'
import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { toLocalIsoDate } from '@/utils/days'
import { documentAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { toDocumentLines } from '../documentLines'
import { CurrencyPanel } from './CurrencyPanel'
import { type DraftLine, DraftLines } from './DraftLines'
import type { Currency } from './entryPrices'
import { LineEntry, useLineEntry } from './LineEntry'
import { CustomerChoice, SupplierChoice } from './PartyChoice'
import { useProductChoice } from './useProductChoice'

/** What tells the two forms apart. */
const ENTRY_KINDS = {
  purchase: {
    documentType: StockDocumentType.Purchase,
    title: 'Stok Girişi (Satın Alma)',
    warehouse: 'Giriş Deposu',
    referenceHint: 'Fatura no, irsaliye no vb.',
    save: 'Stok Girişini Kaydet',
    priceField: 'purchasePrice',
    /** A purchase adds to the stock, a sale needs it. */
    needsStock: false,
  },
  sale: {
    documentType: StockDocumentType.Sale,
    title: 'Stok Çıkışı (Satış)',
    warehouse: 'Çıkış Deposu',
    referenceHint: 'Fiş no vb.',
    save: 'Stok Çıkışını Kaydet',
    priceField: 'salePrice',
    needsStock: true,
  },
} as const

interface StockEntryFormProps {
  kind: keyof typeof ENTRY_KINDS
  isSaving: boolean
  onSave: (document: NewStockDocument) => void
}

/** Goods that come from a supplier or go to a customer. */
export function StockEntryForm({ kind, isSaving, onSave }: StockEntryFormProps) {
  const texts = ENTRY_KINDS[kind]
  const products = useProductChoice()
  const [rates, setRates] = useState({ eur: 0, usd: 0 })
  const [lines, setLines] = useState<DraftLine[]>([])
  const entry = useLineEntry(texts, products, rates)
  const form = useForm({
    initialValues: {
      documentDate: toLocalIsoDate(new Date()),
      partyId: '',
      warehouseId: '',
      referenceNo: '',
      description: '',
    },
    onSubmit: ({ documentDate, partyId, warehouseId, referenceNo, description }) =>
      onSave({
        documentType: texts.documentType,
        documentDate,
        lines: toDocumentLines(lines, rates),
        [kind === 'purchase' ? 'supplierId' : 'customerId']: partyId || undefined,
        warehouseId: warehouseId || undefined,
        referenceNo: referenceNo || undefined,
        description: description || undefined,
      }),
  })
  const changeRate = (currency: Currency, rate: number) => {
    setRates({ ...rates, [currency]: rate })
    entry.takeRate(currency, rate)
  }
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (lines.length > 0 && !entry.isImpossible) form.handleSubmit()
  }
  const PartyChoice = kind === 'purchase' ? SupplierChoice : CustomerChoice
  const total = documentAmounts(lines).total
  return (
    <form onSubmit={submit} className="space-y-5 rounded-lg border border-line bg-surface p-6">
      <h2 className="font-semibold text-lg">{texts.title}</h2>
      <WarehouseChoice title={texts.warehouse} {...form.control('warehouseId')} />
      <div className="grid gap-4 cw-sm:grid-cols-3">
        <PartyChoice {...form.control('partyId')} />
        <FormField label="Tarih" required>
          <DateInput {...form.control('documentDate')} />
        </FormField>
        <FormField label="Referans No">
          <TextInput placeholder={texts.referenceHint} {...form.field('referenceNo')} />
        </FormField>
      </div>
      <LineEntry entry={entry} products={products} onAdd={line => setLines([...lines, line])} />
      {lines.length > 0 && (
        <DraftLines
          lines={lines}
          products={products.all}
          onRemove={removed => setLines(lines.filter(line => line !== removed))}
        />
      )}
      <CurrencyPanel
        rates={rates}
        onRate={changeRate}
        prices={entry.prices}
        onPrice={entry.takeForeignPrice}
        total={total}
      />
      <FormField label="Açıklama">
        <TextArea rows={2} {...form.field('description')} />
      </FormField>
      <div className="flex flex-wrap items-center justify-end gap-6 border-line border-t pt-4">
        {lines.length > 0 && (
          <p className="text-lg">
            Genel Toplam: <strong className="tabular-nums">{formatMoney(total)}</strong>
          </p>
        )}
        <Button type="submit" disabled={lines.length === 0 || entry.isImpossible} busy={isSaving && 'Kaydediliyor...'}>
          {texts.save}
        </Button>
      </div>
    </form>
  )
}

interface WarehouseChoiceProps {
  title: string
  value: string
  onValueChange: (warehouseId: string) => void
}

function WarehouseChoice({ title, value, onValueChange }: WarehouseChoiceProps) {
  const { data: warehouses = [] } = useQuery(activeWarehousesQuery())
  if (warehouses.length === 0) return null
  const defaultName = warehouses.find(({ isDefault }) => isDefault)?.name ?? 'Ana Depo'
  return (
    <FoldedSelect
      title={title}
      label="Depo Seçimi"
      defaultName={`Varsayılan: ${defaultName}`}
      defaultLabel={`Varsayılan (${defaultName})`}
      options={warehouses.map(({ id, name, isDefault }) => ({
        value: id,
        label: `${name}${isDefault ? ' (Varsayılan)' : ''}`,
      }))}
      value={value}
      onChange={onValueChange}
    />
  )
}
