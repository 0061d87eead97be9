import { useQuery, useQueryClient } from '@tanstack/react-query'
import { MessagesSquare } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import toast from 'react-hot-toast'
import { outreachChatSummaryQuery } from '@/services/api/outreachChat'
import { UserRole } from '@/services/enums/users'
import { useAuthStore } from '@/services/session'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import type { ChatAlert } from './chat/alertRules'
import { watchChats } from './chat/alertWatch'
import { visitorName } from './chat/visitorPhone'

/** Alerts about visitors' chats, on every screen. Only the platform's administrators answer visitors. */
export default function OutreachSession() {
  const role = useAuthStore(({ user }) => user?.role)
  return role === UserRole.SystemAdmin && <ChatAlerts />
}

function ChatAlerts() {
  const client = useQueryClient()
  const navigate = useWorkspaceNavigate()
  const watch = useRef<ReturnType<typeof watchChats>>(undefined)
  const open = useEffectEvent((id: string) => navigate(`/admin/outreach-chat?session=${encodeURIComponent(id)}`))
  useEffect(() => {
    const started = watchChats(client, alert => showAlert(alert, () => open(alert.session.id)))
    watch.current = started
    return started.stop
  }, [client])

  // Doesn't poll: the badges in the menu already poll these counts.
  const { data, dataUpdatedAt } = useQuery({ ...outreachChatSummaryQuery, refetchInterval: false })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same counts again are news while the hub is away
  useEffect(() => {
    if (data) watch.current?.checkSummary(data)
  }, [data, dataUpdatedAt])
  return null
}

const TITLES = { new: 'Yeni canlı görüşme', message: 'Canlı görüşmede yeni mesaj' }
const SHOWN_MS = 8000

function showAlert({ kind, session }: ChatAlert, open: () => void) {
  const { id, linkTitle, unreadCount } = session
  toast(
    ({ id: toastId }) => (
      <button
        type="button"
        className="text-left"
        onClick={() => {
          toast.dismiss(toastId)
          open()
        }}
      >
        <span className="block font-semibold">{TITLES[kind]}</span>
        <span className="block">{[visitorName(session), linkTitle].filter(Boolean).join(' · ')}</span>
        <span className="block text-faint text-sm">Görüntülemek için tıklayın</span>
      </button>
    ),
    {
      // A repeated alert replaces its own toast.
      id: `outreach-chat-${id}-${kind}-${unreadCount}`,
      duration: SHOWN_MS,
      icon: <MessagesSquare size={20} aria-hidden className="shrink-0 text-accent-ink" />,
    },
  )
}
