import type { ReactNode } from 'react'
import { ToggleSwitch } from './ToggleSwitch'

interface SwitchRowProps {
  title: string
  /** Explains the switch, or its present state. */
  description: ReactNode
  value: boolean
  disabled?: boolean
  onToggle: () => void
}

export const SwitchRow = ({ title, description, ...control }: SwitchRowProps) => (
  <div className="flex items-center gap-4 rounded-md bg-sunken px-4 py-3">
    <div className="mr-auto min-w-0">
      <p className="font-medium">{title}</p>
      <p className="text-muted text-sm">{description}</p>
    </div>
    <ToggleSwitch label={title} {...control} />
  </div>
)
