import { claimPaper, releasePaper } from '@/print/once'
import { isRetryablePrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'
import { logUnprinted, type Paper } from '@/print/printLog'
import { trimmedText } from '@/realtime/payloads'
import type { CourierAlert } from '@/services/api/courierOrders'
import { isRecord } from '@/utils/foreignData'
import { addNewest } from '@/utils/sets'

const COURIER_FEED_MAX_ATTEMPTS = 30
/** The ids of handled alerts go to the server, which leaves these alerts out of its feed. */
const MAX_HANDLED_ALERT_IDS = 20

/** A receipt that is to be printed now. */
export interface CourierReceipt {
  key: string
  paper: Paper
  /** Id of the alert in the feed. Empty when the hub brought the order. */
  alertId: string
  print: object
}

type PrintRequest = Partial<Pick<CourierAlert, 'id' | 'orderId' | 'orderNo' | 'autoPrint' | 'print'>>

function receiptOf({ id, orderId, orderNo, autoPrint, print }: PrintRequest): CourierReceipt | null {
  if (autoPrint !== true || !isRecord(print)) return null
  const names = [orderId, id, print.orderNo, orderNo].map(trimmedText)
  const order = trimmedText(print.orderNo) || trimmedText(orderNo)
  return {
    // Without any id, the content identifies the receipt: otherwise each answer of the feed would print it again.
    key: names.find(Boolean) ?? JSON.stringify(print),
    paper: { kind: 'courier', order, isFromElsewhere: true },
    alertId: trimmedText(id),
    print,
  }
}

/** Makes sure that the receipt of each courier order is printed once, whether the hub or the feed brings it. */
export class CourierFeedState {
  readonly id = crypto.randomUUID()
  readonly #attempts = new Map<string, number>()
  readonly #handledIds = new Set<string>()
  #hasBaseline = false

  /** Ids of the alerts that the server may leave out, the oldest first. */
  get handledIds(): readonly string[] {
    return [...this.#handledIds]
  }

  /** Takes an answer of the feed and returns the receipts to print: none for the first one, whose orders are older. */
  takeFeed(alerts: readonly CourierAlert[]): CourierReceipt[] {
    const isBaseline = !this.#hasBaseline
    this.#hasBaseline = true
    return alerts.flatMap(alert => {
      const receipt = receiptOf(alert)
      const isNew = receipt !== null && claimPaper(receipt.paper, receipt.key)
      if (isBaseline || !receipt) this.#remember(alert.id)
      if (!isNew) return []
      if (!isBaseline) return receipt
      logUnprinted(receipt.paper, 'older')
      return []
    })
  }

  /** The receipt that an event of the hub brings, unless it was printed before. */
  takeEvent(alert: PrintRequest): CourierReceipt | null {
    const receipt = receiptOf(alert)
    return receipt && claimPaper(receipt.paper, receipt.key) ? receipt : null
  }

  /** A receipt that surely didn't come out is printed again with the feed's next answer. */
  settle({ key, paper, alertId }: CourierReceipt, outcome: PrintOutcome) {
    const attempts = (this.#attempts.get(key) ?? 0) + 1
    if (isRetryablePrintOutcome(outcome) && attempts < COURIER_FEED_MAX_ATTEMPTS) {
      this.#attempts.set(key, attempts)
      releasePaper(paper, key)
      return
    }
    this.#attempts.delete(key)
    this.#remember(alertId)
  }

  /** Called when the branch changes: the orders in the other branch's first answer aren't new. */
  reset() {
    this.#hasBaseline = false
  }

  #remember(alertId: string) {
    if (alertId) addNewest(this.#handledIds, alertId, MAX_HANDLED_ALERT_IDS)
  }
}
