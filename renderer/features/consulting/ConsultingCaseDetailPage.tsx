/*
 * Shows one consulting case: a header and a row of tabs that all draw from the same fetched
 * detail. The page reads the id from the address and hands it to `CaseFile`, which fetches the
 * case and chooses between not found, error, loading and the file itself. Tabs receive the detail
 * as a prop, so the case is queried here once for all of them.
 */
import { useQuery } from '@tanstack/react-query'
import { CreditCard, FileCheck2, FolderOpen, History, ListChecks, ListTodo, MessageSquare } from 'lucide-react'
import { useState } from 'react'
import { useParams } from 'react-router'
import { consultingCaseQuery } from '@/services/api/consulting'
import { BackLink } from '@/ui/BackLink'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { readApiError } from '@/utils/apiErrors'
import { CaseFieldsTab } from './caseFile/CaseFieldsTab'
import { CaseHeader } from './caseFile/CaseHeader'
import { CaseHistoryTab } from './caseFile/CaseHistoryTab'
import { CaseNotesTab } from './caseFile/CaseNotesTab'
import { CaseSummaryTab } from './caseFile/CaseSummaryTab'
import { CaseTasksTab } from './caseFile/CaseTasksTab'
import { CaseDocumentsTab } from './documents/CaseDocumentsTab'
import { CasePaymentsTab } from './payments/CasePaymentsTab'

/**
 * A new tab needs only an entry here: the bar, the panels and `TabKey` all follow from this array.
 * Its `Content` must accept the case as `detail`.
 */
const TABS = [
  { key: 'summary', label: 'Özet', icon: FolderOpen, Content: CaseSummaryTab },
  { key: 'fields', label: 'Dinamik Alanlar', icon: ListChecks, Content: CaseFieldsTab },
  { key: 'documents', label: 'Evrak', icon: FileCheck2, Content: CaseDocumentsTab },
  { key: 'payments', label: 'Ödeme', icon: CreditCard, Content: CasePaymentsTab },
  { key: 'notes', label: 'Görüşme', icon: MessageSquare, Content: CaseNotesTab },
  { key: 'tasks', label: 'Görev', icon: ListTodo, Content: CaseTasksTab },
  { key: 'history', label: 'Aşama Geçmişi', icon: History, Content: CaseHistoryTab },
] as const
type TabKey = (typeof TABS)[number]['key']

export default function ConsultingCaseDetailPage() {
  // A missing id becomes '', which `CaseFile` treats as not found. The id is also the key of
  // `CaseFile`, so going to another case mounts it anew and returns to the summary tab.
  const { id = '' } = useParams()
  return (
    <>
      <BackLink to="/consulting/cases">Dosyalar</BackLink>
      <CaseFile key={id} id={id} />
    </>
  )
}

function CaseFile({ id }: { id: string }) {
  // With an empty id no request is sent.
  const query = useQuery({ ...consultingCaseQuery(id), enabled: id !== '' })
  const [tabKey, setTabKey] = useState<TabKey>('summary')
  const { data: detail, error } = query
  // Comes before the check for data, so a case that answers 404 on a later fetch is shown as not
  // found even if an older copy is still held.
  if (!id || readApiError(error).status === 404) return <EmptyState icon={FolderOpen} title="Dosya bulunamadı" />
  // Error and loading states appear only when there is nothing to show. If a refetch fails for
  // another reason than 404, the detail already loaded stays on screen.
  if (!detail)
    return query.isError ? (
      <ErrorState message="Dosya yüklenemedi" onRetry={query.refetch} />
    ) : (
      <LoadingState message="Yükleniyor..." />
    )
  return (
    <>
      <CaseHeader detail={detail} />
      <TabBar ariaLabel="Dosya" tabs={TABS} activeTab={tabKey} onSelect={setTabKey} />
      <TabPanels tabs={TABS} activeTab={tabKey} className="mt-4 space-y-4">
        {({ Content }) => <Content detail={detail} />}
      </TabPanels>
    </>
  )
}
