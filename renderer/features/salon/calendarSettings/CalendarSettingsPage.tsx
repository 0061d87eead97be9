/*
 * Shows the calendar settings as four tabs under one header. An entry of `TABS` supplies both the
 * button in the tab bar and the component in the panel, and the one active key is passed to both,
 * so they agree on what is open. The content components get no props from here.
 */
import { Armchair, CalendarDays, CalendarX, Clock } from 'lucide-react'
import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { SpecialDaysTab } from './SpecialDaysTab'
import { UnitClosuresTab } from './UnitClosuresTab'
import { UnitTypeSettingsTab } from './UnitTypeSettingsTab'
import { WorkingHoursTab } from './WorkingHoursTab'

/**
 * `as const` keeps the keys as literal types, from which the state below gets its type: a key that
 * isn't in this list doesn't compile there.
 */
const TABS = [
  { key: 'working-hours' as const, label: 'Çalışma Saatleri', icon: Clock, Content: WorkingHoursTab },
  { key: 'special-days' as const, label: 'Özel Günler', icon: CalendarDays, Content: SpecialDaysTab },
  { key: 'unit-settings' as const, label: 'Birim Ayarları', icon: Armchair, Content: UnitTypeSettingsTab },
  { key: 'unit-closures' as const, label: 'Birim Kapatma', icon: CalendarX, Content: UnitClosuresTab },
]

/** The opening hours, special days and closed units that decide when appointments can be booked. */
export default function CalendarSettingsPage() {
  // Kept in this component only, so the page opens with the working hours again after it was left.
  const [activeTab, setActiveTab] = useState<(typeof TABS)[number]['key']>('working-hours')
  return (
    <>
      <PageHeader
        title="Takvim Ayarları"
        subtitle="İşletme çalışma saatleri, özel günler ve birim kapatma ayarlarını yönetin"
      />
      <div className="mb-4">
        <TabBar ariaLabel="Takvim Ayarları" tabs={TABS} activeTab={activeTab} onSelect={setActiveTab} />
      </div>
      <TabPanels tabs={TABS} activeTab={activeTab}>
        {({ Content }) => <Content />}
      </TabPanels>
    </>
  )
}
