/*
 * Lets the user enter the courier fee, discount and commission of an order, and shows the
 * resulting net amount while typing. `useWorkingCopy` holds the typed values, which start from
 * `initialCost`. Before they are sent or calculated with, they pass through `amounts`, so the
 * preview and the saved record treat an empty field alike. An order whose costs were recorded also
 * gets a summary of the stored amounts above the form.
 */
import { CircleCheck } from 'lucide-react'
import {
  type OrderCost as Cost,
  type CourierOrder,
  courierOrderQuery,
  courierOrdersApi,
} from '@/services/api/courierOrders'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { toTrDateTimeString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { ORDER_SUBJECTS } from '../orderActions'
import { netOf } from './contents'
import { initialCost } from './costs'

/**
 * Null is a field without an amount. It stays null in the form, so that an emptied field doesn't
 * jump to 0 while typing.
 */
interface CostForm {
  courierFee: number | null
  discountAmount: number | null
  platformCommissionAmount: number | null
}

/** Edits the actual costs of a delivery. */
export const OrderCostEditor = ({ order }: { order: CourierOrder }) => <CostEditor key={order.id} order={order} />

/**
 * Mounted with the order's id as its key, so another order starts with a form of its own instead
 * of taking over typed amounts.
 */
function CostEditor({ order }: { order: CourierOrder }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: order,
    query: courierOrderQuery(order.id),
    // With nothing recorded, a courier fee of 0 and a suggested fee of 40, the field starts at 40.
    // Once costs are recorded, a fee of 0 stays 0.
    valuesOf: (now): CostForm => initialCost(now),
    send: cost => courierOrdersApi.updateOrderCost(order.id, amounts(cost)),
    // The time comes from this device's clock. It has to be set along with the amounts: without
    // it, `initialCost` would replace a fee just saved as 0 with the suggested one.
    savedAs: (now, cost) => ({ ...now, ...amounts(cost), costRecordedAt: new Date().toISOString() }),
    changes: ORDER_SUBJECTS,
    done: 'Maliyet kaydedildi',
    failed: 'Maliyet kaydedilemedi',
  })
  // The typed amounts must come last to override the stored ones. `isBeforeCost` skips the order's
  // stored `netProfit`, which wouldn't follow the typing, and leaves out the cost of the goods. A
  // total of 300 with a fee of 40, a discount of 20 and a commission of 30 gives 210.
  const typedNet = netOf({ ...order, ...amounts(values) }, { isBeforeCost: true })
  return (
    <div className="mt-4 space-y-3 border-line border-t pt-4">
      {order.costRecordedAt && <RecordedCost order={order} />}
      <form
        className="space-y-3"
        onSubmit={event => {
          // Otherwise the browser would submit the form itself and reload the page.
          event.preventDefault()
          save()
        }}
      >
        <h3 className="font-semibold">Maliyet / Kâr Düzenle</h3>
        <div className="grid gap-3 cw-xs:grid-cols-3">
          <FormField label="Kurye Ücreti (₺)">
            <MoneyInput value={values.courierFee} onValueChange={courierFee => change({ courierFee })} />
          </FormField>
          <FormField label="İndirim (₺)">
            <MoneyInput value={values.discountAmount} onValueChange={discountAmount => change({ discountAmount })} />
          </FormField>
          <FormField label="Komisyon (₺)">
            <MoneyInput
              value={values.platformCommissionAmount}
              onValueChange={platformCommissionAmount => change({ platformCommissionAmount })}
            />
          </FormField>
        </div>
        <div className="flex flex-wrap items-center justify-between gap-3">
          <p>
            Net / Kâr: <NetAmount value={typedNet} />
          </p>
          <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
            Maliyeti Kaydet
          </Button>
        </div>
      </form>
    </div>
  )
}

const amounts = ({ courierFee, discountAmount, platformCommissionAmount }: CostForm): Cost => ({
  courierFee: courierFee ?? 0,
  discountAmount: discountAmount ?? 0,
  platformCommissionAmount: platformCommissionAmount ?? 0,
})

/**
 * Zero counts as a gain and is green. The colour depends on `value` alone, whatever `format`
 * returns.
 */
export const NetAmount = ({ value, format = formatMoney }: { value: number; format?: (lira: number) => string }) => (
  <strong className={value >= 0 ? 'text-green-ink' : 'text-red-ink'}>{format(value)}</strong>
)

/**
 * Reads the stored order, not the form, so its net can differ from the one below while the user
 * types.
 */
const RecordedCost = ({ order }: { order: CourierOrder }) => (
  <Notice tone="green" className="flex gap-2">
    <CircleCheck size={18} aria-hidden className="mt-0.5 shrink-0" />
    <span>
      Bu paket için maliyet kaydedildi — {toTrDateTimeString(order.costRecordedAt)}
      <span className="block text-sm">
        Kurye: {formatMoney(order.courierFee)} · İndirim: {formatMoney(order.discountAmount)} · Komisyon:{' '}
        {formatMoney(order.platformCommissionAmount)} · Net:{' '}
        <strong>{formatMoney(netOf(order, { isBeforeCost: true }))}</strong>
      </span>
    </span>
  </Notice>
)
