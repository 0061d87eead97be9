/*
 * Labelled switch for a record's active state, with a caption that follows its position. It keeps
 * no state: the parent passes `value` and gets the opposite back, so true reports false. The two
 * props fit what `form.control` spreads.
 */
import { ToggleSwitch } from '@/ui/ToggleSwitch'

interface ActiveSwitchProps {
  value: boolean
  onValueChange: (isActive: boolean) => void
  /** Explains each position of the switch. */
  captions: { on: string; off: string }
}

export const ActiveSwitch = ({ value, onValueChange, captions }: ActiveSwitchProps) => (
  <div className="flex items-center justify-between gap-3 rounded-md border border-line px-3 py-2">
    <div>
      <p className="font-medium text-sm">Aktiflik Durumu</p>
      <p className="text-faint text-xs">{value ? captions.on : captions.off}</p>
    </div>
    <ToggleSwitch label="Aktiflik Durumu" value={value} onToggle={() => onValueChange(!value)} />
  </div>
)
