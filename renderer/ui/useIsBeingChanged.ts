import { useIsMutating } from '@tanstack/react-query'
import { fieldsOf } from '@/utils/foreignData'

/**
 * Whether a write whose input has this record's id waits for its answer. Also true if a dialog sends it, or if the
 * record's row was closed meanwhile and has forgotten its own write.
 */
export const useIsBeingChanged = (id: string) =>
  useIsMutating({ predicate: ({ state }) => fieldsOf(state.variables).id === id }) > 0
