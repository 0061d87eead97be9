/*
 * Draws the controls that narrow and sort a ticket list, for the business and for the support
 * team. It keeps no filter state: values come in through `filter` and `search`, and each control
 * reports just the fields it changes, which the owner has to merge. Whether `assignees` is given
 * decides the side, adding the business and assignee choices and the checkbox for unassigned
 * tickets. The search text travels apart from the other filters, through its own callback.
 */
import { toNumericOptions, toSelectOptions } from '@/services/enums/options'
import {
  SUPPORT_TICKET_CATEGORY_LABELS,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SUPPORT_TICKET_STATUS_LABELS,
} from '@/services/enums/support'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToneDot, toneClass } from '@/ui/ToneBadge'
import { toggleChoice } from '@/utils/lists'
import { supportTicketStatusStyle } from '../badges'
import { TenantChoice } from '../TenantChoice'
import { type Assignees, assigneeOptions, isFiltering, TICKET_SORTS, type TicketFilter } from './ticketFilter'

/** Two placeholders for each list: for a search without the tickets' texts, and with them. */
const SEARCH_HINTS = {
  business: ['Talep no veya konu', 'Talep no, konu veya içerik'],
  team: ['Talep no, konu veya işletme', 'Talep no, konu, içerik veya işletme'],
} as const

interface FilterProps {
  /**
   * Gets a partial filter, such as `{ priority }`. Fields that aren't in it must keep their
   * values, or one control would reset the others.
   */
  filter: TicketFilter
  onChange: (change: Partial<TicketFilter>) => void
}

interface TicketFiltersProps extends FilterProps {
  /**
   * Held outside the filter, so the check for the reset button has to look at both: a typed search
   * alone is enough to ask isFiltering about.
   */
  search: string
  onSearch: (text: string) => void
  onReset: () => void
  /** Only for the support team, which also filters by business. */
  assignees?: Assignees
}

/**
 * The placeholder follows side and checkbox: a team member who also searches the descriptions gets
 * the second text of `team`. Toggling "unassigned only" clears the assignee in the same change,
 * since a ticket can't be unassigned and belong to someone. With `u7` chosen, checking the box
 * reports `unassignedOnly: true` and an empty assignee, and unchecking it leaves the assignee
 * empty instead of bringing `u7` back.
 */
export const TicketFilters = ({ filter, onChange, search, onSearch, onReset, assignees }: TicketFiltersProps) => (
  <section aria-label="Filtreler" className="mb-4 space-y-3 rounded-lg border border-line bg-surface p-4">
    <div className="grid gap-3 cw-sm:grid-cols-3 cw-lg:grid-cols-4">
      <FormField label="Ara" className={assignees ? 'cw-sm:col-span-2 cw-lg:col-span-1' : ''}>
        <TextInput
          type="search"
          placeholder={SEARCH_HINTS[assignees ? 'team' : 'business'][filter.searchInDescription ? 1 : 0]}
          value={search}
          onChange={event => onSearch(event.target.value)}
        />
      </FormField>
      {assignees && <TeamFilters filter={filter} onChange={onChange} assignees={assignees} />}
      <FilterSelect
        label="Öncelik"
        options={toSelectOptions(SUPPORT_TICKET_PRIORITY_LABELS)}
        value={filter.priority}
        onChange={priority => onChange({ priority })}
      />
      <FilterSelect
        label="Kategori"
        options={toSelectOptions(SUPPORT_TICKET_CATEGORY_LABELS)}
        value={filter.category}
        onChange={category => onChange({ category })}
      />
      <PeriodFilter list={{ filters: filter, setFilters: onChange }} />
      <FormField label="Sıralama">
        <SelectInput
          options={TICKET_SORTS}
          value={filter.sort}
          onChange={event => onChange({ sort: event.target.value })}
        />
      </FormField>
    </div>
    <div className="flex min-h-8 flex-wrap items-center gap-x-6 gap-y-2">
      <Checkbox
        checked={filter.searchInDescription}
        onChange={event => onChange({ searchInDescription: event.target.checked })}
      >
        Açıklamada da ara
      </Checkbox>
      <Checkbox checked={filter.unreadOnly} onChange={event => onChange({ unreadOnly: event.target.checked })}>
        Sadece okunmamış
      </Checkbox>
      {assignees && (
        <Checkbox
          checked={filter.unassignedOnly}
          onChange={event => onChange({ unassignedOnly: event.target.checked, assignedToUserId: '' })}
        >
          Sadece atanmamış
        </Checkbox>
      )}
      {isFiltering(filter, search) && (
        <Button look="quiet" size="sm" onClick={onReset}>
          Temizle
        </Button>
      )}
    </div>
    <StatusChips filter={filter} onChange={onChange} />
  </section>
)

/**
 * The two choices that need the team's view. They come as a fragment, so each becomes a cell of
 * the surrounding grid. The assignee select is locked while "unassigned only" is checked, which
 * keeps the two filters from contradicting each other.
 */
function TeamFilters({ filter, onChange, assignees }: FilterProps & { assignees: Assignees }) {
  // The signed-in user goes into assigneeOptions along with the assignees. The selector subscribes
  // to this one field, so other changes of the session don't render the filters again.
  const user = useAuthStore(session => session.user)
  return (
    <>
      <FormField label="İşletme">
        <TenantChoice value={filter.tenantId} onChange={tenantId => onChange({ tenantId })} />
      </FormField>
      <FilterSelect
        label="Atanan"
        options={assigneeOptions(assignees, user)}
        disabled={filter.unassignedOnly}
        value={filter.assignedToUserId}
        onChange={assignedToUserId => onChange({ assignedToUserId })}
      />
    </>
  )
}

/**
 * One toggle button for each labeled status. Several can be pressed at once, and each click
 * reports the complete new list of statuses, not just the one that changed.
 */
const StatusChips = ({ filter: { statuses }, onChange }: FilterProps) => (
  <fieldset className="flex flex-wrap items-center gap-1.5">
    <legend className="float-left font-medium text-sm">Durum</legend>
    {toNumericOptions(SUPPORT_TICKET_STATUS_LABELS).map(({ value: status, label }) => {
      // The same tone as in the badges and the history, so a status keeps its color across the
      // screens. The dot shows it at all times, the button's background just while chosen.
      const { tone } = supportTicketStatusStyle(status)
      // Drives both the look and `aria-pressed`, so a screen reader learns of the choice that
      // others see by color and ring.
      const isChosen = statuses.includes(status)
      return (
        <button
          key={status}
          type="button"
          aria-pressed={isChosen}
          className={`inline-flex min-h-8 items-center gap-1.5 rounded-full border px-2 text-sm ${
            isChosen ? `border-transparent ring-2 ring-accent ${toneClass(tone)}` : 'border-line-strong bg-surface'
          }`}
          onClick={() => onChange({ statuses: toggleChoice(statuses, status) })}
        >
          <ToneDot tone={tone} />
          {label}
        </button>
      )
    })}
  </fieldset>
)
