import { useQuery } from '@tanstack/react-query'
import {
  CreditCard,
  FileCheck2,
  FolderOpen,
  History,
  ListChecks,
  ListTodo,
  type LucideIcon,
  MessageSquare,
} from 'lucide-react'
import { type ComponentType, useState } from 'react'
import { useParams } from 'react-router'
import { type ConsultingCase, consultingCaseQuery } from '@/services/api/consulting'
import { BackLink } from '@/ui/BackLink'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { TabBar } from '@/ui/TabBar'
import { readApiError } from '@/utils/apiErrors'
import { CaseFieldsTab } from './caseFile/CaseFieldsTab'
import { CaseHeader } from './caseFile/CaseHeader'
import { CaseHistoryTab } from './caseFile/CaseHistoryTab'
import { CaseNotesTab } from './caseFile/CaseNotesTab'
import { CaseSummaryTab } from './caseFile/CaseSummaryTab'
import { CaseTasksTab } from './caseFile/CaseTasksTab'
import { CaseDocumentsTab } from './documents/CaseDocumentsTab'
import { CasePaymentsTab } from './payments/CasePaymentsTab'

interface DetailTab {
  key: string
  label: string
  icon: LucideIcon
  Content: ComponentType<{ detail: ConsultingCase }>
}

const TABS: readonly DetailTab[] = [
  { key: 'summary', label: 'Özet', icon: FolderOpen, Content: CaseSummaryTab },
  { key: 'fields', label: 'Dinamik Alanlar', icon: ListChecks, Content: CaseFieldsTab },
  { key: 'documents', label: 'Evrak', icon: FileCheck2, Content: CaseDocumentsTab },
  { key: 'payments', label: 'Ödeme', icon: CreditCard, Content: CasePaymentsTab },
  { key: 'notes', label: 'Görüşme', icon: MessageSquare, Content: CaseNotesTab },
  { key: 'tasks', label: 'Görev', icon: ListTodo, Content: CaseTasksTab },
  { key: 'history', label: 'Aşama Geçmişi', icon: History, Content: CaseHistoryTab },
]

export default function ConsultingCaseDetailPage() {
  const { id = '' } = useParams()
  return (
    <>
      <BackLink to="/consulting/cases">Dosyalar</BackLink>
      <CaseFile key={id} id={id} />
    </>
  )
}

function CaseFile({ id }: { id: string }) {
  const query = useQuery({ ...consultingCaseQuery(id), enabled: id !== '' })
  const [tabKey, setTabKey] = useState('summary')
  const { data: detail, error } = query
  if (!id || readApiError(error).status === 404) return <EmptyState icon={FolderOpen} title="Dosya bulunamadı" />
  if (!detail)
    return query.isError ? (
      <ErrorState message="Dosya yüklenemedi" onRetry={query.refetch} />
    ) : (
      <LoadingState message="Yükleniyor..." />
    )
  const Content = TABS.find(({ key }) => key === tabKey)?.Content ?? CaseSummaryTab
  return (
    <>
      <CaseHeader detail={detail} />
      <TabBar ariaLabel="Dosya" tabs={TABS} activeTab={tabKey} onSelect={setTabKey} />
      <div className="mt-4 space-y-4">
        <Content detail={detail} />
      </div>
    </>
  )
}
