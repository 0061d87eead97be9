/*
 * Renders dialogs inside small host components, drives them by keyboard and pointer, and checks
 * who gets Escape, when input is protected, where the focus lands and what reaches the page
 * behind. The hosts `Product`, `Bills` and `Calls` keep the state that opens a dialog or fills it.
 * The table tests hand such a host one action per row, together with the outcome to expect.
 * Elements are found by their Turkish texts and labels, so rewording a component can break a
 * lookup here.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent, { type UserEvent } from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { wait } from '@/utils/wait'
import { Checkbox } from './Checkbox'
import { ConfirmDialog } from './ConfirmDialog'
import { ContentArea } from './ContentArea'
import { DialogClose, Modal } from './Modal'
import { RecordDialog } from './RecordDialog'
import { SearchableSelect } from './SearchableSelect'
import { TextInput } from './TextInput'
import { useForm } from './useForm'
import { useWrite } from './useWrite'

/**
 * The key is fired at the body and not inside a dialog, so it doesn't matter for these tests where
 * the focus is.
 */
const pressEscape = () => fireEvent.keyDown(document.body, { key: 'Escape' })

test('Escape reaches only the topmost dialog of the visible tab', () => {
  const [closeBelow, closeAbove, closeHidden] = [vi.fn(), vi.fn(), vi.fn()]
  const tabs = (isConfirming: boolean, isAboveOpen: boolean) => (
    <>
      <ContentArea>
        <Modal title="Alttaki" onClose={closeBelow} />
        <Modal isOpen={isAboveOpen} title="Üstteki" onClose={closeAbove} />
        <ConfirmDialog isOpen={isConfirming} title="Emin misiniz?" message="" onClose={vi.fn()} onConfirm={vi.fn()} />
      </ContentArea>
      <div style={{ display: 'none' }}>
        <ContentArea>
          <Modal title="Gizli sekmede" onClose={closeHidden} />
        </ContentArea>
      </div>
    </>
  )
  // The question lies over both dialogs and takes the first Escape. It stays open all the same,
  // since its `isOpen` comes from here.
  const { rerender } = render(tabs(true, true))
  pressEscape()
  expect(closeAbove).not.toHaveBeenCalled()

  // The mocks close nothing by themselves: each rerender takes away the topmost dialog, so that
  // the next Escape meets the one below.
  rerender(tabs(false, true))
  pressEscape()
  expect(closeAbove).toHaveBeenCalledOnce()
  expect(closeBelow).not.toHaveBeenCalled()

  rerender(tabs(false, false))
  pressEscape()
  expect(closeBelow).toHaveBeenCalledOnce()
  // Covers all three presses: the hidden tab's dialog is open the whole time and must not have
  // heard one of them.
  expect(closeHidden).not.toHaveBeenCalled()
})

/** A dialog that stays open after a save, with an empty note. `useForm` holds only some of its values. */
function Product({ onClose }: { onClose: () => void }) {
  // Serves as the form's `initialValues`. A save puts the sent values here, so they become the
  // state from which later changes are judged.
  const [stored, setStored] = useState({ name: 'Krem', codes: 0 })
  // The note, the tick and the unit are unknown to `useForm`, so the dialog has to notice a change
  // in them by other means.
  const [note, setNote] = useState('')
  const [isActive, setActive] = useState(false)
  const [unit, setUnit] = useState('')
  const save = useWrite({
    // The delay keeps the save running for a moment after Enter, during which the dialog is
    // locked.
    send: (_: typeof stored) => wait(20),
    changes: [],
    failed: '',
    onDone(_, values) {
      setStored(values)
      // Empties the field by code and not by typing. The 'saved' case relies on this not counting
      // as unsaved input.
      setNote('')
    },
  })
  const form = useForm({ initialValues: stored, onSubmit: save.run })
  return (
    <RecordDialog title="Ürün" form={form} save={save} onClose={onClose}>
      <TextInput aria-label="Ad" {...form.field('name')} />
      <button type="button" onClick={() => form.setValue('codes', form.values.codes + 1)}>
        Barkod Ekle
      </button>
      <TextInput aria-label="Not" value={note} onChange={event => setNote(event.target.value)} />
      <TextInput type="search" aria-label="Ara" />
      <Checkbox checked={isActive} onChange={event => setActive(event.target.checked)}>
        Aktif
      </Checkbox>
      <SearchableSelect aria-label="Birim" options={[{ value: 'kg', label: 'Kilo' }]} value={unit} onChange={setUnit} />
    </RecordDialog>
  )
}

/**
 * The backdrop is the sibling right before the dialog element. `getByRole` throws unless it finds
 * exactly one dialog, so this can't be used while a question is open.
 */
const pressBeside = () => {
  const backdrop = screen.getByRole('dialog').previousElementSibling
  if (backdrop) fireEvent.click(backdrop)
}

// Each row names a change, makes it, and says whether Escape and the backdrop may still close the
// dialog. Text that was deleted again and text in a search field are nothing to lose, so these
// rows close like the untouched one.
test.each<[string, (user: UserEvent) => unknown, 'closes' | 'stays']>([
  ['untouched', () => {}, 'closes'],
  ['typed', user => user.type(screen.getByLabelText('Ad'), 'i'), 'stays'],
  ['added', user => user.click(screen.getByText('Barkod Ekle')), 'stays'],
  ['typed outside the form', user => user.type(screen.getByLabelText('Not'), 'Raf 3'), 'stays'],
  ['typed and deleted', user => user.type(screen.getByLabelText('Not'), 'R{Backspace}'), 'closes'],
  ['searched', user => user.type(screen.getByLabelText('Ara'), 'krem'), 'closes'],
  ['ticked', user => user.click(screen.getByLabelText('Aktif')), 'stays'],
  [
    'picked',
    async user => {
      await user.click(screen.getByRole('button', { name: /Birim/ }))
      await user.click(screen.getByRole('option', { name: 'Kilo' }))
    },
    'stays',
  ],
  [
    'saved',
    async user => {
      await user.type(screen.getByLabelText('Ad'), 'i')
      // Enter submits the form from this field too. "Krem" has become "Kremi" by then, and the
      // note goes back from "Raf 3" to empty once the save is done.
      await user.type(screen.getByLabelText('Not'), 'Raf 3{Enter}')
      // Escape does nothing while a write is running, so the save must be over before the closing
      // is tried.
      await screen.findByText('Kaydet')
    },
    'closes',
  ],
])('%s: Escape and a press beside the dialog lose nothing, and "İptal" asks nothing', async (_, change, outcome) => {
  const [user, onClose] = [userEvent.setup(), vi.fn()]
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Product onClose={onClose} />
    </QueryClientProvider>,
  )
  await change(user)
  // `onClose` doesn't unmount the dialog here, so its calls add up over the three attempts: 1, 2,
  // 3 where the dialog closes, and 0, 0, 1 where it stays.
  const closings = outcome === 'closes' ? 1 : 0
  pressEscape()
  expect(onClose).toHaveBeenCalledTimes(closings)
  pressBeside()
  expect(onClose).toHaveBeenCalledTimes(2 * closings)
  // Clearly discards the input, so it adds one call in each row, whatever was changed before.
  await user.click(screen.getByText('İptal'))
  expect(onClose).toHaveBeenCalledTimes(2 * closings + 1)
})

test('a dialog without "İptal" asks at "Kapat" about what was typed', async () => {
  const [user, onClose] = [userEvent.setup(), vi.fn()]
  render(
    <Modal title="İş Emri Detayı" onClose={onClose}>
      <TextInput aria-label="Sonuç" />
      <DialogClose onClose={onClose} />
    </Modal>,
  )
  await user.type(screen.getByLabelText('Sonuç'), 'Uygun')
  // Both the cross and the button of `DialogClose` are named "Kapat". They are collected once,
  // before the loop, so answering "Kal" must leave the dialog mounted.
  for (const close of screen.getAllByRole('button', { name: 'Kapat' })) {
    await user.click(close)
    await user.click(await screen.findByText('Kal'))
  }
  expect(onClose).not.toHaveBeenCalled()
  // `getByText` looks at visible text and not at accessible names, so it finds the button and not
  // the cross.
  await user.click(screen.getByText('Kapat'))
  await user.click(await screen.findByText('Ayrıl'))
  expect(onClose).toHaveBeenCalledOnce()
})

/** A list whose dialog asks a question, and may delete the button that opened it. */
function Bills() {
  // In 'question' the dialog stays rendered beneath its question. `close` sets 'nothing', which
  // removes both in the same render.
  const [open, setOpen] = useState<'nothing' | 'dialog' | 'question'>('nothing')
  // Lets the opener vanish while the dialog is open, as when a record is deleted from its list.
  const [isThere, setThere] = useState(true)
  const close = () => setOpen('nothing')
  return (
    <ContentArea>
      {isThere && (
        <button type="button" onClick={() => setOpen('dialog')}>
          Aç
        </button>
      )}
      {open === 'question' && <ConfirmDialog title="Silinsin mi?" message="" onClose={close} onConfirm={close} />}
      {open !== 'nothing' && (
        <Modal title="Fiş" onClose={close}>
          <TextInput autoFocus aria-label="Ara" />
          <button type="button" onClick={() => setOpen('question')}>
            Sil
          </button>
          <button type="button" onClick={() => setThere(false)}>
            Listeden Kaldır
          </button>
        </Modal>
      )}
    </ContentArea>
  )
}

test.each<[string, (user: UserEvent) => unknown, 'the opener' | 'the page']>([
  ['closed by Escape', user => user.keyboard('{Escape}'), 'the opener'],
  ['closed by its button', user => user.click(screen.getByLabelText('Kapat')), 'the opener'],
  [
    'closed together with its question',
    async user => {
      await user.click(screen.getByText('Sil'))
      // Confirming runs `close`, so the question and the dialog disappear together. The focus must
      // then skip the "Sil" button, which is gone as well.
      await user.click(screen.getByText('Onayla'))
    },
    'the opener',
  ],
  [
    'closed when its opener is gone',
    async user => {
      await user.click(screen.getByText('Listeden Kaldır'))
      await user.click(screen.getByLabelText('Kapat'))
    },
    'the page',
  ],
])('%s, a dialog leaves the focus where the work goes on', async (_, close, place) => {
  const user = userEvent.setup()
  render(<Bills />)
  await user.click(screen.getByText('Aç'))
  await close(user)
  expect(screen.queryByRole('dialog')).toBeNull()
  // With the opener gone, the focus goes to the `main` element around the list instead of getting
  // lost on the body.
  expect(document.activeElement).toBe(place === 'the page' ? screen.getByRole('main') : screen.getByText('Aç'))
})

interface CallsProps {
  call: () => Promise<unknown>
  Result?: typeof Modal | typeof RecordDialog
}

/** A row whose button calls at once. It is off until the answer opens a dialog. */
function Calls({ call, Result = Modal }: CallsProps) {
  // The button is disabled only while 'calling'. Once the dialog is open it works again, so an
  // Enter that reached it would call a second time.
  const [step, setStep] = useState<'ready' | 'calling' | 'called'>('ready')
  const press = () => {
    setStep('calling')
    call().then(() => setStep('called'))
  }
  return (
    <ContentArea>
      <input aria-label="Not" />
      <table>
        <tbody>
          <tr>
            <td>
              <button type="button" disabled={step === 'calling'} onClick={press}>
                Ara
              </button>
            </td>
          </tr>
        </tbody>
      </table>
      {step === 'called' && (
        <Result title="Sonuç" onClose={() => setStep('ready')}>
          <input type="radio" name="reached" />
          <input type="radio" name="reached" aria-label="Ulaşıldı" defaultChecked />
        </Result>
      )}
    </ContentArea>
  )
}

test('a dialog without a form has the focus, and Tab stays in it', async () => {
  const user = userEvent.setup()
  render(<Calls call={() => wait(0)} />)
  await user.click(screen.getByText('Ara'))
  // Nothing in this dialog asks for the focus, so the dialog element itself gets it, after the
  // answer has arrived.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('dialog')))
  // The cross comes last in the dialog, so Shift+Tab from the dialog element wraps round to it.
  // Tab then leads to the checked radio button, and Shift+Tab back. The unchecked one is skipped,
  // because a radio group is a single tab stop.
  for (const stop of ['Kapat', 'Ulaşıldı', 'Kapat']) {
    await user.tab({ shift: stop === 'Kapat' })
    expect(document.activeElement).toBe(screen.getByLabelText(stop))
  }
})

test.each([
  ['a dialog', 'a slow', Modal],
  ['a form', 'a quick', RecordDialog],
])('after %s that %s answer has opened, Enter sends nothing again', async (_, answer, Result) => {
  const [user, call] = [userEvent.setup(), vi.fn(() => wait(20))]
  render(<Calls call={call} Result={Result} />)
  const button = screen.getByText('Ara')
  // With its next frame, a browser takes the focus off a disabled button. The tests' document never does.
  if (answer === 'a slow') button.addEventListener('click', () => button.blur())
  button.focus()
  await user.keyboard('{Enter}')
  await screen.findByRole('dialog')
  // The first Enter falls into the open dialog, Escape closes it, and the last Enter goes to
  // whatever has the focus then.
  await user.keyboard('{Enter}{Escape}{Enter}')
  // The row gets the focus in place of its button: the user stays at the same spot, but a further
  // Enter can't repeat the call.
  expect(document.activeElement).toBe(screen.getByRole('row'))
  expect(call).toHaveBeenCalledOnce()
})

test('a dialog that an answer opens leaves the focus in the field where the user types', async () => {
  const user = userEvent.setup()
  let answer = () => {}
  // The promise runs its callback at once, so `answer` is the real resolver before the button is
  // pressed. The test thereby decides when the dialog opens.
  const answered = new Promise<void>(resolve => {
    answer = resolve
  })
  render(<Calls call={() => answered} />)
  await user.click(screen.getByText('Ara'))
  // Typing moves the focus from the button to the field while the call is still pending.
  await user.type(screen.getByLabelText('Not'), 'Yarın')
  answer()
  await screen.findByRole('dialog')
  expect(document.activeElement).toBe(screen.getByLabelText('Not'))
})

test('a dialog that must be finished ignores Escape and the backdrop, and Tab enters it from the page', async () => {
  const onClose = vi.fn()
  render(
    <>
      <button type="button">Aç</button>
      <Modal title="Kayıt" dismissible={false} onClose={onClose}>
        <input aria-label="Ad" />
      </Modal>
    </>,
  )
  screen.getByText('Aç').focus()
  await userEvent.tab()
  expect(document.activeElement).toBe(screen.getByLabelText('Ad'))
  pressEscape()
  pressBeside()
  expect(onClose).not.toHaveBeenCalled()
  // `dismissible={false}` cuts off only Escape and the backdrop. The cross still closes, and asks
  // nothing because nothing was typed.
  fireEvent.click(screen.getByRole('button', { name: 'Kapat' }))
  expect(onClose).toHaveBeenCalledOnce()
})

test('the page scrolls again as before when the last dialog is gone', () => {
  // A value other than the default shows that the old style is restored and not merely cleared.
  document.body.style.overflow = 'scroll'
  const dialogs = (first: boolean, second: boolean) => (
    <>
      <Modal isOpen={first} title="Bir" onClose={vi.fn()} />
      <Modal isOpen={second} title="İki" onClose={vi.fn()} />
    </>
  )
  const { rerender, unmount } = render(dialogs(true, true))
  // The dialog that opened first closes first, and the page must stay locked for the remaining
  // one.
  rerender(dialogs(false, true))
  expect(document.body.style.overflow).toBe('hidden')
  unmount()
  expect(document.body.style.overflow).toBe('scroll')
  // The body outlives the test, and unmounting a tree doesn't reset this style for the tests that
  // follow.
  document.body.style.overflow = ''
})

test('a dialog keeps its clicks and submissions from the form and the row that opened it', async () => {
  // React passes events up its component tree, even out of a portal, so the inner submission would
  // reach this handler if the dialog didn't stop it.
  const outer = vi.fn()
  render(
    <form onSubmit={outer}>
      <Modal title="Yeni müşteri" onClose={vi.fn()}>
        <form onSubmit={event => event.preventDefault()}>
          <button type="submit">Kaydet</button>
        </form>
      </Modal>
    </form>,
  )
  await userEvent.click(screen.getByText('Kaydet'))
  expect(outer).not.toHaveBeenCalled()
})

test('Enter in a search field looks for something, and sends nothing', async () => {
  const [user, send] = [userEvent.setup(), vi.fn()]
  render(
    <RecordDialog title="Kalem" onSubmit={send} onClose={vi.fn()}>
      <input type="search" />
      <input type="text" />
    </RecordDialog>,
  )
  await user.type(screen.getByRole('searchbox'), 'krem{Enter}')
  expect(send).not.toHaveBeenCalled()
  // The same key in a plain text field does send, so it is the search field that held the first
  // Enter back.
  await user.type(screen.getByRole('textbox'), 'Krem{Enter}')
  expect(send).toHaveBeenCalledOnce()
})
