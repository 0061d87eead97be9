/** Runs a step that the program can do without: a failure is logged and the work goes on. */
export function attempt<Result>(failure: string, step: () => Result): Result | undefined {
  try {
    return step()
  } catch (error) {
    console.error(`[Main] ${failure}:`, error)
  }
}
