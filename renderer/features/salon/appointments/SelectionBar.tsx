import { Button } from '@/ui/Button'
import { minutesOfSelection, type SlotSelection, timeRangeText } from './slotSelection'

interface SelectionBarProps {
  selection: SlotSelection | null
  onClear: () => void
  onConfirm: (selection: SlotSelection) => void
}

/** Above the calendar while several rows are being chosen: the time that they cover, and a button to book it. */
export const SelectionBar = ({ selection, onClear, onConfirm }: SelectionBarProps) => (
  <div className="mb-4 flex min-h-14 flex-wrap items-center gap-3 rounded-lg bg-accent-soft px-4 py-2 text-accent-ink">
    {selection ? (
      <>
        <p className="mr-auto font-medium tabular-nums">
          {selection.chairName} • {timeRangeText(selection.starts[0] ?? 0, minutesOfSelection(selection))}
        </p>
        <Button look="secondary" onClick={onClear}>
          Temizle
        </Button>
        <Button onClick={() => onConfirm(selection)}>Seçili saatlerle randevu oluştur</Button>
      </>
    ) : (
      <p>Bitişik boş saatlere tıklayarak tek bir birim üzerinde aralık seçin, ardından onaylayın.</p>
    )}
  </div>
)
