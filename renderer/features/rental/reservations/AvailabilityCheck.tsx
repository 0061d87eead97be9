/*
 * Draws the button that asks whether a vehicle is free and, below it, the failure or the answer to
 * that question. It keeps no state: result, progress and failure come from the availability object
 * of the parent, which can therefore tie saving to the same answer.
 */
import type { AvailabilityResult } from '@/services/api/rentacar'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { formatRentalDateTime } from '../texts'
import type { useAvailability } from './useAvailability'

interface AvailabilityCheckProps {
  availability: ReturnType<typeof useAvailability>
  /** False while the class, the vehicle or a time is missing. */
  canAsk: boolean
}

/**
 * A failure is hidden while a new check runs, so an old message doesn't stand beside the busy
 * button. The result has no such condition and shows for as long as the hook holds one.
 */
export const AvailabilityCheck = ({
  availability: { result, isChecking, failure, check },
  canAsk,
}: AvailabilityCheckProps) => (
  <div className="space-y-3">
    <Button look="secondary" disabled={!canAsk} busy={isChecking && 'Kontrol ediliyor...'} onClick={check}>
      Uygunluk Kontrolü
    </Button>
    {failure && !isChecking && <ErrorState variant="inline" message={failure} />}
    {result && <Answer {...result} />}
  </div>
)

/**
 * Only a null or undefined count is left out, so 0 would be printed. With 3 the text is "Uygun • 3
 * araç müsait.", without a count just "Uygun.". Conflicts are listed whichever way the answer
 * went.
 */
const Answer = ({ isAvailable, availableCount, conflicting }: AvailabilityResult) => (
  <div
    role="status"
    className={`max-h-32 overflow-y-auto rounded-md px-4 py-2 ${isAvailable ? 'bg-green-soft text-green-ink' : 'bg-red-soft text-red-ink'}`}
  >
    <p className="font-medium">
      {isAvailable
        ? `Uygun${availableCount == null ? '' : ` • ${availableCount} araç müsait`}.`
        : 'Seçilen tarih aralığında uygun araç bulunmuyor.'}
    </p>
    {conflicting?.map(({ reservationId, reservationNo, pickupDateTime, dropoffDateTime }) => (
      <p key={reservationId} className="text-sm">
        {reservationNo || reservationId}: {formatRentalDateTime(pickupDateTime)} →{' '}
        {formatRentalDateTime(dropoffDateTime)}
      </p>
    ))}
  </div>
)
