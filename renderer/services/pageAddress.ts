let isOwnLoad = false

/** Loads the whole page again, so that no data in memory outlives a session. Callers ask about unsaved work before. */
export function reloadPage() {
  isOwnLoad = true
  location.reload()
}

/** Whether the program itself reloads the page. True only once for each reload. */
export function takeOwnLoad() {
  const wasOwn = isOwnLoad
  isOwnLoad = false
  return wasOwn
}

/**
 * Loads the whole page at another route. Routes are in the fragment of the address: the host's content server knows
 * only files and would answer 404 to any other address.
 */
export function loadPageAt(route: string) {
  location.replace(`#${route}`)
  reloadPage()
}

export const isPageAt = (route: string) => location.hash.slice(1).split('?')[0] === route
