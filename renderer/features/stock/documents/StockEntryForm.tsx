/*
 * Purchases and sales are entered in one form, which takes their differences from a table keyed by
 * kind. Goods are typed into a single open line and then gathered in a list of lines; both are
 * part of the form values, which are kept in a draft store. Submitting is refused while the open
 * line is begun but not added, and otherwise the values become a new document for onSave. One
 * entry object links the open line, the currency panel and the reminder about the unadded line.
 */
import { useQuery } from '@tanstack/react-query'
import { CustomerChoice } from '@/features/customers/CustomerChoice'
import { CurrencyPanel } from '@/features/documentParts/CurrencyPanel'
import { toDocumentLines } from '@/features/documentParts/documentLines'
import { isLineBegun } from '@/features/documentParts/entryPrices'
import { useProductChoice } from '@/features/products/useProductChoice'
import { SupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import type { NewStockDocument } from '@/services/api/stock'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { StockDocumentType } from '@/services/enums/stock'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { enterMovesOn } from '@/ui/enterMovesOn'
import { FoldedSelect } from '@/ui/FoldedSelect'
import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useToday } from '@/ui/useToday'
import { toLocalIsoDate } from '@/utils/days'
import { documentAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { ClearForm } from './ClearForm'
import { DraftLines } from './DraftLines'
import { EMPTY_ENTRY, entryDraft } from './drafts'
import { LineEntry, lineEntry } from './LineEntry'
import { UnaddedLine, unaddedText } from './UnaddedLine'

/** The texts and rules in which purchase and sale differ. */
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
  /**
   * Starts the booking and returns nothing to wait for. The form doesn't clear itself afterwards;
   * the page empties the draft once the document is booked.
   */
  onSave: (document: NewStockDocument) => void
}

/** Goods that come from a supplier or go to a customer. */
export function StockEntryForm({ kind, isSaving, onSave }: StockEntryFormProps) {
  const texts = ENTRY_KINDS[kind]
  const today = toLocalIsoDate(useToday())
  // The store is chosen by document type, so a half-finished purchase and a half-finished sale
  // don't overwrite each other.
  const form = useForm({
    initialValues: EMPTY_ENTRY,
    store: entryDraft(String(texts.documentType)),
    // The document is built from lines alone, so goods still in the open line would silently be
    // missing from it. Returning undefined lets the submit go on. As products is declared below,
    // this must not be called before the render has reached that declaration.
    refuse: ({ line }) => (isLineBegun(line) ? unaddedText(products.find(line.productId)?.name) : undefined),
    // The party id goes under the key that fits the kind. A sale without a customer gives
    // customerId: undefined, a purchase from a chosen supplier gives supplierId with that id.
    // Other optional fields left empty become undefined too.
    onSubmit: ({ documentDate, partyId, warehouseId, referenceNo, description, lines, rates }) =>
      onSave({
        documentType: texts.documentType,
        documentDate: documentDate || today,
        lines: toDocumentLines(lines, rates),
        [kind === 'purchase' ? 'supplierId' : 'customerId']: partyId || undefined,
        warehouseId: warehouseId || undefined,
        referenceNo: referenceNo || undefined,
        description: description || undefined,
      }),
  })
  // Two comparisons below go by identity. The button that clears the form stays hidden only while
  // values is the EMPTY_ENTRY object itself, not an equal copy. Removing a line needs the very
  // object from lines, which also keeps two lines with equal content apart.
  const { documentDate, lines, line, rates } = form.values
  // Until their list is loaded, no warehouse can be chosen: the goods would be booked to the default one.
  const { isLoading } = useQuery(activeWarehousesQuery())
  // Asks for the open line's product as well as those already added. With two added lines that
  // makes three ids, the first of which may be empty.
  const products = useProductChoice([line, ...lines].map(({ productId }) => productId))
  // Receives all of texts, which is how priceField and needsStock get there; this component
  // doesn't read them itself.
  const entry = lineEntry(texts, products, form)
  // A product in the open line is enough to enable the button even when lines is empty. The submit
  // can then reach the refuse check and explain what is left to do, where a disabled button would
  // say nothing.
  const canSave = (lines.length > 0 || line.productId !== '') && !entry.isImpossible && !isLoading
  // Both components must accept what form.control('partyId') provides. They are defined at module
  // level, so the field isn't remounted on each render.
  const PartyChoice = kind === 'purchase' ? SupplierChoice : CustomerChoice
  // Counts the added lines only; the open line joins the total once it is added.
  const total = documentAmounts(lines).total
  return (
    <form
      onKeyDown={enterMovesOn}
      onSubmit={form.handleSubmit}
      className="space-y-5 rounded-lg border border-line bg-surface p-6"
    >
      <h2 className="font-semibold text-lg">{texts.title}</h2>
      <WarehouseChoice title={texts.warehouse} {...form.control('warehouseId')} />
      <div className="grid gap-4 cw-sm:grid-cols-3">
        <PartyChoice {...form.control('partyId')} />
        <FormField label="Tarih" required>
          <DateInput {...form.control('documentDate')} value={documentDate || today} />
        </FormField>
        <FormField label="Referans No">
          <TextInput placeholder={texts.referenceHint} {...form.field('referenceNo')} />
        </FormField>
      </div>
      <LineEntry entry={entry} products={products} />
      {lines.length > 0 && (
        <DraftLines
          lines={lines}
          products={products.all}
          onRemove={removed =>
            form.setValue(
              'lines',
              lines.filter(other => other !== removed),
            )
          }
        />
      )}
      <CurrencyPanel
        rates={rates}
        onRate={entry.takeRate}
        prices={entry.prices}
        onPrice={entry.takeForeignPrice}
        total={total}
      />
      <FormField label="Açıklama">
        <TextArea rows={2} {...form.field('description')} />
      </FormField>
      {form.refusal && isLineBegun(line) && <UnaddedLine text={form.refusal} entry={entry} />}
      <div className="flex flex-wrap items-center justify-end gap-6 border-line border-t pt-4">
        {form.values !== EMPTY_ENTRY && <ClearForm onClear={form.reset} />}
        {lines.length > 0 && (
          <p className="text-lg">
            Genel Toplam: <strong className="tabular-nums">{formatMoney(total)}</strong>
          </p>
        )}
        <Button type="submit" disabled={!canSave} busy={isSaving && 'Kaydediliyor...'}>
          {texts.save}
        </Button>
      </div>
    </form>
  )
}

interface WarehouseChoiceProps {
  title: string
  /**
   * Empty stands for the default warehouse, and submitting then sends no warehouse id.
   */
  value: string
  onValueChange: (warehouseId: string) => void
}

function WarehouseChoice({ title, value, onValueChange }: WarehouseChoiceProps) {
  const { data: warehouses = [], isLoadingError, refetch } = useQuery(activeWarehousesQuery())
  // Without the list, goods for another warehouse would be booked to the default one unnoticed.
  if (isLoadingError)
    return <ErrorState variant="inline" message={`${title}: depolar yüklenemedi`} onRetry={() => refetch()} />
  // Covers a list that is still loading as well as one without any warehouse, since data falls
  // back to an empty array in the meantime.
  if (warehouses.length === 0) return null
  // With warehouses A and B, of which B is the default, the folded title reads 'Varsayılan: B'. If
  // none is marked as default, the fixed name is shown instead.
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
