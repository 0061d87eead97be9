/*
 * Places the session list beside the chosen conversation, or a prompt when none is chosen.
 * isHidden sets the hidden attribute and leaves both mounted, so their state survives. The key
 * gives each session a fresh SessionView, so no component state carries over.
 */
import { MessagesSquare } from 'lucide-react'
import { SessionList } from './SessionList'
import { SessionView } from './SessionView'

interface SessionsTabProps {
  isHidden: boolean
  selectedId: string | null
  onSelect: (id: string) => void
}

export const SessionsTab = ({ isHidden, selectedId, onSelect }: SessionsTabProps) => (
  <div
    hidden={isHidden}
    className="grid min-h-0 flex-1 grid-cols-[minmax(16rem,2fr)_minmax(0,4fr)] overflow-hidden rounded-lg border border-line bg-surface"
  >
    <SessionList selectedId={selectedId} onSelect={onSelect} />
    {selectedId ? (
      <SessionView key={selectedId} sessionId={selectedId} />
    ) : (
      <div className="m-auto flex flex-col items-center gap-3 p-6 text-center text-faint">
        <MessagesSquare size={40} strokeWidth={1} aria-hidden />
        Görüntülemek için soldan bir görüşme seçin.
      </div>
    )}
  </div>
)
