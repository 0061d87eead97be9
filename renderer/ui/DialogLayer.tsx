import {
  type ReactNode,
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { createPortal } from 'react-dom'
import { enterLayer, focusTrail, openLayer, useFloatingHost } from './floating'
import { RecordReading } from './recordReading'
import { UnsavedChanges, useDialogPlace } from './unsavedChanges'

interface DialogLayerProps {
  /** Stacking level: dialogs 50, confirmations 60, viewers 70. */
  level: number
  /** Called while the layer is the topmost one. Escape is left out while something in the layer is unsaved. */
  onKey?: (key: string) => void
  /** Not called while something in the layer is unsaved. */
  onBackdropClick?: () => void
  isDark?: boolean
  /** For a layer that appears by itself: it doesn't take the focus, and Tab still leads from field to field below it. */
  isUnasked?: boolean
  children: ReactNode
}

// React passes the events of a dialog on to the component that opened it, which may be a form or a clickable row.
const keepInside = (event: SyntheticEvent) => event.stopPropagation()

/** The dimmed layer over the whole window in which a dialog lies. */
export function DialogLayer({ level, onKey, onBackdropClick, isDark = false, isUnasked, children }: DialogLayerProps) {
  const host = useFloatingHost()
  const layer = useRef<HTMLDivElement>(null)
  const { place, fields } = useDialogPlace()
  const [trail] = useState(focusTrail)
  const pressKey = useEffectEvent((key: string) => {
    if (key !== 'Escape' || !place.hasUnsaved()) onKey?.(key)
  })
  useEffect(() => {
    if (!host || !layer.current) return
    const stopWatching = fields.watch(layer.current)
    const closeLayer = openLayer({ element: layer.current, level, onKey: key => pressKey(key), isUnasked, trail })
    return () => {
      stopWatching()
      closeLayer()
    }
  }, [host, level, isUnasked, fields, trail])
  useLayoutEffect(() => {
    if (host && layer.current && !isUnasked) enterLayer(layer.current, level)
  }, [host, level, isUnasked])

  if (!host) return null
  return createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: nothing can be pressed here, events only end here
    <div
      ref={layer}
      role="presentation"
      className="fixed inset-0 flex items-center justify-center p-4 text-ink"
      style={{ zIndex: level }}
      onClick={keepInside}
      onSubmit={keepInside}
    >
      <div
        aria-hidden
        data-backdrop
        className={`absolute inset-0 ${isDark ? 'bg-backdrop-dark' : 'bg-backdrop'}`}
        onClick={() => place.hasUnsaved() || onBackdropClick?.()}
      />
      <RecordReading value={null}>
        <UnsavedChanges value={place}>{children}</UnsavedChanges>
      </RecordReading>
    </div>,
    host,
  )
}
