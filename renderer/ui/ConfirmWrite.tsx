/*
 * Joins a question to the write it confirms. Confirming runs `useWrite`, whose state goes back to
 * `ConfirmDialog` as `save`, so the dialog shows the progress and stays locked while it sends.
 */
import { ConfirmDialog, type ConfirmDialogProps } from './ConfirmDialog'
import { useWrite, type WriteOptions } from './useWrite'

interface ConfirmWriteProps<Answer>
  extends Omit<ConfirmDialogProps, 'isOpen' | 'isLoading' | 'save' | 'onConfirm' | 'children'>,
    Pick<WriteOptions<void, Answer>, 'seen' | 'changes' | 'done' | 'failed' | 'errorText' | 'onDone'> {
  send: (extra: { idempotencyKey: string }) => Promise<Answer>
  /** Unless given, the question stays open for another try. */
  closesOnFailure?: boolean
}

/** Asks before it sends: `{toDelete && <ConfirmWrite title="Sil" send={() => api.delete(toDelete.id)} … />}`. */
export function ConfirmWrite<Answer>({
  send,
  seen,
  changes,
  done,
  failed,
  errorText,
  onDone,
  closesOnFailure = false,
  ...question
}: ConfirmWriteProps<Answer>) {
  const write = useWrite<void, Answer>({
    // The write has no input, so the first argument is dropped and `send` gets only the
    // idempotency key.
    send: (_, extra) => send(extra),
    seen,
    changes,
    done,
    failed,
    errorText,
    onDone,
    onClose: question.onClose,
    onFailed: closesOnFailure ? question.onClose : undefined,
  })
  // `onClose` is still in `question`, so cancelling and the write share one way to close.
  return <ConfirmDialog save={write} onConfirm={() => write.run()} {...question} />
}
