/*
 * Gets guests' kitchen tickets printed on this computer by two routes that meet in
 * `claimAndPrintQrKitchenTicket`: a feed of waiting tickets, and live alerts handed to the
 * function that the hook returns. A second feed brings missing tickets, of which only the newly
 * seen ones become a toast. Status alerts go to a watch that has the list of missing tickets
 * fetched again when a manual print brings no result.
 */
import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import type { RestoAlert } from '@/realtime/payloads'
import {
  restoQrOrdersApi,
  TABLE_QR_KITCHEN_PRINT_FEED_KEY,
  TABLE_QR_KITCHEN_PRINT_ISSUES_KEY,
} from '@/services/api/restoQrOrders'
import { inBackground } from '@/services/http/calls'
import { useAuthStore } from '@/services/session'
import { useAlertFeed } from '../centre/feeds'
import type { AlertGates } from '../centre/gates'
import { showAlertToast } from '../queue/useOrderAlertQueue'
import { claimAndPrintQrKitchenTicket } from './claims'
import { flushPendingQrCompletions } from './completions'
import { issueNotice, tableQrKitchenPrintIssuesQuery, takeNewIssues } from './issues'
import { hasKitchenPrinterQuery } from './kitchenPrinterGate'
import { createManualPrintWatch } from './manualPrintWatch'

const kitchenPrintFeedQuery = queryOptions({
  queryKey: TABLE_QR_KITCHEN_PRINT_FEED_KEY,
  queryFn: () => restoQrOrdersApi.getKitchenPrintFeed(inBackground),
  meta: { shows: ['guests'] },
})

/** Prints the orders that guests send straight to the kitchen, and reports missing tickets. */
export function useGuestOrderPrinting({ guestsOrder, printsGuestOrders, skipsApproval }: AlertGates) {
  const client = useQueryClient()
  const tenantId = useAuthStore(({ tenant }) => tenant?.id ?? null)
  const mayPrint = printsGuestOrders && skipsApproval
  // `hasPrinter` is undefined until the check has answered, so the feed below waits for a definite
  // true.
  const { data: hasPrinter } = useQuery({ ...hasKitchenPrinterQuery(tenantId), enabled: mayPrint })

  useAlertFeed(kitchenPrintFeedQuery, mayPrint && hasPrinter === true, waiting => {
    for (const { qrOrderId } of waiting) void claimAndPrintQrKitchenTicket(qrOrderId)
  })
  useAlertFeed(tableQrKitchenPrintIssuesQuery(), skipsApproval, issues => {
    const notice = issueNotice(takeNewIssues(issues))
    if (notice) showAlertToast({ kind: 'qr', ...notice })
  })
  useEffect(() => {
    if (guestsOrder) void flushPendingQrCompletions()
  }, [guestsOrder])

  // Kept in state so that one watch survives all renders; a new one would know nothing of the
  // running timers.
  const [manualPrints] = useState(() =>
    createManualPrintWatch(() => client.invalidateQueries({ queryKey: TABLE_QR_KITCHEN_PRINT_ISSUES_KEY })),
  )
  useEffect(() => manualPrints.dispose, [manualPrints])

  return ({ type, text }: RestoAlert) => {
    // The feed may name the same order; claiming keeps it to one ticket. This route doesn't wait
    // for the printer check, as a claim without a kitchen printer leaves the order alone.
    if (type === 'table_qr_order' && text('mode') === 'auto_kitchen' && printsGuestOrders) {
      void claimAndPrintQrKitchenTicket(text('qrOrderId'))
    }
    if (type === 'table_qr_order_status') manualPrints.onPrintState(text('qrOrderId'), text('kitchenPrintState'))
  }
}
