/*
 * Shows the attachment, upload and counter components without a server: timers stand in for
 * uploads and deletions, and a small canvas provides the content of a download. `Attachments` and
 * `TicketAttachments` hold the state that their samples need.
 */
import { useState } from 'react'
import type { StagedSupportAttachment } from '@/services/api/supportTickets'
import { wait } from '@/utils/wait'
import { AttachmentPicker } from '../AttachmentPicker'
import { AttachmentViewer, type ViewedFile } from '../AttachmentViewer'
import { Button } from '../Button'
import { ImageUploadManager } from '../ImageUploadManager'
import { LengthCounter } from '../LengthCounter'
import { qrPictureAddress } from '../qrPicture'
import { SupportAttachmentList } from '../SupportAttachmentList'
import { SupportAttachmentPicker } from '../SupportAttachmentPicker'
import { Example, Section } from './Example'

const PICTURE = qrPictureAddress('Korvanta')
/**
 * Three cases for the viewer: a picture with an address, a file that isn't a picture, and a
 * picture whose address isn't there yet.
 */
const FILES: ViewedFile[] = [
  { name: 'çek-ön-yüz.jpg', address: PICTURE, isPicture: true },
  { name: 'dekont.pdf', isPicture: false },
  { name: 'yükleniyor.jpg', isPicture: true },
]

/**
 * The second file has a long name and no `createdAt`, so the list is also seen without a date.
 */
const TICKET_FILES = [
  {
    id: '1',
    fileName: 'ekran-görüntüsü.png',
    contentType: 'image/png',
    fileSize: 245_000,
    createdAt: '2026-06-15T09:30:00',
  },
  { id: '2', fileName: 'Haziran satış raporu ve iade listesi.xlsx', contentType: 'text/csv', fileSize: 12_800 },
]

/**
 * Returns the same teal square for whichever file is asked for, after 300 ms. `convertToBlob`
 * makes a PNG by default.
 */
async function fetchContent() {
  await wait(300)
  const canvas = new OffscreenCanvas(64, 64)
  const context = canvas.getContext('2d')
  if (context) context.fillStyle = 'teal'
  context?.fillRect(0, 0, 64, 64)
  return { data: await canvas.convertToBlob(), headers: {} }
}

export const FileExamples = () => (
  <Section title="Dosyalar">
    <Example name="AttachmentPicker, useAttachments, AttachmentViewer">
      <Attachments />
    </Example>
    <Example name="ImageUploadManager">
      <ImageUploadManager
        label="Logo"
        helperText="Fişlerin üstünde görünür."
        currentObjectName="logo"
        previewUrl={PICTURE}
        deleteFn={() => wait(1000)}
        uploadFn={async (_file, tell, signal) => {
          // Reports 0, 5, … 100: 21 steps of 100 ms, so about two seconds. The signal is checked
          // before each step, so a cancelled upload stops within about 100 ms.
          for (let percent = 0; percent <= 100 && !signal.aborted; percent += 5) {
            tell(percent)
            await wait(100)
          }
          // The loop ends quietly both when it is done and when it is cancelled. Throwing here
          // makes a cancelled upload reject instead of passing for a finished one.
          signal.throwIfAborted()
        }}
      />
    </Example>
    <Example name="SupportAttachmentPicker">
      <TicketAttachments />
    </Example>
    <Example name="SupportAttachmentList, LengthCounter">
      <SupportAttachmentList attachments={TICKET_FILES} fetchContent={fetchContent} />
      <p className="mt-3 flex gap-4">
        <LengthCounter length={120} max={1000} />
        <LengthCounter length={950} max={1000} />
        <LengthCounter length={1001} max={1000} />
      </p>
    </Example>
  </Section>
)

function Attachments() {
  // The index of the file on view, or null while the viewer is closed. Index 0 is valid, so the
  // check below must compare with null and not test for truth.
  const [viewed, setViewed] = useState<number | null>(null)
  return (
    <>
      <AttachmentPicker
        attachments={[{ objectName: 'checks/çek.jpg', address: PICTURE }, { objectName: 'checks/dekont.pdf' }]}
        add={async () => {}}
        remove={async () => {}}
      />
      <Button look="secondary" className="mt-3" onClick={() => setViewed(0)}>
        AttachmentViewer
      </Button>
      {viewed !== null && (
        <AttachmentViewer
          files={FILES}
          currentIndex={viewed}
          onIndexChange={setViewed}
          onClose={() => setViewed(null)}
        />
      )}
    </>
  )
}

function TicketAttachments() {
  const [staged, setStaged] = useState<readonly StagedSupportAttachment[]>([
    { id: 'a', fileName: 'fatura.pdf', contentType: 'application/pdf', size: 88_000 },
  ])
  return (
    <SupportAttachmentPicker
      value={staged}
      onChange={setStaged}
      existingCount={2}
      remove={() => wait(500)}
      upload={async ({ name, type, size }) => {
        await wait(1000)
        // The time makes the ids differ when the same file is uploaded twice. The name alone would
        // give both the same id.
        return { id: `${name}${Date.now()}`, fileName: name, contentType: type, size }
      }}
    />
  )
}
