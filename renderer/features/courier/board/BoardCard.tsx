import { ArrowRight, Bike, Clock, MapPin } from 'lucide-react'
import { type DragEvent, memo } from 'react'
import type { CourierOrder } from '@/services/api/courierOrders'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ToneBadge } from '@/ui/ToneBadge'
import { useNow } from '@/ui/useNow'
import { parseServerTimestamp } from '@/utils/dates'
import { advance, canEnd, ORDER_SUBJECTS, subjectsOf, useOrderAction } from '../orderActions'
import { orderSourceLabel } from '../orderLabels'
import {
  amountAndMethod,
  type BoardColumn,
  COMPLETED,
  deliveredQuestion,
  isKitchenUnaware,
  nextColumn,
} from './boardRules'
import type { BoardMoves } from './useBoardMoves'

export interface DraggedCard {
  from: BoardColumn
  moveTo: (column: BoardColumn) => void
}

interface CardMove extends Pick<BoardMoves, 'begin' | 'finish'> {
  order: CourierOrder
}

interface BoardCardProps extends CardMove {
  column: BoardColumn
  /** True until the server has answered a move of the card. */
  isMoving: boolean
  onOpen: (orderId: string) => void
  /** Asks before a delivery. The board holds the question, because a refresh may move or remove the card meanwhile. */
  onDeliver: (order: CourierOrder) => void
  onDrag: (card: DraggedCard | null) => void
}

/** One order on the board. Memoised: a card renders only when its own props change. */
export const BoardCard = memo(function BoardCard(props: BoardCardProps) {
  const { order, column, isMoving, onOpen, onDeliver, onDrag } = props
  const send = useCardMove(props)
  const moveTo = (target: BoardColumn) => (target.key === 'completed' ? onDeliver(order) : send(target))
  const next = nextColumn(column)
  const startDrag = (event: DragEvent) => {
    event.dataTransfer.setData('text/plain', order.id)
    event.dataTransfer.effectAllowed = 'move'
    onDrag({ from: column, moveTo })
  }
  return (
    <li
      draggable={!isMoving}
      className={`rounded-lg border border-line bg-surface p-3 shadow-card ${isMoving ? 'opacity-60' : 'cursor-grab'}`}
      onDragStart={startDrag}
      onDragEnd={() => onDrag(null)}
    >
      <button
        type="button"
        title={`${order.orderNo} sipariş detayını aç`}
        className="w-full text-left"
        onClick={() => onOpen(order.id)}
      >
        <CardFacts order={order} />
      </button>
      {next && (
        <Button
          look="secondary"
          className="mt-3 w-full"
          title={`${order.orderNo} siparişini "${next.title}" sütununa ilerlet`}
          disabled={isMoving}
          onClick={() => moveTo(next)}
        >
          İlerlet: {next.title} <ArrowRight size={16} aria-hidden />
        </Button>
      )}
    </li>
  )
})

const OPEN_ORDERS = ORDER_SUBJECTS.filter(subject => subject !== 'deliveries')

/** Each card has its own request, so that several cards can be moved at the same time. */
function useCardMove({ order, begin, finish }: CardMove) {
  const move = useOrderAction({
    send: ({ enters }: BoardColumn) => advance(order, enters),
    changes: ({ enters }) => (canEnd(enters) ? OPEN_ORDERS : subjectsOf(enters)),
    failed: 'Sipariş durumu güncellenemedi.',
    onDone: () => finish(order.id, true),
    onFailed: () => finish(order.id, false),
  })
  return (column: BoardColumn) => {
    begin(order, column)
    move.run(column)
  }
}

export function DeliveredQuestion({ onClose, ...card }: CardMove & { onClose: () => void }) {
  const send = useCardMove(card)
  const confirm = () => {
    onClose()
    send(COMPLETED)
  }
  return (
    <ConfirmDialog
      type="warning"
      title={COMPLETED.title}
      message={deliveredQuestion(card.order)}
      confirmText="Evet"
      onConfirm={confirm}
      onClose={onClose}
    />
  )
}

function CardFacts({ order }: { order: CourierOrder }) {
  const { customerAddress, assignedCourierName, items } = order
  return (
    <>
      <span className="flex items-center justify-between gap-2">
        <strong className="min-w-0 truncate">#{order.orderNo}</strong>
        <Age since={order.createdAt} />
      </span>
      <span className="mt-1 block">{order.customerName || 'Müşteri yok'}</span>
      {customerAddress && (
        <span className="flex items-start gap-1 text-muted text-sm">
          <MapPin size={14} aria-hidden className="mt-0.5 shrink-0" />
          <span className="min-w-0 wrap-anywhere">{customerAddress}</span>
        </span>
      )}
      <span className="mt-2 flex flex-wrap items-center gap-x-2 gap-y-1">
        <span className="flex flex-wrap gap-1">
          <ToneBadge tone="gray">{orderSourceLabel(order)}</ToneBadge>
          {isKitchenUnaware(order) && <ToneBadge tone="amber">Mutfakta değil</ToneBadge>}
        </span>
        <strong className="ml-auto text-right tabular-nums">{amountAndMethod(order)}</strong>
      </span>
      {(Boolean(items?.length) || assignedCourierName) && (
        <span className="mt-2 flex flex-wrap items-center gap-x-3 text-muted text-sm">
          {Boolean(items?.length) && <span>{items?.length} kalem</span>}
          {assignedCourierName && (
            <span className="flex items-center gap-1">
              <Bike size={14} aria-hidden /> {assignedCourierName}
            </span>
          )}
        </span>
      )}
    </>
  )
}

const LATE_MINUTES = 30
const OLD_MINUTES = 15

function Age({ since }: { since?: string | null }) {
  const now = useNow()
  const start = parseServerTimestamp(since)
  const minutes = start ? Math.max(0, Math.floor((now.getTime() - start.getTime()) / 60_000)) : 0
  return (
    <ToneBadge tone={minutes >= LATE_MINUTES ? 'red' : minutes >= OLD_MINUTES ? 'amber' : 'gray'}>
      <Clock size={12} aria-hidden /> {minutes} dk
    </ToneBadge>
  )
}
