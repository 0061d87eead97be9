import { givePaperBack, takePaper } from '@/print/once'
import { isRetryablePrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'
import { logUnprinted, type Paper } from '@/print/printLog'
import { trimmedText } from '@/realtime/payloads'
import type { CourierAlert } from '@/services/api/courierOrders'
import { isRecord } from '@/utils/foreignData'
import { addNewest } from '@/utils/sets'

const COURIER_FEED_MAX_ATTEMPTS = 30
/** The server hears of these, so that its feed leaves them out. */
const MAX_HANDLED_ALERT_IDS = 20

/** A receipt that is to be printed now. */
export interface CourierReceipt {
  key: string
  paper: Paper
  /** The entry in the feed; empty when the hub brought the order. */
  alertId: string
  print: object
}

type PrintRequest = Partial<Pick<CourierAlert, 'id' | 'orderId' | 'orderNo' | 'autoPrint' | 'print'>>

function receiptOf({ id, orderId, orderNo, autoPrint, print }: PrintRequest): CourierReceipt | null {
  if (autoPrint !== true || !isRecord(print)) return null
  const names = [orderId, id, print.orderNo, orderNo].map(trimmedText)
  const order = trimmedText(print.orderNo) || trimmedText(orderNo)
  return {
    // Without any name its content must do: else it would come out again with every answer of the feed.
    key: names.find(Boolean) ?? JSON.stringify(print),
    paper: { kind: 'courier', order, isFromElsewhere: true },
    alertId: trimmedText(id),
    print,
  }
}

/** Sees to it that the receipt of each courier order comes out once, whether the hub or the feed brings it. */
export class CourierFeedState {
  readonly id = crypto.randomUUID()
  readonly #attempts = new Map<string, number>()
  readonly #handledIds = new Set<string>()
  #hasBaseline = false

  /** What the server may leave out, the oldest first. */
  get handledIds(): readonly string[] {
    return [...this.#handledIds]
  }

  /** The receipts to print of the feed's answer. What was in the feed before this computer watched it stays unprinted. */
  takeFeed(alerts: readonly CourierAlert[]): CourierReceipt[] {
    const isBaseline = !this.#hasBaseline
    this.#hasBaseline = true
    return alerts.flatMap(alert => {
      const receipt = receiptOf(alert)
      const isNew = receipt !== null && takePaper(receipt.paper, receipt.key)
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
    return receipt && takePaper(receipt.paper, receipt.key) ? receipt : null
  }

  /** A receipt that surely didn't come out is printed again with the feed's next answer. */
  settle({ key, paper, alertId }: CourierReceipt, outcome: PrintOutcome) {
    const attempts = (this.#attempts.get(key) ?? 0) + 1
    if (isRetryablePrintOutcome(outcome) && attempts < COURIER_FEED_MAX_ATTEMPTS) {
      this.#attempts.set(key, attempts)
      givePaperBack(paper, key)
      return
    }
    this.#attempts.delete(key)
    this.#remember(alertId)
  }

  /** Another branch's feed begins: what it holds already is no news. */
  startAnew() {
    this.#hasBaseline = false
  }

  #remember(alertId: string) {
    if (alertId) addNewest(this.#handledIds, alertId, MAX_HANDLED_ALERT_IDS)
  }
}
