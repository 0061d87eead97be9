import { queryOptions } from '@tanstack/react-query'
import { parseReturnHistory } from '@/features/stock/returns'
import { type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { StockDocumentStatus as Status } from '@/services/enums/stock'
import type { BadgeTone } from '@/ui/ToneBadge'

const isOver = ({ status }: StockDocument) => status === Status.Cancelled || status === Status.Returned

/** A sale of which something came back can still be invoiced. */
export const isInvoiceable = (sale: StockDocument) => !sale.isInvoiced && !isOver(sale)

export const isReturnable = (sale: StockDocument) => !isOver(sale)

export const amountReturnedQuery = (saleId: string) =>
  queryOptions({
    queryKey: ['amountReturned', saleId],
    queryFn: async () => parseReturnHistory(await stockDocumentsApi.getReturnHistory(saleId))?.totalReturnedAmount ?? 0,
    meta: { shows: ['documents'] },
    staleTime: 0,
    // The next return begins with the amount that the last one leaves.
    gcTime: 0,
  })

const STATUS_BADGES: Partial<Record<Status, readonly [BadgeTone, string]>> = {
  [Status.Cancelled]: ['red', 'İptal'],
  [Status.Returned]: ['orange', 'İade Edildi'],
  [Status.PartiallyReturned]: ['amber', 'Kısmi İade'],
}

/** Colour and label of a sale's state. `untouched` is the label of a sale that is neither invoiced nor returned. */
export function saleStatus(sale: StockDocument, untouched: string): readonly [BadgeTone, string] {
  return STATUS_BADGES[sale.status] ?? (sale.isInvoiced ? ['blue', 'Faturalandı'] : ['green', untouched])
}
