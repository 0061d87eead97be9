/** A `ref` for an element that may open below the visible part of the page. */
export const bringIntoView = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })
