/*
 * Takes a component made by `later` through a failed first read, a retry from the error boundary
 * and a second mount that needs no wait.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { later } from './later'
import { PageErrorBoundary } from './PageErrorBoundary'

test('a page whose file cannot be read says so, and shows when it is tried again', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const load = vi.fn(async () => ({ default: () => 'Müşteriler' })).mockRejectedValueOnce(new Error('no file'))
  const Page = later(load)
  const page = (
    <PageErrorBoundary>
      <Page />
    </PageErrorBoundary>
  )
  render(page)
  fireEvent.click(await screen.findByText('Yeniden dene'))
  await screen.findByText('Müşteriler')

  // Once it is read, it is drawn at once.
  render(page)
  // `getAllByText` doesn't wait, so the second copy must be there when `render` returns.
  expect(screen.getAllByText('Müşteriler')).toHaveLength(2)
  log.mockRestore()
})
