import type { QueryClient } from '@tanstack/react-query'
import { cancelFirstReads } from '@/services/subjects'
import { windowPlace } from './unsavedChanges'

/**
 * For a change of branch or of the opened books. The data of hidden tabs is dropped: otherwise they would show the
 * former data. It stays while something is unsaved, because a hidden form closes without its data.
 */
export function refreshEverything(client: QueryClient) {
  cancelFirstReads(client)
  client.invalidateQueries()
  const keepsHidden = windowPlace.hasUnsaved()
  client.resetQueries({ type: 'inactive', predicate: query => !keepsHidden || query.getObserversCount() === 0 })
}
