import { useCallback } from 'react'
import { resolveValue, type Toast, ToastBar, useToaster } from 'react-hot-toast'

const POSITION = 'top-right'

/**
 * Short messages in the corner. A press on one reaches the page behind it, except on the message's own buttons.
 * Messages disappear on time even under the pointer: the library's own `Toaster` would wait until the pointer has left.
 */
export function Toasts() {
  const { toasts, handlers } = useToaster()
  return (
    <div
      className="pointer-events-none fixed inset-x-4 z-9999"
      // On a small screen, the alerts may fill the whole height. The message then covers one of them.
      style={{ top: 'min(52px + var(--alert-column-height, 0px), 100vh - 8rem)' }}
    >
      {toasts.map(toast => (
        <PlacedToast
          key={toast.id}
          toast={toast}
          offset={handlers.calculateOffset(toast, { defaultPosition: POSITION })}
          onHeight={handlers.updateHeight}
        />
      ))}
    </div>
  )
}

interface PlacedToastProps {
  toast: Toast
  offset: number
  onHeight: (id: string, height: number) => void
}

function PlacedToast({ toast, offset, onHeight }: PlacedToastProps) {
  const { id } = toast
  const isMeasured = toast.height !== undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: a toast that replaces another one under its id gets its element, but is invisible until it is measured itself
  const measure = useCallback(
    (place: HTMLDivElement) => {
      const observer = new ResizeObserver(() => onHeight(id, place.offsetHeight))
      observer.observe(place)
      return () => observer.disconnect()
    },
    [id, onHeight, isMeasured],
  )
  return (
    <div
      ref={measure}
      className={`absolute top-0 right-0 transition-transform ${toast.visible ? '[&_a]:pointer-events-auto [&_button]:pointer-events-auto' : ''}`}
      style={{ transform: `translateY(${offset}px)` }}
    >
      {toast.type === 'custom' ? (
        resolveValue(toast.message, toast)
      ) : (
        <ToastBar
          toast={toast}
          position={POSITION}
          style={{ pointerEvents: 'none', outline: '1px solid transparent' }}
        />
      )}
    </div>
  )
}
