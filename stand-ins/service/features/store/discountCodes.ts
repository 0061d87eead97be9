/*
 * Keeps separate pools of discount codes for the menu and the shop, and registers the same set of
 * routes for each. For the shop, discountOf checks a code against a cart and returns it with the
 * amount, which noteUse can then record for an order. How often a code was used isn't stored but
 * counted from those records, leaving out reverted ones, so cancelling or returning an order frees
 * a use again. Both pools share the one table of uses, matched by code id.
 */
import { OrderStatus } from '@/services/enums/documents'
import { DiscountType } from '@/services/enums/store'
import { roundMoney } from '@/utils/money'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { pageOf } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, type Table, table } from '../../tables'
import { customers } from '../customers/customers'
import { orders } from '../trade/orders'

/**
 * A maxUsageCount of 0 means no limit, not that the code is used up. Null in a date or in an
 * amount limit means that this limit doesn't apply.
 */
const BLANK = {
  code: '',
  description: null as string | null,
  discountType: DiscountType.Percentage,
  discountValue: 0,
  maxDiscountAmount: null as number | null,
  minOrderAmount: null as number | null,
  validFrom: null as string | null,
  validTo: null as string | null,
  maxUsageCount: 0,
  perUserLimit: 1,
  firstOrderOnly: false,
  isActive: true,
}

/** Menu and shop have separate codes: a code of one isn't valid in the other. */
export const menuCodes = table(BLANK)
export const shopCodes = table(BLANK)
type Code = RowOf<typeof shopCodes>

/** An order on which a code was used. */
export const codeUses = table({
  codeId: '',
  createdAt: '',
  orderId: '',
  orderNo: '',
  customerName: '',
  discountAmount: 0,
  /** Only for orders outside the shop. A use in the shop follows the status of its order. */
  isReverted: false,
})

/** Whether the use no longer counts, because its order was cancelled or returned. */
function isReverted(tenant: Tenant, { orderId, isReverted }: RowOf<typeof codeUses>) {
  // The order's current status is read each time. If no such order is found, as for uses outside
  // the shop, the stored flag alone decides.
  const status = orders(tenant).find(orderId)?.status
  return isReverted || status === OrderStatus.Cancelled || status === OrderStatus.Returned
}

/**
 * Replaces the stored flag with the derived one, so callers see the effective state. codeId is
 * left out of the result.
 */
const usesOf = (tenant: Tenant, codeId: string) =>
  codeUses(tenant)
    .all.filter(use => use.codeId === codeId)
    .map(({ codeId: _, ...use }) => ({ ...use, isReverted: isReverted(tenant, { codeId, ...use }) }))

const usedCount = (tenant: Tenant, codeId: string) => usesOf(tenant, codeId).filter(use => !use.isReverted).length

/** The discount by a code of the shop. Refuses a code that isn't valid for the cart. */
export function discountOf(tenant: Tenant, text: string, subTotal: number) {
  const now = Date.now()
  const code = shopCodes(tenant).all.find(known => known.code === text && known.isActive)
  // Both dates are inclusive. With a maxUsageCount of 5, four counted uses leave the code open and
  // a fifth closes it.
  const isOpen =
    code &&
    (!code.validFrom || Date.parse(code.validFrom) <= now) &&
    (!code.validTo || Date.parse(code.validTo) >= now) &&
    (code.maxUsageCount === 0 || usedCount(tenant, code.id) < code.maxUsageCount)
  // One error covers each reason, so the caller doesn't learn which check failed. A cart exactly
  // at the minimum is accepted.
  if (!isOpen || subTotal < (code.minOrderAmount ?? 0))
    throw conflict('Geçersiz indirim kodu.', 'DISCOUNT_CODE_INVALID')
  const { discountType, discountValue, maxDiscountAmount } = code
  // A fixed discount can't exceed the cart: 50 off a subtotal of 30 gives 30.
  if (discountType === DiscountType.Fixed) return { code, amount: Math.min(discountValue, subTotal) }
  // For 10 percent of 250 the result is 25, and a maximum of 20 lowers it to 20. Without a maximum
  // the subtotal is the limit.
  return { code, amount: Math.min(roundMoney((subTotal * discountValue) / 100), maxDiscountAmount ?? subTotal) }
}

/**
 * Copies the order number, customer name and amount into the use, so the usage list doesn't depend
 * on later edits to them.
 */
export const noteUse = (
  tenant: Tenant,
  code: Code,
  order: { id: string; orderNo: string; customerId: string | null },
  discountAmount: number,
) => {
  const customer = customers(tenant).find(order.customerId ?? '')
  return codeUses(tenant).add({
    codeId: code.id,
    createdAt: new Date().toISOString(),
    orderId: order.id,
    orderNo: order.orderNo,
    customerName: customer && fullName(customer),
    discountAmount,
  })
}

type Pool = (tenant: Tenant) => Table<typeof BLANK>

/**
 * Creates a code when no id is given and changes that row otherwise. The checks run on the draft,
 * so nothing is stored if one fails.
 */
function save(pool: Pool, { tenant, body }: Call, id?: string) {
  const draft = pool(tenant).draft(body.raw)
  if (!/^[A-Z0-9_-]{3,40}$/.test(draft.code)) throw invalid('Kod geçersiz.')
  // Written as a negated comparison so that NaN is refused along with zero and negative values.
  // Only percentages have an upper bound.
  if (!(draft.discountValue > 0) || (draft.discountType === DiscountType.Percentage && draft.discountValue > 100))
    throw invalid('İndirim değeri geçersiz.')
  // Looks in this pool only, so menu and shop may use the same text. The row being changed is
  // skipped, or saving it with its code unchanged would be a conflict.
  if (pool(tenant).all.some(other => other.id !== id && other.code === draft.code))
    throw conflict('Bu kod zaten var.', 'DISCOUNT_CODE_EXISTS')
  // The draft's id is dropped, so the stored row's id doesn't come from the draft.
  const { id: _, ...fields } = draft
  return id ? pool(tenant).change(id, fields) : pool(tenant).add(fields)
}

/** Staff may read the codes, but only the owner may change them. */
function addPool(address: string, module: string, pool: Pool, isPaged: boolean) {
  // Registered in two parts because reading is tied to the module and writing to the owner's role.
  feature({
    module,
    routes: [
      get(address, ({ tenant, query }) => {
        // toReversed makes a copy, so the last added code comes first without changing the table's
        // order.
        const codes = pool(tenant)
          .all.toReversed()
          .map(code => ({ ...code, usedCount: usedCount(tenant, code.id) }))
        return isPaged ? pageOf(codes, query) : codes
      }),
      get(`${address}/:id/usages`, ({ tenant, query }, id) =>
        pageOf(usesOf(tenant, pool(tenant).get(id).id).toReversed(), query),
      ),
    ],
  })
  feature({
    for: ['SalonOwner'],
    routes: [
      post(address, call => save(pool, call)),
      put(`${address}/:id`, (call, id) => save(pool, call, pool(call.tenant).get(id).id)),
      del(`${address}/:id`, ({ tenant }, id) => pool(tenant).remove(id)),
    ],
  })
}

// The menu list is returned whole as an array, while the shop list is paged, so their responses
// differ in shape.
addPool('/menu-discount-codes', 'qr-menu', menuCodes, false)
addPool('/shop-discount-codes', 'online_orders', shopCodes, true)
