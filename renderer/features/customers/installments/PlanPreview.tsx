import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { customerInstallmentsApi, type InstallmentPlanRequest } from '@/services/api/customerAccounts'
import { DataTable } from '@/ui/DataTable'
import { Spinner } from '@/ui/Spinner'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { readApiError } from '@/utils/apiErrors'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

const TYPING_PAUSE_MS = 400

interface Debt {
  balance: number
  /** The part that other plans have already split. */
  planned: number
}

/** The server's preview of the plan for the customer's `debt`, fetched when the typing pauses. */
export function usePlanPreview(customerId: string, debt: Debt, request: InstallmentPlanRequest | null) {
  // The description doesn't affect the schedule, so a change of it fetches no new preview.
  const asked = JSON.stringify(request && { ...request, description: null })
  const isSettled = useDebouncedValue(asked, TYPING_PAUSE_MS) === asked
  const query = useQuery({
    queryKey: ['installmentPreview', customerId, debt, asked],
    queryFn: async () => request && (await customerInstallmentsApi.preview(customerId, request)),
    meta: { shows: [] },
    enabled: request !== null && isSettled,
    placeholderData: keepPreviousData,
    staleTime: 0,
  })
  return {
    plan: request && query.data,
    /** Whether the schedule on the screen belongs to what is typed now. */
    isCurrent: request !== null && query.isSuccess && !query.isPlaceholderData,
    isPreparing: request !== null && !query.isError && (!isSettled || query.isFetching),
    failure: query.error ? (readApiError(query.error).text ?? 'Önizleme oluşturulamadı') : undefined,
  }
}

interface PlanPreviewProps {
  preview: ReturnType<typeof usePlanPreview>
  dayOfMonth: string
}

export const PlanPreview = ({ preview: { plan, isCurrent, isPreparing }, dayOfMonth }: PlanPreviewProps) => (
  <section className="mt-5 rounded-md bg-sunken p-4">
    <h3 className="flex items-center gap-2 font-medium">Ödeme Planı Önizleme {isPreparing && <Spinner size="sm" />}</h3>
    {plan ? (
      <div className={isCurrent ? '' : 'opacity-60'}>
        <p className="my-2 text-muted text-sm">
          {[
            `Toplam ${formatMoney(plan.totalAmount)}`,
            `${plan.installmentCount} taksit`,
            `${toTrDateString(plan.startDate)} – ${toTrDateString(plan.endDate)}`,
            `her ayın ${dayOfMonth}. günü ödenir`,
          ].join(' • ')}
        </p>
        <DataTable
          label="Ödeme Planı Önizleme"
          rows={plan.items}
          rowKey={item => item.installmentNo}
          columns={[
            { header: '#', cell: item => item.installmentNo },
            { header: 'Vade Tarihi', cell: item => toTrDateString(item.dueDate) },
            { header: 'Tutar', className: 'money', cell: item => formatMoney(item.amount) },
          ]}
        />
      </div>
    ) : (
      <p className="mt-2 text-faint">
        {isPreparing ? 'Önizleme hazırlanıyor...' : 'Taksit bilgilerini girdikçe önizleme burada görünür'}
      </p>
    )}
  </section>
)
