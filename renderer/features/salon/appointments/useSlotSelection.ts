/*
 * Keeps the selection mode and the selected rows for the calendar. `toggleSlotSelection` decides
 * what a press does, and this hook stores the result and shows a toast if there is a notice.
 */
import { useState } from 'react'
import toast from 'react-hot-toast'
import type { UnitSchedule } from '@/services/api/appointments'
import { type SlotSelection, toggleSlotSelection } from './slotSelection'

/**
 * The keys are the notices that `toggleSlotSelection` can return.
 */
const NOTICES = {
  otherUnit: { text: 'Çoklu seçim tek bir birim içindir, yeni birim seçildi', icon: 'ℹ️' },
  onlyAtTheEnds: { text: 'Sadece baştaki veya sondaki saati kaldırabilirsiniz', icon: 'ℹ️' },
  onlyAdjacent: { text: 'Sadece bitişik saatler birleştirilebilir', icon: '⚠️' },
}

/** Several free rows of the shown day that become one appointment. */
export function useSlotSelection(day: string) {
  const [isOn, setOn] = useState(false)
  const [selection, setSelection] = useState<SlotSelection | null>(null)
  const [shownDay, setShownDay] = useState(day)
  // Setting state during render makes React render again at once, before anything is painted, so
  // rows of the old day don't appear on the new one. The comparison ends the repetition: on the
  // second pass both days are equal.
  if (shownDay !== day) {
    setShownDay(day)
    setSelection(null)
  }
  return {
    isOn,
    selection,
    toggleRow(unit: UnitSchedule, start: number) {
      const next = toggleSlotSelection(selection, unit, start)
      setSelection(next.selection)
      if (next.notice) toast(NOTICES[next.notice].text, { icon: NOTICES[next.notice].icon })
    },
    clear: () => setSelection(null),
    /** Starts or ends selecting rows. Either way, the selection is cleared. */
    switchMode() {
      setOn(!isOn)
      setSelection(null)
    },
  }
}
