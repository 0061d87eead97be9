/*
 * Checks how `ContentArea` treats scrolling, focus and its accessible name when `pathname`
 * changes, by rerendering one mounted area as navigation would.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { ContentArea } from './ContentArea'

test('a list keeps its place while one of its records is open, and every other page begins at its top', () => {
  const { rerender } = render(<ContentArea pathname="/customers">…</ContentArea>)
  const area = screen.getByRole('main')
  const scroll = (top: number) => {
    area.scrollTop = top
    // The component records the position in its scroll handler, so the event is fired explicitly.
    fireEvent.scroll(area)
  }
  const open = (pathname: string) => {
    rerender(<ContentArea pathname={pathname}>…</ContentArea>)
    return area.scrollTop
  }
  scroll(300)
  expect(open('/customers/1')).toBe(0)
  scroll(50)
  // Coming back from `/customers/1` restores 300. Coming from `/orders` resets the stored place to
  // 0, so the last return from the record also gives 0.
  expect(['/customers', '/orders', '/customers', '/customers/1', '/customers'].map(open)).toEqual([300, 0, 0, 0, 0])
})

test('a page to which a link has led has the focus and is named after its heading, also if that comes later', async () => {
  const { rerender } = render(
    <ContentArea pathname="/customers">
      <a href="#1">Ayşe Demir</a>
    </ContentArea>,
  )
  // Rerendering removes the focused link, which leaves the focus on the body.
  screen.getByRole('link').focus()
  const record = (name?: string) => <ContentArea pathname="/customers/1">{name && <h1>{name}</h1>}</ContentArea>
  rerender(record())
  expect(document.activeElement).toBe(screen.getByRole('main'))
  rerender(record('Ayşe Demir'))
  await screen.findByRole('main', { name: 'Ayşe Demir' })
})
