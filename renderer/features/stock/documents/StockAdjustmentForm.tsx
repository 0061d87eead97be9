/*
 * A form books one stock document with exactly one line, to correct the stock of a single product.
 * The chosen product id drives a fresh read of that product, which supplies the stock shown in the
 * hint and the purchase price sent with the line. Values live in a draft store, and submitting
 * turns them into the argument of save.run. The two return types also show an optional party
 * field, drawn by a small component that serves both sides.
 */
import { useQuery } from '@tanstack/react-query'
import { useParties } from '@/features/documentParts/parties'
import { formatStock } from '@/features/products/stockTexts'
import { useProductChoice } from '@/features/products/useProductChoice'
import { productQuery } from '@/services/api/products'
import { STOCK_DOCUMENT_TYPE_LABELS, StockDocumentType as Type } from '@/services/enums/stock'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { enterMovesOn } from '@/ui/enterMovesOn'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useToday } from '@/ui/useToday'
import { validators } from '@/ui/validators'
import { toLocalIsoDate } from '@/utils/days'
import { adjustmentDraft, EMPTY_ADJUSTMENT } from './drafts'
import type { useCreateDocument } from './useDocumentWrites'

/**
 * Purchase and sale are left out because they are entered in StockEntryForm. Values are text, as
 * the select works with strings, and onSubmit turns them back into numbers. The return to a
 * supplier is written out separately because its label differs from the shared table. A type
 * without an entry in that table would get an empty label.
 */
const KINDS = [
  ...[Type.AdjustmentIn, Type.AdjustmentOut, Type.Waste, Type.InternalUse, Type.CustomerReturn].map(type => ({
    value: String(type),
    label: STOCK_DOCUMENT_TYPE_LABELS[type] ?? '',
  })),
  { value: String(Type.SupplierReturn), label: 'Tedarikçiye İade' },
]

/** Corrects one product's stock, for any reason but a purchase or a sale. */
export function StockAdjustmentForm({ save }: { save: ReturnType<typeof useCreateDocument> }) {
  // Stands in for the date as long as documentDate is empty, both in the input and on submit. The
  // stored value stays empty meanwhile, so a draft taken up on a later day shows that day and not
  // the one on which it was begun.
  const today = toLocalIsoDate(useToday())
  const form = useForm({
    initialValues: EMPTY_ADJUSTMENT,
    store: adjustmentDraft(),
    // The type decides whether stock is added or removed: a negative quantity would reverse it.
    validationRules: { quantity: [validators.min(0, "Miktar 0'dan büyük olmalıdır")] },
    // Reads product, which is declared further down. That works because submitting happens after
    // the render has finished. The button is disabled until a product is loaded and a quantity is
    // entered, so the two fallbacks to 0 mainly satisfy the types.
    onSubmit: values => {
      const { productId, quantity, documentDate, description } = values
      const documentType: Type = Number(values.documentType)
      // A party id is sent only with its own return type. If a supplier was chosen and the type
      // was then changed to waste, an id still held in the values must not reach the document.
      // Spreading false adds no key, so supplierId is then absent altogether. An empty id or
      // reference number becomes undefined.
      save.run({
        documentType,
        documentDate: documentDate || today,
        lines: [{ productId, quantity: quantity ?? 0, unitPrice: product?.purchasePrice ?? 0 }],
        description,
        referenceNo: values.referenceNo || undefined,
        ...(documentType === Type.SupplierReturn && { supplierId: values.supplierId || undefined }),
        ...(documentType === Type.CustomerReturn && { customerId: values.customerId || undefined }),
      })
    },
  })
  const { productId, documentType, documentDate, quantity, description } = form.values
  const products = useProductChoice(productId)
  // The correction is worked out from the stock shown here, and the list of choices may be hours old.
  const read = useQuery({ ...productQuery(productId), enabled: productId !== '', staleTime: 0 })
  // Undefined until the first load succeeds, which keeps the submit button disabled and shows '…'
  // as the stock. If a later refetch fails, the query keeps its last data and isLoadingError stays
  // false, so the form remains usable without an error message.
  const product = read.data
  // The stock may be refreshed while the reason is typed, after the difference was worked out.
  useOpenQuestion(save, product !== undefined)
  return (
    <form
      onKeyDown={enterMovesOn}
      onSubmit={form.handleSubmit}
      className="space-y-5 rounded-lg border border-line bg-surface p-6"
    >
      <h2 className="font-semibold text-lg">Stok Düzeltme</h2>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Ürün" required>
          <SearchableSelect
            required
            {...products.list}
            options={products.options}
            onChange={id => form.setValue('productId', id)}
            placeholder="Ürün Seçiniz"
            emptyMessage="Ürün bulunamadı"
          />
        </FormField>
        <FormField label="Düzeltme Tipi" required>
          <SelectInput options={KINDS} {...form.field('documentType')} />
        </FormField>
        <FormField
          label="Miktar"
          required
          error={form.errors.quantity}
          hint={productId && `Mevcut Stok: ${product ? formatStock(product.currentStock, product.unit) : '…'}`}
        >
          <MoneyInput allowsMinus decimals={3} {...form.control('quantity')} />
        </FormField>
        <FormField label="Tarih" required>
          <DateInput {...form.control('documentDate')} value={documentDate || today} />
        </FormField>
        <FormField label="Referans No">
          <TextInput {...form.field('referenceNo')} />
        </FormField>
        {Number(documentType) === Type.SupplierReturn && (
          <ReturnParty side="supplier" {...form.control('supplierId')} />
        )}
        {Number(documentType) === Type.CustomerReturn && (
          <ReturnParty side="customer" {...form.control('customerId')} />
        )}
        <FormField label="Açıklama" required className="cw-sm:col-span-2">
          <TextArea rows={2} placeholder="Düzeltme sebebini açıklayınız..." {...form.field('description')} />
        </FormField>
      </div>
      {read.isLoadingError && <ErrorState variant="inline" message="Ürün yüklenemedi" onRetry={() => read.refetch()} />}
      <div className="flex justify-end">
        {/* The product's purchase price is sent along. Before the product is loaded, it would be booked as 0. */}
        <Button
          type="submit"
          disabled={!product || !description || !quantity}
          busy={save.isPending && 'Kaydediliyor...'}
        >
          Düzeltmeyi Kaydet
        </Button>
      </div>
    </form>
  )
}

/**
 * The keys double as the side that is passed to useParties, so a new entry here must also be a
 * side that hook accepts.
 */
const PARTY_TEXTS = {
  supplier: { label: 'Tedarikçi', none: 'Tedarikçi seçiniz (opsiyonel)', empty: 'Tedarikçi bulunamadı' },
  customer: { label: 'Müşteri', none: 'Müşteri seçiniz (opsiyonel)', empty: 'Müşteri bulunamadı' },
}

interface ReturnPartyProps {
  side: keyof typeof PARTY_TEXTS
  /**
   * An empty string means that no party is chosen. This is allowed for both kinds of return, and
   * submitting then sends undefined.
   */
  value: string
  onValueChange: (partyId: string) => void
}

/** The customer who returns goods, or the supplier who gets them back. */
function ReturnParty({ side, value, onValueChange }: ReturnPartyProps) {
  const { label, none, empty } = PARTY_TEXTS[side]
  const parties = useParties(side, value)
  return (
    <FormField label={label}>
      <SearchableSelect
        {...parties.list}
        options={parties.options}
        onChange={onValueChange}
        placeholder={none}
        emptyMessage={empty}
      />
    </FormField>
  )
}
