import { use, useState } from 'react'
import { ConfirmDialog } from './ConfirmDialog'
import { type ClosingPlace, UnsavedChanges, useClosingPlace } from './unsavedChanges'

export const LEAVE_QUESTION = 'Kaydedilmemiş bilgiler kaybolacak. Yine de ayrılmak istiyor musunuz?'

interface LeaveQuestionProps {
  onLeave: () => void
  onStay: () => void
}

export const LeaveQuestion = ({ onLeave, onStay }: LeaveQuestionProps) => (
  <ConfirmDialog
    type="warning"
    title="Kaydedilmemiş değişiklikler"
    message={LEAVE_QUESTION}
    confirmText="Ayrıl"
    cancelText="Kal"
    onConfirm={onLeave}
    onClose={onStay}
  />
)

/**
 * For whatever takes the place of something that may be half filled. `leave` goes there at once, or shows the `question`
 * first while something in the place is unsaved.
 */
export function useLeaving(place: Pick<ClosingPlace, 'hasUnsaved'> = use(UnsavedChanges)) {
  const [held, setHeld] = useState<{ go: () => void } | null>(null)
  const stay = () => setHeld(null)
  return {
    leave: (go: () => void) => (place.hasUnsaved() ? setHeld({ go }) : go()),
    question: held && (
      <LeaveQuestion
        onLeave={() => {
          stay()
          held.go()
        }}
        onStay={stay}
      />
    ),
  }
}

/** For one form among rows or steps, where another can open in its place. The form lies in `<UnsavedChanges value={place}>`. */
export function useReplacing() {
  const place = useClosingPlace()
  return { place, ...useLeaving(place) }
}
