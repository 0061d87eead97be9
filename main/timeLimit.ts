/** The work's outcome, or this failure when it takes longer. What the work gives after that is ignored. */
export async function withinTime<Result>(work: Promise<Result>, limitMs: number, failure: string): Promise<Result> {
  let timer: NodeJS.Timeout | undefined
  const expiry = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(failure)), limitMs)
  })
  try {
    return await Promise.race([work, expiry])
  } finally {
    clearTimeout(timer)
  }
}
