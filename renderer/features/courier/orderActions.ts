import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { useCourierKitchenPrintSetting } from '@/alerts/centre/useAlertSettings'
import { printPackageTicket } from '@/print/packagePapers'
import {
  type CourierOrder,
  courierOrderQuery,
  courierOrdersApi,
  type OrderActionAnswer,
} from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import type { Subject } from '@/services/subjects'
import { showLastingToast } from '@/ui/lastingToast'
import { factsIn } from '@/ui/seenFacts'
import { untilAnswered } from '@/ui/tries'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { apiErrorToastId, createErrorText, OUTCOME_UNKNOWN_TEXT, orUnreachable, readApiError } from '@/utils/apiErrors'
import { amountAndMethod } from './board/boardRules'

/**
 * Subjects that a change of a package order affects. `floor` is one of them, because the order's check is shown in the
 * kitchen and at the cash desk.
 */
export const ORDER_SUBJECTS: readonly Subject[] = ['couriers', 'deliveries', 'floor']

/**
 * Subjects that a new status affects. A delivery is also a sale: its money goes into the till, and its check becomes a
 * receipt.
 */
export const subjectsOf = (status: Status): readonly Subject[] =>
  canEnd(status) ? ORDER_SUBJECTS : [...ORDER_SUBJECTS, 'money', 'documents', 'stock']

const ORDER_ERRORS = {
  ONLINE_PAID_TOTAL_LOCKED: 'Bu sipariş online ödendi; tutarı artırılamaz. Ek ürün için ayrı bir sipariş oluşturun.',
  ORDER_STATE_CHANGED: 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.',
}

const tableText = createErrorText(ORDER_ERRORS)

/** Some answers have their text under `message`. */
export function orderActionErrorText(error: unknown, fallback: string) {
  const message = readApiError(error).body?.message
  const text = tableText(error, fallback)
  const isSaid = text !== fallback && text !== OUTCOME_UNKNOWN_TEXT
  return typeof message === 'string' && message && !isSaid ? message : text
}

export const isOrderStateChanged = (error: unknown) => readApiError(error).code === 'ORDER_STATE_CHANGED'

/** Closes a dialog whose order has changed meanwhile. A toast says why: the dialog's own message closes with it. */
export function closeIfChanged(error: unknown, close: () => void) {
  if (!isOrderStateChanged(error)) return
  toast.error(ORDER_ERRORS.ORDER_STATE_CHANGED, { id: apiErrorToastId(error) })
  close()
}

/** The facts that a step on an order's page rests on. If they have changed meanwhile, the step isn't sent. */
export const progressOf = (orderId: string) =>
  factsIn(courierOrderQuery(orderId), ({ status, assignedCourierId, totalAmount, paymentMethod }) => [
    status,
    assignedCourierId,
    totalAmount,
    paymentMethod,
  ])

export const canEnd = (status: Status) => status < Status.Delivered

const orderChanged = () =>
  Object.assign(new Error('The order has changed'), { status: 409, errorCode: 'ORDER_STATE_CHANGED' })

/** The answer may have the order's ticket for the kitchen. */
export function changeStatus(order: CourierOrder, status: Status) {
  const idempotencyKey = crypto.randomUUID()
  return untilAnswered(sender => courierOrdersApi.updateStatus(order, status, idempotencyKey, sender))
}

/**
 * Moves an order forward from a list, unless a colleague or the courier has taken it that far meanwhile: going back would
 * reverse its delivery. A delivery only counts for the amount and payment method that the user has seen.
 */
export async function advance(seen: CourierOrder, status: Status) {
  const order = await courierOrdersApi.getOrderById(seen.id)
  const isOtherPayment = !canEnd(status) && amountAndMethod(order) !== amountAndMethod(seen)
  if (order.status >= status || isOtherPayment) throw orderChanged()
  return changeStatus(order, status)
}

/**
 * Cancels an order, unless a courier has taken its goods since the user saw it. An order that is cancelled already may
 * have been by an earlier try, whose answer is repeated.
 */
export async function cancelOrder(seen: CourierOrder, reason: string, write: { idempotencyKey: string }) {
  const { status } = await courierOrdersApi.getOrderById(seen.id)
  if (seen.status < Status.PickedUp && status >= Status.PickedUp && status !== Status.Cancelled) throw orderChanged()
  return courierOrdersApi.cancelOrder(seen.id, reason, write.idempotencyKey)
}

/** Longer than usual, because a delivery shows several toasts at once. */
const STEP_MS = 4000

/**
 * Shows the steps that the server carried out along with an action. Failed steps stay on the screen until the user
 * closes them.
 */
function notifySteps({ steps = [] }: OrderActionAnswer) {
  const told = steps.filter(step => step.message)
  for (const { outcome, message = '' } of told) {
    // The message is also the toast's id: equal messages of several orders replace each other.
    if (outcome === 'done') toast.success(message, { id: message, duration: STEP_MS })
    else if (outcome !== 'failed') toast(message, { id: message })
  }
  const failures = told.filter(({ outcome }) => outcome === 'failed').map(({ message }) => message)
  if (failures.length > 0)
    showLastingToast(failures.join('\n\n'), { title: 'Sipariş güncellendi, otomasyon tamamlanamadı' })
}

/** The ticket of an order that was already in the kitchen was printed before. */
const isNewInKitchen = ({ step, outcome, print }: NonNullable<OrderActionAnswer['steps']>[number]) =>
  step === 'kitchen' && outcome === 'done' && Boolean(print)

type ActionOptions<Input> = Omit<WriteOptions<Input, OrderActionAnswer>, 'changes' | 'errorText'> & {
  changes?: WriteOptions<Input, OrderActionAnswer>['changes']
  /** False shows no toasts for the server's steps. */
  notifiesSteps?: boolean
}

/**
 * Sends a change of a package order, shows the server's steps, and prints the kitchen ticket if the business wants
 * that.
 */
export function useOrderAction<Input>({
  notifiesSteps = true,
  changes = ORDER_SUBJECTS,
  send,
  seen,
  onDone,
  ...options
}: ActionOptions<Input>) {
  const queryClient = useQueryClient()
  const { enabled: isWanted } = useCourierKitchenPrintSetting()
  return useWrite<Input, OrderActionAnswer>({
    ...options,
    async send(input, extra) {
      const answer = await send(input, extra)
      // Before the next read, which may take a minute on a bad line: the kitchen is waiting.
      const ticket = answer?.print ?? answer?.steps?.find(isNewInKitchen)?.print
      void printPackageTicket(ticket, { isWanted })
      // Reads the facts again. Otherwise the next step would be held back because of the change that this one made.
      await seen?.refetch(queryClient).catch(() => {})
      return answer
    },
    seen,
    changes,
    errorText: orUnreachable(orderActionErrorText),
    onDone(answer, input) {
      if (notifiesSteps) notifySteps(answer ?? {})
      onDone?.(answer, input)
    },
  })
}

/**
 * Cancels an order as it was when the question opened: meanwhile the screen behind the question follows the kitchen and
 * the courier.
 */
export function useCancellation(order: CourierOrder, onClose: () => void) {
  /** Null after a refusal: from then on, the order on the screen counts. */
  const [seen, see] = useState<CourierOrder | null>(order)
  return useOrderAction({
    send: (reason: string, write) => cancelOrder(seen ?? order, reason, write),
    failed: 'Sipariş iptal edilemedi.',
    onClose,
    onFailed: error => isOrderStateChanged(error) && see(null),
  })
}
