/*
 * Drives `useWrite` through presses and server outcomes and checks what is sent, under which
 * idempotency key, and what the user is told. `setUp` renders the hook beside a balance query, and
 * `openDecision` builds on it for payments that depend on the figures seen. `openTill` instead
 * turns presses into key letters, so a whole history can be compared as one short string. Small
 * components at the end of the path test locking and closing in real dialogs and forms. An outcome
 * has to be queued before `run` is called, and toasts and a faked clock outlive a test unless they
 * are reset.
 */
import { QueryClient, QueryClientProvider, queryOptions, useQuery } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { Toaster, toast } from 'react-hot-toast'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { createStore } from 'zustand'
import { once } from '@/services/http/calls'
import { apiErrorToastId, UNREACHABLE_TEXT } from '@/utils/apiErrors'
import { asPress } from '@/utils/presses'
import { DialogLock } from './dialogLock'
import { DialogClose, Modal } from './Modal'
import { RecordDialog } from './RecordDialog'
import { factsIn } from './seenFacts'
import { forgetTriesWhen, type Tried, untilAnswered } from './tries'
import { useWrite, type WriteOptions } from './useWrite'

// Toasts live in a store of the module, not in a `Toaster`, so one left over from a test would be
// rendered by the next test's `Toaster` and match its text queries.
afterEach(() => toast.remove())

/**
 * Has no `response`, so nobody can tell whether the server carried the request out. `refusal`
 * below does carry a status.
 */
const lostAnswer = new Error('Network Error')
/**
 * Looks like a lost answer by its message, but `sentWhileAway` marks a request sent while the
 * server was away. The cases below expect such a try to settle nothing and to hold nothing back.
 */
const away = Object.assign(new Error('Network Error'), { config: { method: 'post', sentWhileAway: true } })
/**
 * With an `error` text the user is shown that text, as in the 409 case below. Without one the
 * write's own `failed` text is expected.
 */
const refusal = (status: number, error?: string) =>
  Object.assign(new Error(), { response: { status, data: { error } } })

/**
 * The infinite `staleTime` keeps the query from refetching on its own, so tests can count calls of
 * `load` exactly. Without `retry: false` a rejected load would be repeated and use up the values
 * queued for later loads. `meta.shows` ties the query to the subject that `setUp` names in
 * `changes`.
 */
const ACCOUNT = queryOptions<string, Error, string, string[]>({
  queryKey: ['account', '7'],
  meta: { shows: ['money'] },
  staleTime: Number.POSITIVE_INFINITY,
  retry: false,
})

/**
 * Every call has its own client, `send` and `load`, so two calls behave like two separate screens
 * unless they share an `about` store. `options` come last in the hook's arguments and override the
 * defaults.
 */
function setUp(options?: Partial<WriteOptions<number, unknown>>) {
  const send = vi.fn<(amount: number, idempotencyKey: string) => Promise<unknown>>()
  const load = vi.fn(async () => 'balance')
  const client = new QueryClient()
  const { result, unmount, rerender } = renderHook(
    () => {
      const { data: shown } = useQuery({ ...ACCOUNT, queryFn: load })
      const write = useWrite({
        send(amount: number, { idempotencyKey }) {
          once(idempotencyKey)
          return send(amount, idempotencyKey)
        },
        changes: ['money'],
        done: 'Ödendi',
        failed: 'Ödenemedi',
        ...options,
      })
      return { ...write, shown }
    },
    {
      // The `Toaster` is part of the wrapper, so `screen` finds toasts as well, and `unmount`
      // removes it together with the hook.
      wrapper: ({ children }) => (
        <QueryClientProvider client={client}>
          {children}
          <Toaster />
        </QueryClientProvider>
      ),
    },
  )
  // Makes one press and waits until the write is settled, but not for the refetch that follows. If
  // the press is held back, `send` isn't called and the queued outcome stays for the next call
  // that gets through.
  async function pay(amount: number, outcome: Promise<unknown>) {
    // The promise may already be rejected before the hook awaits it. The empty handler avoids an
    // unhandled rejection, while `send` still hands the rejection on.
    outcome.catch(() => {})
    send.mockReturnValueOnce(outcome)
    act(() => result.current.run(amount))
    await waitFor(() => expect(result.current.isPending).toBe(false))
  }
  return { send, load, result, pay, unmount, rerender }
}

/** Sells a cart, or sends it to the kitchen. `press` returns the request's idempotency key as a letter, or "-". */
function openTill(place: 'cart' | 'dialog' | 'screen') {
  // A total of 0 makes the store forget its tries. That is why the steps 10, 'empty', 10 below
  // give "AB": the same content gets a new key.
  const cart = forgetTriesWhen(
    ({ total }) => total === 0,
    createStore<{ total: number } & Tried>(() => ({ total: 1 })),
  )
  // Holds the key of every request that was sent, repeats included. Its length shows whether a
  // press got through.
  const keys: string[] = []
  let outcome: Promise<unknown>
  const send = (_: unknown, { idempotencyKey }: { idempotencyKey: string }) => {
    once(idempotencyKey)
    keys.push(idempotencyKey)
    return outcome
  }
  // With a store, changed contents are held back because `isBound` in `useWrite` is true. Without
  // one, it depends on whether the hook is inside a dialog.
  const about = place === 'cart' ? cart : undefined
  const dialog = { isLocked: false, lock: () => () => {}, closesAtOnce: false }
  // Both writes watch the same store under a different `way`, so a sale can learn that the same
  // cart was already tried as a kitchen order.
  const { result } = renderHook(
    () => ({
      sell: useWrite({ send, about, way: 'sale', changes: [], failed: 'Gönderilemedi' }),
      order: useWrite({ send, about, way: 'kitchen', changes: [], failed: 'Gönderilemedi' }),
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
    // If the press is held back, no key is added, `keys[before]` is undefined and the result is
    // "-".
    const before = keys.length
    act(() => result.current[way].run(content))
    await waitFor(() => expect(result.current[way].isPending).toBe(false))
    const key = keys[before]
    // A `Set` keeps the order of insertion, so letters follow the first use of a key: after k1,
    // k2, k1 the last press gives "A". There are letters for three different keys; a fourth would
    // give an empty string.
    return key ? 'ABC'.charAt([...new Set(keys)].indexOf(key)) : '-'
  }
  return { cart, press }
}

/**
 * Same name, different contents. Reusing the `price` object later must bring its first key back,
 * while `corrected` needs one of its own.
 */
const [price, corrected] = [new File(['10'], 'fiyat.xlsx'), new File(['10,5'], 'fiyat.xlsx')]

// Each row has a title, a place, the steps and the expected letters, one per press. For "A-BA": 10
// is sent as A and its answer is lost, 20 is held back with a warning, 20 again is sent as B, and
// 10 returns to A. In "A--B" the third press comes 100 ms after the warning, so it doesn't count
// as a confirmation.
test.each<[string, Parameters<typeof openTill>[0], unknown[], string]>([
  ['a cart keeps its key, whatever was tried in between', 'cart', [10, 20, 20, 10], 'A-BA'],
  ['the user is warned only once', 'cart', [10, 20, 20, 30, 30], 'A-B-C'],
  ['another way to send a cart is held back once', 'cart', [10, 'order', 'order'], 'A-B'],
  ['the second press of a double click is not the next one', 'cart', [10, 20, 'at once', 20, 20], 'A--B'],
  ['an emptied cart is a new one', 'cart', [10, 'empty', 10], 'AB'],
  ['a dialog holds changed contents back too', 'dialog', [10, 20, 20, 10], 'A-BA'],
  ['on a screen, changed contents are another job', 'screen', [10, 20, 10], 'ABA'],
  ['a job is started again later', 'screen', [10, 'later', 10], 'AB'],
  ['a refusal ends the key', 'cart', [10, 'refused', 10, 10], 'AAB'],
  ['a refusal by a busy server settles nothing', 'cart', [10, 'busy', 10, 10, 20], 'AAA-'],
  ['a corrected file is another one', 'screen', [price, corrected, price], 'ABA'],
  ['a try without a server settles nothing', 'cart', [10, 'away', 10, 20], 'AA-'],
  ['a try of other contents without a server settles nothing', 'dialog', [10, 20, 'away', 20, 30, 10], 'A-B-A'],
  ['a try while the server is away holds nothing back', 'cart', ['away', 10, 20], 'AB'],
  ['a try that did nothing excuses no later one', 'cart', ['busy', 10, 'order', 10, 10], 'AB-A'],
  ['a warning about one cart confirms nothing about the next', 'cart', [10, 'order', 'done', 10, 10, 'order'], 'A-AB-'],
  ['a cart that was sent in another form is over', 'cart', [10, 20, 'done', 20, 10], 'A-BC'],
])('without an answer %s', async (_, place, steps, keys) => {
  // Only `Date` is faked. The timers stay real, because `waitFor` and the query library need them
  // to make progress.
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { cart, press } = openTill(place)
  const lost = () => Promise.reject(lostAnswer)
  // Functions rather than promises, so that a rejection comes into being at its press, where
  // `press` handles it at once.
  const outcomes = new Map<unknown, () => Promise<unknown>>([
    ['refused', () => Promise.reject(refusal(400))],
    ['busy', () => Promise.reject(refusal(429))],
    ['away', () => Promise.reject(away)],
    ['done', () => Promise.resolve()],
  ])
  let seen = ''
  // The time before the next press. One second is long enough not to be taken for a double click.
  // 'at once' and 'later' change it for a single press.
  let pauseMs = 1000
  let outcome: () => Promise<unknown> = lost
  // Words such as 'busy' or 'later' only prepare the next press. Numbers, files and 'order' are
  // presses, and their answer is lost unless a word before them chose another outcome.
  for (const step of steps) {
    if (step === 'at once') pauseMs = 100
    else if (step === 'later') pauseMs = 11 * 60_000
    else if (step === 'empty') cart.setState({ total: 0 })
    else if (outcomes.has(step)) outcome = outcomes.get(step) ?? lost
    else {
      vi.setSystemTime(Date.now() + pauseMs)
      pauseMs = 1000
      // Fills the cart again after 'empty'. In the other cases the total is 1 already.
      cart.setState({ total: 1 })
      // An 'order' sends the content 10, so it differs from a sale of 10 only by its way.
      seen += await (step === 'order' ? press('order', 10, outcome()) : press('sell', step, outcome()))
      // A chosen outcome holds for one press, even if that press was held back and never used it.
      outcome = lost
    }
  }
  expect(seen).toBe(keys)
})

test('a success takes back the message about its own lost answer, not the equal one about another', async () => {
  render(<Toaster />)
  const { press } = openTill('screen')
  await press('sell', 10, Promise.reject(lostAnswer))
  await press('order', 10, Promise.reject(lostAnswer))
  await press('sell', 10, Promise.resolve())
  // `findByText` fails on more than one match. It therefore succeeds once the sale's message is
  // gone and the equal one of the order is left.
  await screen.findByText(/işlem yapılmış olabilir/)
  await press('order', 10, Promise.resolve())
  await waitFor(() => expect(screen.queryByText(/işlem yapılmış olabilir/)).toBeNull())
})

test('a line that stays silent for a minute isn’t tried again and again', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  // Moves the clock by a minute inside the call, so the line seems to have been silent that long
  // without the test waiting for it.
  const send = vi.fn(async () => {
    vi.setSystemTime(Date.now() + 60_000)
    throw lostAnswer
  })
  await expect(untilAnswered(send)).rejects.toBe(lostAnswer)
  expect(send).toHaveBeenCalledOnce()
})

test('the warning about a lost answer stays although the lists after it fail too', async () => {
  const { load, pay } = setUp()
  // Replaces `load` after the first fetch, so it is the refetch after the payment that reports an
  // error. It uses the toast id of the same error the write fails with, and still neither message
  // may push the other out.
  load.mockImplementation(async () => {
    toast.error(UNREACHABLE_TEXT, { id: apiErrorToastId(lostAnswer) })
    return ''
  })
  await pay(10, Promise.reject(lostAnswer))
  await screen.findByText(UNREACHABLE_TEXT)
  await screen.findByText(/işlem yapılmış olabilir/)
})

test('a double click sends once, the lists are fresh after a failure too, and a success takes the failure back', async () => {
  const { send, load, result, pay } = setUp()
  send.mockResolvedValue('paid')
  // Both runs happen before React renders again, so `isPending` can't stop the second. The
  // `running` ref in `useWrite` does, because it is set synchronously.
  act(() => {
    result.current.run(10)
    result.current.run(10)
  })
  await screen.findByText('Ödendi')
  expect(send).toHaveBeenCalledOnce()
  // One load from the first render and one after the success. The failure below adds the third.
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  await pay(10, Promise.reject(refusal(409, 'Kasa kapalı')))
  await screen.findByText('Kasa kapalı')
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3))
  await pay(10, Promise.resolve())
  expect(screen.queryByText('Kasa kapalı')).toBeNull()
})

// The columns are the amount of the second press, the time since the first press of 10, and the
// number of messages expected. Only the same amount within a short time passes for a double click.
test.each([
  ['the second press of a double click stays silent', 10, 100, 0],
  ['a later press on the same button is answered', 10, 1000, 1],
  ['a press on another row is answered', 20, 100, 1],
])('while a write is under way, %s', (_, amount, afterMs, messages) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { send, result } = setUp()
  // Later test files in this process would find a write that never ends.
  send.mockReturnValue(new Promise(resolve => onTestFinished(() => resolve('paid'))))
  const press = (pressed: number) => act(() => asPress(() => result.current.run(pressed)))
  press(10)
  vi.setSystemTime(Date.now() + afterMs)
  press(amount)
  expect(screen.queryAllByText(/^Önceki işlem bitmeden/)).toHaveLength(messages)
})

// Either option means that the caller shows the failure, so `useWrite` has to return the text and
// show no toast.
test.each([{ showsFailure: true }, { notifyFailure: () => {} }])(
  'a dialog with %j shows its failure itself, unless it was closed meanwhile',
  async options => {
    const { send, result, pay, unmount } = setUp(options)
    const failure = refusal(400)
    // A general toast raised for the same error object, which the write must take down when it
    // reports the failure itself.
    act(() => void toast.error('Bir hata oluştu', { id: apiErrorToastId(failure) }))
    await pay(10, Promise.reject(failure))
    expect(result.current.failure).toBe('Ödenemedi')
    expect(screen.queryByText('Ödenemedi')).toBeNull()
    expect(screen.queryByText('Bir hata oluştu')).toBeNull()

    // Unmounting removes the `Toaster` too, so a toast can no longer be found on the screen. The
    // spy sees the call instead.
    const showToast = vi.spyOn(toast, 'error')
    let fail = (_: Error) => {}
    send.mockReturnValueOnce(
      new Promise((_, reject) => {
        fail = reject
      }),
    )
    act(() => result.current.run(10))
    unmount()
    fail(refusal(400))
    await waitFor(() => expect(showToast).toHaveBeenCalledWith('Ödenemedi', expect.anything()))
    showToast.mockRestore()
  },
)

/**
 * Calls `useWrite` inside the `Modal`, so the lock has to travel from a child up to the dialog
 * around it. `PaymentDialog` covers the opposite case: its write lives outside and is handed in as
 * `save`.
 */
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

test.each([SettingsDialog, PaymentDialog])('a dialog can’t be closed while it sends: %o', async Dialog => {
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
  // Tries four ways out: both buttons, Escape and the backdrop. `onClose` is a mock that leaves
  // the dialog open, so all four can follow one another. The count is cumulative, and the 4 at the
  // end is exact because the first round gave 0.
  const tryToLeave = async () => {
    for (const name of ['Kapat', 'İptal']) await userEvent.click(screen.getByRole('button', { name }))
    await userEvent.keyboard('{Escape}')
    const backdrop = screen.getByRole('dialog').previousElementSibling
    if (backdrop) await userEvent.click(backdrop)
    return onClose.mock.calls.length
  }
  const isLocked = (locked: boolean) =>
    waitFor(() => expect(screen.getByRole('button', { name: 'Kapat' })).toHaveProperty('disabled', locked))
  await userEvent.click(screen.getByRole('button', { name: 'Gönder' }))
  await isLocked(true)
  expect(await tryToLeave()).toBe(0)
  answer()
  await isLocked(false)
  expect(await tryToLeave()).toBe(4)
})

/**
 * Whatever callbacks are given go on to `useWrite`, which locks the form while sending if
 * `onClose` is among them.
 */
function NoteForm({
  send,
  ...callbacks
}: { send: () => Promise<unknown> } & Pick<WriteOptions<void, unknown>, 'onClose'>) {
  const save = useWrite<void, unknown>({ send, changes: [], failed: 'Kaydedilemedi', ...callbacks })
  return (
    <form>
      <input aria-label="Not" />
      <button type="button" disabled={save.isPending} onClick={() => save.run()}>
        Kaydet
      </button>
    </form>
  )
}

// `onClose` would discard what is typed after the press, so the fields are locked. `onDone` leaves
// the form open, and typing can go on.
test.each([
  { callback: 'onClose', isLocked: true },
  { callback: 'onDone', isLocked: false },
])('from the press on, a form is locked if its answer closes it: $callback', async ({ callback, isLocked }) => {
  let refuse = (_: Error) => {}
  const answer = new Promise((_, reject) => {
    refuse = reject
  })
  render(
    <QueryClientProvider client={new QueryClient()}>
      <NoteForm send={() => answer} {...{ [callback]: () => {} }} />
    </QueryClientProvider>,
  )
  const save = screen.getByRole('button')
  const isInert = () => screen.getByLabelText('Not').closest('[inert]') !== null
  await userEvent.click(save)
  await waitFor(() => expect(save).toHaveProperty('disabled', true))
  expect(isInert()).toBe(isLocked)
  // A refusal closes nothing, so the fields have to be usable again in both cases.
  refuse(refusal(400))
  await waitFor(() => expect(save).toHaveProperty('disabled', false))
  expect(isInert()).toBe(false)
})

test('the late answer of a dialog that is gone closes no other, but is followed up', async () => {
  const [onDone, onClose] = [vi.fn(), vi.fn()]
  const { send, result, pay, unmount } = setUp({ onDone, onClose })
  await pay(10, Promise.resolve())
  // The counts while the form is still there. After the unmount only `onDone` may go up.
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
  // `onDone` runs just before the step that would call `onClose`, in the same handler. Once its
  // second call is seen, the check below is conclusive.
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2))
  expect(onClose).toHaveBeenCalledOnce()
})

test('an error in the steps after a payment doesn’t make it a failed one', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => log.mockRestore())
  const readMissingField = () => {
    throw new TypeError('The answer has no documentNo')
  }
  const onClose = vi.fn()
  // `done` and `onDone` both throw. Each step runs in its own `followUp`, so two errors are logged
  // and `onClose` is still called.
  const { result, pay } = setUp({ done: readMissingField, onDone: readMissingField, onClose })
  await pay(10, Promise.resolve({}))
  expect(result.current.failure).toBeUndefined()
  expect(onClose).toHaveBeenCalledOnce()
  expect(log).toHaveBeenCalledTimes(2)
})

test('a write that waits for the network is no success yet', async () => {
  const onDone = vi.fn()
  const { pay } = setUp({ onDone })
  await pay(10, Promise.reject(refusal(500)))
  await pay(10, Promise.resolve({ queuedOffline: true }))
  // The first payment was rejected, so this one call belongs to the queued answer. `useWrite`
  // leaves out just the success toast for such an answer, not `onDone`.
  expect(onDone).toHaveBeenCalledOnce()
  expect(screen.queryByText('Ödendi')).toBeNull()
  await screen.findByText(/tek işlem gönderilecek/)
})

test('a user who leaves the screen and returns before the answer can’t send the same again', async () => {
  // Outlives both screens below and is all they share. The second one can learn of the running
  // request only from here.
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
  // The second screen's own mutation is idle, so this comes from `careful.isUnderWay`.
  expect(result.current.isPending).toBe(true)
  act(() => result.current.run(10))
  answer('paid')
  await waitFor(() => expect(result.current.isPending).toBe(false))
  expect(send).not.toHaveBeenCalled()
  await pay(10, Promise.resolve())
  expect(send).toHaveBeenCalledOnce()
})

/** Pays 10 from an account whose balance the screen shows. `press` returns the number of payments so far. */
async function openDecision() {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  // The balance itself is the fact that is compared before sending. Waiting for the first load
  // gives the user a figure to decide on and makes the count of loads start at 1.
  const { send, load, pay, result, rerender } = setUp({ seen: factsIn(ACCOUNT, balance => balance) })
  await waitFor(() => expect(load).toHaveBeenCalledOnce())
  // The second added keeps a press from passing for a double click. The result counts all requests
  // so far, so an unchanged number means that the press was held back: [0, 1] is one held and one
  // sent.
  async function press(outcome = Promise.resolve(), amount = 10) {
    vi.setSystemTime(Date.now() + 1000)
    await pay(amount, outcome)
    return send.mock.calls.length
  }
  const see = (balance: string) => waitFor(() => expect(result.current.shown).toBe(balance))
  // The function that `showFailure` returns is dropped, so the dialog counts as open for the rest
  // of the test.
  function openDialog() {
    result.current.showFailure(() => 'Ödeme')
    rerender()
  }
  return { send, load, result, press, see, openDialog }
}

test('a decision counts for the figures that were seen, and is held while they can’t be read', async () => {
  const { load, press } = await openDecision()
  load.mockResolvedValue('other balance')
  expect(await press()).toBe(0)
  await screen.findByText('Kayıt bu arada değişti. Yeni durumu kontrol edip tekrar basın.')
  // Fails the fetch that comes before sending. Without current figures nothing is sent, and the
  // count stays 0.
  load.mockRejectedValueOnce(refusal(503))
  expect(await press()).toBe(0)
  await screen.findByText('Ödenemedi')
  load.mockRejectedValueOnce(lostAnswer)
  expect(await press()).toBe(0)
  await screen.findByText(UNREACHABLE_TEXT)
  // 'other balance' has been on the screen since the first press, and the fetch now confirms it,
  // so the payment goes out.
  expect(await press()).toBe(1)
})

test('a confirmation over old figures holds its first press back, and nothing once it was cancelled', async () => {
  const { load, result, press, see } = await openDecision()
  load.mockResolvedValue('other balance')
  // Opened over 'balance'. Although the new figure is displayed before the press, the first press
  // is measured against the old one and held back.
  const close = result.current.openQuestion()
  await see('other balance')
  expect([await press(), await press()]).toEqual([0, 1])
  close()
  load.mockResolvedValue('third balance')
  const cancel = result.current.openQuestion()
  await see('third balance')
  // A cancelled question takes its old figures with it, so the next press counts for 'third
  // balance' and is sent at once.
  cancel()
  expect(await press()).toBe(2)
})

test('a dialog’s figures hold its first press back, even if a question above it was cancelled', async () => {
  const { load, result, press, see, openDialog } = await openDecision()
  openDialog()
  load.mockResolvedValue('other balance')
  // Cancelling this question must not lift the hold of the dialog below it, which opened over
  // 'balance' as well.
  const cancel = result.current.openQuestion()
  await see('other balance')
  cancel()
  expect([await press(), await press()]).toEqual([0, 1])
})

test.each([
  { step: 'another payment', amount: 20, sent: 2 },
  { step: 'a repeated press', amount: 10, sent: 1 },
  { step: 'a retry after a lost answer', first: () => Promise.reject(lostAnswer), amount: 10, sent: 2 },
])('before the screen shows the last payment, $step makes $sent', async ({ first, amount, sent }) => {
  const { load, press } = await openDecision()
  // The first value answers the check before the payment. The second, which never arrives, is the
  // refetch after it, so the screen goes on showing the old balance.
  load.mockResolvedValueOnce('balance').mockReturnValueOnce(new Promise(() => {}))
  // Without `first` this passes undefined, and the default of `press` makes the payment succeed.
  await press(first?.())
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3))
  load.mockResolvedValue('lower balance')
  expect(await press(undefined, amount)).toBe(sent)
})

test('once the screen is fetched again, a retry doesn’t overrule a colleague either', async () => {
  const { load, press, see } = await openDecision()
  // The check finds 'balance' and the refetch brings 'lower balance', which the user then sees. A
  // later change can't be put down to the lost payment any more, so the retry is held once: the
  // count stays 1, then becomes 2.
  load.mockResolvedValueOnce('balance').mockResolvedValue('lower balance')
  await press(Promise.reject(lostAnswer))
  await see('lower balance')
  load.mockResolvedValue('other balance')
  expect([await press(), await press()]).toEqual([1, 2])
})

test('a dialog that opens right after a payment begins with the figures that this one leaves', async () => {
  const { load, press, see, openDialog } = await openDecision()
  let answer = (_: string) => {}
  const refreshed = new Promise<string>(resolve => {
    answer = resolve
  })
  // In order: the check before the payment, the refetch that is kept waiting while the dialog
  // opens, and whatever is read later. The dialog opens over 'balance' but must accept 'lower
  // balance' as its starting point.
  load.mockResolvedValueOnce('balance').mockReturnValueOnce(refreshed).mockResolvedValue('lower balance')
  await press()
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3))
  openDialog()
  answer('lower balance')
  await see('lower balance')
  expect(await press()).toBe(2)
})

test.each(['page', 'dialog'])(
  'from a %s, a lost answer books once although the record shows it already, and the next equal payment is a new one',
  async place => {
    const { send, load, press, see, openDialog } = await openDecision()
    if (place === 'dialog') openDialog()
    // Plays a server that books the payment and loses the answer: once `send` was called the
    // balance is lower, and then the promise rejects.
    const booked = waitFor(() => expect(send).toHaveBeenCalled()).then(() => {
      load.mockResolvedValue('lower balance')
      throw lostAnswer
    })
    await press(booked)
    await see('lower balance')
    await press()
    const onlyOneBooked = /tek işlem kaydedildi/
    await screen.findByText(onlyOneBooked)
    await press()
    await waitFor(() => expect(screen.queryByText(onlyOneBooked)).toBeNull())
    // The key is the second argument of `send`. The retry must reuse the lost one, and the equal
    // payment after it must not.
    const [lost, again, next] = send.mock.calls.map(([, key]) => key)
    expect([again === lost, next === lost]).toEqual([true, false])
    // A try made while the server was away can't have been booked, so the success after it must
    // not claim that only one was.
    await press(Promise.reject(away))
    await press()
    expect(screen.queryByText(onlyOneBooked)).toBeNull()
  },
)

/**
 * The write belongs to the component around the dialog, so it survives the closing and can still
 * report a failure of a dialog that is gone.
 */
function Account({ send }: { send: () => Promise<void> }) {
  const [isOpen, setOpen] = useState(false)
  const pay = useWrite<void, void>({
    send(_, { idempotencyKey }) {
      once(idempotencyKey)
      return send()
    },
    changes: [],
    failed: 'Ödenemedi',
    onClose: () => setOpen(false),
  })
  return isOpen ? (
    <RecordDialog title="Ödeme" subtitle="Ayşe" save={pay} onSubmit={() => pay.run()} onClose={() => setOpen(false)}>
      Tutar
    </RecordDialog>
  ) : (
    <button type="button" onClick={() => setOpen(true)}>
      Aç
    </button>
  )
}

test('a lost answer has one message, which names its dialog when that is gone, and isn’t told by the next one', async () => {
  // Makes a new error per call, with a general toast under its id, as two separate lost answers
  // would. The write has to replace that toast with its own message.
  const lose = async () => {
    const error = Object.assign(new Error('Network Error'), { config: { method: 'post' } })
    toast.error(UNREACHABLE_TEXT, { id: apiErrorToastId(error) })
    throw error
  }
  // The first two calls lose their answer, and the third one succeeds.
  const send = vi
    .fn(async () => {})
    .mockImplementationOnce(lose)
    .mockImplementationOnce(lose)
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Account send={send} />
      <Toaster />
    </QueryClientProvider>,
  )
  const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))
  const text = 'Sunucudan yanıt alınamadı; işlem yapılmış olabilir. Tekrar göndermeden önce kontrol edin.'
  // Limits a search to the dialog, which tells a failure shown inside it from a toast with the
  // same text.
  const dialog = () => within(screen.getByRole('dialog'))
  await press('Aç')
  await press('Kaydet')
  await dialog().findByText(text)
  expect(screen.queryByText(UNREACHABLE_TEXT)).toBeNull()
  await press('İptal')
  // With the dialog gone the warning moves to a toast, headed by the title and subtitle so that
  // the user knows which payment it means.
  expect((await screen.findByText(text)).parentElement?.textContent).toBe(`Ödeme · Ayşe${text}`)
  await press('Aç')
  // The reopened dialog starts without the earlier failure, although the write behind it is the
  // same.
  expect(dialog().queryByText(text)).toBeNull()
  await press('Kaydet')
  await dialog().findByText(text)
  await press('Kaydet')
  await screen.findByRole('button', { name: 'Aç' })
  await waitFor(() => expect(screen.queryByText(text)).toBeNull())
})
