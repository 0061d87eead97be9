import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { ConfirmDialog, type ConfirmDialogProps } from '@/ui/ConfirmDialog'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { isStaleStateError, marketplaceErrorText } from './errorTexts'

interface DecisionOptions<Step extends object, Answer>
  extends Omit<WriteOptions<Step, Answer>, 'errorText' | 'changes'> {
  /** The record isn't any more what was decided on. After any other failure what was typed stays for another try. */
  onStale?: () => void
}

type Question = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmText' | 'type'>

/** A step with a seller's money: what speaks against it is told, everything else is asked about once and then sent. */
export function useDecision<Step extends object, Answer>({
  onStale,
  onDone,
  onFailed,
  ...options
}: DecisionOptions<Step, Answer>) {
  const [asked, setAsked] = useState<Step | null>(null)
  const write = useWrite({
    ...options,
    // Transfers take debts, refunds make them: everything may look different.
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
  return {
    isPending: write.isPending,
    /** What the question on the screen is about. */
    asked,
    /** Takes the step, or what speaks against it. */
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
