import { useEffect, useState } from 'react'
import type { OutreachChannel } from '@/services/api/bulkOutreach'
import { UserRole } from '@/services/enums/users'
import { useAuthStore } from '@/services/session'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { BlockList } from './bulk/BlockList'
import { Composer } from './bulk/Composer'
import { unsentChoice } from './bulk/draft'
import { SendHistory } from './bulk/SendHistory'

const CHANNELS = [
  { key: 'sms', label: 'SMS' },
  { key: 'email', label: 'E-posta' },
] as const

/** One text to many businesses and prospects. Resellers reach their own. */
export default function AdminBulkOutreachPage() {
  const isAdmin = useAuthStore(({ user }) => user?.role === UserRole.SystemAdmin)
  const [channel, setChannel] = useState<OutreachChannel>('sms')
  // Chosen businesses stay, whatever the channel.
  const [selected, setSelected] = useState(unsentChoice().selected)
  useEffect(() => {
    unsentChoice().selected = selected
  }, [selected])
  const [isPickerOpen, setPickerOpen] = useState(false)
  return (
    <>
      <PageHeader title="Toplu Gönderim" />
      <TabBar ariaLabel="Kanal" tabs={CHANNELS} activeTab={channel} onSelect={setChannel} />
      {/* What is typed on one tab must never go out through the other. */}
      <TabPanels tabs={CHANNELS} activeTab={channel} className="mt-4 space-y-4">
        {({ key }) => (
          <>
            <Composer
              channel={key}
              mayLinkChats={isAdmin}
              businesses={{ selected, onSelect: setSelected, isOpen: isPickerOpen, onOpen: setPickerOpen }}
            />
            <div className={isAdmin ? 'grid items-start gap-4 cw-md:grid-cols-2' : ''}>
              <SendHistory channel={key} />
              {isAdmin && <BlockList channel={key} />}
            </div>
          </>
        )}
      </TabPanels>
    </>
  )
}
