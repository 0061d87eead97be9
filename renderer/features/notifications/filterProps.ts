/** The page holds what a tab is filtered by: it outlives a look at another tab. */
export interface FilterProps<Filter> {
  filter: Filter
  onFilter: (filter: Filter) => void
}
