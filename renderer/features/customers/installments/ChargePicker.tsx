import { useQuery } from '@tanstack/react-query'
import { customerAccountApi } from '@/services/api/customerAccounts'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { Checkbox } from '@/ui/Checkbox'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { toggleChoice } from '@/utils/lists'
import { formatMoney, sumMoney } from '@/utils/money'
import { isReversedEntry } from './plan'

/** The customer's charges, to split into installments. */
export function useOpenCharges(customerId: string, enabled: boolean) {
  const query = useQuery({
    queryKey: ['accountChargeTransactions', customerId],
    queryFn: async () => {
      const filter = { pageNumber: 1, pageSize: 200, type: CustomerAccountEntryType.Charge }
      return (await customerAccountApi.getTransactions(customerId, filter)).items
    },
    meta: { shows: ['money'] },
    staleTime: 0,
    enabled,
  })
  const openIds = new Set(query.data?.filter(charge => !isReversedEntry(charge)).map(({ id }) => id))
  return {
    query,
    /** False for a charge that was taken back, perhaps after it had been chosen. */
    isOpen: (id: string) => openIds.has(id),
  }
}

interface ChargePickerProps {
  charges: ReturnType<typeof useOpenCharges>
  chosen: readonly string[]
  onChange: (chosen: string[]) => void
}

export function ChargePicker({ charges: { query, isOpen }, chosen, onChange }: ChargePickerProps) {
  const chosenIds = chosen.filter(isOpen)
  const sum = sumMoney((query.data ?? []).map(({ id, amount }) => (chosenIds.includes(id) ? amount : 0)))
  return (
    <fieldset className="cw-sm:col-span-3">
      <legend className="mb-1 flex w-full justify-between font-medium text-sm">
        Satış (Borç) İşlemleri <span className="text-muted">Seçili: {formatMoney(sum)}</span>
      </legend>
      <div className="max-h-52 overflow-y-auto rounded-md border border-line px-3">
        <QueryView
          query={query}
          loading={<LoadingState message="Yükleniyor..." />}
          errorText="Borç işlemleri yüklenemedi"
          empty="Borç işlemi bulunamadı"
        >
          {rows => (
            <ul className="divide-y divide-line">
              {rows.map(({ id, description, transactionDate, amount }) => {
                const canChoose = isOpen(id)
                const date = toTrDateString(transactionDate)
                return (
                  <li key={id} className="flex items-center gap-3">
                    <Checkbox
                      className="flex-1 py-2"
                      disabled={!canChoose}
                      checked={chosenIds.includes(id)}
                      hint={canChoose ? date : `${date} İptal/iade edilmiş`}
                      onChange={() => onChange(toggleChoice(chosenIds, id))}
                    >
                      {description || 'Borç'}
                    </Checkbox>
                    <span className={`money ${canChoose ? 'text-red-ink' : 'text-faint line-through'}`}>
                      {formatMoney(amount)}
                    </span>
                  </li>
                )
              })}
            </ul>
          )}
        </QueryView>
      </div>
    </fieldset>
  )
}
