import { ChevronDown, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from './Button'
import { TabActiveProvider } from './TabActive'

interface FoldingPanelProps {
  title: string
  /** While there are changes, the save button stands beside the title, even if the panel is closed. */
  save?: { isOffered: boolean; isPending: boolean; onSave: () => void }
  /** For data that is fetched only when the panel opens. */
  onOpen?: () => void
  /** Rendered from the first opening on. While the panel is closed, typed text stays and nothing is fetched. */
  children: ReactNode
}

/** A titled part of a page, closed at first. */
export function FoldingPanel({ title, save, onOpen, children }: FoldingPanelProps) {
  const [isOpen, setOpen] = useState(false)
  const [wasOpen, setWasOpen] = useState(false)
  const toggle = () => {
    if (!isOpen) onOpen?.()
    setOpen(!isOpen)
    setWasOpen(true)
  }
  const Arrow = isOpen ? ChevronDown : ChevronRight
  return (
    <section className="min-w-0 rounded-lg border border-line bg-surface">
      <div className="flex items-center gap-2 pr-4">
        <h2 className="min-w-0 flex-1 font-semibold text-lg">
          <button
            type="button"
            aria-expanded={isOpen}
            className="flex min-h-14 w-full items-center gap-2 px-4 text-left"
            onClick={toggle}
          >
            <Arrow size={18} aria-hidden className="shrink-0 text-muted" />
            {title}
          </button>
        </h2>
        {save?.isOffered && (
          <Button size="sm" busy={save.isPending && 'Kaydet'} onClick={save.onSave}>
            Kaydet
          </Button>
        )}
      </div>
      {wasOpen && (
        <TabActiveProvider value={isOpen}>
          {/* Disabled while saving: a change made now would neither be sent nor kept. */}
          <fieldset disabled={save?.isPending} hidden={!isOpen} className="min-w-0 px-4 pb-4">
            {children}
          </fieldset>
        </TabActiveProvider>
      )}
    </section>
  )
}
