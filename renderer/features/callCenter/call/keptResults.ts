import { keptForSession } from '@/services/keptForSession'
import { createFormStore } from '@/ui/useForm'
import type { CallResultValues } from './callResult'

/** What was written about a call, by the call's id. It is kept until it is saved, also over "Sonra gir". */
export const keptResultOf = keptForSession(
  (): { store?: ReturnType<typeof createFormStore<CallResultValues>> } => ({}),
  ({ store }) => store !== undefined && { title: 'Arama Kuyruğu', page: '/call-center' },
)

/** For a new call that takes the place of one that failed. */
export function moveKeptResult(fromCallId: string, toCallId: string) {
  const from = keptResultOf(fromCallId)
  if (from.store) keptResultOf(toCallId).store = createFormStore(from.store.getState().values)
  from.store = undefined
}
