import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster, toast } from 'react-hot-toast'
import { afterEach, expect, test, vi } from 'vitest'
import { DialogClose, Modal } from './Modal'
import { useWrite, type WriteOptions } from './useWrite'

afterEach(() => toast.remove())

const lostAnswer = new Error('Network Error')
const refusal = (status: number, error?: string) =>
  Object.assign(new Error(), { response: { status, data: { error } } })

function setUp(options?: Pick<WriteOptions<number, unknown>, 'showsFailure' | 'tellFailure'>) {
  const send = vi.fn<(amount: number, extra: { idempotencyKey: string }) => Promise<unknown>>()
  const load = vi.fn(async () => 'balance')
  const { result, unmount } = renderHook(
    () => {
      useQuery({
        queryKey: ['account', 7],
        queryFn: load,
        meta: { shows: ['money'] },
        staleTime: Number.POSITIVE_INFINITY,
      })
      return useWrite({ send, changes: ['money'], done: 'Ödendi', failed: 'Ödenemedi', ...options })
    },
    {
      wrapper: ({ children }) => (
        <QueryClientProvider client={new QueryClient()}>
          {children}
          <Toaster />
        </QueryClientProvider>
      ),
    },
  )
  /** Resolves to the key that the request carried. */
  async function pay(amount: number, outcome: Promise<unknown>) {
    outcome.catch(() => {})
    send.mockReturnValueOnce(outcome)
    act(() => result.current.run(amount))
    await waitFor(() => expect(result.current.isPending).toBe(false))
    return send.mock.lastCall?.[1].idempotencyKey
  }
  return { send, load, result, pay, unmount }
}

test('the same request keeps its key while nobody knows whether it was carried out', async () => {
  const { pay } = setUp()
  const first = await pay(10, Promise.reject(lostAnswer))
  expect(await pay(10, Promise.reject(refusal(503)))).toBe(first)
  const other = await pay(20, Promise.reject(lostAnswer))
  expect(other).not.toBe(first)
  expect(await pay(20, Promise.reject(refusal(400)))).toBe(other)
  const afterRefusal = await pay(20, Promise.resolve())
  expect(afterRefusal).not.toBe(other)
  expect(await pay(20, Promise.resolve())).not.toBe(afterRefusal)
})

test('a double click sends once, and the lists are fresh after a failure too', async () => {
  const { send, load, result, pay } = setUp()
  send.mockResolvedValue('paid')
  act(() => {
    result.current.run(10)
    result.current.run(10)
  })
  await screen.findByText('Ödendi')
  expect(send).toHaveBeenCalledOnce()
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  await pay(10, Promise.reject(refusal(409, 'Kasa kapalı')))
  await screen.findByText('Kasa kapalı')
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3))
})

test.each([{ showsFailure: true }, { tellFailure: () => {} }])(
  'a dialog with %j shows its failure itself, unless it was closed meanwhile',
  async options => {
    const { send, result, pay, unmount } = setUp(options)
    await pay(10, Promise.reject(refusal(500)))
    expect(result.current.failure).toBe('Ödenemedi')
    expect(screen.queryByText('Ödenemedi')).toBeNull()

    const showToast = vi.spyOn(toast, 'error')
    let fail = (_: Error) => {}
    send.mockReturnValueOnce(
      new Promise((_, reject) => {
        fail = reject
      }),
    )
    act(() => result.current.run(10))
    unmount()
    fail(refusal(500))
    await waitFor(() => expect(showToast).toHaveBeenCalledWith('Ödenemedi', expect.anything()))
    showToast.mockRestore()
  },
)

function SendButton({ send }: { send: () => Promise<void> }) {
  const write = useWrite<void, void>({ send, changes: [], failed: '' })
  return (
    <button type="button" onClick={() => write.run()}>
      Gönder
    </button>
  )
}

test('nobody leaves the dialog around a write that is under way', async () => {
  let answer = () => {}
  const send = () =>
    new Promise<void>(resolve => {
      answer = resolve
    })
  const onClose = vi.fn()
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Modal title="Ayarlar" onClose={onClose}>
        <SendButton send={send} />
        <DialogClose label="Bitti" onClose={onClose} />
      </Modal>
    </QueryClientProvider>,
  )
  const tryToLeave = async () => {
    for (const name of ['Kapat', 'Bitti']) await userEvent.click(screen.getByRole('button', { name }))
    await userEvent.keyboard('{Escape}')
    return onClose.mock.calls.length
  }
  await userEvent.click(screen.getByRole('button', { name: 'Gönder' }))
  expect(await tryToLeave()).toBe(0)
  answer()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Kapat' })).toHaveProperty('disabled', false))
  expect(await tryToLeave()).toBe(3)
})

test('a write that waits for the network is no success yet', async () => {
  const { pay } = setUp()
  await pay(10, Promise.resolve({ queuedOffline: true }))
  await screen.findByText('Bağlantı yok; işlem kuyruğa alındı.')
  expect(screen.queryByText('Ödendi')).toBeNull()
})
