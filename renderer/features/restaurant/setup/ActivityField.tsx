/*
 * Shows a labelled on/off switch with the state in words and keeps no state itself: a toggle hands
 * the opposite of the value to the parent, which must pass it back.
 */
import { ToggleSwitch } from '@/ui/ToggleSwitch'

interface ActivityFieldProps {
  what: 'Bölge' | 'Masa'
  value: boolean
  onValueChange: (value: boolean) => void
}

/** Whether a zone or a table is in use. */
export const ActivityField = ({ what, value, onValueChange }: ActivityFieldProps) => (
  <div className="flex items-center justify-between gap-4">
    <span>
      <span className="block font-medium text-sm">Aktiflik Durumu</span>
      <span className="text-faint text-sm">
        {what} {value ? 'aktif' : 'devre dışı'}
      </span>
    </span>
    <ToggleSwitch label="Aktiflik Durumu" value={value} onToggle={() => onValueChange(!value)} />
  </div>
)
