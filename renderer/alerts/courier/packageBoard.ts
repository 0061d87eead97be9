let boardsInSight = 0

/** Registers the board of package orders while it is visible with all sources. Returns the way to unregister it. */
export function registerPackageBoard(): () => void {
  boardsInSight++
  return () => void boardsInSight--
}

export const isPackageBoardInSight = () => boardsInSight > 0
