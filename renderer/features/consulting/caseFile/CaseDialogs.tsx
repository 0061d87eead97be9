import { useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'
import { useNavigate } from 'react-router'
import { type ConsultingCase, consultingCaseQuery, consultingCasesApi } from '@/services/api/consulting'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { factsIn } from '@/ui/seenFacts'
import { ConfirmDeletion } from '../ConfirmDeletion'
import { consultingErrorText } from '../errorText'
import { CaseInvoiceModal } from './CaseInvoiceModal'
import { CloseCaseModal } from './CloseCaseModal'
import { EditCaseModal } from './EditCaseModal'

export type CaseDialog = 'edit' | 'close' | 'reopen' | 'invoice' | 'delete'

interface CaseDialogsProps {
  dialog: CaseDialog
  detail: ConsultingCase
  onClose: () => void
}

export function CaseDialogs({ dialog, ...props }: CaseDialogsProps) {
  if (dialog === 'edit') return <EditCaseModal {...props} />
  if (dialog === 'close') return <CloseCaseModal {...props} />
  if (dialog === 'invoice') return <InvoiceCase {...props} />
  return dialog === 'reopen' ? <ReopenCase {...props} /> : <DeleteCase {...props} />
}

type QuestionProps = Omit<CaseDialogsProps, 'dialog'>

const InvoiceCase = ({ detail: { id }, onClose }: QuestionProps) => (
  <EditedRecord
    query={consultingCaseQuery(id)}
    seen={({ netFee }) => netFee}
    title="Faturaya Aktar"
    errorText="Dosya yüklenemedi"
    onClose={onClose}
  >
    {read => <CaseInvoiceModal detail={read} onClose={onClose} />}
  </EditedRecord>
)

const ReopenCase = ({ detail: { id }, onClose }: QuestionProps) => (
  <ConfirmWrite
    type="warning"
    title="Dosyayı Yeniden Aç"
    message="Dosya tekrar Aktif duruma alınacak; sonuç ve kapanış bilgisi temizlenecek. Devam edilsin mi?"
    confirmText="Yeniden Aç"
    send={() => consultingCasesApi.reopen(id)}
    changes={['cases']}
    done="Dosya yeniden açıldı"
    failed="Dosya yeniden açılamadı"
    errorText={consultingErrorText}
    onClose={onClose}
  />
)

function DeleteCase({ detail: { id, caseNo }, onClose }: QuestionProps) {
  const navigate = useNavigate()
  const client = useQueryClient()
  const isDeleted = useRef(false)
  return (
    <ConfirmDeletion
      title="Dosyayı Sil"
      message={`"${caseNo}" dosyasını silmek istediğinize emin misiniz? Faturalanmış veya tahsilat yapılmış dosyalar silinemez.`}
      send={async () => {
        await consultingCasesApi.delete(id)
        // Otherwise the page would fetch the deleted case once more.
        client.removeQueries(consultingCaseQuery(id))
        isDeleted.current = true
      }}
      // Everything that is lost with the case.
      seen={factsIn(consultingCaseQuery(id), ({ fieldValues, notes, tasks, documents, payments }) => [
        fieldValues.map(({ value }) => value),
        documents.map(({ objectName }) => objectName),
        [notes, tasks, payments].map(({ length }) => length),
      ])}
      done="Dosya silindi"
      failed="Dosya silinemedi"
      // Not called after the user has left the page.
      onClose={() => (isDeleted.current ? navigate('/consulting/cases') : onClose())}
    />
  )
}
