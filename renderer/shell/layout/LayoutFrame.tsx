import { PanelLeftClose, PanelLeftOpen } from 'lucide-react'
import type { ReactNode } from 'react'
import { useOfflineStatus } from '@/services/offline/status'
import { type ModeTheme, modeLook } from '@/shell/modes/theme'
import { ToneBadge } from '@/ui/ToneBadge'
import { useClockValue } from '@/ui/useToday'
import { clockFault } from '@/utils/build'
import { WindowButtons } from './WindowButtons'

interface LayoutFrameProps {
  sidebar: ReactNode
  header: ReactNode
  tabs?: ReactNode
  /** The header has no line under it, as if it were part of the page. */
  isPlain?: boolean
  /** The colours of the business mode; without them the window has the classic look. */
  theme?: ModeTheme
  children: ReactNode
}

/** The whole window: a sidebar, and beside it the title bar above the scrolling content. */
export function LayoutFrame({ sidebar, header, tabs, isPlain, theme, children }: LayoutFrameProps) {
  return (
    <div {...(theme && modeLook(theme))} className="flex h-screen w-full overflow-hidden bg-page">
      {sidebar}
      <div className="relative flex min-w-0 flex-1 flex-col overflow-hidden">
        <header
          className={`flex h-10 shrink-0 items-center [-webkit-app-region:drag] ${isPlain ? 'bg-sunken' : 'border-line border-b bg-surface'}`}
        >
          {/* `contents` makes each part an item of the header, so that some of them can shrink before the tabs do. */}
          <div className="contents *:[-webkit-app-region:no-drag]">{header}</div>
          {tabs}
          <div className="ml-auto flex items-center">
            <OutageBadge />
            <WindowButtons />
          </div>
        </header>
        {children}
      </div>
    </div>
  )
}

function OutageBadge() {
  const isOnline = useOfflineStatus(({ online }) => online)
  const [fault] = useClockValue(clockFault)
  if (isOnline) return null
  return (
    <ToneBadge
      tone="red"
      title={fault ?? 'Ekrandaki bilgiler eski olabilir.'}
      className="mx-2 [-webkit-app-region:no-drag]"
    >
      Çevrimdışı{fault && ' · tarih yanlış'}
    </ToneBadge>
  )
}

export function SidebarToggle({ isOpen, onToggle }: { isOpen: boolean; onToggle: () => void }) {
  const Icon = isOpen ? PanelLeftClose : PanelLeftOpen
  return (
    <button
      type="button"
      className="inline-flex h-10 w-12 items-center justify-center text-muted hover:text-ink"
      aria-label={isOpen ? 'Menüyü daralt' : 'Menüyü genişlet'}
      aria-expanded={isOpen}
      onClick={onToggle}
    >
      <Icon className="size-5" aria-hidden />
    </button>
  )
}
