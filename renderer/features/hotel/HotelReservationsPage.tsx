import { useQuery } from '@tanstack/react-query'
import { CalendarDays, List, Plus } from 'lucide-react'
import { useState } from 'react'
import { roomsQuery } from '@/services/api/hotel'
import { Button } from '@/ui/Button'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { AvailabilityBoard } from './board/AvailabilityBoard'
import { NewStayDialog } from './board/NewStayDialog'
import type { WantedStay } from './board/newStay'
import { type StayFilters, StayList } from './board/StayList'
import { HotelPageHeader } from './HotelPageHeader'

const TABS = [
  { key: 'board', label: 'Müsaitlik Takvimi', icon: CalendarDays },
  { key: 'list', label: 'Rezervasyon Listesi', icon: List },
] as const

const daysAhead =
  (days: number) =>
  (now: Date): StayFilters => ({
    startDate: toLocalIsoDate(now),
    endDate: toLocalIsoDate(addLocalDays(now, days)),
    status: '',
  })
const usualBoard = daysAhead(13)
const usualList = daysAhead(30)

export default function HotelReservationsPage() {
  const rooms = useQuery(roomsQuery())
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('board')
  // Kept in the page, so that the filters survive a switch of tabs.
  const board = useCalendarFilters(usualBoard)
  const list = useCalendarFilters(usualList)
  const [wanted, setWanted] = useState<WantedStay | null>(null)
  return (
    <>
      <HotelPageHeader title="Rezervasyonlar">
        <Button icon={Plus} disabled={!rooms.data} onClick={() => setWanted({})}>
          Yeni Rezervasyon
        </Button>
      </HotelPageHeader>
      <div className="mb-4">
        <TabBar ariaLabel="Rezervasyonlar" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <QueryView query={rooms} loading={<PageLoader />} errorText="Odalar yüklenemedi.">
        {rows =>
          tab === 'board' ? (
            <AvailabilityBoard rooms={rows} period={board} onFreeDay={setWanted} />
          ) : (
            <StayList list={list} />
          )
        }
      </QueryView>
      {wanted && rooms.data && <NewStayDialog wanted={wanted} rooms={rooms.data} onClose={() => setWanted(null)} />}
    </>
  )
}
