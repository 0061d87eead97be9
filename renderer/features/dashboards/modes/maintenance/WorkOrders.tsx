/*
 * Fetches the work orders of one day and draws a list of work orders. The hook and the list are
 * independent: the list takes its orders and the state of their query separately, so it also
 * serves a caller that picks one day out of a month's query.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { Clock } from 'lucide-react'
import { AppointmentBadge } from '@/features/maintenance/statusBadges'
import { type MaintenanceAppointment, maintenanceCalendarQuery } from '@/services/api/maintenance'
import { ModeListCard } from '@/ui/ModeListCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatHourMinute, toLocalIsoDate } from '@/utils/days'
import { joined } from '@/utils/text'
import { stateOf } from '../../queryState'
import { ListEntry, Muted } from '../layout'

/** Only the figures above the tabs pass `polling`, because they are always on the screen. */
export function useWorkOrdersOf(day: Date, polling = {}) {
  const date = toLocalIsoDate(day)
  // One day is asked for as a range that starts and ends on the same date. The spread of an empty
  // `polling` adds no options.
  return useQuery({
    ...maintenanceCalendarQuery({ startDate: date, endDate: date }),
    ...polling,
    // The answer is a list of days. If it is empty, `found` is undefined and the result is an
    // empty list, which counts as loaded data.
    select: ([found]) => found?.appointments ?? [],
  })
}

interface WorkOrdersProps {
  title: string
  /**
   * The data is only checked for presence, so its type is left open: it may be the orders
   * themselves or a whole month of days.
   */
  query: Pick<UseQueryResult<unknown>, 'data' | 'isError'>
  orders: readonly MaintenanceAppointment[]
  errorText: string
  emptyText: string
}

/**
 * The number of records waits for the query's data, so no "0 kayıt" appears while loading. A start
 * time that formats to an empty text is shown as --:--.
 */
export const WorkOrders = ({ title, query, orders, errorText, emptyText }: WorkOrdersProps) => (
  <ModeListCard
    title={title}
    action={query.data !== undefined && <Muted>{orders.length} kayıt</Muted>}
    errorText={errorText}
    isEmpty={orders.length === 0}
    emptyText={emptyText}
    {...stateOf(query)}
  >
    {orders.map(order => (
      <ListEntry
        key={order.id}
        title={
          <>
            <ToneBadge tone="gray" className="mr-2">
              <Clock size={12} aria-hidden />
              {formatHourMinute(order.startTime) || '--:--'}
            </ToneBadge>
            {order.equipmentName}
          </>
        }
        aside={<AppointmentBadge value={order.status} label={order.statusName} />}
        note={joined(' · ', order.customerName, order.equipmentLocation, order.staffName)}
        to="/maintenance/calendar"
      />
    ))}
  </ModeListCard>
)
