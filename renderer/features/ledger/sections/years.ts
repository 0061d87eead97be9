/** The current year and the next ones. A negative number gives the previous ones, newest first: `yearOptions(-4)`. */
export function yearOptions(further: number, now = new Date()) {
  const step = Math.sign(further)
  return Array.from({ length: Math.abs(further) + 1 }, (_, index) => {
    const year = String(now.getFullYear() + index * step)
    return { value: year, label: year }
  })
}
