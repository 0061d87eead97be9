/*
 * Lists the rental reservations page by page, with filters for status and period, and opens two
 * modals from the list. `usePagedList` holds the filters and the page number and passes them to
 * `load`; its result goes to QueryView and its pager to Pagination. Clicking a row stores the
 * reservation's id, which opens the detail modal, while the header button opens the form for a new
 * reservation.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarX, Plus } from 'lucide-react'
import { useState } from 'react'
import { type RentalReservationRow, rentalReservationsApi, vehicleClassesQuery } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RENTAL_RESERVATION_STATUS_LABELS } from '@/services/enums/rentacar'
import { Button } from '@/ui/Button'
import { CardGrid } from '@/ui/CardGrid'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { formatTlPlain } from '@/utils/money'
import { NewRentalReservationModal } from './reservations/NewRentalReservationModal'
import { RentalReservationDetailModal } from './reservations/RentalReservationDetailModal'
import { ReservationStatusBadge } from './statusBadges'
import { formatRentalDateTime } from './texts'

/**
 * An empty string means that the filter is off. `load` turns it into `undefined`, so these values
 * must stay falsy. The object also gives the list its filter type.
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '' }

export default function RentacarReservationsPage() {
  // Until the classes have loaded, or if there are none, the list is empty and the new reservation
  // modal gets an empty `classId`. Otherwise it gets the id of the first class in the order
  // received, not in `sortOrder`.
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  const [isCreating, setCreating] = useState(false)
  // Holds the id rather than the row, so the detail modal does not depend on the reservation still
  // being on the current page. Null means closed.
  const [openId, setOpenId] = useState<string | null>(null)
  const list = usePagedList<RentalReservationRow, typeof NO_FILTERS>({
    queryKey: ['rentacar-reservations'],
    shows: ['vehicles'],
    // The select works with text and the API with numbers. Status '2' is sent as 2 and '' as
    // `undefined`. The test is on the text, so '0' would still be sent as 0 and not be taken for
    // an empty filter.
    load: ({ status, startDate, endDate, pageNumber: page, pageSize }) =>
      rentalReservationsApi.getAll({
        status: status ? Number(status) : undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    // Colleagues also make reservations, and customers do on the web.
    staleTime: 0,
  })
  return (
    <>
      <PageHeader title="Araç Rezervasyonları" subtitle="Kiralama rezervasyon yönetimi">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Rezervasyon
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          looks="both"
          list={list}
          type={{
            label: 'Durum',
            options: toSelectOptions(RENTAL_RESERVATION_STATUS_LABELS),
            value: list.filters.status,
            // Passes just the status; the two dates are left to PeriodFilter, which gets the whole
            // `list` for that purpose.
            onChange: status => list.setFilters({ status }),
          }}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Rezervasyonlar yüklenemedi"
        empty={<EmptyState icon={CalendarX} title="Rezervasyon bulunamadı" />}
      >
        {({ items }) => (
          <CardGrid records={items} className="grid grid-cols-1 gap-2">
            {reservation => (
              <li key={reservation.id}>
                <ReservationRow {...reservation} onOpen={() => setOpenId(reservation.id)} />
              </li>
            )}
          </CardGrid>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && <NewRentalReservationModal classId={classes[0]?.id ?? ''} onClose={() => setCreating(false)} />}
      {openId && <RentalReservationDetailModal id={openId} onClose={() => setOpenId(null)} />}
    </>
  )
}

/**
 * `onOpen` is taken out of the props so that the rest is the plain reservation. The fallbacks use
 * `||`, so an empty string is replaced as well as a missing value: without a customer name the row
 * shows '-', and without a plate it shows the name of the vehicle class. The whole row is one
 * button, which makes it reachable by keyboard.
 */
const ReservationRow = ({ onOpen, ...reservation }: RentalReservationRow & { onOpen: () => void }) => (
  <button
    type="button"
    className="flex w-full flex-wrap items-center gap-x-4 gap-y-1 rounded-lg border border-line bg-surface px-4 py-3 text-left hover:bg-sunken"
    onClick={onOpen}
  >
    <span className="mr-auto min-w-0">
      <span className="block font-medium wrap-anywhere">
        {reservation.reservationNo} • {reservation.customerName || '-'}
      </span>
      <span className="block text-faint text-sm">
        {reservation.vehiclePlate || reservation.vehicleClassName} • {formatRentalDateTime(reservation.pickupDateTime)}{' '}
        → {formatRentalDateTime(reservation.dropoffDateTime)}
      </span>
    </span>
    <span className="font-medium tabular-nums">{formatTlPlain(reservation.grandTotal)}</span>
    <ReservationStatusBadge value={reservation.status} />
  </button>
)
