/*
 * Checks that a connection test answered too late stays hidden once the address has changed.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, onTestFinished, test, vi } from 'vitest'
import { ServerForm } from './ServerForm'

test('a late test result is not shown for an address typed meanwhile', async () => {
  let respond = (_: Response) => {}
  const answer = new Promise<Response>(resolve => {
    respond = resolve
  })
  // Both presses share one answer, and a Response body can be read only once, hence the clone.
  vi.stubGlobal('fetch', async () => (await answer).clone())
  onTestFinished(() => void vi.unstubAllGlobals())
  render(<ServerForm saved={{ mode: 'local', scheme: 'http', host: 'kasa', port: 5000 }} onSaved={() => {}} />)
  const user = userEvent.setup()
  const testButton = screen.getByRole('button', { name: 'Bağlantıyı Test Et' })
  await user.click(testButton)
  await user.type(screen.getByLabelText('Sunucu Adresi (IP / Host)'), '2')
  respond(new Response())
  await waitFor(() => expect(testButton).toHaveProperty('disabled', false))
  expect(screen.queryByText(/^Bağlantı başarılı/)).toBeNull()

  // With no typing in between, the same answer is shown, so the check above did not pass by
  // accident.
  await user.click(testButton)
  await screen.findByText(/^Bağlantı başarılı/)
})
