import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { supportTicketsAdminApi, supportTicketsApi } from '@/services/api/supportTickets'
import { refreshSubjects } from '@/services/subjects'

const POLL_MS = 30_000

interface SupportTicketOptions {
  /** The platform's side, which sees the tickets of every business. */
  admin?: boolean
}

export const supportTicketDetailKey = (id: string | undefined, admin: boolean) => [
  'supportTicketDetail',
  admin ? 'admin' : 'tenant',
  id,
]

/** A support ticket, refreshed while the user reads it. Messages that arrive meanwhile are marked as read. */
export function useSupportTicket(id: string | undefined, { admin = false }: SupportTicketOptions = {}) {
  const queryClient = useQueryClient()
  const api = admin ? supportTicketsAdminApi : supportTicketsApi
  const ticket = useQuery({
    queryKey: supportTicketDetailKey(id, admin),
    queryFn: id ? () => api.getTicket(id) : skipToken,
    meta: { shows: ['messages'] },
    refetchInterval: POLL_MS,
    staleTime: 0,
  })

  const { mutate: markRead } = useMutation({
    mutationFn: api.markRead,
    retry: 10,
    retryDelay: POLL_MS,
    onSuccess: () => refreshSubjects(queryClient, ['messages']),
  })
  const isUnread = (ticket.data?.unreadCount ?? 0) > 0
  const newestId = ticket.data?.messages?.at(-1)?.id
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each newest message, not for each answer
  useEffect(() => {
    if (id && isUnread) markRead(id)
  }, [id, isUnread, newestId, markRead])
  return ticket
}
