import { useQueryClient } from '@tanstack/react-query'
import { toast } from 'react-hot-toast'
import { useCourierKitchenPrintSetting } from '@/alerts/centre/useAlertSettings'
import { printPackageTicket } from '@/print/packagePapers'
import { courierOrderQuery, type OrderActionAnswer } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import type { Subject } from '@/services/subjects'
import { showLastingToast } from '@/ui/lastingToast'
import { factsIn } from '@/ui/seenFacts'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { createErrorText, OUTCOME_UNKNOWN_TEXT, readApiError } from '@/utils/apiErrors'

/** What a change of a package order can change: its check stands in the kitchen or at the cash desk. */
export const ORDER_SUBJECTS: readonly Subject[] = ['couriers', 'deliveries', 'floor']

/** The same for a new status. A delivery is a sale: the money lies in the till, and the check is a receipt. */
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

/** What a step from the page of one order rests on. */
export const progressOf = (orderId: string) =>
  factsIn(courierOrderQuery(orderId), ({ status, assignedCourierId, totalAmount, paymentMethod }) => [
    status,
    assignedCourierId,
    totalAmount,
    paymentMethod,
  ])

export const canEnd = (status: Status) => status < Status.Delivered

/** A delivery brings several sentences at once. */
const STEP_MS = 4000

/** Tells what the server did behind an action. What it couldn't do stays in sight until somebody has read it. */
function tellSteps({ steps = [] }: OrderActionAnswer) {
  const told = steps.filter(step => step.message)
  for (const { outcome, message = '' } of told) {
    // Equal sentences of several orders take each other's place.
    if (outcome === 'done') toast.success(message, { id: message, duration: STEP_MS })
    else if (outcome !== 'failed') toast(message, { id: message })
  }
  const failures = told.filter(({ outcome }) => outcome === 'failed').map(({ message }) => message)
  if (failures.length > 0)
    showLastingToast(failures.join('\n\n'), { title: 'Sipariş güncellendi, otomasyon tamamlanamadı' })
}

/** Of an order that was there already the kitchen has its ticket. */
const isNewInKitchen = ({ step, outcome, print }: NonNullable<OrderActionAnswer['steps']>[number]) =>
  step === 'kitchen' && outcome === 'done' && Boolean(print)

type ActionOptions<Input> = Omit<WriteOptions<Input, OrderActionAnswer>, 'changes' | 'errorText'> & {
  changes?: WriteOptions<Input, OrderActionAnswer>['changes']
  /** False: the answer only counts as done. */
  tellsSteps?: boolean
}

/** A change of a package order: its steps are told, and its kitchen ticket printed where the business wants that. */
export function useOrderAction<Input>({
  tellsSteps = true,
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
      // Otherwise the next step would be held for the change that this one made.
      await seen?.readAnew(queryClient).catch(() => {})
      return answer
    },
    seen,
    changes,
    errorText: orderActionErrorText,
    onDone(answer, input) {
      if (tellsSteps) tellSteps(answer ?? {})
      const ticket = answer?.print ?? answer?.steps?.find(isNewInKitchen)?.print
      void printPackageTicket(ticket, { isWanted })
      onDone?.(answer, input)
    },
  })
}
