// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react'
import { useLayoutEffect } from 'react'
import { expect, test } from 'vitest'
import { setStationPrintMode } from './mode'
import { useStationPrintStatus } from './useStationPrintStatus'

// The layout effect runs after the first render but before the hook subscribes, so no listener
// hears this change. Only the hook's extra update after subscribing shows it.
test('a mode that is chosen while the station starts counts', () => {
  const { result } = renderHook(() => {
    useLayoutEffect(() => setStationPrintMode('on'), [])
    return useStationPrintStatus()
  })
  expect(result.current.mode).toBe('on')
})
