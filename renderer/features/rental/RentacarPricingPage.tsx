/*
 * Switches between three price tabs, keeping the chosen key in local state, so the page opens on
 * the rate plans each time it mounts. Only the active tab's component is mounted, and leaving a
 * tab discards its local state.
 */
import { CalendarDays, PackagePlus, Tags } from 'lucide-react'
import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { RatePlansTab } from './pricing/RatePlansTab'
import { RentalExtrasTab } from './pricing/RentalExtrasTab'
import { SeasonalPricesTab } from './pricing/SeasonalPricesTab'

/**
 * `as const` turns the keys into literal types, from which the state type is derived. A new entry
 * here is enough to add a tab.
 */
const TABS = [
  { key: 'plans', label: 'Tarife Planları', icon: Tags, Content: RatePlansTab },
  { key: 'seasonal', label: 'Sezonsal Fiyatlar', icon: CalendarDays, Content: SeasonalPricesTab },
  { key: 'extras', label: 'Ek Hizmetler', icon: PackagePlus, Content: RentalExtrasTab },
] as const

export default function RentacarPricingPage() {
  const [activeTab, setActiveTab] = useState<(typeof TABS)[number]['key']>('plans')
  return (
    <>
      <PageHeader title="Fiyatlandırma & Tarifeler" subtitle="Tarife planları, sezonsal fiyatlar ve ek hizmetler" />
      <TabBar ariaLabel="Fiyatlar" tabs={TABS} activeTab={activeTab} onSelect={setActiveTab} />
      {TABS.map(({ key, Content }) => key === activeTab && <Content key={key} />)}
    </>
  )
}
