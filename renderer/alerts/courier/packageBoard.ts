let boardsInSight = 0

/**
 * Registers the board of package orders while it is visible with all sources. Returns the function that unregisters the
 * board.
 */
export function registerPackageBoard(): () => void {
  boardsInSight++
  return () => void boardsInSight--
}

export const isPackageBoardInSight = () => boardsInSight > 0
