/*
 * Runs one long scenario through a record's form with a second form for a new record nested inside
 * it. `read` stands for the server's record and `send` for the write, and each step queues one
 * answer or failure before pressing a button. The steps build on each other: `onClose` does
 * nothing, so the same form stays open and keeps its typed name from one try to the next.
 */
import { QueryClient, QueryClientProvider, queryOptions } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { OUTCOME_UNKNOWN_TEXT } from '@/utils/apiErrors'
import { EditedRecord } from './EditedRecord'
import { RecordDialog } from './RecordDialog'
import { TextInput } from './TextInput'
import { useForm } from './useForm'
import { useWrite } from './useWrite'

interface Room {
  name: string
  isActive: boolean
}

interface RoomFormProps {
  title: string
  room?: Room
  send: (room: Room) => Promise<unknown>
}

function RoomForm({ title, room, send }: RoomFormProps) {
  const save = useWrite({
    // The form holds only the name; `isActive` comes from the `room` prop as it is when sending. A
    // new room has none and gets true, while `??` keeps a stored false.
    send: ({ name }: { name: string }) => send({ name, isActive: room?.isActive ?? true }),
    changes: [],
    failed: 'Kaydedilemedi',
  })
  const form = useForm({ initialValues: { name: room?.name ?? '' }, onSubmit: save.run })
  return (
    <RecordDialog title={title} submitLabel={title} form={form} save={save} onClose={() => {}}>
      <TextInput aria-label={`Ad: ${title}`} {...form.field('name')} />
      {room && <RoomForm title="Yeni oda" send={send} />}
    </RecordDialog>
  )
}

test('a form fetches its record when it saves, and sends the other values as they are by then', async () => {
  const user = userEvent.setup()
  const read = vi.fn(async (): Promise<Room> => ({ name: '101', isActive: true }))
  const send = vi.fn(async () => {})
  render(
    <QueryClientProvider client={new QueryClient({ defaultOptions: { queries: { retry: false } } })}>
      <EditedRecord
        query={queryOptions({ queryKey: ['room'], queryFn: () => read(), meta: { shows: [] } })}
        title="Oda"
        errorText="Oda yüklenemedi"
        onClose={() => {}}
      >
        {room => <RoomForm title="Oda" room={room} send={send} />}
      </EditedRecord>
    </QueryClientProvider>,
  )
  await user.type(await screen.findByRole('textbox', { name: 'Ad: Yeni oda' }), '102')
  await user.click(screen.getByRole('button', { name: 'Yeni oda' }))
  await expect.poll(() => send.mock.lastCall).toEqual([{ name: '102', isActive: true }])
  // The one read is that of the opening. The nested form creates a record, so its saving must not
  // fetch the outer one again.
  expect(read).toHaveBeenCalledOnce()

  await user.type(screen.getByRole('textbox', { name: 'Ad: Oda' }), ' A')
  // If the read before saving fails, nothing may be sent: the count stays at the nested form's
  // single call.
  read.mockRejectedValueOnce(new Error())
  await user.click(screen.getByRole('button', { name: 'Oda' }))
  await screen.findByText('Kaydın son hâli okunamadığı için kaydedilemedi.')
  expect(send).toHaveBeenCalledOnce()

  // The record was switched to inactive meanwhile. The typed name '101 A' must go out with the new
  // false, not with the true that was loaded at the opening.
  read.mockResolvedValueOnce({ name: '101', isActive: false })
  await user.click(screen.getByRole('button', { name: 'Oda' }))
  await expect.poll(() => send.mock.lastCall).toEqual([{ name: '101 A', isActive: false }])

  // Here the read succeeds and the sending fails. The error has a request but no response, so it
  // is open whether the write was carried out.
  send.mockRejectedValueOnce(Object.assign(new Error(), { config: { method: 'put' } }))
  await user.click(await screen.findByRole('button', { name: 'Oda' }))
  await screen.findByText(OUTCOME_UNKNOWN_TEXT)
  read.mockRejectedValueOnce(new Error())
  await user.click(await screen.findByRole('button', { name: 'Oda' }))
  const reason = await screen.findByText(/son hâli okunamadığı için/)
  // A failed read on the next try must not hide that the earlier write may have gone through.
  expect(reason.textContent).toContain(OUTCOME_UNKNOWN_TEXT)

  // The lost try was carried out. A name that is put back now must not count as untouched.
  await user.type(screen.getByRole('textbox', { name: 'Ad: Oda' }), '{Backspace}{Backspace}')
  // Two backspaces turn '101 A' back into '101', the name first loaded. It is still sent, although
  // the fresh record says '101 A'.
  read.mockResolvedValueOnce({ name: '101 A', isActive: false })
  await user.click(screen.getByRole('button', { name: 'Oda' }))
  await expect.poll(() => send.mock.lastCall).toEqual([{ name: '101', isActive: false }])
})
