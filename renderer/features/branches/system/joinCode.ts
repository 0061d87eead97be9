const SHORTEST_CODE = 6
const LONGEST_CODE = 12

/** Cleans up a typed or pasted code. Turkish upper case would be wrong: codes contain no İ. */
export const toJoinCode = (typed: string) => typed.replace(/\s/g, '').toUpperCase().slice(0, LONGEST_CODE)

export const canJoinWith = (code: string) => code.length >= SHORTEST_CODE
