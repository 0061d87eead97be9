const STANDARD_PAGE_SIZES = [5, 10, 20, 50, 100, 200, 500]

/** The standard sizes up to the total, and the total itself. */
export function pageSizeOptions(totalCount: number) {
  const sizes = STANDARD_PAGE_SIZES.filter(size => size <= totalCount)
  if (totalCount > 0 && !sizes.includes(totalCount)) sizes.push(totalCount)
  return sizes.length > 0 ? sizes : [20]
}

export const pageSizeLabel = (size: number, totalCount: number) =>
  size === totalCount && !STANDARD_PAGE_SIZES.includes(size) ? `Tümü (${size})` : String(size)

const pagesBetween = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index)

/** The first and the last page, the current one and its neighbours, and "..." for the pages left out. */
export function pageNumberItems(current: number, total: number): (number | '...')[] {
  if (total <= 7) return pagesBetween(1, total)
  return [
    1,
    ...(current > 3 ? (['...'] as const) : []),
    ...pagesBetween(Math.max(2, current - 1), Math.min(total - 1, current + 1)),
    ...(current < total - 2 ? (['...'] as const) : []),
    total,
  ]
}
