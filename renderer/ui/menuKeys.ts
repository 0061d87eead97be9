import { type KeyboardEvent, type MouseEvent, useLayoutEffect, useRef } from 'react'
import { focusContentArea } from './ContentArea'

/** The item that a key leads to from the focused one, round and round. */
export function itemForKey(key: string, items: readonly HTMLElement[]): HTMLElement | undefined {
  const current = items.findIndex(item => item.matches(':focus'))
  if (key === 'ArrowDown') return items[(current + 1) % items.length]
  if (key === 'ArrowUp') return items.at(current < 0 ? -1 : current - 1)
  if (key === 'Home') return items[0]
  if (key === 'End') return items.at(-1)
}

const entriesOf = (menu: HTMLElement) => [...menu.querySelectorAll<HTMLElement>('a, button')]

/** Tab stops once: where the focus is, or at the current page's entry. */
function keepOneStop(menu: HTMLElement) {
  const entries = entriesOf(menu)
  const focused = entries.find(entry => entry.matches(':focus'))
  const stop = focused ?? menu.querySelector('[aria-current="page"]') ?? entries[0]
  for (const entry of entries) entry.tabIndex = entry === stop ? 0 : -1
}

/** The current page's entry may lie beyond the edge, such as after a link in another page. */
function showWholly(entry: Element, menu: HTMLElement) {
  const { top, bottom } = entry.getBoundingClientRect()
  const frame = menu.getBoundingClientRect()
  if (top < frame.top || bottom > frame.bottom) entry.scrollIntoView({ block: 'nearest' })
}

/**
 * A menu of pages is one stop for the Tab key: arrow keys walk in it, and after an entry was chosen the next Tab is in
 * the page. The caller must be drawn anew whenever entries come or go.
 */
export function useMenuKeys() {
  const menu = useRef<HTMLDivElement>(null)
  const shown = useRef<Element>(null)
  useLayoutEffect(() => {
    if (!menu.current) return
    keepOneStop(menu.current)
    const current = menu.current.querySelector('[aria-current="page"]')
    if (current && current !== shown.current) showWholly(current, menu.current)
    shown.current = current
  })
  return {
    ref: menu,
    onKeyDown(event: KeyboardEvent<HTMLElement>) {
      const next = itemForKey(event.key, entriesOf(event.currentTarget))
      if (!next) return
      event.preventDefault()
      next.focus()
      keepOneStop(event.currentTarget)
    },
    onClick({ currentTarget, target }: MouseEvent<HTMLElement>) {
      const entry = target instanceof Element && target.closest('a, button')
      // A heading folds its section, and the next key is still for the menu.
      if (!entry || entry.hasAttribute('aria-expanded')) return
      const enterPage = () => {
        const { activeElement } = document
        // A page that begins with a field takes the focus by itself.
        const isInPage = activeElement?.checkVisibility() && !currentTarget.contains(activeElement)
        if (!isInPage || activeElement === document.body) focusContentArea()
      }
      // A key that is pressed while the page is being drawn comes before every timer.
      enterPage()
      // The page may have opened in a tab of its own.
      setTimeout(enterPage)
    },
  }
}
