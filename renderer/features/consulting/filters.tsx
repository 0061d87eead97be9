import { Search, X } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'

interface PageRequest {
  pageNumber: number
  pageSize: number
}

const isChosen = (value: unknown) => value !== '' && value !== false

/**
 * Query parameters of a paged list: filters that aren't set are left out, and `pageNumber` is sent as `page`, the name
 * that the consulting endpoints expect.
 */
export const toRequest = <Asked extends PageRequest>({ pageNumber: page, pageSize, ...filters }: Asked) => ({
  ...Object.fromEntries(Object.entries(filters).filter(([, value]) => isChosen(value))),
  page,
  pageSize,
})

interface FilterBarProps {
  list: { search: string; setSearch: (text: string) => void; filters: object; clear: () => void }
  placeholder: string
  /** For a view that ignores the search. */
  isSearchDisabled?: boolean
  hidesSearch?: boolean
  /** Whether the clear button shows. Only needed where clearing keeps a filter, which then must not count as set. */
  isSet?: boolean
  children: ReactNode
}

export const FilterBar = ({ list, placeholder, isSearchDisabled, hidesSearch, isSet, children }: FilterBarProps) => (
  <search className="mb-4 flex flex-wrap items-end gap-3">
    {!hidesSearch && (
      <FormField label="Ara" className="min-w-36 max-w-120 flex-1">
        <div className="relative">
          <Search size={16} aria-hidden className="absolute top-3 left-3 text-faint" />
          <TextInput
            type="search"
            className="pl-9"
            placeholder={placeholder}
            disabled={isSearchDisabled}
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </div>
      </FormField>
    )}
    {children}
    {(isSet ?? (list.search !== '' || Object.values(list.filters).some(isChosen))) && (
      <IconButton icon={X} label="Filtreleri temizle" className="my-1" onClick={list.clear} />
    )}
  </search>
)

interface StatusFilterProps {
  list: { filters: { status: string }; setFilters: (change: { status: string }) => void }
  options: readonly { value: string; label: string }[]
  all?: string
}

export const StatusFilter = ({ list, options, all = 'Tüm durumlar' }: StatusFilterProps) => (
  <FilterSelect
    label="Durum"
    className="w-40"
    all={all}
    options={options}
    value={list.filters.status}
    onChange={status => list.setFilters({ status })}
  />
)
