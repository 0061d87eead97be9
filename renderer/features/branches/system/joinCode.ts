const SHORTEST_CODE = 6
const LONGEST_CODE = 12

/** A code as it was read out or pasted. Not by the Turkish rules: codes have no İ. */
export const toJoinCode = (typed: string) => typed.replace(/\s/g, '').toUpperCase().slice(0, LONGEST_CODE)

export const canJoinWith = (code: string) => code.length >= SHORTEST_CODE
