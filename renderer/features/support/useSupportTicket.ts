import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { supportTicketsAdminApi, supportTicketsApi } from '@/services/api/supportTickets'
import { SUPPORT_UNREAD_COUNT_QUERY_KEY } from '@/shell/layout/useLayoutData'

/** The beginning of every ticket list's key, on both sides. */
const SUPPORT_TICKETS_QUERY_KEY = ['supportTickets'] as const

const supportTicketDetailKey = (id = '', admin = false) =>
  ['supportTicketDetail', admin ? 'admin' : 'tenant', id] as const

interface SupportTicketOptions {
  /** The platform's side, which sees the tickets of every business. */
  admin?: boolean
  enabled?: boolean
  /** Tells the server that an unread ticket has been read, once while the view is open. */
  markAsRead?: boolean
  /** Milliseconds. */
  refetchInterval?: number
}

/** One support ticket, kept fresh while somebody looks at it. */
export function useSupportTicket(
  id: string | undefined,
  { admin = false, enabled = true, markAsRead = false, refetchInterval = 30_000 }: SupportTicketOptions = {},
) {
  const queryClient = useQueryClient()
  const api = admin ? supportTicketsAdminApi : supportTicketsApi
  const queryKey = supportTicketDetailKey(id, admin)
  const {
    data: ticket,
    isLoading,
    isError,
    error,
    refetch,
  } = useQuery({
    queryKey,
    queryFn: id ? () => api.getTicket(id) : skipToken,
    meta: { shows: ['messages'] },
    enabled,
    refetchInterval,
  })

  const markedIds = useRef(new Set<string>())
  useEffect(() => {
    const marked = markedIds.current
    if (!markAsRead || !id || !ticket?.unreadCount || marked.has(id)) return
    marked.add(id)
    api.markRead(id).then(
      () => {
        queryClient.invalidateQueries({ queryKey: SUPPORT_TICKETS_QUERY_KEY })
        if (!admin) queryClient.invalidateQueries({ queryKey: SUPPORT_UNREAD_COUNT_QUERY_KEY })
      },
      // The next answer that still shows unread messages tries again.
      () => marked.delete(id),
    )
  }, [ticket, markAsRead, id, admin, api, queryClient])

  const invalidate = () =>
    Promise.all(
      [queryKey, SUPPORT_TICKETS_QUERY_KEY, SUPPORT_UNREAD_COUNT_QUERY_KEY].map(key =>
        queryClient.invalidateQueries({ queryKey: key }),
      ),
    )
  return { ticket, isLoading, isError, error, refetch, queryKey, invalidate }
}
