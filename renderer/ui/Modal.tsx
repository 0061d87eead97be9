import { X } from 'lucide-react'
import { type ReactNode, use, useEffect, useId, useMemo } from 'react'
import { Button, IconButton } from './Button'
import { lockBodyScroll } from './bodyScroll'
import { DialogLayer } from './DialogLayer'
import { DialogLock, useLock } from './dialogLock'
import { useLeaveGuard } from './leaving'

const MODAL_MAX_WIDTHS = {
  sm: '24rem',
  md: '28rem',
  lg: '32rem',
  xl: '36rem',
  '2xl': '42rem',
  '3xl': '48rem',
  '4xl': '56rem',
  '5xl': '64rem',
  '6xl': '72rem',
}

export interface ModalProps {
  /** For a dialog that its page always renders. Others are rendered only while they are open. */
  isOpen?: boolean
  onClose: () => void
  title: string
  /** Names the record or its owner, under the title. */
  subtitle?: string
  size?: keyof typeof MODAL_MAX_WIDTHS
  showCloseButton?: boolean
  /** False if the content can't be opened a second time: then only the dialog's buttons close it. */
  dismissible?: boolean
  /** Asks no question about unsaved input: the cross clearly discards it, like "İptal", or the caller asks instead. */
  closesAtOnce?: boolean
  /** Keeps the dialog open while work is running. Writes of its own content do that by themselves. */
  isLocked?: boolean
  /** Opened by an answer and not by a press: it doesn't take the focus, and Tab still leads from field to field below it. */
  isUnasked?: boolean
  children?: ReactNode
}

export function Modal({ isOpen = true, ...dialog }: ModalProps) {
  return isOpen && <OpenModal {...dialog} />
}

function OpenModal({
  onClose,
  title,
  subtitle,
  size = 'md',
  showCloseButton = true,
  dismissible = true,
  closesAtOnce = false,
  isLocked: isLockedByCaller = false,
  isUnasked,
  children,
}: Omit<ModalProps, 'isOpen'>) {
  const titleId = useId()
  const { isLocked: isSending, lock } = useLock()
  const isLocked = isLockedByCaller || isSending
  const dialog = useMemo(() => ({ isLocked, lock, closesAtOnce }), [isLocked, lock, closesAtOnce])
  const dismiss = dismissible && !isLocked ? onClose : undefined
  useEffect(lockBodyScroll, [])
  return (
    <DialogLayer
      level={50}
      isUnasked={isUnasked}
      onKey={key => key === 'Escape' && dismiss?.()}
      onBackdropClick={dismiss}
    >
      <DialogLock value={dialog}>
        <div
          role="dialog"
          aria-modal="true"
          aria-labelledby={titleId}
          className="relative flex max-h-[92vh] w-full flex-col rounded-lg bg-raised shadow-dialog"
          style={{ maxWidth: MODAL_MAX_WIDTHS[size] }}
        >
          <header className="border-b border-line py-4 pr-16 pl-6 wrap-anywhere">
            <h2 id={titleId} className="text-lg font-semibold">
              {title}
            </h2>
            {subtitle && <p className="text-sm text-muted">{subtitle}</p>}
          </header>
          {/* The padding keeps a field that the keyboard reaches from lying behind `DialogActions`. */}
          <div className="min-h-0 overflow-y-auto p-6 has-[fieldset_:focus-visible]:scroll-pb-36">{children}</div>
          {/* Last, so that Tab reaches the fields first. */}
          {showCloseButton && <CloseCross onClose={onClose} />}
        </div>
      </DialogLock>
    </DialogLayer>
  )
}

/** `close` closes the dialog around the component. If something in it is unsaved, it asks first. */
function useDialogClosing(onClose: () => void) {
  const { isLocked, closesAtOnce } = use(DialogLock)
  const { leave, question } = useLeaveGuard()
  return { isLocked, question, close: () => (closesAtOnce ? onClose() : leave(onClose)) }
}

export function CloseCross({ onClose }: { onClose: () => void }) {
  const { isLocked, close, question } = useDialogClosing(onClose)
  return (
    <>
      <IconButton
        icon={X}
        label="Kapat"
        className="absolute top-2 right-3 size-11"
        disabled={isLocked}
        onClick={close}
      />
      {question}
    </>
  )
}

/** The buttons that end a dialog. They stay in sight while its content scrolls. */
export const DialogActions = ({ children }: { children: ReactNode }) => (
  <div className="sticky -bottom-6 -mx-6 mt-6 -mb-6 flex flex-wrap justify-end gap-3 rounded-b-lg border-t border-line bg-raised px-6 py-4 [&>button]:min-h-11 [&>div>button]:min-h-11">
    {children}
  </div>
)

interface CloseButtonProps {
  onClose: () => void
  label?: string
  disabled?: boolean
}

/** Closes the dialog, and first asks about unsaved input. A plain `Button` fits where closing shouldn't ask. */
export function CloseButton({ onClose, label = 'Kapat', disabled = false }: CloseButtonProps) {
  const { isLocked, close, question } = useDialogClosing(onClose)
  return (
    <>
      <Button look="secondary" disabled={isLocked || disabled} onClick={close}>
        {label}
      </Button>
      {question}
    </>
  )
}

/** The only button of a dialog in which there is nothing to confirm. */
export const DialogClose = (button: CloseButtonProps) => (
  <DialogActions>
    <CloseButton {...button} />
  </DialogActions>
)
