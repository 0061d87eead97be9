let boardsInSight = 0

/** For the board of package orders while the user sees it with the orders of all sources. Returns the way to sign off. */
export function registerPackageBoard(): () => void {
  boardsInSight++
  return () => void boardsInSight--
}

export const isPackageBoardInSight = () => boardsInSight > 0
