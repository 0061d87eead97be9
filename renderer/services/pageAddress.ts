/**
 * Loads the whole page anew at a route, so that nothing in memory outlives a session. Routes live in the fragment of the
 * address: the host's content server knows files only and would answer 404 to any other way.
 */
export function loadPageAt(route: string) {
  location.replace(`#${route}`)
  location.reload()
}

export const isPageAt = (route: string) => location.hash.slice(1).split('?')[0] === route
