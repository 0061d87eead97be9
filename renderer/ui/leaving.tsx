import { use, useEffect, useEffectEvent, useState } from 'react'
import { ConfirmDialog } from './ConfirmDialog'
import { UnsavedChanges, type UnsavedWork, useClosingPlace, waitForWrites } from './unsavedChanges'

export const LEAVE_QUESTION = 'Kaydedilmemiş bilgiler kaybolacak. Yine de ayrılmak istiyor musunuz?'

interface LeaveQuestionProps {
  place: UnsavedWork
  message?: string
  leaveText?: string
  stayText?: string
  onLeave: () => void
  onStay: () => void
}

/** Waits until no write is under way in `place`. Then it asks if something is still unsaved, and otherwise leaves. */
export function LeaveQuestion({
  place,
  message = LEAVE_QUESTION,
  leaveText = 'Ayrıl',
  stayText = 'Kal',
  onLeave,
  onStay,
}: LeaveQuestionProps) {
  const [isAsked, setAsked] = useState(() => !place.isSaving())
  const goOn = useEffectEvent(() => (place.hasUnsaved() ? setAsked(true) : onLeave()))
  const waitForSaved = useEffectEvent(() => waitForWrites(place))
  useEffect(() => {
    if (isAsked) return
    let isGone = false
    waitForSaved().then(() => isGone || goOn())
    return () => {
      isGone = true
    }
  }, [isAsked])
  return (
    <ConfirmDialog
      isOpen={isAsked}
      type="warning"
      title="Kaydedilmemiş değişiklikler"
      message={message}
      confirmText={leaveText}
      cancelText={stayText}
      onConfirm={onLeave}
      onClose={onStay}
    />
  )
}

/**
 * For an action that closes or replaces a form that may be half filled. `leave` runs the action at once, or shows the
 * `question` first if the dialog, tab or page around the caller has unsaved input.
 */
export function useLeaveGuard(own?: Partial<UnsavedWork>) {
  const place = { ...use(UnsavedChanges), ...own }
  const [held, setHeld] = useState<{ go: () => void } | null>(null)
  const goAtOnce = (go: () => void) => {
    setHeld(null)
    go()
  }
  return {
    leave: (go: () => void) => (place.hasUnsaved() ? setHeld({ go }) : goAtOnce(go)),
    question: held && <LeaveQuestion place={place} onLeave={() => goAtOnce(held.go)} onStay={() => setHeld(null)} />,
  }
}

/** For a form that another one can replace. Its changes only count inside `<UnsavedChanges value={place}>`. */
export function useReplaceGuard() {
  const place = useClosingPlace()
  return { place, ...useLeaveGuard(place) }
}
