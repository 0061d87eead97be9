import { useQuery } from '@tanstack/react-query'
import { BedDouble } from 'lucide-react'
import { useMemo } from 'react'
import {
  type HotelOccupancy,
  type HotelReservation,
  type HotelRoom,
  occupancyQuery,
  reservationsQuery,
} from '@/services/api/hotel'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { useToday } from '@/ui/useToday'
import { eachDay, toLocalIsoDate } from '@/utils/days'
import { BoardGrid, FREE_CELL, TAKEN_CELL } from './BoardGrid'
import { markBoard, spanOf } from './cells'
import type { WantedStay } from './newStay'

interface AvailabilityBoardProps {
  rooms: readonly HotelRoom[]
  period: PeriodList
  onFreeDay: (wanted: WantedStay) => void
}

/** Shows on which days each room is free. */
export function AvailabilityBoard({ rooms, period, onFreeDay }: AvailabilityBoardProps) {
  const { from, to } = spanOf(period.filters)
  const occupancy = useQuery(occupancyQuery({ from, to }))
  const stays = useQuery(reservationsQuery({ from, to }))
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-4">
        <PeriodFilter required looks="ahead" list={period} className="w-40" />
        <ul aria-label="Renkler" className="flex min-h-10 items-center gap-4 text-muted text-sm">
          <li className="flex items-center gap-2">
            <span aria-hidden className={`size-4 rounded-sm ${FREE_CELL}`} /> Müsait
          </li>
          <li className="flex items-center gap-2">
            <span aria-hidden className={`size-4 rounded-sm ${TAKEN_CELL}`} /> Dolu
          </li>
        </ul>
      </div>
      {rooms.length === 0 ? (
        <EmptyState icon={BedDouble} title="Kayıtlı oda bulunamadı." />
      ) : (
        // Waits for both queries: with only one of them, taken rooms would be shown as free.
        <QueryView query={occupancy} loading={LOADING} errorText={FAILED}>
          {taken => (
            <QueryView query={stays} loading={LOADING} errorText={FAILED}>
              {booked => (
                <Board rooms={rooms} from={from} to={to} taken={taken} booked={booked} onFreeDay={onFreeDay} />
              )}
            </QueryView>
          )}
        </QueryView>
      )}
    </>
  )
}

const LOADING = <LoadingState message="Yükleniyor..." />
const FAILED = 'Müsaitlik takvimi yüklenemedi.'

interface BoardProps extends Pick<AvailabilityBoardProps, 'rooms' | 'onFreeDay'> {
  from: string
  to: string
  taken: HotelOccupancy
  booked: readonly HotelReservation[]
}

function Board({ from, to, taken, booked, ...grid }: BoardProps) {
  const days = useMemo(() => eachDay({ from, to }), [from, to])
  const today = toLocalIsoDate(useToday())
  const marks = useMemo(() => markBoard(days, taken, booked, today), [days, taken, booked, today])
  return <BoardGrid {...grid} days={days} marks={marks} />
}
