import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { ContentArea } from './ContentArea'

test('a list keeps its place while one of its records is open, and every other page begins at its top', () => {
  const { rerender } = render(<ContentArea pathname="/customers">…</ContentArea>)
  const area = screen.getByRole('main')
  const scroll = (top: number) => {
    area.scrollTop = top
    fireEvent.scroll(area)
  }
  const open = (pathname: string) => {
    rerender(<ContentArea pathname={pathname}>…</ContentArea>)
    return area.scrollTop
  }
  scroll(300)
  expect(open('/customers/1')).toBe(0)
  scroll(50)
  expect(['/customers', '/orders', '/customers', '/customers/1', '/customers'].map(open)).toEqual([300, 0, 0, 0, 0])
})
