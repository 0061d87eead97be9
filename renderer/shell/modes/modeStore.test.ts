/*
 * Tests the store of the active mode against the demo service, with answers that arrive normally,
 * late or not at all. The store is shared by all tests, so each one signs in first and the mode is
 * cleared afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { businessModesApi } from '@/services/api/businessModes'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { useDashboardModeStore } from './modeStore'

/**
 * Reads the state anew on each call, because a kept snapshot would miss later changes.
 */
const store = () => useDashboardModeStore.getState()

afterEach(() => store().hydrateFromServer(null))

async function modeNamed(name: string) {
  const modes = await businessModesApi.getAll()
  const mode = modes.find(other => other.name === name)
  if (!mode) throw new Error(`no mode ${name}`)
  return mode
}

/** Moves to another business, whose mode isn't known yet. */
function changeTenant() {
  // The token is kept, and only the tenant changes. That is enough to reset the mode.
  const { token } = useAuthStore.getState()
  useAuthStore.getState().switchTenantContext(token ?? '', { id: 'other', name: 'Şube' })
  expect(store()).toMatchObject({ mode: null, modeRestored: false })
}

test('the mode that was open already keeps its view; another one starts with its own screen', async () => {
  await signInToDemo()
  const [restaurant, hotel] = [await modeNamed('Restoran'), await modeNamed('Otel')]
  await store().activateMode(restaurant)
  // Must follow the activation, which itself sets the view to 'pos'.
  store().setModeView('panel')
  store().hydrateFromServer({ ...restaurant, moduleKeys: ['kitchen'], isActive: true })
  expect(store()).toMatchObject({ mode: 'restaurant', modeView: 'panel', activeModuleKeys: ['kitchen'] })
  store().hydrateFromServer({ ...hotel, isActive: true })
  expect(store()).toMatchObject({ mode: 'hotel', modeView: 'pos' })
  store().hydrateFromServer({ ...hotel, isActive: false })
  expect(store()).toMatchObject({ mode: null, activeModeId: null, activeModuleKeys: [] })
})

test('a late answer about the active mode never overwrites a newer choice', async () => {
  const service = await signInToDemo()
  const hotel = await modeNamed('Otel')
  await store().activateMode(await modeNamed('Restoran'))
  changeTenant()
  const release = service.next.hold('/business-modes/active')
  const restoring = store().restoreFromServer()
  // Raises the generation while the first answer is held, so that answer no longer matches and is
  // discarded.
  await store().activateMode(hotel)
  release()
  await restoring
  expect(store().activeModeId).toBe(hotel.id)
})

test('the launcher waits for the active mode, but not for ever', async () => {
  const service = await signInToDemo()
  await store().activateMode(await modeNamed('Restoran'))
  changeTenant()
  service.next.lose('/business-modes/active')
  await store().restoreFromServer()
  expect(store()).toMatchObject({ mode: null, modeRestored: true })

  // Sets modeRestored back to false for the second case.
  changeTenant()
  const release = service.next.hold('/business-modes/active')
  // Has to precede the restore, whose 5000 ms timer must be a fake one to be moved on by 10,000.
  vi.useFakeTimers()
  const restoring = store().restoreFromServer()
  vi.advanceTimersByTime(10_000)
  vi.useRealTimers()
  expect(store()).toMatchObject({ mode: null, modeRestored: true })
  release()
  await restoring
  // Giving up the wait doesn't raise the generation, so the late answer still counts.
  expect(store().mode).toBe('restaurant')
})
