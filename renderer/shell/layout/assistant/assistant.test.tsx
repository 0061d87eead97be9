/*
 * Tests the assistant through its rendered widget, signed in to the demo anew before each test.
 * Most tests start with `askFor`, which opens the panel and clicks a sample question, then wait
 * for the answer on the screen. They cover the page links, the focus after closing, and the change
 * to another business. The last test needs no screen and feeds `readEvents` directly.
 */
import { act, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, useLocation } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { AssistantWidget } from './AssistantWidget'
import { readEvents } from './stream'

beforeEach(async () => {
  await signInToDemo()
})

/**
 * Makes the router's path visible. An `output` element has the role 'status', by which the test
 * finds it.
 */
const Address = () => <output>{useLocation().pathname}</output>

/**
 * The question must be one of the welcome's samples, as it is clicked and not typed, and the
 * conversation must still be empty. It returns without waiting for the answer.
 */
async function askFor(question: string) {
  render(
    <MemoryRouter>
      <AssistantWidget />
      <Address />
    </MemoryRouter>,
  )
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: 'AI Asistanı aç' }))
  await user.click(screen.getByRole('button', { name: question }))
  return user
}

test('an answer leads to the page it talks about', async () => {
  const user = await askFor('Aylık ciro raporunu nereden alırım?')
  await user.click(await screen.findByRole('button', { name: 'Raporlar' }))
  expect(screen.getByRole('status')).toHaveProperty('textContent', '/reports')
  // Opening the page has closed the panel, so its button is back. The question must still be there
  // after reopening.
  await user.click(screen.getByRole('button', { name: 'AI Asistanı aç' }))
  expect(screen.getByText('Aylık ciro raporunu nereden alırım?')).toBeDefined()
})

test('an answer offers no page that the user may not open', async () => {
  await askFor('Müşteri eklemek istiyorum')
  const log = within(screen.getByRole('log'))
  await log.findByRole('button', { name: 'Müşteriler' })
  // The role changes while the answer is already on the screen, so its buttons have to disappear
  // without a new answer.
  act(() => useAuthStore.setState(({ user }) => ({ user: user && { ...user, role: 'SystemAdmin' } })))
  await waitFor(() => expect(log.queryAllByRole('button')).toEqual([]))
})

test('a closed panel gives the focus back to the field that had it, and to its button only if a key had pressed that', async () => {
  render(
    <MemoryRouter>
      <input aria-label="Barkod" />
      <AssistantWidget />
    </MemoryRouter>,
  )
  const user = userEvent.setup()
  const open = () => screen.getByRole('button', { name: 'AI Asistanı aç' })
  const barcode = screen.getByLabelText('Barkod')
  await user.click(barcode)
  await user.click(open())
  await user.click(screen.getByRole('button', { name: 'Kapat' }))
  expect(document.activeElement).toBe(barcode)

  // The focus is back in the barcode field, so one Tab reaches the widget's button. This time
  // Enter opens the panel, and so Escape must return the focus to the button and not to the field.
  await user.tab()
  await user.keyboard('{Enter}')
  await user.keyboard('{Escape}')
  expect(document.activeElement).toBe(open())
})

test('an answer may leave out its links, also by null', async () => {
  // The whole answer comes in a single 'done' event, with no 'token' events before it.
  vi.stubGlobal('fetch', async () => new Response('data: {"type":"done","answer":"Tamam.","related":null}\n\n'))
  await askFor('Stok girişi nasıl yapılır?')
  expect(await screen.findByText('Tamam.')).toBeDefined()
})

test('the next business or user finds no conversation, even if an answer was still arriving', async () => {
  await askFor('Stok girişi nasıl yapılır?')
  // Waits only for the first words, so the business can change while the rest is still on its way.
  await screen.findByText(/^Her fiş/)
  useAuthStore.getState().switchTenantContext('token', { id: 'other', name: 'Şube' })
  await screen.findByText('Merhaba!')
  // The stored copy is checked as well: a late piece of the old answer could still be written
  // there after the screen has been emptied.
  await waitFor(() => expect(localStorage.getItem('ai_assistant_messages_v1')).toBe('[]'))
})

test('events are read across the pieces of an answer, and other content is skipped', async () => {
  // Only two parts are events. The comment line, the `event:` line, the 'oops' that isn't JSON and
  // the unfinished '{' at the end must yield nothing and must not throw.
  const text =
    ': hello\n\nevent: token\ndata: {"type":"token","content":"ğ"}\n\ndata: oops\n\ndata: {"type":"done"}\n\ndata: {'
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      // Sends one byte at a time. The 'ğ' takes two bytes in UTF-8, so it is split between two
      // pieces and has to be put together again, as does each line.
      for (const byte of new TextEncoder().encode(text)) controller.enqueue(Uint8Array.of(byte))
      controller.close()
    },
  })
  const events = []
  for await (const event of readEvents(body)) events.push(event)
  expect(events).toEqual([{ type: 'token', content: 'ğ' }, { type: 'done' }])
})
