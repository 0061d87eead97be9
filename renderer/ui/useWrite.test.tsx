import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster, toast } from 'react-hot-toast'
import { afterEach, expect, test, vi } from 'vitest'
import { apiErrorToastId } from '@/utils/apiErrors'
import { DialogClose, Modal } from './Modal'
import { RecordDialog } from './RecordDialog'
import { useWrite, type WriteOptions } from './useWrite'

afterEach(() => toast.remove())

const lostAnswer = new Error('Network Error')
const refusal = (status: number, error?: string) =>
  Object.assign(new Error(), { response: { status, data: { error } } })

function setUp(options?: Partial<WriteOptions<number, unknown>>) {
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
    const failure = refusal(500)
    act(() => void toast.error('Bir hata oluştu', { id: apiErrorToastId(failure) }))
    await pay(10, Promise.reject(failure))
    expect(result.current.failure).toBe('Ödenemedi')
    expect(screen.queryByText('Ödenemedi')).toBeNull()
    expect(screen.queryByText('Bir hata oluştu')).toBeNull()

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

interface SendingProps {
  send: () => Promise<void>
  onClose: () => void
}

const SettingsDialog = ({ send, onClose }: SendingProps) => (
  <Modal title="Ayarlar" onClose={onClose}>
    <SendButton send={send} />
    <DialogClose label="İptal" onClose={onClose} />
  </Modal>
)

function PaymentDialog({ send, onClose }: SendingProps) {
  const save = useWrite<void, void>({ send, changes: [], failed: '' })
  return (
    <RecordDialog title="Ödeme" submitLabel="Gönder" save={save} onSubmit={() => save.run()} onClose={onClose}>
      Tutar
    </RecordDialog>
  )
}

test.each([SettingsDialog, PaymentDialog])('nobody leaves a dialog while it sends: %o', async Dialog => {
  let answer = () => {}
  const send = () =>
    new Promise<void>(resolve => {
      answer = resolve
    })
  const onClose = vi.fn()
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Dialog send={send} onClose={onClose} />
    </QueryClientProvider>,
  )
  const tryToLeave = async () => {
    for (const name of ['Kapat', 'İptal']) await userEvent.click(screen.getByRole('button', { name }))
    await userEvent.keyboard('{Escape}')
    const backdrop = screen.getByRole('dialog').previousElementSibling
    if (backdrop) await userEvent.click(backdrop)
    return onClose.mock.calls.length
  }
  await userEvent.click(screen.getByRole('button', { name: 'Gönder' }))
  expect(await tryToLeave()).toBe(0)
  answer()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Kapat' })).toHaveProperty('disabled', false))
  expect(await tryToLeave()).toBe(4)
})

test('the late answer of a dialog that is gone closes no other, but is followed up', async () => {
  const [onDone, onClose] = [vi.fn(), vi.fn()]
  const { send, result, pay, unmount } = setUp({ onDone, onClose })
  await pay(10, Promise.resolve())
  expect([onDone.mock.calls.length, onClose.mock.calls.length]).toEqual([1, 1])
  let answer = (_: unknown) => {}
  send.mockReturnValueOnce(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  act(() => result.current.run(10))
  unmount()
  answer('paid')
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2))
  expect(onClose).toHaveBeenCalledOnce()
})

test('a write that waits for the network is no success yet', async () => {
  const { pay } = setUp()
  await pay(10, Promise.resolve({ queuedOffline: true }))
  await screen.findByText('Bağlantı yok; işlem kuyruğa alındı.')
  expect(screen.queryByText('Ödendi')).toBeNull()
})
