/*
 * Collects a new order and sends it in one write. The order's head lives in useForm, while lines,
 * exchange rates and the currency panel's prices are states of their own, joined with it only on
 * submitting. Lines edits the rows through updater functions, and a product reaches a row either
 * by choice from the list or by creating it on the spot. The totals below are drawn from the
 * filled lines and current rates.
 */
import { useCallback, useState } from 'react'
import { CustomerChoice } from '@/features/customers/CustomerChoice'
import { CurrencyPanel } from '@/features/documentParts/CurrencyPanel'
import { NO_PRICES, withForeign, withRate } from '@/features/documentParts/entryPrices'
import { QuickCreateProductModal } from '@/features/products/QuickCreateProductModal'
import { useProductChoice, withCode } from '@/features/products/useProductChoice'
import { SupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import { type NewOrder, ordersApi } from '@/services/api/orders'
import type { Product } from '@/services/api/products'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { OrderType } from '@/services/enums/documents'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { AddNewButton } from '@/ui/AddNewButton'
import { byCode } from '@/ui/ChoiceField'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { LineTable } from '@/ui/LineTable'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useChoices } from '@/ui/useChoices'
import { useForm } from '@/ui/useForm'
import { useLineChanges } from '@/ui/useLineChanges'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { DraftTotals } from '../DraftTotals'
import { OrderLineRow } from './OrderLineRow'
import { emptyOrderLine, filledLines, lacksProduct, type OrderDraftLine, toOrderLines, withProduct } from './orderLines'

const NO_RATES = { eur: 0, usd: 0 }

interface OrderFormProps {
  orderType: OrderType
  onClose: () => void
}

/** A new purchase or sale. Orders are never edited afterwards. */
export function OrderForm({ orderType, onClose }: OrderFormProps) {
  const isSale = orderType === OrderType.Sale
  // The form opens with one empty row. The initializer is a function so that later renders don't
  // create further lines.
  const [lines, setLines] = useState<readonly OrderDraftLine[]>(() => [emptyOrderLine()])
  // The lines aren't among the form's values, so their changes are tracked separately.
  useUnsavedSinceOpening(lines)
  const [rates, setRates] = useState(NO_RATES)
  const [prices, setPrices] = useState(NO_PRICES)
  const create = useWrite({
    send: (order: NewOrder, { idempotencyKey }) => ordersApi.create(order, idempotencyKey),
    // The business may have its orders shipped automatically.
    changes: ['documents', 'stock', 'money'],
    done: 'Sipariş oluşturuldu',
    failed: 'Sipariş oluşturulamadı',
    toastsFailure: true,
    onClose,
  })
  const form = useForm({
    initialValues: {
      partyId: '',
      warehouseId: '',
      orderDate: toLocalIsoDate(new Date()),
      expectedDeliveryDate: '',
      description: '',
    },
    // Names the first line that lacks a product, counted from 1 as in the table: index 2 gives
    // "Satır 3". Index 0 is a hit too, hence the test for a negative number.
    refuse() {
      const lacking = lines.findIndex(lacksProduct)
      return lacking < 0 ? undefined : `Satır ${lacking + 1}: ürün seçin`
    },
    // Empty fields are sent as undefined rather than as empty strings. The party goes under one
    // key only: customerId for a sale, supplierId for a purchase.
    onSubmit: ({ partyId, warehouseId, orderDate, expectedDeliveryDate, description }) =>
      create.run({
        orderType,
        orderDate,
        expectedDeliveryDate: expectedDeliveryDate || undefined,
        [isSale ? 'customerId' : 'supplierId']: partyId || undefined,
        warehouseId: warehouseId || undefined,
        description: description || undefined,
        lines: toOrderLines(lines, rates),
      }),
  })
  const filled = filledLines(lines)
  // Has to start with a capital letter, or JSX would take it for an HTML tag.
  const PartyChoice = isSale ? CustomerChoice : SupplierChoice
  return (
    <RecordDialog
      isFinal
      title={`Yeni ${isSale ? 'Satış' : 'Alış'} Siparişi`}
      size="5xl"
      submitLabel="Sipariş Oluştur"
      savingLabel="Oluşturuluyor..."
      canSubmit={filled.length > 0}
      form={form}
      save={create}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-5">
        <div className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
          <PartyChoice {...form.control('partyId')} placeholder={isSale ? 'Müşteri seçin' : 'Tedarikçi seçin'} />
          <WarehouseField {...form.control('warehouseId')} />
          <FormField label="Sipariş Tarihi">
            <DateInput {...form.control('orderDate')} />
          </FormField>
          <FormField label="Beklenen Teslim">
            <DateInput {...form.control('expectedDeliveryDate')} />
          </FormField>
        </div>
        <FormField label="Açıklama">
          <TextInput placeholder="Sipariş notu..." {...form.field('description')} />
        </FormField>
        <CurrencyPanel
          rates={rates}
          onRate={(currency, rate) => {
            // The new rates are worked out first because setRates takes effect only in the next
            // render. If eur goes from 0 to 40, rates still says 0 here, while withRate needs {
            // eur: 40, usd: 0 }.
            const changed = { ...rates, [currency]: rate }
            setRates(changed)
            setPrices(withRate(prices, currency, changed))
          }}
          prices={prices}
          onPrice={(currency, price) => setPrices(withForeign(prices, currency, price, rates))}
        />
        <Lines orderType={orderType} lines={lines} onChange={setLines} />
        <DraftTotals lines={filled} rates={rates} />
      </div>
    </RecordDialog>
  )
}

/**
 * Leaving this empty is allowed: the placeholder then reads "Varsayılan" and the order is sent
 * without a warehouse.
 */
function WarehouseField({ value, onValueChange }: { value: string; onValueChange: (id: string) => void }) {
  const { rows, list } = useChoices(activeWarehousesQuery(), value)
  return (
    <FormField label="Depo">
      <SearchableSelect
        {...list}
        options={rows.map(byCode)}
        onChange={onValueChange}
        placeholder="Varsayılan"
        emptyMessage="Depo bulunamadı"
      />
    </FormField>
  )
}

interface LinesProps {
  orderType: OrderType
  lines: readonly OrderDraftLine[]
  /**
   * Takes a function of the previous lines, not a finished list, so that changes made in quick
   * succession build on each other.
   */
  onChange: (change: (lines: readonly OrderDraftLine[]) => readonly OrderDraftLine[]) => void
}

function Lines({ orderType, lines, onChange }: LinesProps) {
  const products = useProductChoice(
    lines.map(({ productId }) => productId),
    withCode,
  )
  // Without this right, both ways to the product dialog are gone: the button above the table and
  // the one handed to the rows.
  const { canAddProduct } = useQuickCreatePermissions()
  /** `key` of the line that gets the new product. Undefined for the first free line. */
  const [creatingFor, setCreatingFor] = useState<{ key?: number } | null>(null)
  const { find } = products
  const { change, remove, add } = useLineChanges(onChange)
  const put = useCallback(
    (key: number | undefined, product: Product) =>
      onChange(before => {
        const target = before.find(line => (key === undefined ? !line.productId : line.key === key))
        if (!target) return [...before, withProduct(emptyOrderLine(), product, orderType)]
        // Compares by identity, so the target must come from this same list. The other lines stay
        // the same objects.
        return before.map(line => (line === target ? withProduct(line, product, orderType) : line))
      }),
    [onChange, orderType],
  )
  const choose = useCallback(
    (key: number, productId: string) => {
      // An id that isn't among the known products leaves the line as it was.
      const product = find(productId)
      if (product) put(key, product)
    },
    [find, put],
  )
  const createFor = useCallback((key: number) => setCreatingFor({ key }), [])
  return (
    <section>
      <div className="mb-2 flex flex-wrap items-center gap-3">
        <h3 className="mr-auto font-semibold">Kalemler ({filledLines(lines).length})</h3>
        {canAddProduct && <AddNewButton label="Yeni Ürün" onClick={() => setCreatingFor({})} />}
        <AddNewButton label="Satır Ekle" onClick={() => add(emptyOrderLine())} />
      </div>
      <LineTable
        label="Sipariş kalemleri"
        headers={['#', 'Ürün', 'Miktar', 'Birim Fiyat', 'İsk%', 'KDV%', 'KDV Tutarı', 'Toplam', '']}
        figuresFrom={2}
      >
        <tbody>
          {lines.map((line, index) => (
            <OrderLineRow
              key={line.key}
              no={index + 1}
              line={line}
              options={products.options}
              list={products.list}
              onChange={change}
              onChoose={choose}
              onNewProduct={canAddProduct ? createFor : undefined}
              onRemove={lines.length > 1 ? remove : undefined}
            />
          ))}
        </tbody>
      </LineTable>
      {creatingFor && (
        <QuickCreateProductModal
          onCreated={product => {
            // The new product joins the choices as well, so that the row's select can offer it.
            // put gets the product itself and needs no lookup.
            products.add(product)
            put(creatingFor.key, product)
          }}
          onClose={() => setCreatingFor(null)}
        />
      )}
    </section>
  )
}
