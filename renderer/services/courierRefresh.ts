import type { QueryClient } from '@tanstack/react-query'
import { readInTime } from '@/utils/wait'
import { refreshSubjects } from './subjects'

const DELAY_MS = 700

let isRefreshing = false
let pending: { client: QueryClient; reach: 'active' | 'all'; timer: ReturnType<typeof setTimeout> } | undefined

function schedule(client: QueryClient, reach: 'active' | 'all') {
  if (pending) {
    pending = { ...pending, client, reach: reach === 'all' ? reach : pending.reach }
    return
  }
  pending = { client, reach, timer: setTimeout(refresh, DELAY_MS) }
}

async function refresh() {
  if (!pending) return
  // On a slow line, lists restarted by each event would never arrive.
  if (isRefreshing) {
    pending.timer = setTimeout(refresh, DELAY_MS)
    return
  }
  const { client, reach } = pending
  pending = undefined
  isRefreshing = true
  await readInTime(refreshSubjects(client, ['deliveries', 'couriers'], reach)).catch(() => {})
  isRefreshing = false
}

/** Refreshes the data on open courier screens, once for a burst of events. */
export const scheduleCourierQueriesRefresh = (client: QueryClient) => schedule(client, 'active')

/** Refreshes all courier data, even if no screen shows it now, once for a burst of events. */
export const refreshAllCourierQueries = (client: QueryClient) => schedule(client, 'all')

export function cancelCourierQueriesRefresh() {
  clearTimeout(pending?.timer)
  pending = undefined
}
