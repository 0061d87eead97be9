import type { PrintDocument, PrinterConfig, PrinterResult } from '@bridge/printing'
import { renderHook } from '@testing-library/react'
import { useToasterStore } from 'react-hot-toast'
import { vi } from 'vitest'
import { openSession, signIn } from '@/auth/signIn'
import { apiClient } from '@/services/http/client'
import { useAuthStore } from '@/services/session'
import { serviceAdapter, serviceFetch } from '../../../stand-ins/service/axiosAdapter'
import type { User } from '../../../stand-ins/service/people'
import { createService } from '../../../stand-ins/service/service'

/** A computer of the demo restaurant. Its host prints, or answers what a test wants. */
export async function startComputer(signedIn?: User) {
  const service = createService({ log: () => {} })
  apiClient.defaults.adapter = serviceAdapter(service)
  vi.stubGlobal('fetch', serviceFetch(service))
  const printed: { config: PrinterConfig; document: PrintDocument }[] = []
  const host = { answer: { success: true } as PrinterResult }
  window.desktopBridge = {
    printerPrint: async (config, document) => {
      printed.push({ config, document })
      return host.answer
    },
  }
  const enter = async ({ email, password }: User) => void openSession(await signIn(email, password))
  await enter(signedIn ?? service.demo.people.owner)
  return { service, restaurant: service.demo.restaurant, host, printed, signIn: enter }
}

export function stopComputer() {
  useAuthStore.getState().logout()
  localStorage.clear()
  sessionStorage.clear()
  delete window.desktopBridge
  vi.useRealTimers()
  vi.unstubAllGlobals()
}

/** The toasts since the page was loaded, the newest first. */
export const shownToasts = () => renderHook(() => useToasterStore()).result.current.toasts.map(({ message }) => message)
