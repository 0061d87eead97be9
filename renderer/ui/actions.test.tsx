/*
 * Tests the action bar's menu: what it holds at given widths, how keys and scrolling act on it,
 * and where `menuPlace` puts it. The placement test passes plain rectangles, so it needs no
 * rendering.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { ContentArea } from './ContentArea'
import { Modal } from './Modal'
import { menuPlace } from './menuPlace'
import { type BarAction, ResponsiveActionBar } from './ResponsiveActionBar'

/**
 * The label is also the key, so labels within one bar must differ. `more` comes last and can
 * override the defaults.
 */
const action = (label: string, inlineFrom?: BarAction['inlineFrom'], more?: Partial<BarAction>): BarAction => ({
  key: label,
  label,
  onClick: vi.fn(),
  inlineFrom,
  ...more,
})

/**
 * Sets the width names by hand after rendering, so that the test decides which widths count as
 * reached.
 */
function renderAt(widths: string, actions: BarAction[]) {
  const { container } = render(
    <ContentArea>
      <ResponsiveActionBar actions={actions} />
    </ContentArea>,
  )
  const area = container.querySelector('main')
  if (area) area.dataset.cw = widths
}

const menuLabels = () => screen.queryAllByRole('menuitem').map(item => item.textContent)

test.each([
  ['', ['Yazdır', 'Excel', 'Arşiv']],
  ['xs sm md', ['Arşiv']],
])('at the widths "%s" the menu holds %j', async (widths, labels) => {
  renderAt(widths, [
    action('Yeni'),
    action('Yazdır', 'md'),
    action('Excel', 'md'),
    action('Arşiv', '2xl'),
    action('Gizli', 'never', { hidden: true }),
  ])
  await userEvent.click(screen.getByRole('button', { name: 'Daha fazla' }))
  expect(menuLabels()).toEqual(labels)
})

test('the menu works by keyboard, skips disabled items, and leaves the dialog around it open', async () => {
  const user = userEvent.setup()
  const closeDialog = vi.fn()
  const remove = action('Sil', 'never')
  const locked = action('Kilitli', 'never', { disabled: true })
  render(
    <Modal title="Fatura" onClose={closeDialog}>
      <ResponsiveActionBar actions={[action('Yazdır', 'never'), remove, locked]} />
    </Modal>,
  )
  const more = screen.getByRole('button', { name: 'Daha fazla' })
  more.focus()
  // Opens the closed menu at its last enabled item: "Kilitli" is last but disabled, so the focus
  // lands on "Sil". ArrowDown then wraps to the first.
  await user.keyboard('{ArrowUp}')
  expect(document.activeElement?.textContent).toBe('Sil')
  await user.keyboard('{ArrowDown}')
  expect(document.activeElement?.textContent).toBe('Yazdır')
  await user.keyboard('{Escape}')
  expect(menuLabels()).toEqual([])
  expect(document.activeElement).toBe(more)
  expect(closeDialog).not.toHaveBeenCalled()

  await user.keyboard('{ArrowUp}{Enter}')
  expect(remove.onClick).toHaveBeenCalledOnce()
  expect(menuLabels()).toEqual([])
  await user.click(more)
  // New rows above the button scroll the page, but leave the button where it is.
  fireEvent.scroll(document)
  expect(menuLabels()).toHaveLength(3)
  // Puts the button 40 px above the window's top, so the next scroll must close the menu.
  more.getBoundingClientRect = () => new DOMRect(0, -40)
  fireEvent.scroll(document)
  expect(menuLabels()).toEqual([])
})

const WINDOW = { width: 1000, height: 700 }

// In the first case, left is 900 - 200 = 700, top is 130 + 4 = 134, and the height is 700 - 134 -
// 8 = 558. In the third, only 58 px would remain below, so top is 600 - 4 - 200 = 396.
test.each([
  [
    'below, right edges aligned',
    { left: 800, right: 900, top: 100, bottom: 130 },
    200,
    { left: 700, top: 134, maxHeight: 558 },
  ],
  [
    'with the left edge at the window',
    { left: 10, right: 110, top: 100, bottom: 130 },
    200,
    { left: 10, top: 134, maxHeight: 558 },
  ],
  [
    'above, where there is more room',
    { left: 800, right: 900, top: 600, bottom: 630 },
    200,
    { left: 700, top: 396, maxHeight: 588 },
  ],
])('the menu opens %s', (_where, trigger, height, place) => {
  expect(menuPlace(trigger, { width: 200, height }, WINDOW)).toEqual(place)
})
