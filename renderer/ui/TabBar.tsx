import type { LucideIcon } from 'lucide-react'
import type { KeyboardEvent, ReactNode } from 'react'
import { ToneBadge } from './ToneBadge'

interface Tab<Key extends string> {
  key: Key
  label: string
  icon?: LucideIcon
  /** The number of entries in the tab that need attention. */
  count?: number
  /** Replaces the count. */
  badge?: ReactNode
  /** In small type under the label. */
  note?: string
  title?: string
  /** For a tab that can be opened although it isn't in use. */
  isDimmed?: boolean
}

interface TabBarProps<Key extends string> {
  tabs: readonly Tab<Key>[]
  activeTab: Key
  onSelect: (key: Key) => void
  ariaLabel: string
}

const STEPS: Partial<Record<string, number>> = { ArrowRight: 1, ArrowLeft: -1 }

export function TabBar<Key extends string>({ tabs, activeTab, onSelect, ariaLabel }: TabBarProps<Key>) {
  const moveWithArrows = (event: KeyboardEvent<HTMLElement>) => {
    const step = STEPS[event.key]
    if (!step) return
    const index = tabs.findIndex(tab => tab.key === activeTab)
    const next = (index + step + tabs.length) % tabs.length
    const button = event.currentTarget.children[next]
    if (button instanceof HTMLElement) button.focus()
    if (tabs[next]) onSelect(tabs[next].key)
  }
  return (
    <div role="tablist" aria-label={ariaLabel} className="flex flex-wrap gap-1" onKeyDown={moveWithArrows}>
      {tabs.map(({ key, label, icon: Icon, count = 0, badge, note, title, isDimmed }) => (
        <button
          key={key}
          type="button"
          role="tab"
          aria-selected={key === activeTab}
          tabIndex={key === activeTab ? 0 : -1}
          title={title}
          className={`inline-flex min-h-10 items-center gap-2 rounded-md px-4 transition-colors ${
            key === activeTab
              ? 'bg-accent-soft text-accent-ink'
              : `${isDimmed ? 'text-faint' : 'text-muted'} hover:bg-sunken hover:text-ink`
          }`}
          onClick={() => onSelect(key)}
        >
          {Icon && <Icon size={16} aria-hidden />}
          {note ? (
            <span className="text-left leading-tight">
              {label}
              <span className="block text-faint text-xs">{note}</span>
            </span>
          ) : (
            label
          )}
          {badge ?? (count > 0 && <ToneBadge tone="red">{count}</ToneBadge>)}
        </button>
      ))}
    </div>
  )
}
