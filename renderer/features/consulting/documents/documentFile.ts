import {
  type ConsultingDocument,
  consultingCaseQuery,
  consultingCasesApi,
  consultingDocumentsApi,
  type DocumentInput,
} from '@/services/api/consulting'
import { filesApi } from '@/services/api/files'
import { ConsultingDocumentStatus } from '@/services/enums/consulting'
import { createChain } from '@/services/offline/chain'
import { checkSeen, factsIn } from '@/ui/seenFacts'
import { openOutside, safeHttpUrl } from '@/utils/webLinks'

const FILE_FOLDER = 'consulting'
const ADDRESS_MINUTES = 15

/** The server takes a document whole. */
export const documentInput = (document: ConsultingDocument): DocumentInput => ({
  name: document.name,
  isRequired: document.isRequired ?? false,
  expiryDate: document.expiryDate ?? null,
  notes: document.notes || null,
  fileUrl: document.fileUrl ?? null,
  objectName: document.objectName ?? null,
  fileName: document.fileName ?? null,
  contentType: document.contentType ?? null,
  fileSize: document.fileSize ?? null,
  sortOrder: document.sortOrder,
})

/** The document's stored file: a colleague may have uploaded one since. */
export const fileFacts = (caseId: string, documentId: string) =>
  factsIn(consultingCaseQuery(caseId), now => now.documents.find(({ id }) => id === documentId)?.objectName)

/** An upload may end while the user saves the same document: at the same moment, one change would undo the other. */
export const inTurn = createChain()

/** For changes that depend on the document as it is now. Returns the document as it was before. */
export const changeDocument = (
  caseId: string,
  shown: ConsultingDocument,
  change: (current: ConsultingDocument) => unknown,
) =>
  inTurn(async () => {
    const { documents } = await consultingCasesApi.getById(caseId)
    const current = documents.find(({ id }) => id === shown.id) ?? shown
    await change(current)
    return current
  })

/** Uploads the file uncompressed: a scanned passport must stay readable. Returns the document as it was before. */
export async function attachFile(caseId: string, shown: ConsultingDocument, file: File) {
  const { objectName, url = null } = await filesApi.upload(file, FILE_FOLDER)
  if (!objectName) throw new Error('The file was stored under no name')
  return changeDocument(caseId, shown, current => {
    checkSeen(shown.objectName, current.objectName)
    return consultingDocumentsApi.update(shown.id, {
      ...documentInput(current),
      fileUrl: url,
      objectName,
      fileName: file.name,
      contentType: file.type || null,
      fileSize: file.size,
    })
  })
}

export const isStillMissing = ({ status }: ConsultingDocument) => status === ConsultingDocumentStatus.Missing

/** Opens the stored file outside the program. */
export async function openDocumentFile({ objectName, fileUrl }: ConsultingDocument) {
  const answer = await filesApi.getPreviewUrl(objectName ?? '', ADDRESS_MINUTES)
  const address = typeof answer === 'string' ? answer : answer.previewUrl
  const url = safeHttpUrl(address) ?? safeHttpUrl(fileUrl)
  if (!url) throw new Error('The file has no address')
  openOutside(url)
}
