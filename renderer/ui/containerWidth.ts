import { type RefObject, useLayoutEffect } from 'react'

/** Pixels of content width from which each variant `cw-…` applies. */
export const CONTAINER_BREAKPOINTS = { xs: 480, sm: 640, md: 768, lg: 1024, xl: 1280, '2xl': 1536 }

export type ContainerBreakpoint = keyof typeof CONTAINER_BREAKPOINTS

/** Hides an element below a width. From that width on, its children are laid out in its place. */
export const SHOWN_FROM: Record<ContainerBreakpoint, string> = {
  xs: 'hidden cw-xs:contents',
  sm: 'hidden cw-sm:contents',
  md: 'hidden cw-md:contents',
  lg: 'hidden cw-lg:contents',
  xl: 'hidden cw-xl:contents',
  '2xl': 'hidden cw-2xl:contents',
}

/** Hides an element from a width on. */
export const HIDDEN_FROM: Record<ContainerBreakpoint, string> = {
  xs: 'cw-xs:hidden',
  sm: 'cw-sm:hidden',
  md: 'cw-md:hidden',
  lg: 'cw-lg:hidden',
  xl: 'cw-xl:hidden',
  '2xl': 'cw-2xl:hidden',
}

/** The names of the breakpoints that a width reaches, for `data-cw`. */
export const containerWidthClasses = (width: number) =>
  Object.entries(CONTAINER_BREAKPOINTS)
    .filter(([, from]) => from <= width)
    .map(([name]) => name)
    .join(' ')

/** From the area that was visible last. New areas start with it, so that a new tab's first paint is right. */
let lastWidthClasses = ''

export const lastContainerWidthClasses = () => lastWidthClasses

const isVisible = (element: Element) => element.getClientRects().length > 0

function contentWidth(element: Element) {
  const { paddingLeft, paddingRight } = getComputedStyle(element)
  return element.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight)
}

function applyWidth(element: HTMLElement, measured: number) {
  const width = Number.isFinite(measured) ? Math.max(0, measured) : 0
  const classes = containerWidthClasses(width)
  if (width > 0) lastWidthClasses = classes
  if (element.dataset.cw !== classes) element.dataset.cw = classes
}

/** Keeps an element's `data-cw` current. A hidden element keeps its value: showing its tab needs no new layout. */
export function useContainerWidthAttribute(ref: RefObject<HTMLElement | null>) {
  useLayoutEffect(() => {
    const element = ref.current
    if (!element) return
    if (isVisible(element)) applyWidth(element, contentWidth(element))
    else if (lastWidthClasses) element.dataset.cw = lastWidthClasses
    if (typeof ResizeObserver === 'undefined') return
    const observer = new ResizeObserver(([entry]) => {
      if (entry && (entry.contentRect.width > 0 || isVisible(element))) applyWidth(element, entry.contentRect.width)
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [ref])
}
