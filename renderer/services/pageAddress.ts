let isOwnLoad = false

/** Loads the whole page anew, so that nothing in memory outlives a session. Whoever wanted that was asked before. */
export function reloadPage() {
  isOwnLoad = true
  location.reload()
}

/** Tells once whether the page goes because the program itself loads it anew. */
export function takeOwnLoad() {
  const wasOwn = isOwnLoad
  isOwnLoad = false
  return wasOwn
}

/**
 * The same at another route. Routes live in the fragment of the address: the host's content server knows files only and
 * would answer 404 to any other way.
 */
export function loadPageAt(route: string) {
  location.replace(`#${route}`)
  reloadPage()
}

export const isPageAt = (route: string) => location.hash.slice(1).split('?')[0] === route
