/*
 * A badge that doubles as a button: it sends the opposite of the current status and shows dots,
 * disabled, until the write ends.
 */
import type { Subject } from '@/services/subjects'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'

interface StatusPillProps {
  isActive: boolean
  send: (isActive: boolean) => Promise<unknown>
  changes: readonly Subject[]
  done: string
}

/** Says whether a record is in use. Pressing it switches between the two. */
export function StatusPill({ isActive, send, changes, done }: StatusPillProps) {
  // Nothing is flipped locally. The label follows the isActive prop, so the new status appears
  // once the parent passes it.
  const write = useWrite({ send, changes, done, failed: 'Durum güncellenirken hata oluştu' })
  return (
    <button
      type="button"
      className="min-h-6 rounded-full hover:brightness-95"
      title={isActive ? 'Pasif yap' : 'Aktif yap'}
      disabled={write.isPending}
      onClick={() => write.run(!isActive)}
    >
      <ToneBadge tone={isActive ? 'green' : 'gray'}>{write.isPending ? '...' : isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
    </button>
  )
}
