import { QueryClient, QueryClientContext, useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, use, useState } from 'react'

const TabActiveContext = createContext(true)

/** Whether the screen around the caller is the visible one. Clocks, shortcuts and alarms must stop while it isn't. */
export const useIsTabActive = () => use(TabActiveContext)

interface TabActiveProviderProps {
  value: boolean
  children: ReactNode
}

/** Keeps a hidden screen's state and data. Its queries neither fetch nor poll until the screen is visible again. */
export function TabActiveProvider({ value, children }: TabActiveProviderProps) {
  const isActive = useIsTabActive() && value
  const client = useQueryClient()
  const [resting] = useState(() => restingClient(client))
  return (
    <TabActiveContext value={isActive}>
      <QueryClientContext value={isActive ? client : resting}>{children}</QueryClientContext>
    </TabActiveContext>
  )
}

/**
 * Shares the cache of `client`, but disables every query. The screen stays subscribed: otherwise the cache would drop
 * its data after some minutes, and the user would lose a half-filled form.
 */
function restingClient(client: QueryClient) {
  const resting = new QueryClient({
    queryCache: client.getQueryCache(),
    mutationCache: client.getMutationCache(),
    defaultOptions: client.getDefaultOptions(),
  })
  const withDefaults = resting.defaultQueryOptions.bind(resting)
  resting.defaultQueryOptions = options =>
    options._defaulted ? withDefaults(options) : { ...withDefaults(options), enabled: false }
  return resting
}
