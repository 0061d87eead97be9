/*
 * Lets the support team change a ticket's status, priority and assignee. One hook owns the three
 * writes and the half-entered status form; the panel calls it once and hands the result to its
 * three parts. They therefore share one busy flag, and a pending write disables the controls that
 * would send another. The status and assignee writes also name the facts the user's decision rests
 * on, taken from the ticket's cached detail.
 */
import { UserCheck } from 'lucide-react'
import { useState } from 'react'
import { supportErrorText } from '@/services/api/supportErrors'
import { type SupportTicket, type SupportTicketMessage, supportTicketsAdminApi } from '@/services/api/supportTickets'
import { toSelectOptions } from '@/services/enums/options'
import {
  SUPPORT_STATUS_NOTE_MAX,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SupportTicketAuthorType,
  type SupportTicketPriority,
} from '@/services/enums/support'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { Spinner } from '@/ui/Spinner'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { nextStatuses, statusLabel, teamMemberName } from './ticketRules'
import { supportTicketDetailKey } from './useSupportTicket'

const isFromBusiness = ({ authorType }: SupportTicketMessage) => authorType === SupportTicketAuthorType.Tenant

/** One change at a time: each of them may alter what the others allow. */
function useTicketChanges(ticketId: string) {
  // Lives in the hook and not in the status part, so that the status write can clear it when done.
  // An empty `chosen` means that no status is picked.
  const [entered, setEntered] = useState({ chosen: '', typedNote: '' })
  const options = { changes: ['messages'], errorText: supportErrorText } as const
  /** Nothing is sent if these facts have changed meanwhile. */
  const seen = (factsOf: (ticket: SupportTicket) => unknown) =>
    factsIn({ queryKey: supportTicketDetailKey(ticketId, true) }, factsOf)
  // Guards the status and the id of the latest message from the business; messages by other
  // authors leave these facts unchanged. On success only what was sent is cleared: if 2 was sent
  // and 3 has been picked since, 3 stays, while an untouched note is emptied. The note is compared
  // trimmed because it was sent that way, and its default of '' matches an empty note sent as
  // undefined.
  const status = useWrite({
    ...options,
    send: (change: Parameters<typeof supportTicketsAdminApi.updateStatus>[1]) =>
      supportTicketsAdminApi.updateStatus(ticketId, change),
    // The business can't answer a cancelled ticket any more.
    seen: seen(({ status, messages }) => [status, messages?.findLast(isFromBusiness)?.id]),
    done: 'Talep durumu güncellendi.',
    failed: 'Durum güncellenemedi.',
    // The next status and note may have been entered meanwhile.
    onDone: (_, { status: sent, note = '' }) =>
      setEntered(now => ({
        chosen: Number(now.chosen) === sent ? '' : now.chosen,
        typedNote: now.typedNote.trim() === note ? '' : now.typedNote,
      })),
  })
  // Names no seen facts, unlike the other two writes: the chosen priority is sent whatever the
  // ticket's priority has become.
  const priority = useWrite({
    ...options,
    send: (chosen: SupportTicketPriority) => supportTicketsAdminApi.updatePriority(ticketId, chosen),
    done: 'Öncelik güncellendi.',
    failed: 'Öncelik güncellenemedi.',
  })
  const assignee = useWrite({
    ...options,
    send: (chosen: Parameters<typeof supportTicketsAdminApi.assign>[1]) =>
      supportTicketsAdminApi.assign(ticketId, chosen),
    seen: seen(({ assignedToUserId }) => assignedToUserId),
    // Both assignment buttons use this write, and a null `userId` stands for releasing the ticket,
    // so the message depends on what was sent.
    done: (_, { userId }) => (userId ? 'Talep size atandı.' : 'Atama kaldırıldı.'),
    failed: 'Atama güncellenemedi.',
  })
  return {
    entered,
    // Merges into the state as it is at that moment, so typing a note leaves the chosen status
    // alone and the other way round.
    enter: (change: Partial<typeof entered>) => setEntered(before => ({ ...before, ...change })),
    status,
    priority,
    assignee,
    isBusy: status.isPending || priority.isPending || assignee.isPending,
  }
}

interface PartProps {
  ticket: SupportTicket
  changes: ReturnType<typeof useTicketChanges>
}

/** The support team's settings of a ticket: status, priority and assignee. */
export function ManageTicket({ ticket }: { ticket: SupportTicket }) {
  // Called once for all parts. A call in each part would give each its own busy flag, and two
  // changes could then run side by side.
  const changes = useTicketChanges(ticket.id)
  return (
    <Panel title="Talep Yönetimi">
      <div className="grid gap-6 cw-sm:grid-cols-2">
        <StatusPart ticket={ticket} changes={changes} />
        <div className="space-y-4">
          <PriorityPart ticket={ticket} changes={changes} />
          <AssigneePart ticket={ticket} changes={changes} />
        </div>
      </div>
    </Panel>
  )
}

function StatusPart({ ticket, changes: { status, entered, enter, isBusy } }: PartProps) {
  const { chosen, typedNote } = entered
  // This hook and the one below must run before the early return, since a ticket can lose its last
  // possible status while the panel is open and React needs the same hooks on each render. The raw
  // text is compared, so a note of mere spaces also counts as unsaved.
  useUnsavedChanges(typedNote !== '')
  const current = statusLabel(ticket.status, ticket.statusLabel)
  // Recomputed from the ticket on each render. If '3' was chosen and only '2' and '4' remain
  // possible, the select falls back to its placeholder and the button is disabled.
  const next = nextStatuses(ticket).map(value => ({ value: String(value), label: statusLabel(value) }))
  // A colleague may have changed the status meanwhile. The typed note stays.
  const choice = next.some(({ value }) => value === chosen) ? chosen : ''
  // A poll may add messages far below this panel while the note is being typed.
  useOpenQuestion(status, choice !== '')
  // The limit applies to the trimmed text, because that is what gets sent. The counter shows the
  // typed length, so a note that exceeds the maximum only by trailing spaces can still be sent.
  const note = typedNote.trim()
  const isTooLong = note.length > SUPPORT_STATUS_NOTE_MAX
  if (next.length === 0) {
    return (
      <p>
        Durum — şu an: {current}
        <span className="mt-2 block text-muted">
          Bu talep terminal durumda ({current}); başka bir duruma geçirilemez.
        </span>
      </p>
    )
  }
  return (
    <div className="space-y-3">
      <FormField label={`Durum — şu an: ${current}`}>
        <SelectInput
          placeholder="Yeni durum seçin"
          options={next}
          value={choice}
          onChange={event => enter({ chosen: event.target.value })}
        />
      </FormField>
      <FormField
        label="Not (durum geçmişine yazılır, isteğe bağlı)"
        action={<LengthCounter length={typedNote.length} max={SUPPORT_STATUS_NOTE_MAX} isTooLong={isTooLong} />}
        error={isTooLong ? `Not en fazla ${SUPPORT_STATUS_NOTE_MAX} karakter olabilir.` : undefined}
      >
        <TextArea
          rows={2}
          placeholder="Örn: Sunucu tarafında düzeltildi, doğrulama bekleniyor."
          value={typedNote}
          onChange={event => enter({ typedNote: event.target.value })}
        />
      </FormField>
      <Button
        busy={status.isPending && 'Durumu Güncelle'}
        disabled={!choice || isTooLong || isBusy}
        onClick={() => status.run({ status: Number(choice), note: note || undefined })}
      >
        Durumu Güncelle
      </Button>
      <p className="text-faint text-xs">
        Yalnızca izin verilen geçişler listelenir. Durum değişikliği talep sahibine e-posta ile bildirilir.
      </p>
    </div>
  )
}

/**
 * There is no button: a choice is sent at once. The select shows the ticket's own priority and not
 * the choice, so its value changes only when the ticket does.
 */
const PriorityPart = ({ ticket, changes: { priority, isBusy } }: PartProps) => (
  <div>
    <FormField label="Öncelik">
      <SelectInput
        options={toSelectOptions(SUPPORT_TICKET_PRIORITY_LABELS)}
        value={String(ticket.priority)}
        disabled={isBusy}
        onChange={event => priority.run(Number(event.target.value))}
      />
    </FormField>
    {priority.isPending && (
      <p className="mt-1 flex items-center gap-2 text-faint text-sm">
        <Spinner size="sm" /> Güncelleniyor...
      </p>
    )}
  </div>
)

function AssigneePart({ ticket, changes: { assignee, isBusy } }: PartProps) {
  const user = useAuthStore(session => session.user)
  // The first check matters when nobody is signed in: a missing user id could equal a missing
  // assignee, and an unassigned ticket would then count as the user's own.
  const isMine = Boolean(user?.id) && user?.id === ticket.assignedToUserId
  // `||` also replaces an empty name, which `??` would let through.
  const take = () => assignee.run({ userId: user?.id ?? null, name: teamMemberName(user) || 'Destek Ekibi' })
  return (
    <div>
      <h3 className="mb-1 font-medium text-sm">Atama</h3>
      <p className="mb-2">
        {ticket.assignedToName ? `Atanan: ${ticket.assignedToName}` : 'Bu talep henüz kimseye atanmadı.'}
      </p>
      <div className="flex flex-wrap gap-2">
        <Button
          look="secondary"
          icon={UserCheck}
          busy={assignee.isPending && 'Bana Ata'}
          disabled={isBusy || isMine}
          onClick={take}
        >
          {isMine ? 'Size Atandı' : 'Bana Ata'}
        </Button>
        <Button
          look="quiet"
          disabled={isBusy || !ticket.assignedToUserId}
          onClick={() => assignee.run({ userId: null, name: null })}
        >
          Atamayı Kaldır
        </Button>
      </div>
    </div>
  )
}
