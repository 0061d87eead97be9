import type { DesktopBridge } from '@bridge/operations'
import type { PrintDocument, PrinterConfig, PrinterResult } from '@bridge/printing'
import { renderHook } from '@testing-library/react'
import { useToasterStore } from 'react-hot-toast'
import { vi } from 'vitest'
import { openSession, signIn } from '@/auth/signIn'
import { apiClient } from '@/services/http/client'
import { useAuthStore } from '@/services/session'
import { PrintAgent } from '../../../stand-ins/printAgent/agent'
import { serviceAdapter, serviceFetch } from '../../../stand-ins/service/axiosAdapter'
import type { User } from '../../../stand-ins/service/people'
import { createService } from '../../../stand-ins/service/service'

export const AGENT_URL = 'http://127.0.0.1:9632'

/** A computer of the demo restaurant. Its host prints, or answers what a test wants; a print agent waits at its address. */
export async function startComputer() {
  // Failed prints are logged, and many tests let them fail.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const service = createService({ log: () => {} })
  apiClient.defaults.adapter = serviceAdapter(service)
  const agent = new PrintAgent()
  const toService = serviceFetch(service)
  // Only addresses that begin with the agent's go to the agent. The rest reach the same service as
  // `apiClient`, so both see the same data.
  vi.stubGlobal('fetch', ((input, init) => {
    if (!String(input).startsWith(AGENT_URL)) return toService(input, init)
    return agent.handle(new Request(input, init))
  }) satisfies typeof fetch)
  const printed: { config: PrinterConfig; document: PrintDocument }[] = []
  // The answer is read at each print, so a test can replace `host.answer` between two prints.
  // `printed` also records prints that are answered with a failure.
  const host = { answer: { success: true } as PrinterResult }
  const bridge: Partial<DesktopBridge> = {
    printerPrint: async (config, document) => {
      printed.push({ config, document })
      return host.answer
    },
  }
  window.desktopBridge = bridge
  const enter = async ({ email, password }: User) => {
    openSession(await signIn(email, password))
    await useAuthStore.getState().loadMyBranches()
  }
  await enter(service.demo.people.owner)
  return { service, agent, restaurant: service.demo.restaurant, bridge, host, printed, signIn: enter }
}

export function stopComputer() {
  // Logging out comes before the storage is cleared, so nothing it writes there reaches the next
  // test.
  useAuthStore.getState().logout()
  localStorage.clear()
  sessionStorage.clear()
  delete window.desktopBridge
  vi.useRealTimers()
  vi.unstubAllGlobals()
}

/** The toasts since the page was loaded, the newest first. */
export const shownToasts = () => renderHook(() => useToasterStore()).result.current.toasts.map(({ message }) => message)
