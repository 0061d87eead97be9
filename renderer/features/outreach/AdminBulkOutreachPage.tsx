import { useState } from 'react'
import { useStore } from 'zustand'
import type { OutreachChannel } from '@/services/api/bulkOutreach'
import { UserRole } from '@/services/enums/users'
import { useAuthStore } from '@/services/session'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { BlockList } from './bulk/BlockList'
import { Composer } from './bulk/Composer'
import { chosenBusinesses } from './bulk/draft'
import { SendHistory } from './bulk/SendHistory'

const CHANNELS = [
  { key: 'sms', label: 'SMS' },
  { key: 'email', label: 'E-posta' },
] as const

/** Sends one text to many businesses and prospects. Resellers reach only their own businesses. */
export default function AdminBulkOutreachPage() {
  const isAdmin = useAuthStore(({ user }) => user?.role === UserRole.SystemAdmin)
  const [channel, setChannel] = useState<OutreachChannel>('sms')
  // The selected businesses are shared by both channels.
  const choice = chosenBusinesses()
  const selected = useStore(choice)
  const [isPickerOpen, setPickerOpen] = useState(false)
  return (
    <>
      <PageHeader title="Toplu Gönderim" />
      <TabBar ariaLabel="Kanal" tabs={CHANNELS} activeTab={channel} onSelect={setChannel} />
      {/* Each tab keeps its own text: an e-mail must never go out as SMS, or the other way round. */}
      <TabPanels tabs={CHANNELS} activeTab={channel} className="mt-4 space-y-4">
        {({ key }) => (
          <>
            <Composer
              channel={key}
              mayLinkChats={isAdmin}
              businesses={{
                selected,
                onSelect: change => choice.setState(change, true),
                isOpen: isPickerOpen,
                onOpen: setPickerOpen,
              }}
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
