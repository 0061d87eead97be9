import { ArrowDownToLine, ArrowUpFromLine, FileText, SlidersHorizontal } from 'lucide-react'
import { useRef, useState } from 'react'
import { useStore } from 'zustand'
import { bringIntoView } from '@/ui/intoView'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { showSuccess } from '../showResult'
import { adjustmentDraft, DRAFT_OF_TAB, emptyDraft } from './drafts'
import { StockAdjustmentForm } from './StockAdjustmentForm'
import { useStockDocumentList } from './StockDocumentFilters'
import { StockDocumentList } from './StockDocumentList'
import { StockEntryForm } from './StockEntryForm'
import { stockSeen, useCreateDocument } from './useDocumentWrites'

const TABS = [
  { key: 'documents', label: 'Stok Fişleri', icon: FileText },
  { key: 'purchase', label: 'Satın Alımı Yap', icon: ArrowDownToLine },
  { key: 'sale', label: 'Satışı Yap', icon: ArrowUpFromLine },
  { key: 'adjustment', label: 'Düzeltme', icon: SlidersHorizontal },
] as const

export default function StockMovementsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('documents')
  const header = useRef<HTMLDivElement>(null)
  // Held here and not in the list, so that the filters survive a look at another tab.
  const list = useStockDocumentList()
  const adjustedId = useStore(adjustmentDraft(), ({ values }) => values.productId)
  const create = useCreateDocument({
    draft: tab === 'documents' ? undefined : DRAFT_OF_TAB[tab](),
    seen: tab === 'adjustment' ? stockSeen(adjustedId) : undefined,
    onBooked({ documentType }) {
      emptyDraft(documentType)
      setTab('documents')
      // Filters could hide the new document, and a user who doesn't see it would enter it again.
      list.clear()
      bringIntoView(header.current)
      showSuccess('Stok fişi kaydedildi.')
    },
  })
  const saving = { isSaving: create.isPending, onSave: create.run }
  return (
    <>
      <div ref={header}>
        <PageHeader title="Alış Satış Stok" />
      </div>
      <div className="mb-4">
        <TabBar ariaLabel="Alış satış stok" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'documents' && <StockDocumentList list={list} />}
      {/* Disabled, because booking a document clears its form, with anything typed while the request ran. */}
      <fieldset disabled={create.isPending} className="min-w-0">
        {tab === 'purchase' && <StockEntryForm key="purchase" kind="purchase" {...saving} />}
        {tab === 'sale' && <StockEntryForm key="sale" kind="sale" {...saving} />}
        {tab === 'adjustment' && <StockAdjustmentForm save={create} />}
      </fieldset>
    </>
  )
}
