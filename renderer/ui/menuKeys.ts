import { type KeyboardEvent, type MouseEvent, useLayoutEffect, useRef } from 'react'
import { focusContentArea } from './ContentArea'

/** The item to which a key moves the focus. After the last item comes the first one again. */
export function itemForKey(key: string, items: readonly HTMLElement[]): HTMLElement | undefined {
  const current = items.findIndex(item => item.matches(':focus'))
  if (key === 'ArrowDown') return items[(current + 1) % items.length]
  if (key === 'ArrowUp') return items.at(current < 0 ? -1 : current - 1)
  if (key === 'Home') return items[0]
  if (key === 'End') return items.at(-1)
}

const entriesOf = (menu: HTMLElement) => [...menu.querySelectorAll<HTMLElement>('a, button')]

/** Tab reaches only one entry of the menu: the focused one, or else that of the current page. */
function keepOneStop(menu: HTMLElement) {
  const entries = entriesOf(menu)
  const focused = entries.find(entry => entry.matches(':focus'))
  const stop = focused ?? menu.querySelector('[aria-current="page"]') ?? entries[0]
  for (const entry of entries) entry.tabIndex = entry === stop ? 0 : -1
}

/** Scrolls to the current page's entry, which may be out of sight when a link in another page led here. */
function showWholly(entry: Element, menu: HTMLElement) {
  const { top, bottom } = entry.getBoundingClientRect()
  const frame = menu.getBoundingClientRect()
  if (top < frame.top || bottom > frame.bottom) entry.scrollIntoView({ block: 'nearest' })
}

/**
 * Makes a menu of pages a single stop for the Tab key. Arrow keys move inside the menu, and after a choice the next Tab
 * is in the page. The caller must render whenever entries are added or removed: otherwise Tab stops at each new entry,
 * or no longer reaches the menu.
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
      // A heading only folds its section, so the focus stays in the menu.
      if (!entry || entry.hasAttribute('aria-expanded')) return
      const enterPage = () => {
        const { activeElement } = document
        // A page that begins with a field takes the focus by itself.
        const isInPage = activeElement?.checkVisibility() && !currentTarget.contains(activeElement)
        if (!isInPage || activeElement === document.body) focusContentArea()
      }
      // Now, because a key that is pressed while the page renders arrives before any timer.
      enterPage()
      // And later, because the page may have opened in a workspace tab of its own.
      setTimeout(enterPage)
    },
  }
}
