import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useWorkingCopy } from './useWorkingCopy'

test('settings follow the server, but for what somebody edits', () => {
  const { result, rerender } = renderHook(useWorkingCopy<{ radius: number; fee: number }>, {
    initialProps: { radius: 5, fee: 30 },
  })
  rerender({ radius: 6, fee: 30 })
  expect(result.current.values.radius).toBe(6)
  act(() => result.current.change({ fee: 35 }))
  rerender({ radius: 7, fee: 40 })
  expect(result.current.values).toEqual({ radius: 7, fee: 35 })
  act(() => result.current.reset())
  expect(result.current).toMatchObject({ values: { radius: 7, fee: 40 }, isEdited: false })
})
