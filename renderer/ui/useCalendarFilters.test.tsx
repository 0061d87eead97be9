import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { normalizePagedList } from '@/services/lists'
import { createQueryClient } from '@/services/queryCache'
import { monthToDateRange, toLocalIsoDate } from '@/utils/days'
import { PeriodFilter } from './PeriodFilter'
import { createClosingPlace, UnsavedChanges } from './unsavedChanges'
import { useCalendarDay, useCalendarFilters } from './useCalendarFilters'
import { usePagedList } from './usePagedList'
import { useToday } from './useToday'

const usualAt = (now: Date) => ({ ...monthToDateRange(now), status: '' })

const usePagedSales = () =>
  usePagedList({
    queryKey: ['sales'],
    shows: ['documents'],
    load: async () => normalizePagedList({ items: [], totalCount: 0 }),
    initialFilters: usualAt(useToday()),
    // In React's development version, a list would render once more when it becomes stale.
    staleTime: 0,
  })

interface SalesProps {
  useList: () => ReturnType<typeof useCalendarFilters<ReturnType<typeof usualAt>>>
  onRender: () => void
}

function Sales({ useList, onRender }: SalesProps) {
  const list = useList()
  onRender()
  return (
    <>
      <output>{[toLocalIsoDate(useToday()), ...Object.values(list.filters)].join(' ')}</output>
      <PeriodFilter list={list} onClear={list.clear} />
      <button type="button" onClick={() => list.setFilters({ status: 'paid' })}>
        Ödenen
      </button>
    </>
  )
}

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) }))
afterEach(() => void vi.useRealTimers())

describe.each([
  ['a screen', () => useCalendarFilters(usualAt)],
  ['a paged list', usePagedSales],
])('%s that is open from 31 December to 1 January', (_, useList) => {
  const place = createClosingPlace()
  const rendered = vi.fn()
  const open = () =>
    render(
      <QueryClientProvider client={createQueryClient()}>
        <UnsavedChanges value={place}>
          <Sales useList={useList} onRender={rendered} />
        </UnsavedChanges>
      </QueryClientProvider>,
    )
  const shown = () => screen.getByRole('status').textContent?.trim()
  const pass = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * 60_000))
  const chooseEnd = (day: string) => {
    const field = screen.getByLabelText('Bitiş')
    fireEvent.change(field, { target: { value: day } })
    fireEvent.blur(field)
  }

  test('shows the new month, and renders only for that', async () => {
    open()
    fireEvent.click(screen.getByRole('button', { name: 'Ödenen' }))
    await pass(1)
    rendered.mockClear()
    await pass(8)
    expect(rendered).not.toHaveBeenCalled()
    await pass(2)
    expect(shown()).toBe('2027-01-01 2027-01-01 2027-01-01 paid')
  })

  test('keeps a period with a chosen end until that is taken back', async () => {
    open()
    chooseEnd('2026-12-30')
    await pass(11)
    expect(shown()).toBe('2027-01-01 2026-12-01 2026-12-30')
    fireEvent.click(screen.getByRole('button', { name: 'Temizle' }))
    expect(shown()).toBe('2027-01-01 2027-01-01 2027-01-01')
  })

  test('follows the calendar again once the usual period is chosen', async () => {
    open()
    chooseEnd('2026-12-30')
    chooseEnd('2026-12-31')
    await pass(11)
    expect(shown()).toBe('2027-01-01 2027-01-01 2027-01-01')
  })

  test('keeps its day around a half-filled form until that is saved', async () => {
    open()
    const save = place.watch(() => true)
    await pass(20)
    expect(shown()).toBe('2026-12-31 2026-12-01 2026-12-31')
    save()
    await pass(1)
    expect(shown()).toBe('2027-01-01 2027-01-01 2027-01-01')
  })
})

test('a screen of one day keeps it when its field is emptied', () => {
  const { result } = renderHook(() => useCalendarDay())
  act(() => result.current.setDay(''))
  expect(result.current.day).toBe('2026-12-31')
})
