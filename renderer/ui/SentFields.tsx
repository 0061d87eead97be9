import { type ReactNode, useLayoutEffect, useRef } from 'react'

interface SentFieldsProps {
  isSending: boolean
  className?: string
  children: ReactNode
}

/** The fields of a form. While it is sent nothing can be typed: that would neither be sent nor stay. */
export function SentFields({ isSending, className = 'contents', children }: SentFieldsProps) {
  useFocusKept(isSending)
  return (
    <fieldset disabled={isSending} className={className}>
      {children}
    </fieldset>
  )
}

/** What is locked loses the focus, and after a refusal the work goes on where it was. */
function useFocusKept(isLocked: boolean) {
  const focused = useRef<Element | null>(null)
  useLayoutEffect(() => {
    const { activeElement, body } = document
    if (isLocked) focused.current = activeElement
    else if (activeElement === body && focused.current instanceof HTMLElement)
      focused.current.focus({ preventScroll: true })
  }, [isLocked])
}
