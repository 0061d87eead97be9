/*
 * Moves a demo session into another business and back by clicking the real switcher, and compares
 * the session store after each move.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { TenantSwitcher } from './TenantSwitcher'

// The test's page has no popovers.
HTMLElement.prototype.hidePopover ??= () => {}

test('a visit loads all details of the other business, and the return those of the own one', async () => {
  // Replaced, so that the test can wait for the reload and still read the store afterwards.
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  onTestFinished(() => reload.mockRestore())
  const service = await signInToDemo()
  const { restaurant, salon } = service.demo
  Object.assign(salon, { isOnlineSalesEnabled: true, canCustomizeBusinessModes: false })
  // Switched on at home: the visit has to turn it off and the return has to bring it back.
  useAuthStore.getState().setTestMode(true)
  render(<TenantSwitcher />)
  const switchTo = async (name: string) => {
    // Without this the second move would see the first one's reload and not wait.
    reload.mockClear()
    const entries = await screen.findAllByText(name)
    // The header button shows the current name too, so only a match inside a list item is a row.
    const row = entries.map(entry => entry.closest('li')?.querySelector('button')).find(Boolean)
    if (row) fireEvent.click(row)
    await waitFor(() => expect(reload).toHaveBeenCalled())
    return useAuthStore.getState()
  }
  // Fields that are undefined here come back as null.
  const home: unknown = JSON.parse(JSON.stringify(useAuthStore.getState().tenant))
  expect(await switchTo(salon.name)).toMatchObject({
    tenant: { id: salon.id, isOnlineSalesEnabled: true, canCustomizeBusinessModes: false },
    isTestMode: false,
  })
  expect(await switchTo(restaurant.name)).toMatchObject({ tenant: home, isTestMode: true })
})
