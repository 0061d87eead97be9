/*
 * Draws one chat message as a bubble, with outbound ones pushed to the right and coloured green.
 * Template name, media and text each appear when the message has them; with neither text nor
 * media, the name of the message type stands in. The last line shows the sending time, or the
 * creation time while there is no sending time, and its tooltip gives the full creation date.
 * Outbound messages also get their delivery status there.
 */
import { memo } from 'react'
import type { WhatsAppMessage } from '@/services/api/whatsApp'
import {
  WhatsAppMessageStatus as Status,
  WHATSAPP_MESSAGE_STATUS_LABELS,
  WhatsAppMessageDirection,
} from '@/services/enums/whatsapp'
import { formatTime } from '@/utils/dates'
import { WhatsAppMediaBlock } from './WhatsAppMediaBlock'

/**
 * `satisfies` makes a status without a colour a type error here. The lookup below still falls back
 * to the faint colour for a value outside the enum.
 */
const TICK_LOOKS = {
  [Status.Queued]: 'text-faint',
  [Status.Sent]: 'text-faint',
  [Status.Delivered]: 'text-muted',
  [Status.Read]: 'text-sky-ink',
  [Status.Failed]: 'text-red-ink',
} satisfies Record<Status, string>

/** Memoized: rendered only when the message itself changes. */
export const WhatsAppMessageBubble = memo(({ message }: { message: WhatsAppMessage }) => {
  const { direction, templateName, mediaId, body, messageTypeName, status, statusName, errorMessage } = message
  const { createdAt, sentAt } = message
  const isOwn = direction === WhatsAppMessageDirection.Outbound
  return (
    <div
      className={`w-fit max-w-[80%] rounded-lg border px-3 py-2 wrap-anywhere ${
        isOwn ? 'ml-auto border-transparent bg-green-soft' : 'border-line bg-surface'
      }`}
    >
      {templateName && <p className="text-muted text-xs">Şablon: {templateName}</p>}
      {mediaId && <WhatsAppMediaBlock message={message} />}
      {body && <p className="whitespace-pre-wrap">{body}</p>}
      {!body && !mediaId && <p className="text-faint italic">{messageTypeName}</p>}
      {status === Status.Failed && errorMessage && <p className="text-red-ink text-sm">{errorMessage}</p>}
      <p className="text-right text-muted text-xs" title={formatTime(createdAt, 'dd.MM.yyyy HH:mm')}>
        {formatTime(sentAt || createdAt, 'HH:mm', { missing: '' })}
        {isOwn && (
          <span title={statusName} className={`ml-1 ${TICK_LOOKS[status] ?? 'text-faint'}`}>
            {WHATSAPP_MESSAGE_STATUS_LABELS[status]}
          </span>
        )}
      </p>
    </div>
  )
})
