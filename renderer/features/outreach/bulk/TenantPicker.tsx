/*
 * Lets the user pick businesses as recipients of a bulk message, in a section that folds open. The
 * page holds the selection and the open state, while the filter lives in the section's outer
 * component. Opening it mounts the part that queries the list, narrows it by the filter and hands
 * the result to a memoized table. Ticks and the two bulk buttons go back to the page through
 * `onSelect`, and the new set comes down again as `selected`. The channel decides which businesses
 * can be reached, so one selection can hold businesses that do not count for the current channel.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronDown, ChevronRight } from 'lucide-react'
import { type Dispatch, memo, type SetStateAction, useMemo, useState } from 'react'
import { TenantStatusBadge } from '@/features/tenants/TenantStatusBadge'
import { type OutreachChannel, type OutreachTenantRecipient, tenantRecipientsQuery } from '@/services/api/bulkOutreach'
import { TenantStatus } from '@/services/enums/users'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { toggleIn } from '@/utils/sets'
import { filterOutreachRecipients, hasChannelContact } from './recipients'

/** Held by the page, so that it outlives a change of the channel. */
export interface BusinessChoice {
  /**
   * Tenant ids. An id stays in here when the filter hides its row or the channel can not reach it.
   */
  selected: ReadonlySet<string>
  /**
   * Also takes an updater function. Ticks and "select all" use that form, so that each change
   * builds on the latest set and not on the one from the last render.
   */
  onSelect: Dispatch<SetStateAction<ReadonlySet<string>>>
  isOpen: boolean
  onOpen: (isOpen: boolean) => void
}

interface TenantPickerProps extends BusinessChoice {
  channel: OutreachChannel
  /** Selected businesses that the channel reaches. */
  count: number
}

/**
 * Because `onlyWithContact` starts as true, selected businesses that the channel can not reach are
 * hidden from the table until the user unticks that box. The type of this object is also the type
 * of the filter.
 */
const FIRST_FILTER = { search: '', onlyActive: false, onlyWithContact: true }

export function TenantPicker(props: TenantPickerProps) {
  const { isOpen, onOpen, count } = props
  // Held here, so that it stays while the picker is closed.
  const [filter, setFilter] = useState(FIRST_FILTER)
  const Arrow = isOpen ? ChevronDown : ChevronRight
  // The list is requested by `OpenPicker`, so a closed section does not ask for it. The badge can
  // still show a number then, because `count` comes from the page. While open, the badge would
  // repeat the count that stands below the filter.
  return (
    <section className="rounded-md border border-line">
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex min-h-11 w-full items-center gap-2 rounded-md px-3 text-left font-medium hover:bg-sunken"
        onClick={() => onOpen(!isOpen)}
      >
        <Arrow size={18} aria-hidden />
        İşletmelerden seç
        {count > 0 && !isOpen && <ToneBadge tone="green">{count} işletme seçildi</ToneBadge>}
      </button>
      {isOpen && <OpenPicker filter={filter} onFilter={setFilter} {...props} />}
    </section>
  )
}

/**
 * Wording for each channel: `onlyWith` labels the checkbox, `ofThem` completes the sentence about
 * selected businesses that do not count. A new channel needs an entry here and in `MISSING`, since
 * both are indexed by channel without a fallback.
 */
const CONTACTS = {
  sms: { onlyWith: 'Yalnız geçerli telefonu olanlar', ofThem: 'telefonu' },
  email: { onlyWith: 'Yalnız geçerli e-postası olanlar', ofThem: 'e-postası' },
}

/** Thousands of businesses are filtered only when the user pauses, not for each typed letter. */
const TYPING_PAUSE_MS = 150

interface OpenPickerProps extends TenantPickerProps {
  filter: typeof FIRST_FILTER
  /**
   * Takes the whole filter, not a change to it, so each control spreads the current one and
   * replaces its own field.
   */
  onFilter: (filter: typeof FIRST_FILTER) => void
}

function OpenPicker({ channel, count, selected, onSelect, filter, onFilter }: OpenPickerProps) {
  const offered = useQuery(tenantRecipientsQuery)
  const { search, onlyActive, onlyWithContact } = filter
  // Only the search text waits for the pause; the checkboxes and the channel take effect at once.
  // The field itself shows `search`, so typing never lags behind.
  const wanted = useDebouncedValue(search, TYPING_PAUSE_MS)
  // While the user types, `wanted` stays the same, so this array keeps its identity and the
  // memoized table can skip its render. A new array on each render would defeat that.
  const shown = useMemo(
    () => filterOutreachRecipients(offered.data ?? [], { search: wanted, onlyActive, onlyWithContact, channel }),
    [offered.data, wanted, onlyActive, onlyWithContact, channel],
  )
  // With `onlyWithContact` off, `shown` also has rows that can not be reached. They are left out
  // here, so "select all" never adds them: 10 rows of which 4 lack a contact give a button for 6.
  const selectable = useMemo(() => shown.filter(tenant => hasChannelContact(tenant, channel)), [shown, channel])
  // Selected businesses that the channel does not reach: 5 selected with a `count` of 3 leaves 2,
  // and the amber note appears.
  const uncounted = selected.size - count
  // "Select all" adds to the earlier selection, so businesses picked under another search stay,
  // and the set drops duplicates. "Clear" empties the whole selection, including rows that the
  // filter hides at the moment.
  return (
    <div className="space-y-3 border-line border-t p-3">
      <QueryView query={offered} errorText="İşletme listesi yüklenemedi.">
        {all => (
          <div className="space-y-3">
            <div className="flex flex-wrap items-center gap-x-6 gap-y-2">
              <TextInput
                type="search"
                aria-label="İşletme ara"
                className="max-w-96"
                placeholder="Ad, şehir, telefon veya e-posta ara"
                value={search}
                onChange={event => onFilter({ ...filter, search: event.target.value })}
              />
              <Checkbox
                checked={onlyActive}
                onChange={event => onFilter({ ...filter, onlyActive: event.target.checked })}
              >
                Sadece aktif
              </Checkbox>
              <Checkbox
                checked={onlyWithContact}
                onChange={event => onFilter({ ...filter, onlyWithContact: event.target.checked })}
              >
                {CONTACTS[channel].onlyWith}
              </Checkbox>
            </div>
            <div className="flex flex-wrap items-center gap-3">
              <Button
                size="sm"
                look="secondary"
                disabled={selectable.length === 0}
                onClick={() => onSelect(before => new Set([...before, ...selectable.map(({ tenantId }) => tenantId)]))}
              >
                Tümünü seç (filtrelenmiş {selectable.length})
              </Button>
              <Button size="sm" look="secondary" disabled={selected.size === 0} onClick={() => onSelect(new Set())}>
                Seçimi temizle
              </Button>
              <span>
                <strong>{count}</strong> işletme seçildi
              </span>
            </div>
            {uncounted > 0 && (
              <p className="text-amber-ink text-sm">
                Seçili işletmelerden {uncounted} tanesinin bu kanalda geçerli {CONTACTS[channel].ofThem} yok; gönderimde
                sayılmaz.
              </p>
            )}
            <TenantTable tenants={shown} channel={channel} selected={selected} onSelect={onSelect} />
            <p className="text-faint text-xs">
              {all.length} işletmeden {shown.length} tanesi listeleniyor. Gönderimde iletişim bilgisi sunucuda işletme
              kaydından alınır.
            </p>
          </div>
        )}
      </QueryView>
    </div>
  )
}

/**
 * `memo` compares these props by identity, so `tenants`, `selected` and `onSelect` must stay the
 * same objects as long as nothing in them changes.
 */
interface TenantTableProps extends Pick<TenantPickerProps, 'channel' | 'selected' | 'onSelect'> {
  tenants: readonly OutreachTenantRecipient[]
}

/** `memo` saves the render for each letter typed into the search field. */
const TenantTable = memo(({ tenants, channel, selected, onSelect }: TenantTableProps) => {
  if (tenants.length === 0) return <p className="py-6 text-center text-faint">Filtreyle eşleşen işletme yok.</p>
  const columns: Column<OutreachTenantRecipient>[] = [
    {
      header: 'İşletme',
      // Toggling goes through an updater, so two quick clicks on different rows both count, even
      // if the second comes before a new render.
      cell: tenant => (
        <TenantRow
          tenant={tenant}
          channel={channel}
          isSelected={selected.has(tenant.tenantId)}
          onToggle={() => onSelect(before => toggleIn(before, tenant.tenantId))}
        />
      ),
    },
  ]
  return (
    // `DataTable` gives itself this height limit only when it has many rows.
    <div className="max-h-[70vh] overflow-y-auto">
      <DataTable label="İşletmeler" rows={tenants} columns={columns} rowKey={({ tenantId }) => tenantId} />
    </div>
  )
})

interface TenantRowProps {
  tenant: OutreachTenantRecipient
  channel: OutreachChannel
  isSelected: boolean
  onToggle: () => void
}

/**
 * `short` stands in the row and `long` in its tooltip. `ofChannel` goes into the tooltip of a row
 * that is still selected.
 */
const MISSING = {
  sms: { short: 'Telefon yok', long: 'Geçerli telefon numarası yok', ofChannel: 'telefon' },
  email: { short: 'E-posta yok', long: 'Geçerli e-posta adresi yok', ofChannel: 'e-posta' },
}

/** An unreachable business can be deselected, but not selected. */
function TenantRow({ tenant, channel, isSelected, onToggle }: TenantRowProps) {
  const { name, city, status } = tenant
  // Goes by the validity flag and not by whether an address is present. A business with a phone
  // number that is flagged invalid shows the "missing" text instead of the number.
  const isReachable = hasChannelContact(tenant, channel)
  const contact = (channel === 'sms' ? tenant.phone : tenant.email) ?? ''
  const { short, long, ofChannel } = MISSING[channel]
  // An unreachable row can be selected if it was ticked under the other channel. It then needs a
  // hint that it is not counted and can still be unticked.
  const explanation = isSelected
    ? `Bu kanalda geçerli ${ofChannel} yok; gönderimde sayılmaz. Seçimi kaldırmak için tıklayın.`
    : long
  // The label wraps the whole row, so a click on the name or the contact toggles the box as well.
  // A status for which `TenantStatus` has no entry gets a plain gray badge, so that an unknown
  // value still shows as not active.
  return (
    <label
      title={isReachable ? undefined : explanation}
      className="-mx-4 -my-3 flex cursor-pointer items-center gap-3 px-4 py-2 has-disabled:cursor-not-allowed"
    >
      <input
        type="checkbox"
        className="size-4 shrink-0 accent-accent"
        aria-label={name}
        checked={isSelected}
        disabled={!isReachable && !isSelected}
        onChange={onToggle}
      />
      <span className="min-w-0 flex-1">
        <span className="flex flex-wrap items-center gap-2">
          <span className="wrap-anywhere">{name}</span>
          {status !== TenantStatus.Active &&
            (TenantStatus[status] ? (
              <TenantStatusBadge status={status} />
            ) : (
              <ToneBadge tone="gray">Aktif değil</ToneBadge>
            ))}
        </span>
        {city && <span className="block text-faint text-xs">{city}</span>}
      </span>
      {isReachable ? (
        <span className="max-w-[45%] truncate text-muted text-sm" title={contact}>
          {contact}
        </span>
      ) : (
        <span className="max-w-[45%] text-right text-faint text-sm">
          {short} — {isSelected ? 'seçimi kaldırmak için tıklayın' : 'seçilemez'}
        </span>
      )}
    </label>
  )
}
