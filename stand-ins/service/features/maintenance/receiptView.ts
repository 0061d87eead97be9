/*
 * Turns a stored receipt into the form that the screens, the equipment detail and the reports use,
 * with names and totals worked out on each call and not stored.
 */
import { MAINTENANCE_RECEIPT_STATUS_LABELS } from '@/services/enums/maintenance'
import { roundMoney } from '@/utils/money'
import type { Tenant } from '../../people'
import { products } from '../products/products'
import { stockDocuments, worthOf } from '../stock/stockBooking'
import { partyNames } from '../stock/stockDocuments'
import { equipment, type Receipt } from './records'

/**
 * Labour carries no cost. The sum is rounded once at the end, so fractions of single lines are not
 * lost on the way.
 */
export const costOf = ({ parts }: Receipt) =>
  roundMoney(parts.reduce((sum, { quantity, unitCost }) => sum + quantity * unitCost, 0))

/** Rounded like the sale that the completed receipt becomes. */
export const totalOf = ({ laborItems, parts }: Receipt) => worthOf([...parts, ...laborItems])

export function viewReceipt(tenant: Tenant, receipt: Receipt) {
  // The link to the booked sale stays inside; callers see only whether that sale is invoiced,
  // which is false for a draft without one.
  const { documentId, ...fields } = receipt
  const { name, customerId } = equipment(tenant).get(receipt.equipmentId)
  return {
    ...fields,
    statusName: MAINTENANCE_RECEIPT_STATUS_LABELS[receipt.status],
    isInvoiced: stockDocuments(tenant).find(documentId ?? '')?.isInvoiced ?? false,
    equipmentName: name,
    customerId,
    customerName: partyNames(tenant, { customerId, supplierId: null }).customerName ?? '',
    parts: receipt.parts.map(part => ({ ...part, productName: products(tenant).find(part.productId)?.name ?? '' })),
    laborTotal: worthOf(receipt.laborItems),
    partsTotal: worthOf(receipt.parts),
    grandTotal: totalOf(receipt),
    costTotal: costOf(receipt),
  }
}
