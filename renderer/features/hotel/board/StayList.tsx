import { useQuery } from '@tanstack/react-query'
import { type HotelReservation, reservationsQuery } from '@/services/api/hotel'
import { HOTEL_RESERVATION_STATUS_LABELS } from '@/services/enums/hotel'
import { toSelectOptions } from '@/services/enums/options'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { useCanOpen } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import type { DayRange } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { FolioLink, folioPath } from '../FolioLink'
import { StayStatusBadge } from '../statusBadges'
import { formatStayDay } from '../stayDays'
import { spanOf } from './cells'

export interface StayFilters extends DayRange {
  /** "" for all. */
  status: string
}

interface StayListProps {
  list: { filters: StayFilters; setFilters: (change: Partial<StayFilters>) => void }
}

const STATUS_OPTIONS = toSelectOptions(HOTEL_RESERVATION_STATUS_LABELS)

export function StayList({ list }: StayListProps) {
  const { status } = list.filters
  const hasFolio = useCanOpen(folioPath(':id'))
  const stays = useQuery(reservationsQuery({ ...spanOf(list.filters), status: status ? Number(status) : undefined }))
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-4">
        <PeriodFilter
          required
          looks="both"
          list={list}
          type={{
            label: 'Durum',
            all: 'Tüm Durumlar',
            options: STATUS_OPTIONS,
            value: status,
            onChange: chosen => list.setFilters({ status: chosen }),
          }}
          className="w-44"
        />
      </div>
      <QueryView
        query={stays}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Rezervasyonlar yüklenemedi."
        empty="Bu aralıkta rezervasyon bulunamadı."
      >
        {rows => <DataTable label="Rezervasyonlar" rows={rows} columns={hasFolio ? [...COLUMNS, FOLIO] : COLUMNS} />}
      </QueryView>
    </>
  )
}

const COLUMNS: Column<HotelReservation>[] = [
  {
    header: 'Konuk',
    isMain: true,
    cell: ({ guestName }) => <span className="font-medium">{guestName || 'Konuk'}</span>,
  },
  { header: 'Oda', from: 'sm', cell: ({ roomName }) => roomName || '-' },
  {
    header: 'Giriş',
    from: 'md',
    className: 'whitespace-nowrap',
    cell: ({ checkInDate }) => formatStayDay(checkInDate),
  },
  {
    header: 'Çıkış',
    from: 'md',
    className: 'whitespace-nowrap',
    cell: ({ checkOutDate }) => formatStayDay(checkOutDate),
  },
  { header: 'Gece', from: 'md', cell: ({ nights }) => nights ?? '-' },
  { header: 'Durum', cell: ({ status }) => <StayStatusBadge value={status} /> },
  { header: 'Tutar', className: 'money', cell: ({ grandTotal }) => formatMoney(grandTotal) },
]

const FOLIO: Column<HotelReservation> = { header: 'Folyo', cell: ({ id }) => <FolioLink stayId={id} /> }
