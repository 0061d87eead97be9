/*
 * Shows the guests of a table as chips, with a button to add one and a cross on each chip to
 * remove it. Adding is left to a dialog, while removal runs here and reports the guest's id to the
 * caller.
 */
import { UserPlus, X } from 'lucide-react'
import { useState } from 'react'
import { type TableParticipant, tableCustomersApi } from '@/services/api/restoTables'
import { Button, IconButton } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { AddParticipantDialog } from './AddParticipantDialog'

/**
 * A guest who still has lines can't be taken off the table. The text for this code tells the
 * waiter to make those lines shared first.
 */
const removalErrorText = createErrorText({
  LINES_ASSIGNED: 'Bu müşteriye atanmış siparişler var. Önce kalemlerin atamasını "Masa Ortak" yapın.',
})

interface ParticipantsProps {
  tableId: string
  participants: readonly TableParticipant[]
  onRemoved: (participantId: string) => void
}

/** The guests at a table where each guest pays separately. */
export function Participants({ tableId, participants, onRemoved }: ParticipantsProps) {
  const [isAdding, setAdding] = useState(false)
  // One write serves all chips, so every cross is disabled while a removal runs.
  const removal = useWrite({
    send: (participantId: string) => tableCustomersApi.remove(tableId, participantId),
    changes: ['floor'],
    done: 'Müşteri masadan çıkarıldı',
    failed: 'Müşteri çıkarılamadı',
    errorText: removalErrorText,
    // The id is the one that was passed to `run`, so it names the right guest even if the list has
    // changed since the press.
    onDone: (_answer, participantId) => onRemoved(participantId),
  })
  // A guest without a customerId is marked as '(misafir)'. With no guests, the list element has no
  // children and is hidden by its `empty:` class.
  return (
    <Panel
      title={participants.length > 0 ? `Müşteriler (${participants.length})` : 'Müşteriler'}
      actions={
        <Button look="secondary" icon={UserPlus} onClick={() => setAdding(true)}>
          Müşteri Ekle
        </Button>
      }
    >
      <ul className="flex flex-wrap gap-2 empty:hidden">
        {participants.map(({ id, name, customerId }) => (
          <li key={id} className="flex items-center rounded-full bg-accent-soft pl-4 text-accent-ink">
            {name}
            {!customerId && <span className="ml-1 text-sm">(misafir)</span>}
            <IconButton
              icon={X}
              label={`${name}: Masadan çıkar`}
              className="size-11"
              disabled={removal.isPending}
              onClick={() => removal.run(id)}
            />
          </li>
        ))}
      </ul>
      {isAdding && <AddParticipantDialog tableId={tableId} onClose={() => setAdding(false)} />}
    </Panel>
  )
}
