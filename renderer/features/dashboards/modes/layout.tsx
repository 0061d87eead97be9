import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { ModeListRow } from '@/ui/ModeListCard'
import { useCanOpen } from '@/ui/pageAccess'

/** As many tiles beside each other as there is room for. */
export const Tiles = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-[repeat(auto-fit,minmax(min(13rem,100%),1fr))] gap-4">{children}</div>
)

export const SideBySide = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-[repeat(auto-fit,minmax(min(21rem,100%),1fr))] items-start gap-4">{children}</div>
)

interface ListEntryProps {
  title: ReactNode
  /** Shown at the right of the title, such as a badge or an amount. */
  aside?: ReactNode
  /** Shown in small type below the title. */
  note?: ReactNode
  /** The route that the entry opens. */
  to: string
}

/** An entry of a dashboard's list, which leads to the page where it is dealt with. */
export function ListEntry({ title, aside, note, to }: ListEntryProps) {
  const navigate = useNavigate()
  const canOpen = useCanOpen(to)
  return (
    <ModeListRow onClick={canOpen ? () => navigate(to) : undefined}>
      <span className="min-w-0 flex-1">
        <span className="flex items-center justify-between gap-3">
          <span className="min-w-0 font-medium wrap-anywhere">{title}</span>
          {aside && <span className="shrink-0 whitespace-nowrap tabular-nums">{aside}</span>}
        </span>
        {note && <span className="block text-faint text-sm wrap-anywhere">{note}</span>}
      </span>
    </ModeListRow>
  )
}

export const Muted = ({ children }: { children: ReactNode }) => (
  <span className="shrink-0 text-faint text-xs">{children}</span>
)
