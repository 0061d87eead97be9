/*
 * Loads the marketplace settings and shows their status, two emergency switches, the editable
 * fields, a connection test and the callback addresses. The loaded settings flow straight into all
 * of these except the fields, which work on a snapshot held in state. Saving the fields replaces
 * that snapshot and blocks both switches while the request runs.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type MarketplaceSettings, marketplaceSettingsQuery } from '@/services/api/marketplaceAdmin'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { ServerView } from '@/ui/ServerView'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { marketplaceLoadText, NOT_ENABLED } from './errorTexts'
import { CallbackAddresses } from './settings/CallbackAddresses'
import { ConnectionTest } from './settings/ConnectionTest'
import { RefundSwitch, TransferSwitch } from './settings/EmergencySwitch'
import { SettingsFields } from './settings/SettingsFields'
import { SettingsStatus } from './settings/SettingsStatus'

export default function AdminMarketplaceSettingsPage() {
  const query = useQuery({ ...marketplaceSettingsQuery(), retry: retryUnlessRefused })
  return (
    <>
      <PageHeader
        title="Pazaryeri Ayarları"
        subtitle="PayTR Pazaryeri — tarvesa + dulmaro/lorvik online ödeme ve satıcı aktarımları"
      />
      <ServerView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorTitle="Ayarlar yüklenemedi"
        errorText={marketplaceLoadText}
        missing={NOT_ENABLED}
      >
        {settings => <Settings settings={settings} />}
      </ServerView>
    </>
  )
}

/**
 * The form starts from the settings as they were when it opened: refetched settings don't touch typed values. A save
 * restarts the form from the saved settings.
 */
function Settings({ settings }: { settings: MarketplaceSettings }) {
  // `times` is the React key of the fields. Raising it, say from 0 to 1 after the first save,
  // remounts them, so they drop what was typed and start from the saved settings. Replacing
  // `settings` alone would not remount them.
  const [opened, setOpened] = useState({ settings, times: 0 })
  // Raised by the fields through `onSaving`, and kept here because the switches are siblings of
  // the form.
  const [isSaving, setSaving] = useState(false)
  return (
    <div className="max-w-240 space-y-4">
      <SettingsStatus settings={settings} />
      <TransferSwitch settings={settings} disabled={isSaving} />
      <RefundSwitch settings={settings} disabled={isSaving} />
      <SettingsFields
        key={opened.times}
        opened={opened.settings}
        onSaving={setSaving}
        onSaved={saved => setOpened({ settings: saved, times: opened.times + 1 })}
      />
      <ConnectionTest settings={settings} />
      <CallbackAddresses settings={settings} />
    </div>
  )
}
