import { BellOff } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { Button } from '@/ui/Button'
import { DialogLayer } from '@/ui/DialogLayer'
import { Notice } from '@/ui/Notice'
import { formatTime } from '@/utils/dates'
import { ignoreEarlyPresses } from '@/utils/pressGuard'
import { stopAlertAlarm, useAlarm } from '../sound/alarm'
import { alertLook } from './alertLooks'
import { alertPage } from './alertPages'
import type { OrderAlertEntry } from './orderQueue'
import { closeAlert, closeOpenedAlert, useOrderAlertQueue } from './useOrderAlertQueue'

const MOST_CARDS = 3

interface OrderAlertModalProps {
  onOpen: (order: OrderAlertEntry) => void
}

/** A user who answers the cards by keyboard gets the focus back in the field where they were typing. */
function giveFocusBack(cards: HTMLDivElement) {
  let before: HTMLElement | undefined
  cards.addEventListener('focusin', ({ relatedTarget: left }) => {
    if (left instanceof HTMLElement && !cards.contains(left)) before = left
  })
  return () => {
    if (cards.contains(document.activeElement) || document.activeElement === document.body)
      before?.focus({ preventScroll: true })
  }
}

/** Shows new orders as a stack of cards. Each stays until an employee has reacted to it. */
export function OrderAlertModal({ onOpen }: OrderAlertModalProps) {
  const { entries, droppedCount } = useOrderAlertQueue(alerts => alerts.queue)
  const [front, ...others] = entries
  if (!front) return null
  const hiddenCount = entries.length - MOST_CARDS
  return (
    <DialogLayer level={80} isUnasked>
      {/* In a narrow window the cards make room for the toasts beside them. */}
      <div ref={giveFocusBack} data-alarm className="relative w-full max-w-md max-[1220px]:mr-96">
        {others.slice(0, MOST_CARDS - 1).map(({ key }, index) => (
          <CardBehind key={key} depth={index + 1} />
        ))}
        <FrontCard key={front.key} order={front} count={entries.length} onOpen={onOpen}>
          {hiddenCount > 0 && <p className="text-muted">+{hiddenCount} sipariş daha sırada</p>}
          {droppedCount > 0 && (
            <Notice tone="amber">
              {droppedCount} eski bildirim sığmadığı için listeden düştü — sipariş ekranlarını kontrol edin.
            </Notice>
          )}
        </FrontCard>
      </div>
    </DialogLayer>
  )
}

const CardBehind = ({ depth }: { depth: number }) => (
  <div
    aria-hidden
    className="absolute inset-0 origin-bottom rounded-lg border border-line bg-raised shadow-raised"
    style={{
      transform: `translateY(${10 * depth}px) scale(${1 - 0.04 * depth})`,
      opacity: 1 - 0.2 * depth,
      zIndex: -depth,
    }}
  />
)

interface FrontCardProps extends OrderAlertModalProps {
  order: OrderAlertEntry
  count: number
  children: ReactNode
}

function FrontCard({ order, count, onOpen, children }: FrontCardProps) {
  const titleId = useId()
  const isRinging = useAlarm(alarm => alarm.isRinging)
  const { colours, icon: Icon, screen } = alertLook(order)
  const open = () => {
    closeOpenedAlert(order, order.toastKey)
    onOpen(order)
  }
  return (
    <div
      ref={ignoreEarlyPresses}
      role="alertdialog"
      aria-modal="true"
      aria-labelledby={titleId}
      // The card appears unasked: the focus must stay in the field in which the user was typing.
      onMouseDown={event => event.preventDefault()}
      className={`relative flex max-h-[90vh] flex-col overflow-hidden rounded-lg bg-raised shadow-dialog ${colours}`}
    >
      <header className="flex items-center gap-3 bg-accent px-5 py-4 text-on-tone">
        <Icon className="size-7 shrink-0" aria-hidden />
        <div className="min-w-0 flex-1">
          <h2 id={titleId} className="font-semibold text-xl wrap-anywhere">
            {order.title}
          </h2>
          <p className="text-sm">{formatTime(order.receivedAt, 'HH:mm')}</p>
        </div>
        <span
          title="Bekleyen sipariş bildirimi"
          className="rounded-full bg-on-tone px-3 py-1 font-semibold text-accent-strong tabular-nums"
        >
          1 / {count}
        </span>
      </header>
      <div className="space-y-4 overflow-y-auto p-5">
        {order.body && <p className="text-lg wrap-anywhere">{order.body}</p>}
        {order.details.length > 0 && (
          <dl className="grid grid-cols-[auto_1fr] gap-x-6 gap-y-2 border-line border-t pt-4">
            {order.details.map(({ label, value }) => (
              <div key={label} className="contents">
                <dt className="text-muted">{label}</dt>
                <dd className="text-right font-medium wrap-anywhere">{value}</dd>
              </div>
            ))}
          </dl>
        )}
        {children}
      </div>
      <footer className="flex flex-wrap items-center justify-end gap-3 border-line border-t px-5 py-4">
        {isRinging && (
          <Button
            look="quiet"
            size="lg"
            icon={BellOff}
            title="Alarmı sustur (bildirimler açık kalır)"
            className="mr-auto"
            onClick={stopAlertAlarm}
          >
            Sesi sustur
          </Button>
        )}
        <Button look="secondary" size="lg" onClick={() => closeAlert(order.toastKey)}>
          Kapat
        </Button>
        {alertPage(order) && (
          <Button size="lg" title={`${screen} ekranına git`} onClick={open}>
            Siparişe Git
          </Button>
        )}
      </footer>
    </div>
  )
}
