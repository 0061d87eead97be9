import type { ReactNode } from 'react'
import { Checkbox } from './Checkbox'
import { TextInput } from './TextInput'

/** The result of `usePagedList`. */
interface PassiveList {
  filters: { withPassive: boolean }
  setFilters: (change: { withPassive: boolean }) => void
}

interface ListSearchProps {
  list: PassiveList & { search: string; setSearch: (text: string) => void }
  label: string
  placeholder: string
  /** Further filters, between the search and the box for passive records. */
  children?: ReactNode
}

/** The search above a list that hides its passive records at first. */
export const ListSearch = ({ list, label, placeholder, children }: ListSearchProps) => (
  <div className="mb-4 flex flex-wrap items-center gap-4">
    <TextInput
      type="search"
      aria-label={label}
      placeholder={placeholder}
      className="max-w-md"
      value={list.search}
      onChange={event => list.setSearch(event.target.value)}
    />
    {children}
    <PassiveChoice list={list} />
  </div>
)

export const PassiveChoice = ({ list }: { list: PassiveList }) => (
  <Checkbox
    data-loses-nothing
    checked={list.filters.withPassive}
    onChange={event => list.setFilters({ withPassive: event.target.checked })}
  >
    Pasifleri Göster
  </Checkbox>
)
