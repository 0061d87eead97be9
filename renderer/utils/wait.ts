export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** The promise's value. Undefined if it takes longer than `ms`. */
export const inTime = <Value>(promise: Promise<Value>, ms: number): Promise<Value | undefined> =>
  Promise.race([promise, wait(ms).then(() => undefined)])
