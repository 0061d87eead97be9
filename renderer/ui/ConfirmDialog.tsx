import { type LucideIcon, Trash2, TriangleAlert, X } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { Button, IconButton } from './Button'
import { DialogLayer } from './DialogLayer'
import { SentFields } from './SentFields'
import { useOpenQuestion } from './useOpenQuestion'
import type { useWrite } from './useWrite'

export type ConfirmTone = 'danger' | 'warning' | 'info'

const BADGES = {
  danger: 'bg-red-soft text-red-ink',
  warning: 'bg-amber-soft text-amber-ink',
  info: 'bg-blue-soft text-blue-ink',
} satisfies Record<ConfirmTone, string>

export interface ConfirmProps {
  isOpen?: boolean
  onClose: () => void
  /** The dialog stays open until the caller closes it, so that the user can try again after a failure. */
  onConfirm: () => void
  title: string
  message: ReactNode
  confirmText?: string
  cancelText?: string
  isLoading?: boolean
}

export interface ConfirmDialogProps extends ConfirmProps {
  /**
   * The result of `useWrite`. While it sends, the dialog can't be closed. Opening the dialog refetches the figures that
   * the write's `seen` compares.
   */
  save?: Pick<ReturnType<typeof useWrite>, 'isPending' | 'openQuestion'>
  type?: ConfirmTone
  /** Unless given, a bin for `danger` and a warning triangle for other types. */
  icon?: LucideIcon
  /** Ignores the backdrop and the close symbol while the work runs. */
  lockWhileLoading?: boolean
  /** Between the message and the buttons, for example a field for the reason. */
  children?: ReactNode
}

/** A question above every other dialog. */
export function ConfirmDialog({ isOpen = true, ...question }: ConfirmDialogProps) {
  return isOpen && <OpenConfirmDialog {...question} />
}

function OpenConfirmDialog({
  onClose,
  onConfirm,
  title,
  message,
  confirmText = 'Onayla',
  cancelText = 'Vazgeç',
  type = 'danger',
  icon: Icon = type === 'danger' ? Trash2 : TriangleAlert,
  save,
  isLoading = save?.isPending ?? false,
  lockWhileLoading = save !== undefined,
  children,
}: Omit<ConfirmDialogProps, 'isOpen'>) {
  const id = useId()
  const isLocked = isLoading && lockWhileLoading
  useOpenQuestion(save)
  return (
    <DialogLayer level={60} onBackdropClick={isLocked ? undefined : onClose}>
      <div
        role="alertdialog"
        aria-modal="true"
        aria-labelledby={`${id}-title`}
        aria-describedby={`${id}-message`}
        className="relative flex max-h-full w-full max-w-md flex-col rounded-lg bg-raised p-6 text-center shadow-dialog"
      >
        <div className={`mx-auto flex size-12 shrink-0 items-center justify-center rounded-full ${BADGES[type]}`}>
          <Icon size={24} aria-hidden />
        </div>
        <h2 id={`${id}-title`} className="mt-4 text-lg font-semibold wrap-anywhere">
          {title}
        </h2>
        <div className="mt-2 min-h-0 overflow-y-auto">
          <p id={`${id}-message`} className="whitespace-pre-line text-muted wrap-anywhere">
            {message}
          </p>
          {children && <SentFields isSending={isLoading}>{children}</SentFields>}
        </div>
        <div className="mt-6 flex gap-3">
          <Button look="secondary" className="flex-1" disabled={isLoading} onClick={onClose}>
            {cancelText}
          </Button>
          <Button look={type} className="flex-1" busy={isLoading && 'İşleniyor...'} onClick={onConfirm}>
            {confirmText}
          </Button>
        </div>
        <IconButton icon={X} label="Kapat" className="absolute top-3 right-3" disabled={isLocked} onClick={onClose} />
      </div>
    </DialogLayer>
  )
}
