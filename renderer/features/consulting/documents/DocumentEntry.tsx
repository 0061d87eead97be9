/*
 * Renders one document of a case as a list item with its badges, a line of facts and its buttons.
 * Choosing a file starts an upload, and once that has succeeded a second write may update the
 * status. They are separate writes, so a failed status change has its own message and leaves the
 * new file attached. Both go through `changeDocument`, which rereads the case in turn with other
 * changes and works on that copy rather than on the `document` prop.
 */
import { ListChecks, TriangleAlert, Upload } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { type ConsultingDocument, consultingDocumentsApi } from '@/services/api/consulting'
import { ConsultingDocumentStatus as Status } from '@/services/enums/consulting'
import { IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { formatLocalDay } from '@/utils/localTimes'
import { joined } from '@/utils/text'
import { DocumentStatusBadge } from '../badges'
import { consultingErrorText } from '../errorText'
import { DownloadButton } from './DownloadButton'
import { attachFile, changeDocument, fileFacts, isStillMissing } from './documentFile'
import { expiresSoon, fileText } from './documentRules'

interface DocumentEntryProps {
  caseId: string
  document: ConsultingDocument
  /**
   * Called by the status button. The entry only reports the click; the caller decides what opens.
   */
  onJudge: () => void
  /** The buttons to edit and to delete the document. */
  actions: ReactNode
}

export function DocumentEntry({ caseId, document, onJudge, actions }: DocumentEntryProps) {
  const upload = useAttachFile(caseId, document)
  // The file input is hidden, so the upload button passes its click on to it through this ref.
  const chooser = useRef<HTMLInputElement>(null)
  // A document without an expiry date reads "Süresiz". The other two entries may hold no text:
  // `receivedAt` can be missing, and `fileText` returns '' when there is no file name.
  const facts = [
    document.expiryDate ? `Son kullanma: ${formatIsoDateDotted(document.expiryDate)}` : 'Süresiz',
    document.receivedAt && `Teslim: ${formatLocalDay(document.receivedAt)}`,
    fileText(document),
  ]
  return (
    <li className="flex flex-wrap items-start gap-3 rounded-md border border-line p-3">
      <div className="min-w-0 flex-1 basis-64">
        <p className="flex flex-wrap items-center gap-2">
          <span className="font-medium wrap-anywhere">{document.name}</span>
          {document.isRequired && <ToneBadge tone="red">Zorunlu</ToneBadge>}
          <DocumentStatusBadge document={document} />
          {expiresSoon(document) && (
            <ToneBadge tone="amber">
              <TriangleAlert size={12} aria-hidden />
              Süresi yaklaşıyor
            </ToneBadge>
          )}
        </p>
        <p className="mt-1 text-faint text-sm wrap-anywhere">{joined(' • ', ...facts)}</p>
        {document.rejectionReason && <p className="text-red-ink text-sm">Red sebebi: {document.rejectionReason}</p>}
        {document.notes && <p className="whitespace-pre-line text-muted text-sm wrap-anywhere">{document.notes}</p>}
        {upload.isPending && (
          <p role="status" className="text-muted text-sm">
            Yükleniyor...
          </p>
        )}
      </div>
      <span className="flex">
        <DownloadButton document={document} />
        <IconButton
          icon={Upload}
          label={document.objectName ? 'Dosyayı değiştir' : 'Dosya yükle'}
          disabled={upload.isPending}
          onClick={() => chooser.current?.click()}
        />
        <FileInput
          ref={chooser}
          hidden
          aria-label={`${document.name}: dosya`}
          onChoose={([file]) => file && upload.run(file)}
        />
        <IconButton icon={ListChecks} label="Durum değiştir" onClick={onJudge} />
        {actions}
      </span>
    </li>
  )
}

/**
 * Each document has its own `useWrite`, so that several files can be uploaded at the same time. An upload also changes
 * a missing document's status to received.
 */
function useAttachFile(caseId: string, document: ConsultingDocument) {
  // Without `as const`, `changes` would widen to a plain string array.
  const shared = { changes: ['cases'], errorText: consultingErrorText } as const
  const receive = useWrite<void, unknown>({
    ...shared,
    // Checks the status again on the freshly read document. If someone approved it in the
    // meantime, `isStillMissing` is false and no request is sent, so the approval isn't set back
    // to received.
    send: () =>
      changeDocument(
        caseId,
        document,
        current => isStillMissing(current) && consultingDocumentsApi.updateStatus(document.id, Status.Received),
      ),
    failed: 'Evrak durumu güncellenemedi',
  })
  return useWrite({
    ...shared,
    // The `document` passed here is the one on screen. `attachFile` hands its `objectName` and the
    // freshly read one to `checkSeen` before it updates the record.
    send: (file: File) => attachFile(caseId, document, file),
    seen: fileFacts(caseId, document.id),
    done: 'Dosya yüklendi',
    failed: 'Dosya yüklenemedi',
    // `before` is the document as it was read just before the file was attached. If it was already
    // received or approved, a replaced file leaves its status alone.
    onDone: before => isStillMissing(before) && receive.run(),
  })
}
