import type { Query, QueryClient } from '@tanstack/react-query'
import { cancelFirstReads } from '@/services/subjects'
import { windowPlace } from './unsavedChanges'

const showsOnlySettings = ({ meta }: Query) => meta?.shows.join() === 'settings'

/**
 * For a change of branch or of the opened books. The former data is dropped: on a slow line, and after a failure, it
 * would pass for the new data. It stays while something is unsaved, because a form closes without its data. So do the
 * settings, which the menu needs all the time.
 */
export function refreshEverything(client: QueryClient) {
  const keepsForms = windowPlace.hasUnsaved()
  const isKept = (query: Query) =>
    query.getObserversCount() > 0 && (keepsForms || (query.isActive() && showsOnlySettings(query)))
  cancelFirstReads(client)
  client.invalidateQueries({ predicate: isKept })
  client.resetQueries({ predicate: query => !isKept(query) })
}
