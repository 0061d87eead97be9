import { onlineManager } from '@tanstack/react-query'
import { cleanup, configure } from '@testing-library/react'
import { afterEach, vi } from 'vitest'
import { useOfflineStatus } from '@/services/offline/status'

// Screens load their parts when they open, and the browser tests keep the machine busy meanwhile.
configure({ asyncUtilTimeout: 30_000 })

// The frame around every screen looks for the realtime hub. Tests have none.
vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
  // All files of a process share one network.
  useOfflineStatus.setState({ online: true })
  onlineManager.setOnline(true)
})
