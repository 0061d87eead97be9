import { type ReactNode, useRef, useState } from 'react'
import { lastContainerWidthClasses, useContainerWidthAttribute } from './containerWidth'
import { FloatingHost } from './floating'

/** The frame of a full-window layout: a row that never scrolls itself. */
export const SHELL_ROOT_CLASS = 'flex h-screen w-full overflow-hidden bg-page'

/**
 * The scrolling main element around a page, one for each workspace tab. Dialogs and lists that a page opens are drawn in
 * it, above everything, and hide with it: nothing around it may make a stacking context of its own (`transform`,
 * `isolate`, a `z-index`). The end of a long page can be scrolled above the floating buttons; a page that fills the area
 * and scrolls by itself says so with `data-fills-area`.
 */
export function ContentArea({ children }: { children: ReactNode }) {
  const area = useRef<HTMLElement>(null)
  const [host, setHost] = useState<HTMLElement | null>(null)
  const [firstClasses] = useState(lastContainerWidthClasses)
  useContainerWidthAttribute(area)
  return (
    <main
      ref={area}
      data-content-area=""
      data-cw={firstClasses}
      className="relative min-w-0 flex-1 overflow-auto p-6 [scrollbar-gutter:stable] not-has-[[data-fills-area]]:pb-24"
    >
      <FloatingHost value={host}>{children}</FloatingHost>
      <div ref={setHost} />
    </main>
  )
}
