import { QueryClientProvider } from '@tanstack/react-query'
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, seeChangedFigures, signInToDemo } from '@/testScreen'
import { guestWrites } from '../../../../stand-ins/service/features/menu/menuChats'
import { clientOf } from '../../../../stand-ins/service/testClient'
import { Composer } from './Composer'
import { isOpenMenuChatThread } from './conversation'
import { ThreadView } from './ThreadView'

test('text typed while a message is sent is kept, and after a lost answer nothing is sent without a warning', async () => {
  const service = await signInToDemo()
  const chat = guestWrites(service, service.demo.restaurant, 'Sarma var mı?')
  const user = userEvent.setup()
  const showError = vi.fn()
  render(
    <QueryClientProvider client={createQueryClient()}>
      <Composer threadId={chat.id} onError={showError} />
    </QueryClientProvider>,
  )
  const field = screen.getByLabelText('Mesaj')
  const holds = (text: string) => waitFor(() => expect(field).toHaveProperty('value', text))
  const isTold = (text: RegExp) =>
    waitFor(() => expect(showError).toHaveBeenLastCalledWith(expect.stringMatching(text)))

  const release = service.next.hold('/menu-chat')
  await user.type(field, 'Evet var.')
  await user.click(screen.getByRole('button', { name: 'Gönder' }))
  await user.keyboard('Sarma{Enter}da')
  await holds('Evet var.Sarma\nda')
  release()
  await holds('Sarma\nda')

  service.next.drop('/menu-chat')
  await user.type(field, '{Enter} var efendim')
  await isTold(LOST_ANSWER)
  await holds('Sarma\nda var efendim')
  await user.type(field, '{Enter}')
  await isTold(/^Önceki işlem kaydedilmiş olabilir/)
  await holds('Sarma\nda var efendim')
  expect(chat.messages.map(({ message }) => message)).toEqual(['Sarma var mı?', 'Evet var.', 'Sarma\nda'])
})

async function openThread() {
  const service = await signInToDemo()
  const chat = guestWrites(service, service.demo.restaurant, 'Sarma var mı?')
  const user = userEvent.setup()
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ThreadView threadId={chat.id} onLeave={() => {}} />
    </QueryClientProvider>,
  )
  await screen.findByText('Sarma var mı?')
  return { service, chat, user }
}

test('a chat is not closed over a message that the guest has just written', async () => {
  const { service, chat, user } = await openThread()
  await user.click(screen.getByRole('button', { name: 'Sohbeti kapat' }))
  guestWrites(service, service.demo.restaurant, 'Bir de ayran')
  const close = screen.getByRole('button', { name: 'Evet, kapat' })
  await user.click(close)
  await screen.findByText(/^Kayıt bu arada değişti/)
  screen.getByText('Bir de ayran')
  expect(isOpenMenuChatThread(chat.status)).toBe(true)
})

test('a guest whom a colleague has just answered isn’t answered again unseen', async () => {
  const { service, chat, user } = await openThread()
  const field = screen.getByLabelText('Mesaj')
  await user.type(field, 'Bitti')
  const colleague = clientOf(service, service.demo.people.owner)
  await colleague.post(`/menu-chat/threads/${chat.id}/messages`, { message: 'Evet var' })
  await user.keyboard('{Enter}')
  await seeChangedFigures()
  screen.getByText('Evet var')
  for (const text of ['Özür dileriz', 'Bitmiş']) {
    await user.clear(field)
    await user.type(field, `${text}{Enter}`)
    await waitFor(() => expect(field).toHaveProperty('value', ''))
  }
  const texts = chat.messages.map(({ message }) => message)
  expect(texts).toEqual(['Sarma var mı?', 'Evet var', 'Özür dileriz', 'Bitmiş'])
})
