import { matchRoutes, type RouteObject } from 'react-router'

const MOST_BRANCHES = 500

/**
 * Returns a function that finds the route of a path, with only those children that lead to it. The router ranks all its
 * routes at each render: a single branch costs nothing.
 */
export function branchFinder(routes: RouteObject[]) {
  const known = new Map<string, RouteObject[]>()
  return (pathname: string) => {
    const branch = known.get(pathname) ?? findBranch(routes, pathname)
    if (known.size >= MOST_BRANCHES) known.clear()
    known.set(pathname, branch)
    return branch
  }
}

const findBranch = (routes: RouteObject[], pathname: string) =>
  (matchRoutes(routes, pathname) ?? []).reduceRight<RouteObject[]>(
    (children, { route }) => [route.index ? route : { ...route, children }],
    [],
  )
