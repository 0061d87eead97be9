import type { ReactNode } from 'react'

interface ChipProps {
  isChosen: boolean
  /** For touch screens: tills and tables. */
  isLarge?: boolean
  disabled?: boolean
  title?: string
  onClick: () => void
  children: ReactNode
}

/** One of several short choices that stand side by side. */
export const Chip = ({ isChosen, isLarge = false, disabled, title, onClick, children }: ChipProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    disabled={disabled}
    title={title}
    className={`shrink-0 rounded-full border disabled:cursor-not-allowed disabled:opacity-40 ${isLarge ? 'min-h-11 px-4 font-medium' : 'min-h-9 px-3 text-sm'} ${
      isChosen ? 'border-accent bg-accent-soft text-accent-ink' : 'border-line-strong bg-surface hover:bg-sunken'
    }`}
    onClick={onClick}
  >
    {children}
  </button>
)
