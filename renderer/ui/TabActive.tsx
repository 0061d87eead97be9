import { QueryClient, QueryClientContext, useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, use, useDeferredValue, useState } from 'react'

const TabActiveContext = createContext(true)

/** Whether the screen around the caller is the one that the user sees. Clocks, shortcuts and alarms follow it. */
export const useIsTabActive = () => use(TabActiveContext)

interface TabActiveProviderProps {
  value: boolean
  children: ReactNode
}

/**
 * Keeps a hidden screen as it is, at rest: its queries hold their data, and neither fetch nor poll until it shows again.
 */
export function TabActiveProvider({ value, children }: TabActiveProviderProps) {
  const isActive = useIsTabActive() && value
  const client = useQueryClient()
  const [resting] = useState(() => restingClient(client))
  // Fetching waits until the screen stands: waking its queries renders every component that has one.
  const isAwake = useDeferredValue(isActive)
  return (
    <TabActiveContext value={isActive}>
      <QueryClientContext value={isAwake ? client : resting}>{children}</QueryClientContext>
    </TabActiveContext>
  )
}

/**
 * The same cache, with every query switched off. The screen stays subscribed: otherwise the cache would drop its data
 * after some minutes, and a half-filled form with it.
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
