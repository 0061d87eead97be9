import { onlineManager } from '@tanstack/react-query'
import { cleanup, configure } from '@testing-library/react'
import { afterEach, vi } from 'vitest'
import { useOfflineStatus } from '@/services/offline/status'

// Screens load their code when they open, which takes long while the browser tests keep the machine busy.
configure({ asyncUtilTimeout: 60_000 })

// The frame around every screen connects to the realtime hub, which doesn't exist in tests.
vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

// Happy DOM lacks these two functions.
Object.assign(window, { requestIdleCallback: (run: () => void) => setTimeout(run), cancelIdleCallback: clearTimeout })

// Some tests create a plain `QueryClient`. Unlike the program's own, it sends nothing during an outage, and a request that
// outlives an earlier test counts as one, because it finds no server.
onlineManager.isOnline = () => true

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
  // All test files of a process share this state.
  useOfflineStatus.setState({ online: true })
  onlineManager.setOnline(true)
})
