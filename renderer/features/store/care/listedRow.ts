import type { QueryKey } from '@tanstack/react-query'
import type { ListPage } from '@/services/lists'
import { factsIn } from '@/ui/seenFacts'

/** The row as the list has it now. Undefined if the list no longer has it, for example after newer rows. */
export const rowIn = <Row extends { id: string }>(page: ListPage<Row> | undefined, { id }: Row) =>
  page?.items.find(row => row.id === id)

/** For a decision about one row of the list that was fetched under `queryKey`. */
export const rowFacts = <Row extends { id: string }>(queryKey: QueryKey, row: Row, factsOf: (now: Row) => unknown) =>
  factsIn({ queryKey }, (page: ListPage<Row>) => {
    const now = rowIn(page, row)
    return now && factsOf(now)
  })
