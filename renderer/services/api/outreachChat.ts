import { queryOptions } from '@tanstack/react-query'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { get, quiet } from '../http/calls'

/** Live chats with visitors who came through an outreach link. */
interface OutreachChatSummary {
  unreadSessionCount?: number
  /** Visitors whom nobody has joined yet. */
  waitingCount?: number
}

export const outreachChatApi = {
  getSummary: () => get<OutreachChatSummary>('/admin/outreach-chat/summary', undefined, quiet),
}

const SUMMARY_POLL_MS = 30_000
const SUMMARY_FRESH_MS = 10_000

export const outreachChatSummaryQuery = queryOptions({
  queryKey: ['outreachChat', 'summary'],
  queryFn: () => outreachChatApi.getSummary(),
  meta: { shows: ['messages'] },
  refetchInterval: jitteredPollIntervalFn(SUMMARY_POLL_MS),
  staleTime: SUMMARY_FRESH_MS,
})
