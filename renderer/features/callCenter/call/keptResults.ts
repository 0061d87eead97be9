import { keptForSession } from '@/services/keptForSession'
import { createFormStore } from '@/ui/useForm'
import type { CallResultValues } from './callResult'

/**
 * Results that agents have begun to enter, by the call's id. They are kept until they are saved, also after "Sonra
 * gir".
 */
export const keptResultOf = keptForSession(
  (): { store?: ReturnType<typeof createFormStore<CallResultValues>> } => ({}),
  ({ store }) => store !== undefined && { title: 'Arama Kuyruğu', page: '/call-center' },
)

/** Moves the entered result from a failed call to the new call that replaces it. */
export function moveKeptResult(fromCallId: string, toCallId: string) {
  const from = keptResultOf(fromCallId)
  if (from.store) keptResultOf(toCallId).store = createFormStore(from.store.getState().values)
  from.store = undefined
}
