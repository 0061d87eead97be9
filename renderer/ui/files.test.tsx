/*
 * Checks the file fields and viewers, from choosing files to the messages that the user gets.
 * Where requests matter, a test creates its own service, signs in to it and routes the shared HTTP
 * client there; the service can then hold, lose or replace its next answer, which fixes the moment
 * at which something else happens. Toasts are spied on, so that missing messages can be checked
 * too. The limits for size and type are tested directly on the functions that decide them.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { filesApi } from '@/services/api/files'
import { type StagedSupportAttachment, supportTicketsApi } from '@/services/api/supportTickets'
import { apiClient } from '@/services/http/client'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { OUTCOME_UNKNOWN_TEXT } from '@/utils/apiErrors'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import { wait } from '@/utils/wait'
import { serviceAdapter } from '../../stand-ins/service/axiosAdapter'
import { createService, type Service } from '../../stand-ins/service/service'
import { AttachedFilesList } from './AttachedFilesList'
import { AttachmentPicker } from './AttachmentPicker'
import { AttachmentViewer } from './AttachmentViewer'
import { CoverPhotos } from './CoverPhotos'
import { ImageUploadManager, imageFault } from './ImageUploadManager'
import { Modal } from './Modal'
import { RecordDialog } from './RecordDialog'
import { SupportAttachmentPicker } from './SupportAttachmentPicker'
import { validateSupportAttachment } from './supportAttachments'
import { useAttachments } from './useAttachments'

/**
 * The spies stay in place for the whole run and `toasts` lists the first argument of each call in
 * order. They are reset before each test, since messages of an earlier one would be counted
 * otherwise.
 */
const shown = { error: vi.spyOn(toast, 'error'), success: vi.spyOn(toast, 'success') }
const toasts = (kind: keyof typeof shown) => shown[kind].mock.calls.map(([text]) => text)

/**
 * `signIn` changes the client that the whole module shares, so its own adapter is remembered here
 * and put back at the end.
 */
const usualAdapter = apiClient.defaults.adapter

beforeEach(() => {
  shown.error.mockReset()
  shown.success.mockReset()
})

afterAll(() => {
  apiClient.defaults.adapter = usualAdapter
  useAuthStore.getState().logout()
  vi.restoreAllMocks()
})

const pdf = (name: string) => new File(['%PDF'], name, { type: 'application/pdf' })

/**
 * Starts a session for the demo owner and sends the client's requests to this service. A test that
 * creates a service has to call it before rendering, or requests would still go to the adapter set
 * before.
 */
function signIn(service: Service) {
  const { owner } = service.demo.people
  useAuthStore.setState({ token: service.sessions.start(owner).token })
  apiClient.defaults.adapter = serviceAdapter(service)
}

const CheckFiles = ({ stopsAtFailure }: { stopsAtFailure: boolean }) => (
  <AttachmentPicker {...useAttachments({ folder: 'checks', stopsAtFailure })} />
)

// Three of the four files are within 10 MB. File by file, two of them are kept: choosing more than
// three leaves one out, although b.pdf fails. With `stopsAtFailure`, a.pdf is kept, b.pdf ends the
// run, and no success is announced.
test.each([
  ['each file by itself', false, ['Dosyalar (2/3)', 2]],
  ['all or up to the first failure', true, ['Dosyalar (1/3)', 0]],
] as const)('files go up one after the other: %s', async (_way, stopsAtFailure, [label, successes]) => {
  const service = createService({ log: () => {} })
  signIn(service)
  render(<CheckFiles stopsAtFailure={stopsAtFailure} />)
  // One byte over the limit: 10,485,761 instead of 10,485,760.
  const tooLarge = new File([new Uint8Array(10 * 1024 * 1024 + 1)], 'b.pdf', { type: 'application/pdf' })
  await userEvent.upload(screen.getByLabelText('Dosya seç'), [pdf('a.pdf'), tooLarge, pdf('c.pdf'), pdf('d.pdf')])
  expect(await screen.findByText(label)).toBeTruthy()
  // The count can be right before the run has ended. The toasts are only compared once the button
  // has its usual name.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Dosya Ekle' })).toBeTruthy())
  expect(toasts('success')).toHaveLength(successes)
  expect(toasts('error').at(-1)).toBe('Dosya boyutu çok büyük (maks 10MB)')
})

test('a file that the server did not keep is no success', async () => {
  const service = createService({ log: () => {} })
  signIn(service)
  render(<CheckFiles stopsAtFailure />)
  // The status says success, but the empty body names no stored file. The picker has to treat that
  // as a failure.
  service.next.answer(200, {})
  await userEvent.upload(screen.getByLabelText('Dosya seç'), pdf('a.pdf'))
  await waitFor(() => expect(toasts('error')).toEqual(['Dosya yüklenirken hata oluştu']))
  expect(toasts('success')).toEqual([])
})

test('a removed file is not saved with the record, however long its deletion takes', async () => {
  const service = createService({ log: () => {} })
  signIn(service)
  render(<CheckFiles stopsAtFailure />)
  await userEvent.upload(screen.getByLabelText('Dosya seç'), pdf('a.pdf'))
  const removal = await screen.findByRole('button', { name: /kaldır$/ })
  // Holds the deletion's answer, so the count below is read while the request is still open.
  // `getByText` throws if the text is missing and doesn't wait, which makes it the check that the
  // file leaves the list at once.
  const answer = service.next.hold('/files/')
  await userEvent.click(removal)
  screen.getByText('Dosyalar (0/3)')
  answer()
})

test('a record isn’t saved before the last of its uploads has ended', async () => {
  const service = createService({ log: () => {} })
  signIn(service)
  // The holds are used up in order: the first catches the file that is too large, the second
  // a.pdf. Calling either function merely lets its request go on.
  const [refuse, store] = [service.next.hold('/files/upload'), service.next.hold('/files/upload')]
  render(
    <RecordDialog title="Çek" onClose={() => {}}>
      <CheckFiles stopsAtFailure />
      <CheckFiles stopsAtFailure />
    </RecordDialog>,
  )
  const save = screen.getByRole('button', { name: 'Kaydet' })
  const tooLarge = new File([new Uint8Array(10 * 1024 * 1024 + 1)], 'b.pdf', { type: 'application/pdf' })
  const [first, second] = screen.getAllByLabelText('Dosya seç')
  // Both pickers are rendered, so the fallback is never used. It only satisfies the type of an
  // indexed element.
  await userEvent.upload(first ?? save, tooLarge)
  await userEvent.upload(second ?? save, pdf('a.pdf'))
  refuse()
  // `findByRole` accepts exactly one match: the first picker has ended and the second is still
  // busy. The failed upload alone must not enable saving.
  await screen.findByRole('button', { name: 'Dosya Ekle' })
  expect(save).toHaveProperty('disabled', true)
  store()
  await waitFor(() => expect(save).toHaveProperty('disabled', false))
})

function CoverFiles() {
  const [photos, setPhotos] = useState<readonly PhotoWithCover[]>([])
  return <CoverPhotos label="Fotoğraflar" folder="hotel" photos={photos} onChange={setPhotos} />
}

// The same rule for three fields that upload in different ways: the attachment hook, the ticket
// picker with the real API function, and the cover photos.
test.each([
  ['Dosya seç', () => <CheckFiles stopsAtFailure={false} />],
  ['Dosya Seç', () => <TicketFiles upload={supportTicketsApi.uploadAttachment} />],
  ['Görsel Yükle', CoverFiles],
])(
  '%s: a dialog that is closed during the first of two files sends no second one and shows no message',
  async (label, Field) => {
    const service = createService({ log: () => {} })
    signIn(service)
    const requests = vi.spyOn(service, 'handle')
    // Without a path, it holds the next request, whichever address the field sends to.
    const answer = service.next.hold()
    // Closing removes the dialog and the field in it, as on a real page, while the first upload is
    // still waiting.
    function Dialog() {
      const [isOpen, setOpen] = useState(true)
      return (
        isOpen && (
          <RecordDialog title="Kayıt" onClose={() => setOpen(false)}>
            <Field />
          </RecordDialog>
        )
      )
    }
    render(
      <QueryClientProvider client={createQueryClient()}>
        <Dialog />
      </QueryClientProvider>,
    )
    const files = ['a.png', 'b.png'].map(name => new File(['x'], name, { type: 'image/png' }))
    // The ticket picker's button has the same label as its file input, so the selector asks for
    // the input.
    await userEvent.upload(screen.getByLabelText(label, { selector: 'input' }), files)
    // The dialog may only be closed once the first file is on its way. Otherwise the test would
    // pass without an upload to interrupt.
    await waitFor(() => expect(requests).toHaveBeenCalledOnce())
    await userEvent.click(screen.getByRole('button', { name: 'İptal' }))
    answer()
    // A request that must not come can't be awaited. The pause gives a second one time to show up
    // after the first was answered.
    await wait(50)
    expect(requests).toHaveBeenCalledOnce()
    expect([...toasts('success'), ...toasts('error')]).toEqual([])
  },
)

test("a record's files open over the window and follow the arrow keys", async () => {
  const service = createService({ log: () => {} })
  signIn(service)
  const files = (attachments: string) => (
    <QueryClientProvider client={createQueryClient()}>
      <AttachedFilesList attachments={attachments} />
    </QueryClientProvider>
  )
  // The attachments are a JSON list kept as text. A text that can't be read as one shows nothing
  // instead of throwing.
  const { rerender } = render(files('no list'))
  expect(screen.queryByText(/Ekli Dosyalar/)).toBeNull()

  rerender(files('["ihlamur/checks/ön yüz.PDF","ihlamur/checks/arka.png"]'))
  await userEvent.click(await screen.findByRole('button', { name: 'arka.png' }))
  expect(screen.getByRole('heading', { name: '2 / 2 — arka.png' })).toBeTruthy()
  // The viewer is at the last of two files, so the right arrow wraps round to the first. The keys
  // are sent to the body because the listener for open layers sits on the document.
  fireEvent.keyDown(document.body, { key: 'ArrowRight' })
  expect(screen.getByRole('heading', { name: '1 / 2 — ön yüz.PDF' })).toBeTruthy()
  fireEvent.keyDown(document.body, { key: 'Escape' })
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('an attachment that its server calls a web page is shown as a PDF, so no form of it appears', async () => {
  // The empty address keeps the frame from being rendered, which the test's window couldn't load.
  const show = vi.spyOn(URL, 'createObjectURL').mockReturnValue('')
  vi.stubGlobal(
    'fetch',
    async () => new Response('<form><input type="password"></form>', { headers: { 'content-type': 'text/html' } }),
  )
  const files = [{ name: 'fatura.pdf', address: 'https://files.example.com/fatura.pdf', isPicture: false }]
  render(<AttachmentViewer files={files} currentIndex={0} onIndexChange={() => {}} onClose={() => {}} />)
  // Exactly one object URL is made, and its blob has the PDF type despite the `text/html` header
  // of the answer.
  await waitFor(() => expect(show.mock.calls).toMatchObject([[{ type: 'application/pdf' }]]))
  vi.unstubAllGlobals()
  show.mockRestore()
})

const remove = vi.fn(async () => {})

/**
 * Answers like a successful upload without a service. The file name serves as the id, so two files
 * of one name would share it.
 */
async function stage({ name, type, size }: File) {
  return { id: name, fileName: name, contentType: type, size }
}

/**
 * Three files already belong to the ticket, which leaves two of the five places. The default
 * `upload` needs no service; the dialog test above passes the real one.
 */
function TicketFiles({ upload = stage }: { upload?: typeof supportTicketsApi.uploadAttachment }) {
  const [staged, setStaged] = useState<readonly StagedSupportAttachment[]>([])
  return (
    <SupportAttachmentPicker value={staged} onChange={setStaged} upload={upload} remove={remove} existingCount={3} />
  )
}

test('a ticket takes five files, those that it has already included', async () => {
  render(<TicketFiles />)
  const files = ['1.pdf', '2.pdf', '3.pdf', '4.pdf'].map(pdf)
  await userEvent.upload(screen.getByLabelText('Dosya Seç', { selector: 'input' }), files)
  expect(await screen.findByText('5/5 dosya')).toBeTruthy()
  // Four files are chosen and two fit. Each of the other two gets its own message.
  expect(toasts('error')).toEqual(Array(2).fill('Bir talebe en fazla 5 dosya eklenebilir.'))
  expect(screen.getByRole('button', { name: 'Dosya Seç' })).toHaveProperty('disabled', true)

  // Presses the first button that is there at that moment, so a second call removes the next file.
  const removeFirst = () => userEvent.click(screen.getAllByRole('button', { name: 'Eki kaldır' })[0] ?? document.body)
  await removeFirst()
  expect(await screen.findByText('4/5 dosya')).toBeTruthy()

  // A message whose answer got lost has linked the file. If it stayed in the list, no further message could be sent.
  remove.mockRejectedValueOnce({ errorCode: 'ATTACHMENT_ALREADY_SENT' })
  await removeFirst()
  // The rejected removal still takes the file off the list: only the three earlier files count
  // now.
  expect(await screen.findByText('3/5 dosya')).toBeTruthy()
})

const MIB = 1024 * 1024

// The limit itself is allowed: 20 MiB passes and one byte more is refused, though the message
// rounds that size to 20,0 MB. A file without a type, as with the .dwg, is refused as unsupported.
test.each([
  [{ name: 'a.pdf', type: 'application/pdf', size: 20 * MIB }, undefined],
  [{ name: 'a.pdf', type: 'application/pdf', size: 20 * MIB + 1 }, /^"a.pdf" çok büyük.*seçilen: 20,0 MB/],
  [{ name: 'a.txt', type: 'text/plain', size: 0 }, /boş görünüyor/],
  [{ name: 'a.dwg', type: '', size: 5 }, /desteklenmeyen/],
])('a ticket file %o is refused with %s', (file, reason) => {
  const fault = validateSupportAttachment(file, 1)
  if (reason) expect(fault).toMatch(reason)
  else expect(fault).toBeUndefined()
})

// The type is compared regardless of case, and exactly 10 MiB still passes. The limit is an
// argument of `imageFault`, and its message has a decimal point where the ticket's has a comma.
test.each([
  [{ type: 'image/PNG', size: 10 * MIB }, undefined],
  [{ type: 'image/png', size: 10 * MIB + 1 }, 'Görsel 10.0 MB sınırını aşıyor.'],
  [{ type: 'image/png', size: 0 }, 'Boş dosya yüklenemez.'],
  [{ type: 'image/gif', size: 5 }, 'Sadece JPEG / PNG / WebP görselleri yüklenebilir.'],
])('an image %o is refused with %s', (file, reason) => {
  expect(imageFault(file, 10 * MIB)).toBe(reason)
})

test('an image that gets lost on its way is not reported in the English words of the HTTP client', async () => {
  const service = createService({ log: () => {} })
  signIn(service)
  // The upload gets no answer, so nobody knows whether the file was stored. The alert has to say
  // just that, in the app's own text.
  service.next.lose('/files/upload')
  render(<ImageUploadManager label="Logo" uploadFn={file => filesApi.upload(file)} />)
  await userEvent.upload(screen.getByLabelText('Logo'), new File(['x'], 'logo.png', { type: 'image/png' }))
  expect((await screen.findByRole('alert')).textContent).toBe(OUTCOME_UNKNOWN_TEXT)
})

test('Escape leaves an upload running, and a cancelled one says so beside the image, without a toast', async () => {
  // Reports its progress once and then stays open until the signal aborts, so only a cancellation
  // can end it. The 41.6 is shown rounded as 42%.
  const uploadFn = (_file: File, onProgress: (percent: number) => void, signal: AbortSignal) =>
    new Promise((_resolve, reject) => {
      onProgress(41.6)
      signal.addEventListener('abort', () => reject(signal.reason))
    })
  const close = vi.fn()
  render(
    <Modal title="Marka" onClose={close}>
      <ImageUploadManager label="Logo" uploadFn={uploadFn} />
    </Modal>,
  )
  await userEvent.upload(screen.getByLabelText('Logo'), new File(['x'], 'logo.png', { type: 'image/png' }))
  expect(screen.getByText(/Yükleniyor… 42%/)).toBeTruthy()
  // Escape would normally close the dialog. While the upload runs, `close` must not even be
  // called.
  await userEvent.keyboard('{Escape}')
  expect(close).not.toHaveBeenCalled()
  await userEvent.click(screen.getByRole('button', { name: 'İptal' }))
  expect((await screen.findByRole('alert')).textContent).toBe('Yükleme iptal edildi.')
  expect(toasts('error')).toEqual([])
  // After the cancellation, the user can choose an image again.
  expect(screen.getByRole('button', { name: 'Görsel Yükle' })).toHaveProperty('disabled', false)
})
