import type { Dispatch, SetStateAction } from 'react'
import { type AttendanceInput, attendanceCalendarQuery, staffShiftsApi } from '@/services/api/staffShifts'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { numberedMonthOf } from '@/utils/days'

export type TypedAttendance = Omit<AttendanceInput, 'staffId' | 'date'>

/** The writes for an employee's attendance on one day. */
export function useAttendanceWrites(
  staffId: string,
  date: string,
  onUpdated: (sent: TypedAttendance) => void,
  /** Removes the typed fields that a write has replaced. A refused write leaves them. */
  setTyped: Dispatch<SetStateAction<TypedAttendance>>,
) {
  const changes = ['staff'] as const
  const { year, month } = numberedMonthOf(new Date(`${date}T00:00`))
  // Null for a missing time, which is an empty text if the day has a record.
  const seenTime = (name: 'checkInTime' | 'checkOutTime') =>
    factsIn(attendanceCalendarQuery(staffId, year, month), days => days.find(day => day.date === date)?.[name] || null)
  const update = useWrite({
    send: (known: TypedAttendance) => staffShiftsApi.upsertAttendance({ staffId, date, ...known }),
    changes,
    done: 'Devam kaydi guncellendi',
    failed: 'Devam kaydi guncellenirken hata olustu',
    onDone: (_, sent) => onUpdated(sent),
  })
  const checkIn = useWrite({
    send: (time: string) => staffShiftsApi.checkIn({ staffId, date, time }),
    seen: seenTime('checkInTime'),
    changes,
    done: 'Ise giris kaydedildi',
    failed: 'Giris kaydedilirken hata olustu',
    onDone: () => setTyped(typed => ({ ...typed, checkInTime: undefined })),
  })
  const checkOut = useWrite({
    send: (time: string) => staffShiftsApi.checkOut({ staffId, date, time }),
    seen: seenTime('checkOutTime'),
    changes,
    done: 'Cikis kaydedildi',
    failed: 'Cikis kaydedilirken hata olustu',
    onDone: () => setTyped(typed => ({ ...typed, checkOutTime: undefined })),
  })
  const remove = useWrite({
    send: (attendanceId: string) => staffShiftsApi.deleteAttendance(attendanceId),
    changes,
    done: 'Devam kaydi silindi',
    failed: 'Devam kaydi silinirken hata olustu',
    onDone: () => setTyped({}),
  })
  const isBusy = [update, checkIn, checkOut, remove].some(({ isPending }) => isPending)
  return { update, checkIn, checkOut, remove, isBusy }
}
