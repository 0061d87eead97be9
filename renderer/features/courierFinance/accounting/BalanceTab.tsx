import { useQuery } from '@tanstack/react-query'
import { courierBalanceQuery } from '@/services/api/courierPayments'
import { FigureCard } from '@/ui/FigureCard'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'

const CARDS = {
  totalCourierPayments: 'Kurye Odemeleri (Kadro)',
  totalPoolCourierFees: 'Serbest Kurye Ucretleri',
  totalVehicleExpenses: 'Arac Giderleri',
  totalRefunds: 'Iadeler',
  totalManualExpenses: 'Manuel Giderler',
  totalManualIncome: 'Manuel Gelirler',
  netBalance: 'Net Bakiye',
} as const

const FIELDS = Object.keys(CARDS) as (keyof typeof CARDS)[]

export function BalanceTab() {
  return (
    <QueryView query={useQuery(courierBalanceQuery())} loading={<PageLoader />} errorText="Bakiye yüklenemedi.">
      {balance => (
        <>
          {balance.periodStart && (
            <p className="mb-3 text-muted">
              Donem: {toTrDateString(balance.periodStart)} - {toTrDateString(balance.periodEnd)}
            </p>
          )}
          <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
            {FIELDS.map(field => (
              <FigureCard
                key={field}
                label={CARDS[field]}
                tone={field === 'netBalance' ? 'indigo' : undefined}
                isTinted
                value={formatTlAmount(balance[field])}
              />
            ))}
          </div>
        </>
      )}
    </QueryView>
  )
}
