/*
 * Answers with the activity log of one day, newest entry first, and a summary of that day. The
 * counts in the summary come from the log entries, while the money totals come from the
 * transactions' report for the same day.
 */
import { ACTIVITY_LOG_TYPE_LABELS, ActivityLogType as Type } from '@/services/enums/finance'
import { turkeyDayOf } from '@/utils/days'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import { fullName } from '../../people'
import { customers } from '../customers/customers'
import { workerName } from '../salon/appointments'
import { activityLog } from './activityLog'
import { periodReport } from './transactions'

function dayOf({ service, tenant, query }: Call) {
  const [day, wanted] = [query.get('date') ?? '', query.get('activityType')]
  // Compares calendar days in Turkey, not in UTC: an entry of 22:30 UTC belongs to the next day,
  // as Turkey is three hours ahead.
  const entries = activityLog(tenant)
    .all.filter(({ createdAt }) => turkeyDayOf(createdAt) === day)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
  // Counts over the whole day. The requested activity type narrows only `items` below, so the
  // summary stays the same whichever type is selected.
  const count = (type: Type) => entries.filter(({ activityType }) => activityType === type).length
  const { totalIncome, totalExpense, collectionReversals: totalReversals } = periodReport(tenant, day)
  return {
    summary: {
      totalAppointments: count(Type.AppointmentCreated),
      completedAppointments: count(Type.AppointmentCompleted),
      cancelledAppointments: count(Type.AppointmentCancelled),
      packagesSold: count(Type.PackageSale),
      sessionsUsed: count(Type.SessionUse),
      invoicesCreated: count(Type.InvoiceCreated),
      totalIncome,
      totalExpense,
      totalReversals,
    },
    items: entries
      .filter(({ activityType }) => !wanted || String(activityType) === wanted)
      .map(({ customerId, staffId, performedByUserId: _, ...entry }) => {
        // An entry whose customer can't be found stays in the list with a null name.
        const customer = customers(tenant).find(customerId ?? '')
        return {
          ...entry,
          activityTypeName: ACTIVITY_LOG_TYPE_LABELS[entry.activityType as Type],
          customerName: customer ? customer.companyName || fullName(customer) : null,
          staffName: staffId ? workerName(service, tenant, staffId) : null,
        }
      }),
  }
}

feature({ module: 'activity_logs', routes: get('/activity-logs', dayOf) })
