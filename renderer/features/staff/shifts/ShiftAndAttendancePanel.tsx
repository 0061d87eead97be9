import { AttendanceCalendar } from './AttendanceCalendar'
import { CurrentShift } from './CurrentShift'

/** The "Vardiya" tab. */
export const ShiftAndAttendancePanel = ({ staffId }: { staffId: string }) => (
  <div className="space-y-6">
    <CurrentShift staffId={staffId} />
    <AttendanceCalendar staffId={staffId} />
  </div>
)
