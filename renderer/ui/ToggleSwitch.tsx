interface ToggleSwitchProps {
  value: boolean
  onToggle: () => void
  /** The switch's accessible name. */
  label: string
  disabled?: boolean
  /** The tooltip: the effect of a press, or the reason why the switch is disabled. */
  title?: string
}

export const ToggleSwitch = ({ value, onToggle, label, disabled, title }: ToggleSwitchProps) => (
  <button
    type="button"
    role="switch"
    aria-checked={value}
    aria-label={label}
    title={title}
    disabled={disabled}
    className="shrink-0 rounded-full disabled:cursor-not-allowed disabled:opacity-50"
    onClick={onToggle}
  >
    <SwitchPicture isOn={value} />
  </button>
)

/** Only the look of a switch, for a larger element that is pressed as a whole. */
export const SwitchPicture = ({ isOn }: { isOn: boolean }) => (
  <span
    aria-hidden
    className={`flex h-6 w-12 shrink-0 items-center rounded-full p-0.5 transition-colors forced-color-adjust-none ${isOn ? 'bg-green' : 'bg-gray'}`}
  >
    <span className={`size-5 rounded-full bg-on-tone transition-transform ${isOn ? 'translate-x-6' : ''}`} />
  </span>
)
