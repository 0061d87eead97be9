import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type ConsultingCase, type ConsultingDocument, consultingDocumentsApi } from '@/services/api/consulting'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { ConfirmDeletion } from '../ConfirmDeletion'
import { CaseDocumentStatusModal } from './CaseDocumentStatusModal'
import { DocumentEntry } from './DocumentEntry'
import { DocumentFormModal } from './DocumentFormModal'
import { isOpenRequirement } from './documentRules'

export type DocumentDialog = 'edit' | 'status' | 'delete'
type Open = { what: 'add' } | { what: DocumentDialog; document: ConsultingDocument }

export function CaseDocumentsTab({ detail }: { detail: ConsultingCase }) {
  const [open, setOpen] = useState<Open>()
  const close = () => setOpen(undefined)
  const { id: caseId, documents } = detail
  if (detail.documentsRestricted)
    return <p className="rounded-lg border border-line bg-surface p-6">Bu bölüm için "Evrak Takibi" yetkiniz yok.</p>
  const openCount = documents.filter(isOpenRequirement).length
  return (
    <>
      <Panel
        title="Evrak Checklist'i"
        actions={
          <Button size="sm" icon={Plus} onClick={() => setOpen({ what: 'add' })}>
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
              onOpen={what => setOpen({ what, document })}
            />
          ))}
        </ul>
      </Panel>
      {open?.what === 'add' && <DocumentFormModal caseId={caseId} onClose={close} />}
      {open?.what === 'edit' && <DocumentFormModal caseId={caseId} document={open.document} onClose={close} />}
      {open?.what === 'status' && <CaseDocumentStatusModal document={open.document} onClose={close} />}
      {open?.what === 'delete' && (
        <ConfirmDeletion
          title="Evrakı Sil"
          message={`"${open.document.name}" evrakını silmek istediğinize emin misiniz?`}
          send={() => consultingDocumentsApi.delete(open.document.id)}
          done="Evrak silindi"
          failed="Evrak silinemedi"
          onClose={close}
        />
      )}
    </>
  )
}
