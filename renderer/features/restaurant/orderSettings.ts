import { useQuery } from '@tanstack/react-query'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { tableParticipantsQuery } from '@/services/api/restoTables'
import { jitteredPollIntervalFn } from '@/utils/polling'

/** Whether each guest at a table pays separately. */
export const useIsCustomerMode = () => useQuery(restoOrderSettingsQuery()).data?.mode === 'customer'

/** Whether an order names its guests. Until the settings are loaded it does: it may be from before a restart. */
export function useNamesGuests() {
  const { data } = useQuery(restoOrderSettingsQuery())
  return !data || data.mode === 'customer'
}

/** Whether a table's order also comes out of the kitchen's printer when it is sent there. */
export const usePrintsKitchenTicket = () => useQuery(restoOrderSettingsQuery()).data?.printKitchenOrderOnSend !== false

/** The guests of a table who pay separately. Undefined where the table has one bill for all. */
export function useParticipants(tableId: string | undefined, pollMs?: number) {
  const isWanted = useIsCustomerMode() && tableId !== undefined
  const { data = [] } = useQuery({
    ...tableParticipantsQuery(tableId ?? ''),
    enabled: isWanted,
    refetchInterval: pollMs && jitteredPollIntervalFn(pollMs),
  })
  return isWanted ? data : undefined
}
