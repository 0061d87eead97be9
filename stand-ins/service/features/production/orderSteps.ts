/*
 * Manages the steps of a production order and its quality checks. Both tables refer to the order
 * by orderId, and their routes list, add and update the records. The status of a step changes
 * through moveProcess, which allows only the moves in NEXT_STATUSES and fills in the times.
 */
import { ProductionProcessStatus as ProcessStatus, QualityCheckResult } from '@/services/enums/production'
import { parseLocalTime } from '@/utils/localTimes'
import { businessTime } from '../../days'
import { feature, get, post, put } from '../../feature'
import { fullName, type Tenant } from '../../people'
import { conflict } from '../../refusal'
import { resource } from '../../resources'
import { table } from '../../tables'
import { productionOrders } from './orders'

export const processes = table({
  orderId: '',
  name: '',
  description: '',
  processOrder: 0,
  /** In minutes. */
  plannedDuration: null as number | null,
  /** In minutes. */
  duration: null as number | null,
  status: ProcessStatus.Pending,
  startDate: null as string | null,
  endDate: null as string | null,
  notes: '',
})

export const qualityChecks = table({
  orderId: '',
  checkName: '',
  description: '',
  expectedValue: '',
  actualValue: '',
  notes: '',
  status: QualityCheckResult.Pending,
  checkDate: '',
  checkedBy: '',
})

/**
 * One failed check is enough; pending checks don't count as failed.
 */
export const hasFailedCheck = (tenant: Tenant, orderId: string) =>
  qualityChecks(tenant).all.some(check => check.orderId === orderId && check.status === QualityCheckResult.Failed)

const { Pending, InProgress, Completed, Skipped } = ProcessStatus
/**
 * A step must be started before it can be completed, but can be skipped before or after its start.
 * Completed and skipped steps are final.
 */
const NEXT_STATUSES: Record<ProcessStatus, ProcessStatus[]> = {
  [Pending]: [InProgress, Skipped],
  [InProgress]: [Completed, Skipped],
  [Completed]: [],
  [Skipped]: [],
}

/**
 * Callers can pass their own time, so that several steps can share one moment; otherwise the
 * present business time counts.
 */
export function moveProcess(tenant: Tenant, id: string, status: ProcessStatus, at = businessTime()) {
  const process = processes(tenant).get(id)
  // Repeating the present status is refused too, so a second start can't overwrite startDate.
  if (!NEXT_STATUSES[process.status].includes(status)) throw conflict('Süreç bu durumdan istenen duruma geçemez.')
  process.status = status
  if (status === InProgress) process.startDate = at
  // A skipped step ends here and gets neither an end nor a duration.
  if (status !== Completed) return
  process.endDate = at
  const [start, end] = [parseLocalTime(process.startDate), parseLocalTime(at)]
  // From 09:00 to 10:30 this gives 90 minutes. If a time can't be read, the duration stays as it
  // was.
  if (start && end) process.duration = Math.round((end.getTime() - start.getTime()) / 60_000)
}

feature({
  module: 'production',
  routes: [
    get('/production/orders/:id/processes', ({ tenant }, orderId) =>
      processes(tenant)
        .all.filter(process => process.orderId === orderId)
        .sort((a, b) => a.processOrder - b.processOrder),
    ),
    post('/production/orders/:id/processes', ({ tenant, body }, id) => {
      // The id comes from the order that was found, and it is set after the draft, so an orderId
      // in the request body has no effect. Quality checks below do the same, and also set the time
      // and the name of the user themselves.
      const { id: orderId } = productionOrders(tenant).get(id)
      return processes(tenant).add({ ...processes(tenant).draft(body.raw), orderId })
    }),
    resource('/production/processes', processes, {
      only: ['update'],
      optional: ['description', 'plannedDuration', 'notes'],
    }),
    put('/production/processes/:id/status', ({ tenant, body }, id) => moveProcess(tenant, id, body.number('status'))),
    get('/production/orders/:id/quality-checks', ({ tenant }, orderId) =>
      qualityChecks(tenant).all.filter(check => check.orderId === orderId),
    ),
    post('/production/orders/:id/quality-checks', ({ tenant, user, body }, id) =>
      qualityChecks(tenant).add({
        ...qualityChecks(tenant).draft(body.raw),
        orderId: productionOrders(tenant).get(id).id,
        checkDate: businessTime(),
        checkedBy: fullName(user),
      }),
    ),
    resource('/production/quality-checks', qualityChecks, {
      only: ['update'],
      optional: ['description', 'expectedValue', 'actualValue', 'notes'],
    }),
  ],
})
