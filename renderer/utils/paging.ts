const PAGE_SIZES = [5, 10, 20, 50, 100, 200, 500]

/** The standard page sizes up to `totalCount`, and `totalCount` itself for all rows in one page. */
export function pageSizeOptions(
  totalCount: number,
  { most = Number.POSITIVE_INFINITY, current = 0 }: { most?: number; current?: number } = {},
): number[] {
  const sizes = [...PAGE_SIZES.filter(size => size <= totalCount), totalCount, current]
  const options = [...new Set(sizes)].filter(size => size > 0 && size <= most)
  return options.length > 0 ? options.sort((a, b) => a - b) : [20]
}

type PageNumberItem = number | '...'

/** The buttons of a pager: the first and the last page, and the current one with `reach` neighbours on each side. */
export function pageNumberItems(
  current: number,
  totalPages: number,
  { reach = 1, wholeUpTo = 7 } = {},
): PageNumberItem[] {
  const pages = Array.from({ length: totalPages }, (_, index) => index + 1)
  if (totalPages <= wholeUpTo) return pages
  const shown = pages.filter(page => page === 1 || page === totalPages || Math.abs(page - current) <= reach)
  return shown.flatMap((page, index) => (page - (shown[index - 1] ?? 0) > 1 ? ['...', page] : [page]))
}
