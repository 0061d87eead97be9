/*
 * Checks what happens to a half-filled form when another one is to take its place. `Notes` opens a
 * `NoteForm` through `useFormInPlace`; submitting it runs `send` through `useWrite`, so the `send`
 * that a test passes in decides how the save ends. The first test moves fake timers through the
 * save, the second uses the keyboard in real time.
 */
import { QueryClient, QueryClientProvider, queryOptions } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, onTestFinished, test, vi } from 'vitest'
import { wait } from '@/utils/wait'
import { TextInput } from './TextInput'
import { useForm } from './useForm'
import { useFormInPlace } from './useFormInPlace'
import { useWrite } from './useWrite'

interface NoteFormProps {
  note?: { text: string }
  send: () => Promise<unknown>
  onClose: () => void
}

function NoteForm({ note = { text: '' }, send, onClose }: NoteFormProps) {
  const save = useWrite({ send, changes: [], failed: 'Not kaydedilemedi', onClose })
  const form = useForm({ initialValues: { text: note.text }, onSubmit: save.run })
  return (
    <form aria-label="Not" onSubmit={form.handleSubmit}>
      <TextInput aria-label="Metin" {...form.field('text')} />
    </form>
  )
}

const NOTES = queryOptions({
  queryKey: ['notes'],
  // An edit form waits 1000 ms for this answer, and a new one doesn't. The 1100 ms that the test
  // lets pass first cover both.
  queryFn: () => wait(1000).then(() => [{ id: '1', text: 'Aradı' }]),
  meta: { shows: [] },
})

function Notes({ send }: Pick<NoteFormProps, 'send'>) {
  const { create, edit, openForm } = useFormInPlace({
    query: NOTES,
    errorText: '',
    form: (note, onClose) => <NoteForm note={note} send={send} onClose={onClose} />,
  })
  return (
    <>
      <button type="button" onClick={create}>
        Yeni
      </button>
      <button type="button" onClick={() => edit({ id: '1' })}>
        Düzenle
      </button>
      {openForm}
    </>
  )
}

/**
 * A new client per render keeps the notes of one case out of the cache of the next.
 */
const renderNotes = (send: NoteFormProps['send']) =>
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Notes send={send} />
    </QueryClientProvider>,
  )

const save = () => wait(1000)
const refuse = () => wait(1000).then(() => Promise.reject(new Error()))
const answerLate = () => wait(6000)

test.each<[string, 'Yeni' | 'Düzenle', NoteFormProps['send'], 'opens' | 'asks']>([
  ['a new record was saved', 'Yeni', save, 'opens'],
  ['a record was read once more and saved', 'Düzenle', save, 'opens'],
  ['a record was refused', 'Yeni', refuse, 'asks'],
  ['a record got no answer for 5 seconds', 'Yeni', answerLate, 'asks'],
])('another form opens or asks only once %s', async (_, opener, send, outcome) => {
  vi.useFakeTimers()
  // Runs after a failed test too, so fake timers can't leak into the next one.
  onTestFinished(() => void vi.useRealTimers())
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  renderNotes(send)
  const text = () => screen.getByLabelText<HTMLInputElement>('Metin').value
  fireEvent.click(screen.getByText(opener))
  await pass(1100)
  fireEvent.change(screen.getByLabelText('Metin'), { target: { value: 'Gelecek' } })
  fireEvent.submit(screen.getByRole('form'))
  // Of two presses during the save, the last one counts.
  fireEvent.click(screen.getByText('Düzenle'))
  fireEvent.click(screen.getByText('Yeni'))
  // At 900 ms the save of 1000 ms is still running: the typed text stays and no question shows
  // yet.
  await pass(900)
  expect([text(), screen.queryByText('Ayrıl')]).toEqual(['Gelecek', null])

  // Now 5400 ms have passed since the submit: later than the 5 seconds in the last case's name,
  // but before its answer at 6000 ms. An empty text also proves that `Yeni` counted, because
  // `Düzenle` would show `Aradı`.
  await pass(4500)
  const isAsked = screen.queryByText('Ayrıl') !== null
  expect([text(), isAsked]).toEqual(outcome === 'asks' ? ['Gelecek', true] : ['', false])
})

test('Enter under the question about leaving sends nothing, and Tab stays in the question', async () => {
  const [user, send] = [userEvent.setup(), vi.fn()]
  renderNotes(send)
  await user.click(screen.getByText('Yeni'))
  await user.type(screen.getByLabelText('Metin'), 'Gelecek')
  // The focus stays in the form, as with the browser's "back".
  fireEvent.click(screen.getByText('Düzenle'))
  await user.keyboard('{Enter}')
  expect(send).not.toHaveBeenCalled()
  expect(document.activeElement).toBe(screen.getByRole('alertdialog'))

  await user.tab({ shift: true })
  expect(document.activeElement).toBe(screen.getByLabelText('Kapat'))
  await user.tab()
  expect(document.activeElement).toBe(screen.getByText('Kal'))
  // `Kal` closes the question and gives the focus back to the field it came from.
  await user.keyboard('{Enter}')
  expect(document.activeElement).toBe(screen.getByLabelText('Metin'))
})
