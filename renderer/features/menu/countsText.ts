type Count = readonly [count: number | undefined, what: string]

/** "3 ürün eklendi, 1 atlandı": the first count is always shown, the others only above 0. */
export const countsText = (counts: readonly Count[]) =>
  counts.flatMap(([count = 0, what], index) => (index === 0 || count > 0 ? `${count} ${what}` : [])).join(', ')
