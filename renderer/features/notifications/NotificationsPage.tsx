import { useQuery } from '@tanstack/react-query'
import { CalendarClock, History, Megaphone, Send, Wallet } from 'lucide-react'
import { useState } from 'react'
import { smsBalanceQuery } from '@/services/api/notifications'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { useOfferedTabs } from '@/ui/pageAccess'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { formatNumber } from '@/utils/numbers'
import { CampaignTab } from './CampaignTab'
import { LogTab } from './LogTab'
import { ScheduledTab } from './ScheduledTab'
import { SmsDialog } from './SmsDialog'
import { SmsTab } from './SmsTab'
import { useSms } from './useSms'

const TABS = [
  { key: 'sms', label: 'SMS Gönder', icon: Send },
  { key: 'scheduled', label: 'Zamanlanmış', icon: CalendarClock },
  { key: 'logs', label: 'SMS Geçmişi', icon: History },
  { key: 'campaign', label: 'Kampanya Bildirimi', icon: Megaphone, pages: ['/campaigns', '/customers'] },
] as const

/** Messages that the business sends to its customers, and those that the server sends in its name. */
export default function NotificationsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('sms')
  const offered = useOfferedTabs(TABS, tab)
  const [isDialogOpen, setDialogOpen] = useState(false)
  const closeDialog = () => setDialogOpen(false)
  const sms = useSms(closeDialog)
  const panels = {
    sms: <SmsTab sms={sms} />,
    scheduled: <ScheduledTab />,
    logs: <LogTab />,
    campaign: <CampaignTab />,
  }
  return (
    <>
      <PageHeader title="Bildirimler" subtitle="SMS ve push bildirimlerini yönetin">
        <Balance />
        <Button icon={Send} onClick={() => setDialogOpen(true)}>
          SMS Gönder
        </Button>
      </PageHeader>
      <div className="mb-4">
        <TabBar ariaLabel="Bildirimler" {...offered} onSelect={setTab} />
      </div>
      <TabPanels {...offered}>{({ key }) => panels[key]}</TabPanels>
      {isDialogOpen && <SmsDialog sms={sms} onClose={closeDialog} />}
    </>
  )
}

function Balance() {
  const { data } = useQuery(smsBalanceQuery())
  if (!data) return null
  return (
    <span className="inline-flex items-center gap-2 rounded-full bg-green-soft px-4 py-2 font-medium text-green-ink">
      <Wallet size={16} aria-hidden />
      Bakiye: {formatNumber(data.balance, 2)} {data.currency || 'TRY'}
    </span>
  )
}
