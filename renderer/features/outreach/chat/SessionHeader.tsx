/*
 * Shows who the visitor is and how the session stands, and lets an admin join or close it. Both
 * writes end in the local showSession, which puts the returned session into the cached thread. The
 * badge and buttons are derived from the session prop: joining is offered while isWaiting holds,
 * closing until the status is "closed".
 */
import { useQueryClient } from '@tanstack/react-query'
import { LogIn, Mail, Phone, SquareX } from 'lucide-react'
import { useState } from 'react'
import { type OutreachChatSession, outreachChatApi, outreachChatErrorMessage } from '@/services/api/outreachChat'
import { changeThread, outreachThreadQuery } from '@/services/api/outreachThread'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatChatTime } from './chatTime'
import { copyWithToast } from './copyWithToast'
import { isWaiting, SessionBadge } from './SessionBadge'
import { visitorName } from './visitorPhone'

export function SessionHeader({ session }: { session: OutreachChatSession }) {
  const { id, email, phone, linkTitle, createdAt, assignedAdminName, status, closedAt } = session
  const client = useQueryClient()
  // Mounts the confirm dialog while true. Its `seen` facts are the status and the id of the last
  // visitor message in the thread, so a new admin or system message leaves them unchanged.
  const [isClosing, setClosing] = useState(false)
  // Replaces the session and keeps the rest of the held thread, including its messages. Joining
  // calls it through onDone, while closing calls it inside `send`, so there the cache is updated
  // before the write counts as finished.
  const showSession = (changed: OutreachChatSession) =>
    changeThread(client, id, held => ({ ...held, session: changed }))
  const join = useWrite({
    send: outreachChatApi.joinSession,
    changes: ['messages'],
    done: 'Görüşmeye katıldınız.',
    failed: 'Görüşmeye katılınamadı.',
    errorText: outreachChatErrorMessage,
    onDone: showSession,
  })
  // Facts that do not apply end up falsy here, and filter(Boolean) removes them before the join,
  // so no stray separator appears. An active session with a link title but no assigned admin shows
  // two facts: the title and the start.
  const facts = [
    linkTitle,
    `Başlangıç: ${formatChatTime(createdAt)}`,
    assignedAdminName && `Katılan: ${assignedAdminName}`,
    status === 'closed' && `Sonlandırma: ${formatChatTime(closedAt)}`,
  ]
  return (
    <header className="flex gap-2 border-line border-b px-4 py-2">
      <div className="min-w-0 flex-1">
        <h2 className="flex items-center gap-2">
          <span className="truncate font-semibold">{visitorName(session)}</span>
          <SessionBadge session={session} />
        </h2>
        <p className="flex flex-wrap gap-x-4 text-sm">
          {email && <CopiedValue icon={Mail} value={email} done="E-posta kopyalandı." />}
          {phone && <CopiedValue icon={Phone} value={phone} done="Telefon kopyalandı." />}
        </p>
        <p className="text-faint text-xs">{facts.filter(Boolean).join(' · ')}</p>
      </div>
      <div className="flex shrink-0 flex-col gap-1 self-start cw-lg:flex-row">
        {isWaiting(session) && (
          <Button size="sm" icon={LogIn} busy={join.isPending && 'Görüşmeye Katıl'} onClick={() => join.run(id)}>
            Görüşmeye Katıl
          </Button>
        )}
        {status !== 'closed' && (
          <Button size="sm" look="secondary" icon={SquareX} onClick={() => setClosing(true)}>
            Sonlandır
          </Button>
        )}
      </div>
      {isClosing && (
        <ConfirmWrite
          type="warning"
          title="Görüşmeyi Sonlandır"
          message="Görüşme sonlandırılsın mı? Ziyaretçi bu görüşmeye artık mesaj yazamaz; geçmiş yalnızca okunabilir kalır."
          confirmText="Sonlandır"
          send={async () => showSession(await outreachChatApi.closeSession(id))}
          seen={factsIn(outreachThreadQuery(id), ({ session, messages }) => [
            session.status,
            messages.findLast(({ senderType }) => senderType === 'visitor')?.id,
          ])}
          changes={['messages']}
          done="Görüşme sonlandırıldı."
          failed="Görüşme sonlandırılamadı."
          errorText={outreachChatErrorMessage}
          closesOnFailure
          onClose={() => setClosing(false)}
        />
      )}
    </header>
  )
}

interface CopiedValueProps {
  /**
   * `typeof Mail` stands for the type of lucide icons in general, so Phone fits as well.
   */
  icon: typeof Mail
  value: string
  done: string
}

/**
 * The icon prop is renamed to Icon because JSX reads a lower-case tag as an HTML element. The
 * value may be cut off on screen, but the click copies it in full.
 */
const CopiedValue = ({ icon: Icon, value, done }: CopiedValueProps) => (
  <button
    type="button"
    title="Kopyalamak için tıklayın"
    className="inline-flex min-w-0 items-center gap-1 text-muted hover:text-ink"
    onClick={() => copyWithToast(value, done)}
  >
    <Icon size={12} aria-hidden className="shrink-0" />
    <span className="truncate">{value}</span>
  </button>
)
