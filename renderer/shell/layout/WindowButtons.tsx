/*
 * Draws the buttons to minimize, maximize and close the window, and hands each click to
 * `window.desktopBridge`.
 */
import { Minus, Square, X } from 'lucide-react'

const BUTTON = 'inline-flex h-10 w-11 items-center justify-center text-muted hover:bg-sunken hover:text-ink'

/** The window's own buttons. In a plain browser there is no window to move, and they do nothing. */
export function WindowButtons() {
  const { desktopBridge } = window
  // An area that drags the window takes the clicks for itself, so the buttons are excluded from it
  // by `no-drag`. The `ml-auto` pushes them to the far end of a flex row.
  return (
    <div className="ml-auto flex [-webkit-app-region:no-drag]">
      <button type="button" className={BUTTON} aria-label="Küçült" onClick={() => desktopBridge?.minimizeWindow?.()}>
        <Minus className="size-4" aria-hidden />
      </button>
      <button type="button" className={BUTTON} aria-label="Büyüt" onClick={() => desktopBridge?.maximizeWindow?.()}>
        <Square className="size-3.5" aria-hidden />
      </button>
      <button
        type="button"
        className={`${BUTTON} hover:bg-red hover:text-on-accent`}
        aria-label="Kapat"
        onClick={() => desktopBridge?.closeWindow?.()}
      >
        <X className="size-4" aria-hidden />
      </button>
    </div>
  )
}
