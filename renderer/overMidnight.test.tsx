import { act, screen, waitFor } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from './testScreen'

const sees = (day: string) =>
  waitFor(() =>
    expect([...screen.queryAllByDisplayValue(day), ...screen.queryAllByText(day, { exact: false })]).not.toEqual([]),
  )

test.each([
  ['/resto-reports', 'owner'],
  ['/courier/customers', 'owner'],
  ['/fleet/reports', 'reseller'],
] as const)('%s takes the new day when it stays open over midnight', async (path, person) => {
  const now = new Date(2026, 11, 31, 23, 58)
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], shouldAdvanceTime: true, now })
  onTestFinished(() => void vi.useRealTimers())
  await openScreen(path, { person })
  await sees('31.12.2026')
  await act(() => vi.advanceTimersByTimeAsync(3 * 60_000))
  await sees('01.01.2027')
})
