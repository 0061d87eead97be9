import { QueryClient, QueryClientProvider, queryOptions, useQuery } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { Toaster, toast } from 'react-hot-toast'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { createStore } from 'zustand'
import { apiErrorToastId } from '@/utils/apiErrors'
import { DialogLock } from './dialogLock'
import { DialogClose, Modal } from './Modal'
import { RecordDialog } from './RecordDialog'
import { factsIn } from './seenFacts'
import { beginsAnewWhen, type Tried } from './tries'
import { useWrite, type WriteOptions } from './useWrite'

afterEach(() => toast.remove())

const lostAnswer = new Error('Network Error')
const refusal = (status: number, error?: string) =>
  Object.assign(new Error(), { response: { status, data: { error } } })

const ACCOUNT = queryOptions<string, Error, string, string[]>({
  queryKey: ['account', '7'],
  meta: { shows: ['money'] },
  staleTime: Number.POSITIVE_INFINITY,
  retry: false,
})

function setUp(options?: Partial<WriteOptions<number, unknown>>) {
  const send = vi.fn<(amount: number, idempotencyKey: string) => Promise<unknown>>()
  const load = vi.fn(async () => 'balance')
  const { result, unmount } = renderHook(
    () => {
      useQuery({ ...ACCOUNT, queryFn: load })
      return useWrite({
        send: (amount: number, { idempotencyKey }) => send(amount, idempotencyKey),
        changes: ['money'],
        done: 'Ödendi',
        failed: 'Ödenemedi',
        ...options,
      })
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
  async function pay(amount: number, outcome: Promise<unknown>) {
    outcome.catch(() => {})
    send.mockReturnValueOnce(outcome)
    act(() => result.current.run(amount))
    await waitFor(() => expect(result.current.isPending).toBe(false))
  }
  return { send, load, result, pay, unmount }
}

/** Sells a cart, or has it wait at the till, and writes down the keys as letters: "-" for a press that sent nothing. */
function openTill(place: 'cart' | 'dialog' | 'screen') {
  const cart = beginsAnewWhen(
    ({ total }) => total === 0,
    createStore<{ total: number } & Tried>(() => ({ total: 1 })),
  )
  const keys: string[] = []
  let outcome: Promise<unknown>
  const send = (_: unknown, { idempotencyKey }: { idempotencyKey: string }) => {
    keys.push(idempotencyKey)
    return outcome
  }
  const about = place === 'cart' ? cart : undefined
  const dialog = { isLocked: false, close: () => () => {}, closesAtOnce: false }
  const { result } = renderHook(
    () => ({
      sell: useWrite({ send, about, changes: [], failed: 'Satılamadı' }),
      order: useWrite({ send, about, changes: [], failed: 'Gönderilemedi' }),
    }),
    {
      wrapper: ({ children }) => (
        <QueryClientProvider client={new QueryClient()}>
          {place === 'dialog' ? <DialogLock value={dialog}>{children}</DialogLock> : children}
        </QueryClientProvider>
      ),
    },
  )
  async function press(way: 'sell' | 'order', content: unknown, answer: Promise<unknown>) {
    answer.catch(() => {})
    outcome = answer
    const before = keys.length
    act(() => result.current[way].run(content))
    await waitFor(() => expect(result.current[way].isPending).toBe(false))
    const key = keys[before]
    return key ? 'ABC'.charAt([...new Set(keys)].indexOf(key)) : '-'
  }
  return { cart, press }
}

const [price, corrected] = [new File(['10'], 'fiyat.xlsx'), new File(['10,5'], 'fiyat.xlsx')]

test.each<[string, Parameters<typeof openTill>[0], unknown[], string]>([
  ['a cart keeps its key, whatever was tried in between', 'cart', [10, 20, 20, 10], 'A-BA'],
  ['once told, nobody is asked again', 'cart', [10, 20, 20, 30, 30], 'A-B-C'],
  ['another way to send a cart is held once', 'cart', [10, 'order', 'order'], 'A-B'],
  ['the second press of a double click is not the next one', 'cart', [10, 20, 'at once', 20, 20], 'A--B'],
  ['an emptied cart is a new one', 'cart', [10, 'empty', 10], 'AB'],
  ['a dialog holds other contents too', 'dialog', [10, 20, 20, 10], 'A-BA'],
  ['on a screen other contents are another job', 'screen', [10, 20, 10], 'ABA'],
  ['a job is started again later', 'screen', [10, 'later', 10], 'AB'],
  ['a refusal ends the key', 'cart', [10, 'refused', 10], 'AAB'],
  ['a corrected file is another one', 'screen', [price, corrected, price], 'ABA'],
])('after a lost answer %s', async (_, place, steps, keys) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { cart, press } = openTill(place)
  let seen = ''
  let pauseMs = 1000
  for (const step of steps) {
    if (step === 'at once') pauseMs = 100
    else if (step === 'later') pauseMs = 11 * 60_000
    else if (step === 'empty') cart.setState({ total: 0 })
    else {
      vi.setSystemTime(Date.now() + pauseMs)
      pauseMs = 1000
      cart.setState({ total: 1 })
      if (step === 'order') seen += await press('order', 10, Promise.reject(lostAnswer))
      else if (step === 'refused') seen += await press('sell', 10, Promise.reject(refusal(400)))
      else seen += await press('sell', step, Promise.reject(lostAnswer))
    }
  }
  expect(seen).toBe(keys)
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

test('whoever comes back before the answer can’t send the same again', async () => {
  const about = createStore<Tried>(() => ({}))
  const first = setUp({ about })
  let answer = (_: unknown) => {}
  first.send.mockReturnValueOnce(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  act(() => first.result.current.run(10))
  await waitFor(() => expect(first.send).toHaveBeenCalledOnce())
  first.unmount()
  const { result, send, pay } = setUp({ about })
  expect(result.current.isPending).toBe(true)
  act(() => result.current.run(10))
  answer('paid')
  await waitFor(() => expect(result.current.isPending).toBe(false))
  expect(send).not.toHaveBeenCalled()
  await pay(10, Promise.resolve())
  expect(send).toHaveBeenCalledOnce()
})

test('a decision counts for the figures that were seen, and is held while they can’t be read', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { send, load, pay } = setUp({ seen: factsIn(ACCOUNT, balance => balance) })
  await waitFor(() => expect(load).toHaveBeenCalledOnce())
  const press = async () => {
    vi.setSystemTime(Date.now() + 1000)
    await pay(10, Promise.resolve())
    return send.mock.calls.length
  }
  load.mockResolvedValue('other balance')
  expect(await press()).toBe(0)
  await screen.findByText('Kayıt bu arada değişti. Yeni durumu kontrol edip tekrar basın.')
  load.mockRejectedValueOnce(refusal(503))
  expect(await press()).toBe(0)
  await screen.findByText('Ödenemedi')
  expect(await press()).toBe(1)
})

function Account({ send }: { send: () => Promise<void> }) {
  const [isOpen, setOpen] = useState(false)
  const pay = useWrite<void, void>({
    send: (_, { idempotencyKey }) => (idempotencyKey ? send() : Promise.resolve()),
    changes: [],
    failed: 'Ödenemedi',
    onClose: () => setOpen(false),
  })
  return isOpen ? (
    <RecordDialog title="Ödeme" save={pay} onSubmit={() => pay.run()} onClose={() => setOpen(false)}>
      Tutar
    </RecordDialog>
  ) : (
    <button type="button" onClick={() => setOpen(true)}>
      Aç
    </button>
  )
}

test('a lost answer is still told when its dialog is gone, but not by the next dialog', async () => {
  const lost = Object.assign(new Error('Network Error'), { config: { method: 'post' } })
  const send = vi
    .fn(async () => {})
    .mockRejectedValueOnce(lost)
    .mockRejectedValueOnce(lost)
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Account send={send} />
      <Toaster />
    </QueryClientProvider>,
  )
  const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))
  const text = 'Sunucudan yanıt alınamadı; işlem yapılmış olabilir. Tekrar göndermeden önce kontrol edin.'
  const dialog = () => within(screen.getByRole('dialog'))
  await press('Aç')
  await press('Kaydet')
  await dialog().findByText(text)
  await press('İptal')
  await screen.findByText(text)
  await press('Aç')
  expect(dialog().queryByText(text)).toBeNull()
  await press('Kaydet')
  await dialog().findByText(text)
  await press('Kaydet')
  await screen.findByRole('button', { name: 'Aç' })
  await waitFor(() => expect(screen.queryByText(text)).toBeNull())
})
