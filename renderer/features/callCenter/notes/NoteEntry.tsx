/*
 * Renders one note as a list item with its badges, text and author and, once it is resolved, the
 * resolution. The buttons follow two rights: `note.canEdit` allows editing, while resolving and
 * deleting are for system administrators. Editing and resolving are left to the parent through
 * callbacks. Deletion happens here, behind a confirmation.
 */
import { CircleCheck, Pencil, RotateCcw, Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { callCenterApi, type TenantNote } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { NoteTypeBadge } from '../badges'
import { isOpenItem } from '../callTexts'
import { callCenterErrorText } from '../messages'
import { BUSINESSES } from '../useCallCenterWrite'

interface NoteEntryProps {
  note: TenantNote
  /** The note's business, shown between badges and subject. Undefined where the page shows only one business. */
  tenant?: ReactNode
  isSystemAdmin: boolean
  /**
   * Names the button while the note is unresolved. A resolved one shows "Yeniden aç" instead.
   */
  resolveLabel: string
  deleteQuestion: string
  onEdit: () => void
  /**
   * Called for resolving and for reopening alike, so the handler has to look at `note.isResolved`
   * to know which is meant.
   */
  onResolve: () => void
}

/** An agent's note about a business, with its resolution. */
export function NoteEntry(props: NoteEntryProps) {
  const { note, tenant, isSystemAdmin, resolveLabel, deleteQuestion, onEdit, onResolve } = props
  // The confirmation is mounted only while this is true and resets it through `onClose`, so each
  // attempt to delete starts afresh.
  const [isAsking, setAsking] = useState(false)
  // `isOpenItem` has to hold for resolved notes too, whatever its name suggests: the badge and the
  // button behind it have a text for both states. The resolution line depends on `isResolved`
  // alone. If no button applies, as for an agent who can't edit the note, `empty:hidden` removes
  // their row together with its margin.
  return (
    <li className="rounded-lg border border-line bg-surface p-4">
      <div className="flex flex-wrap items-center gap-2">
        <NoteTypeBadge value={note.type} />
        {isOpenItem(note) && (
          <ToneBadge tone={note.isResolved ? 'green' : 'amber'}>{note.isResolved ? 'Çözüldü' : 'Açık'}</ToneBadge>
        )}
        {tenant}
        {note.subject && (
          <span className="font-medium wrap-anywhere">
            {tenant && '· '}
            {note.subject}
          </span>
        )}
      </div>
      <p className="mt-2 whitespace-pre-line wrap-anywhere">{note.body}</p>
      <p className="mt-2 text-faint text-sm">
        {note.agentName || '-'} · {formatIstanbulDateTime(note.createdAt)}
        {note.updatedAt && ` · düzenlendi ${formatIstanbulDateTime(note.updatedAt)}`}
      </p>
      {note.isResolved && (
        <p className="mt-1 text-green-ink text-sm wrap-anywhere">
          Çözen: {note.resolvedByName || '-'} · {formatIstanbulDateTime(note.resolvedAt)}
          {note.resolutionNote && ` — ${note.resolutionNote}`}
        </p>
      )}
      <div className="mt-3 flex flex-wrap gap-2 empty:hidden">
        {note.canEdit && (
          <Button size="sm" look="secondary" icon={Pencil} onClick={onEdit}>
            Düzenle
          </Button>
        )}
        {isSystemAdmin && isOpenItem(note) && (
          <Button size="sm" look="secondary" icon={note.isResolved ? RotateCcw : CircleCheck} onClick={onResolve}>
            {note.isResolved ? 'Yeniden aç' : resolveLabel}
          </Button>
        )}
        {isSystemAdmin && (
          <Button size="sm" look="quiet" className="text-red-ink!" icon={Trash2} onClick={() => setAsking(true)}>
            Sil
          </Button>
        )}
      </div>
      {isAsking && (
        <ConfirmWrite
          title="Notu sil"
          message={deleteQuestion}
          confirmText="Sil"
          send={() => callCenterApi.deleteNote(note.id)}
          changes={BUSINESSES}
          done="Not silindi"
          failed="Not silinemedi."
          errorText={callCenterErrorText}
          onClose={() => setAsking(false)}
        />
      )}
    </li>
  )
}
