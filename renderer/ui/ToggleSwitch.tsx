interface ToggleSwitchProps {
  value: boolean
  onToggle: () => void
  /** Its accessible name: what it switches. */
  label: string
  disabled?: boolean
}

export const ToggleSwitch = ({ value, onToggle, label, disabled }: ToggleSwitchProps) => (
  <button
    type="button"
    role="switch"
    aria-checked={value}
    aria-label={label}
    disabled={disabled}
    className={`flex h-6 w-12 shrink-0 items-center rounded-full p-0.5 transition-colors disabled:cursor-not-allowed disabled:opacity-50 ${value ? 'bg-green' : 'bg-gray'}`}
    onClick={onToggle}
  >
    <span className={`size-5 rounded-full bg-on-tone transition-transform ${value ? 'translate-x-6' : ''}`} />
  </button>
)
