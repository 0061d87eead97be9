/*
 * Lists partner institutions and opens a detail view on a row click, with create, edit and delete
 * dialogs beside it. The page owns the list state and passes it to the list component, and the
 * dialogs are tied to that list by its query key. Inactive partners are a display choice rather
 * than a search: clearing the filters leaves that switch alone, and it does not count as a set
 * filter. A partner is treated as inactive only when the flag is explicitly false.
 */
import { Mail, Phone, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type ConsultingPartner, consultingPartnerQuery, consultingPartnersApi } from '@/services/api/consulting'
import { PARTNER_TYPE_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { FilterSelect } from '@/ui/FilterSelect'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatPercent } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { consultingDeletion } from './ConfirmDeletion'
import { FilterBar, toRequest } from './filters'
import { ConsultingPartnerDetailModal } from './partners/ConsultingPartnerDetailModal'
import { ConsultingPartnerModal } from './partners/ConsultingPartnerModal'

const TYPE_OPTIONS = toSelectOptions(PARTNER_TYPE_LABELS)
const NO_FILTERS = { partnerType: '', includeInactive: false }

export default function ConsultingPartnersPage() {
  // The clicked row; the detail dialog is mounted while it is set and receives only the id, not
  // the row's data.
  const [shown, show] = useState<ConsultingPartner>()
  // Has to come before `useRecordDialogs`, which is given `list.queryKey` to know the list it
  // works with.
  const list = usePartnerList()
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: consultingPartnerQuery,
    listKey: list.queryKey,
    title: 'Partneri Düzenle',
    errorText: 'Partner yüklenemedi',
    form: (partner, onClose) => <ConsultingPartnerModal partner={partner} onClose={onClose} />,
    // The message tells the user that a partner with linked cases cannot be deleted. That rule is
    // left to the delete call: `caseCount` is not consulted here before sending.
    deletionOf: ({ id, name }) =>
      consultingDeletion({
        title: 'Partneri Sil',
        message: `"${name}" partnerini silmek istediğinize emin misiniz? Bağlı dosyası varsa silinemez, pasife alın.`,
        send: () => consultingPartnersApi.delete(id),
        done: 'Partner silindi',
        failed: 'Partner silinemedi',
      }),
  })
  return (
    <>
      <PageHeader
        title="Kurumlar & Partnerler"
        subtitle="Okul, üniversite, hukuk bürosu, konsolosluk ve komisyon takibi"
      >
        <Button icon={Plus} onClick={create}>
          Yeni Partner
        </Button>
      </PageHeader>
      <PartnerList list={list} actionsOf={actionsOf} onShow={show} />
      {dialogs}
      {shown && <ConsultingPartnerDetailModal id={shown.id} onClose={() => show(undefined)} />}
    </>
  )
}

const usePartnerList = () =>
  usePagedList<ConsultingPartner, typeof NO_FILTERS>({
    queryKey: ['consulting-partners'],
    shows: ['cases'],
    // `includeInactive` is written after the spread, so the value from the filters wins over
    // whatever `toRequest` made of it, and `false` is passed on as explicitly as `true`.
    load: request => consultingPartnersApi.getAll({ ...toRequest(request), includeInactive: request.includeInactive }),
    initialFilters: NO_FILTERS,
  })

interface PartnerListProps {
  list: ReturnType<typeof usePartnerList>
  actionsOf: (partner: ConsultingPartner) => ReactNode
  onShow: (partner: ConsultingPartner) => void
}

/**
 * The filter bar gets a copy of the list whose `clear` is replaced by `clearSearch`, while pager
 * and query still use the original. `isSet` looks at the search and the type only, so ticking
 * "Pasifleri göster" alone does not make the bar count as filtered. In the table, `isActive ===
 * false` leaves rows without the flag in their normal style.
 */
function PartnerList({ list, actionsOf, onShow }: PartnerListProps) {
  const { filters, setFilters, search } = list
  return (
    <>
      <FilterBar
        list={{ ...list, clear: () => clearSearch(list) }}
        placeholder="Kurum adı, ülke, şehir, yetkili..."
        isSet={search !== '' || filters.partnerType !== ''}
      >
        <FilterSelect
          label="Tür"
          className="w-44"
          all="Tüm türler"
          options={TYPE_OPTIONS}
          value={filters.partnerType}
          onChange={partnerType => setFilters({ partnerType })}
        />
        <Checkbox
          className="py-2.5"
          checked={filters.includeInactive}
          onChange={event => setFilters({ includeInactive: event.target.checked })}
        >
          Pasifleri göster
        </Checkbox>
      </FilterBar>
      <QueryView query={list.query} errorText="Partnerler yüklenemedi" empty="Partner bulunamadı">
        {({ items }) => (
          <DataTable
            label="Partnerler"
            rows={items}
            columns={[...COLUMNS, { header: 'İşlem', isActions: true, cell: actionsOf }]}
            rowClass={({ isActive }) => (isActive === false ? 'text-muted bg-sunken' : '')}
            onRowClick={onShow}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * The part of the list that `clearSearch` needs. `setFilters` takes a partial change and keeps the
 * filters not named in it.
 */
interface PartnerSearch {
  filters: typeof NO_FILTERS
  setFilters: (change: Partial<typeof NO_FILTERS>) => void
  clear: () => void
}

/** Clears search and type, but keeps "Pasifleri göster" as it is. */
function clearSearch({ filters: { includeInactive }, setFilters, clear }: PartnerSearch) {
  // Resets every filter, the switch included. The old value was already taken out of `filters` in
  // the parameter list, so it survives this call.
  clear()
  // Has to follow `clear()`: with the switch on, clearing turns it off and this line turns it on
  // again. In the other order the reset would win.
  setFilters({ includeInactive })
}

const COLUMNS: Column<ConsultingPartner>[] = [
  {
    header: 'Kurum',
    cell: ({ name, isActive, contactPerson }) => (
      <>
        <span className="font-medium">{name}</span> {isActive === false && <ToneBadge tone="gray">Pasif</ToneBadge>}
        {contactPerson && <span className="block text-faint text-sm">{contactPerson}</span>}
      </>
    ),
  },
  { header: 'Tür', from: 'sm', cell: ({ partnerTypeName }) => partnerTypeName },
  { header: 'Konum', from: 'xl', cell: ({ city, country }) => joined(', ', city, country) || '-' },
  {
    header: 'İletişim',
    from: 'lg',
    // The dash appears only when both contacts are missing; with one present, the other line is
    // simply left out. The `title` holds the full text because long values are cut off.
    cell: ({ phone, email }) =>
      phone || email ? (
        <span className="block max-w-64 text-sm">
          {phone && (
            <span className="flex items-center gap-1 truncate" title={phone}>
              <Phone size={14} aria-hidden className="shrink-0" /> {phone}
            </span>
          )}
          {email && (
            <span className="flex items-center gap-1 truncate" title={email}>
              <Mail size={14} aria-hidden className="shrink-0" /> {email}
            </span>
          )}
        </span>
      ) : (
        '-'
      ),
  },
  {
    header: 'Komisyon',
    className: 'money',
    // Tested by type and not for truthiness, so a partner with a rate of 0 shows 0 percent, while
    // a missing rate shows a dash.
    cell: ({ commissionRate }) => (typeof commissionRate === 'number' ? formatPercent(commissionRate) : '-'),
  },
  { header: 'Dosya', className: 'money', cell: ({ caseCount = 0 }) => caseCount },
]
