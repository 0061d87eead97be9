import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { ConfirmDialog, type ConfirmDialogProps } from '@/ui/ConfirmDialog'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { isStaleStateError, marketplaceErrorText } from './errorTexts'

interface DecisionOptions<Step extends object, Answer>
  extends Omit<WriteOptions<Step, Answer>, 'errorText' | 'changes'> {
  /** Whether a form for the decision is open. The decision counts for the figures with which it opened. */
  isOpen?: boolean
  /** Called if the record has changed since the decision. After any other failure the typed values stay for a retry. */
  onStale?: () => void
}

type Question = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmText' | 'type'>

/**
 * A step that concerns a seller's money. An invalid one only shows its error; a valid one is sent after a confirmation.
 */
export function useDecision<Step extends object, Answer>({
  isOpen,
  onStale,
  onDone,
  onFailed,
  ...options
}: DecisionOptions<Step, Answer>) {
  const [asked, setAsked] = useState<Step | null>(null)
  const write = useWrite({
    ...options,
    // Transfers settle debts and refunds create them, so everything is refreshed.
    changes: ['store'],
    errorText: marketplaceErrorText,
    onDone(answer, step) {
      setAsked(null)
      onDone?.(answer, step)
    },
    onFailed(error, step) {
      setAsked(null)
      onFailed?.(error, step)
      if (isStaleStateError(error)) onStale?.()
    },
  })
  useOpenQuestion(write, isOpen)
  return {
    isPending: write.isPending,
    /** The step that waits for its confirmation. */
    asked,
    /** Takes the step, or the text of its error. */
    decide(step: Step | string) {
      if (typeof step === 'string') toast.error(step)
      else setAsked(step)
    },
    question(textsOf: (step: Step) => Question) {
      if (!asked) return null
      return (
        <ConfirmDialog
          confirmText="Onayla ve uygula"
          icon={TriangleAlert}
          save={write}
          onConfirm={() => write.run(asked)}
          onClose={() => setAsked(null)}
          {...textsOf(asked)}
        />
      )
    },
  }
}
