import { useQuery } from '@tanstack/react-query'
import { activeCustomerPackagesQuery } from '@/services/api/packages'
import { ErrorState } from '@/ui/ErrorState'
import { ToneBadge } from '@/ui/ToneBadge'
import { readApiError } from '@/utils/apiErrors'
import { type ReportCardValues, remainingTone } from './reportCard'

type Session = Pick<ReportCardValues, 'customerPackageId' | 'sessionNumber'>

interface SessionPickerProps {
  customerId: string
  value: Session
  onChange: (session: Session) => void
}

/** The customer's packages, one of which may pay with a session. */
export function SessionPicker({ customerId, value, onChange }: SessionPickerProps) {
  const { data: packages = [], error, refetch } = useQuery(activeCustomerPackagesQuery(customerId))
  // Whoever may not see packages has none to choose from.
  if (error && readApiError(error).status !== 403)
    return <ErrorState variant="inline" message="Musterinin paketleri yuklenemedi" onRetry={() => refetch()} />
  if (packages.length === 0) return null
  return (
    <section>
      <h3 className="mb-1 font-medium text-sm">Seans Kullandirimi</h3>
      <div className="space-y-2">
        {packages
          .filter(({ canBeUsed }) => canBeUsed)
          .map(({ id, packageName, usedSessions, remainingSessions, totalSessions }) => {
            const isChosen = id === value.customerPackageId
            return (
              <button
                key={id}
                type="button"
                aria-pressed={isChosen}
                className={`flex w-full flex-wrap items-center gap-3 rounded-md border px-3 py-2 text-left hover:bg-sunken ${
                  isChosen ? 'border-accent bg-accent-soft text-accent-ink' : 'border-line-strong'
                }`}
                onClick={() =>
                  onChange(
                    isChosen
                      ? { customerPackageId: '', sessionNumber: null }
                      : { customerPackageId: id, sessionNumber: usedSessions + 1 },
                  )
                }
              >
                <span className="mr-auto font-medium">{packageName}</span>
                {isChosen && <span className="text-sm">Seans No: {value.sessionNumber}</span>}
                <ToneBadge tone={remainingTone(remainingSessions)}>
                  Kalan: {remainingSessions}/{totalSessions}
                </ToneBadge>
              </button>
            )
          })}
      </div>
      {value.customerPackageId && (
        <p className="mt-1 text-faint text-sm">Kaydedildiginde seans otomatik olarak dusurulecektir.</p>
      )}
    </section>
  )
}
