/*
 * Shows the mapping window of one connection, with the saved mappings in one tab and the import in
 * the other. A successful import save leads back to the saved mappings.
 */
import { useState } from 'react'
import type { MarketplaceConnection } from '@/services/api/marketplace'
import { Modal } from '@/ui/Modal'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { ImportTab } from './ImportTab'
import { SavedMappings } from './SavedMappings'
import type { Matching } from './useMatchRun'

/**
 * The constant assertion keeps the keys as literal types, from which the type of the active tab is
 * derived.
 */
const TABS = [
  { key: 'saved', label: 'Mevcut Eşleştirmeler' },
  { key: 'import', label: 'Pazaryerinden İçe Aktar' },
] as const

interface MappingWindowProps {
  connection: MarketplaceConnection
  /**
   * Owned by the caller and only passed on to the import tab.
   */
  matching: Matching
  onClose: () => void
}

/** Maps the marketplace's products to our own. */
export function MappingWindow({ connection, matching, onClose }: MappingWindowProps) {
  const { id, platformName, displayName } = connection
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('saved')
  // Every key other than the saved one leads to the import tab, so a third tab would need its own
  // branch here. The import tab holds unsaved choices in its own state and relies on staying
  // mounted while the other tab is shown.
  return (
    <Modal title="Ürün Eşleştirmeleri" subtitle={`${platformName} · ${displayName}`} size="6xl" onClose={onClose}>
      <div className="mb-4">
        <TabBar ariaLabel="Ürün eşleştirmeleri" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <TabPanels tabs={TABS} activeTab={tab}>
        {({ key }) =>
          key === 'saved' ? (
            <SavedMappings connectionId={id} />
          ) : (
            <ImportTab connectionId={id} matching={matching} onSaved={() => setTab('saved')} />
          )
        }
      </TabPanels>
    </Modal>
  )
}
