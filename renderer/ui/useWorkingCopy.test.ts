import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useEdits } from './useWorkingCopy'

test('settings follow the server, except for the edited ones', () => {
  const stored = { radius: 5, fee: 30, methods: ['cash', 'card'] }
  const { result, rerender } = renderHook(useEdits<typeof stored>, { initialProps: stored })
  rerender({ ...stored, radius: 6 })
  expect(result.current.values.radius).toBe(6)
  act(() => result.current.change({ fee: 35, methods: ['cash'] }))
  rerender({ radius: 7, fee: 40, methods: ['cash', 'card', 'online'] })
  expect(result.current.values).toEqual({ radius: 7, fee: 35, methods: ['cash', 'online'] })

  const sent = result.current.edits
  act(() => result.current.change({ fee: 38 }))
  act(() => result.current.drop(sent))
  rerender({ radius: 7, fee: 35, methods: ['card'] })
  expect(result.current.values).toEqual({ radius: 7, fee: 38, methods: ['card'] })
  act(() => result.current.reset())
  expect(result.current).toMatchObject({ values: { fee: 35 }, isEdited: false })
})

test('a setting that is put back during its save is unsaved afterwards', () => {
  const { result, rerender } = renderHook(useEdits<{ takesOrders: boolean }>, { initialProps: { takesOrders: true } })
  act(() => result.current.change({ takesOrders: false }))
  const sent = result.current.edits
  act(() => result.current.change({ takesOrders: true }))
  act(() => result.current.drop(sent))
  rerender({ takesOrders: false })
  expect(result.current).toMatchObject({ values: { takesOrders: true }, isEdited: true })
})

test('a setting that is put back after a lost answer stays so, though the lost save was carried out', () => {
  const { result, rerender } = renderHook(useEdits<{ fee: number }>, { initialProps: { fee: 30 } })
  act(() => result.current.change({ fee: 35 }))
  act(() => result.current.noteTry(result.current.edits))
  act(() => result.current.change({ fee: 30 }))
  // The save must be offered, although the screen shows 30 as stored.
  expect(result.current.isEdited).toBe(true)
  rerender({ fee: 35 })
  expect(result.current).toMatchObject({ values: { fee: 30 }, isEdited: true })
})
