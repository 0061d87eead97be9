import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { ACCOUNTING_SECTIONS, AccountingSection, type AccountingSectionKey } from './sections'

const [{ key: FIRST_SECTION }] = ACCOUNTING_SECTIONS

export default function AccountingPage() {
  const [section, setSection] = useState<AccountingSectionKey>(FIRST_SECTION)
  return (
    <>
      <PageHeader title="Muhasebe" subtitle="Profesyonel muhasebe ve mali raporlama" />
      <div className="mb-6 border-line border-b pb-2">
        <TabBar ariaLabel="Muhasebe" tabs={ACCOUNTING_SECTIONS} activeTab={section} onSelect={setSection} />
      </div>
      <AccountingSection section={section} />
    </>
  )
}
