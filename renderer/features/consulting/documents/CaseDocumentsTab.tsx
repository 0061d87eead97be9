/*
 * Lists the documents of a case with the number of required ones that are still open, and hosts
 * the dialogs to add, edit, delete and judge them. The list comes from the case that is passed in,
 * while an edited or judged document is looked up again through queryOf. Judging has its own state
 * here; the other dialogs are managed by useRecordDialogs.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type ConsultingCase, consultingCaseQuery, consultingDocumentsApi } from '@/services/api/consulting'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { Panel } from '@/ui/Panel'
import { partOf } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { consultingDeletion } from '../ConfirmDeletion'
import { CaseDocumentStatusModal } from './CaseDocumentStatusModal'
import { DocumentEntry } from './DocumentEntry'
import { DocumentFormModal } from './DocumentFormModal'
import { fileFacts } from './documentFile'
import { isOpenRequirement } from './documentRules'

export function CaseDocumentsTab({ detail }: { detail: ConsultingCase }) {
  const { id: caseId, documents } = detail
  // Holds only the id, so the dialog works with the document as it is read on opening and not with
  // a copy from the list.
  const [judged, judge] = useState<string>()
  const stopJudging = () => judge(undefined)
  // A document is read as a part of its case. The result is undefined when the case no longer
  // contains it.
  const queryOf = (id: string) =>
    partOf(consultingCaseQuery(caseId), now => now.documents.find(document => document.id === id))
  // create and the actions of an entry only open a dialog. It appears through dialogs, which
  // therefore has to stay in the markup below.
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf,
    title: 'Evrakı Düzenle',
    errorText: 'Evrak yüklenemedi',
    form: (document, onClose) => <DocumentFormModal caseId={caseId} document={document} onClose={onClose} />,
    deletionOf: ({ id, name }) =>
      consultingDeletion({
        title: 'Evrakı Sil',
        message: `"${name}" evrakını silmek istediğinize emin misiniz?`,
        // The facts about the file go along as seen, so that a confirmation given for an entry
        // without a file doesn't delete one that has arrived since.
        send: () => consultingDocumentsApi.delete(id),
        seen: fileFacts(caseId, id),
        done: 'Evrak silindi',
        failed: 'Evrak silinemedi',
      }),
  })
  // This return has to stay below the hooks: React needs the same hooks in each render, also when
  // the permission changes while the tab is open.
  if (detail.documentsRestricted)
    return <p className="rounded-lg border border-line bg-surface p-6">Bu bölüm için "Evrak Takibi" yetkiniz yok.</p>
  const openCount = documents.filter(isOpenRequirement).length
  return (
    <>
      <Panel
        title="Evrak Checklist'i"
        actions={
          <Button size="sm" icon={Plus} onClick={create}>
            Evrak Ekle
          </Button>
        }
      >
        <p className="mb-3 text-muted text-sm">
          {documents.length} evrak
          {openCount > 0 && <span className="text-orange-ink"> • {openCount} zorunlu evrak eksik/onaysız</span>}
        </p>
        {documents.length === 0 && <p className="py-6 text-center text-faint">Evrak yok</p>}
        <ul className="space-y-3">
          {documents.map(document => (
            <DocumentEntry
              key={document.id}
              caseId={caseId}
              document={document}
              onJudge={() => judge(document.id)}
              actions={actionsOf(document)}
            />
          ))}
        </ul>
      </Panel>
      {dialogs}
      {judged && (
        <EditedRecord
          query={queryOf(judged)}
          seen={({ status, objectName }) => [status, objectName]}
          title="Evrak Durumu"
          errorText="Evrak yüklenemedi"
          onClose={stopJudging}
        >
          {document => <CaseDocumentStatusModal document={document} onClose={stopJudging} />}
        </EditedRecord>
      )}
    </>
  )
}
