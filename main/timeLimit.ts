/** Rejects with the text `failure` when the work takes longer than the limit. The work's later outcome is ignored. */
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
