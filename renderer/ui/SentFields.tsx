import { type ReactNode, useLayoutEffect, useRef } from 'react'

interface SentFieldsProps {
  isSending: boolean
  className?: string
  children: ReactNode
}

/** Disables the fields of a form while it is sent: input typed then would neither be sent nor kept. */
export function SentFields({ isSending, className = 'contents', children }: SentFieldsProps) {
  useFocusKept(isSending)
  return (
    <fieldset disabled={isSending} className={className}>
      {children}
    </fieldset>
  )
}

/** A locked field loses the focus. It gets the focus back afterwards, so that the user can go on after a refusal. */
function useFocusKept(isLocked: boolean) {
  const focused = useRef<Element | null>(null)
  useLayoutEffect(() => {
    const { activeElement, body } = document
    if (isLocked) focused.current = activeElement
    else if (activeElement === body && focused.current instanceof HTMLElement)
      focused.current.focus({ preventScroll: true })
  }, [isLocked])
}

/**
 * Locks the form around the pressed control while `isSending`, for an answer that closes it: input typed meanwhile would
 * be lost. Without a form, the nearest dialog, section or table cell is locked.
 */
export function useClosingForm(isSending: boolean) {
  useFocusKept(isSending)
  useLayoutEffect(() => {
    if (!isSending) return
    const pressed = document.activeElement
    const form = pressed?.closest('form') ?? pressed?.closest('[role=dialog], section, td, th')
    form?.toggleAttribute('inert', true)
    return () => void form?.toggleAttribute('inert', false)
  }, [isSending])
}

/**
 * Locks the rows of a list while they are sent: the answer removes them, and a change made meanwhile would be lost. Rows
 * that the user adds meanwhile stay open. Returns the ref for the list.
 */
export function useSentRows<List extends HTMLElement>(isSending: boolean) {
  const list = useRef<List>(null)
  useLayoutEffect(() => {
    if (!isSending) return
    const rows = [...(list.current?.children ?? [])]
    for (const row of rows) row.toggleAttribute('inert', true)
    return () => {
      for (const row of rows) row.toggleAttribute('inert', false)
    }
  }, [isSending])
  return list
}
