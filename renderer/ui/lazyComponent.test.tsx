/*
 * Checks two orders of events in `lazyComponent`: a load that fails before it succeeds, and a file
 * that arrives between the render and its effect.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { startTransition } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { lazyComponent } from './lazyComponent'
import { PageErrorBoundary } from './PageErrorBoundary'

test('a page whose file cannot be read says so, and shows when it is tried again', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const load = vi.fn(async () => ({ default: () => 'Müşteriler' })).mockRejectedValueOnce(new Error('no file'))
  const Page = lazyComponent(load)
  const page = (
    <PageErrorBoundary>
      <Page />
    </PageErrorBoundary>
  )
  render(page)
  // `Part` is still unset after the failure, so mounting the component again calls `load` a second
  // time.
  fireEvent.click(await screen.findByText('Yeniden dene'))
  await screen.findByText('Müşteriler')

  // Once the file is loaded, the page renders without a placeholder.
  render(page)
  expect(screen.getAllByText('Müşteriler')).toHaveLength(2)
  log.mockRestore()
})

/** Renders so slowly that React pauses after it, before it renders the rest. */
function LongList({ onRender }: { onRender?: () => void }) {
  onRender?.()
  const start = performance.now()
  while (performance.now() - start < 20);
  return null
}

// `Page` renders without its file, then the pause lets `Part` be set before the effect runs. An
// effect that checked `Part` would return early and leave the placeholder there for good.
test('a page whose file arrives during its render is shown', async () => {
  let arrive = () => {}
  const load = () =>
    new Promise<{ default: () => string }>(resolve => {
      arrive = () => resolve({ default: () => 'Müşteriler' })
    })
  const Page = lazyComponent(load, () => 'Yükleniyor...')
  // Calls `load` at once, so `arrive` can already resolve the promise when the first `LongList`
  // calls it.
  Page.preload()
  const place = document.createElement('div')
  const root = createRoot(place)
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', false)
  startTransition(() =>
    root.render(
      <>
        <Page />
        <LongList onRender={arrive} />
        <LongList />
      </>,
    ),
  )
  await expect.poll(() => place.textContent, { timeout: 2000 }).toBe('Müşteriler')
  root.unmount()
  vi.unstubAllGlobals()
})
