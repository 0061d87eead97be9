import type { DesktopBridge } from '@bridge/operations'
import type { PrintDocument, PrinterConfig, PrinterResult } from '@bridge/printing'
import { cleanup, render, renderHook } from '@testing-library/react'
import { createElement } from 'react'
import { useToasterStore } from 'react-hot-toast'
import { onTestFinished, vi } from 'vitest'
import { signInToDemo } from '@/testScreen'
import { Toasts } from '@/ui/Toasts'
import { PrintAgent } from '../../stand-ins/printAgent/agent'

export const AGENT_URL = 'http://127.0.0.1:9632'

/**
 * A computer of the demo restaurant, until the test ends. Tests may replace the answers of its host; a print agent
 * listens at its address.
 */
export async function startComputer() {
  // Failed prints are logged, and many tests let them fail.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const agent = new PrintAgent()
  vi.stubGlobal('fetch', (address: string, init?: RequestInit) => agent.handle(new Request(address, init)))
  const service = await signInToDemo()
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
    delete window.desktopBridge
    vi.useRealTimers()
  })
  const printed: { config: PrinterConfig; document: PrintDocument }[] = []
  const host = { answer: { success: true } as PrinterResult }
  const bridge: Partial<DesktopBridge> = {
    printerPrint: async (config, document) => {
      printed.push({ config, document })
      return host.answer
    },
  }
  window.desktopBridge = bridge
  return { service, agent, restaurant: service.demo.restaurant, bridge, host, printed }
}

/** The toasts since the page was loaded, the newest first. */
export function shownToasts() {
  const { result, unmount } = renderHook(() => useToasterStore())
  const messages = result.current.toasts.map(({ message }) => message)
  // React must not render again after the last test, when there is no window any more.
  unmount()
  return messages
}

/** Renders the toasts, for tests that press something in them. */
export function drawToasts() {
  onTestFinished(cleanup)
  render(createElement(Toasts))
}
