/*
 * Types into rendered dialogs to check where Enter moves the focus, and which form it sends.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { RecordDialog } from './RecordDialog'

test('Enter goes through the fields of a final form, and sends it only from its button', async () => {
  const [user, send] = [userEvent.setup(), vi.fn()]
  render(
    <RecordDialog isFinal title="Transfer" submitLabel="Gönder" onSubmit={send} onClose={vi.fn()}>
      <input aria-label="Tutar" />
      <input aria-label="Kur" disabled />
      <select aria-label="Hesap">
        <option>Kasa</option>
      </select>
      <input aria-label="Ara" type="search" />
      <input aria-label="Not" defaultValue="eski" />
    </RecordDialog>,
  )
  // Fields are known by their label; the submit button has none, so its text is used.
  const focused = () => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent
  await user.type(screen.getByLabelText('Tutar'), '100{Enter}')
  // The disabled "Kur" was skipped.
  expect(focused()).toBe('Hesap')
  await user.keyboard('{Enter}')
  // Enter in a search field neither moves on nor sends.
  await user.keyboard('banka{Enter}')
  expect(focused()).toBe('Ara')
  await user.type(screen.getByLabelText('Not'), '{Enter}')
  // After the last field, Enter only reaches the button. Sending takes another Enter.
  expect([focused(), send.mock.calls.length]).toEqual(['Gönder', 0])
  await user.keyboard('{Enter}')
  expect(send).toHaveBeenCalledOnce()
})

// React passes the inner dialog's keys on to the outer form, which must ignore them because its
// element doesn't contain the input.
test('a dialog opened from a final form keeps its own Enter', async () => {
  const [user, send] = [userEvent.setup(), vi.fn()]
  render(
    <RecordDialog isFinal title="Sipariş" onClose={vi.fn()}>
      <RecordDialog title="Yeni Tedarikçi" onSubmit={send} onClose={vi.fn()}>
        <input />
      </RecordDialog>
    </RecordDialog>,
  )
  await user.type(screen.getByRole('textbox'), 'Ege{Enter}')
  expect(send).toHaveBeenCalledOnce()
})
