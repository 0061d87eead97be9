import { ClipboardList, Download, Link2, type LucideIcon, PlugZap, RefreshCw, Upload } from 'lucide-react'
import { useState } from 'react'
import { connectionsQuery, type MarketplaceConnection, marketplaceApi, syncLogsQuery } from '@/services/api/marketplace'
import { MarketplacePlatform } from '@/services/enums/marketplaces'
import { Button } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { UnsavedChanges, useClosingPlace } from '@/ui/unsavedChanges'
import type { GroupRun } from '@/ui/useGroupRun'
import { useWrite } from '@/ui/useWrite'
import { ConnectionForm } from './ConnectionForm'
import { ExportWizard } from './export/ExportWizard'
import { useExportRun } from './export/useExportRun'
import { MappingWindow } from './mapping/MappingWindow'
import { useMatchRun } from './mapping/useMatchRun'
import { PlatformBadge, syncTypeLabel } from './platforms'
import { SyncHistory } from './SyncHistory'
import { SyncState } from './SyncState'
import { StockSyncDialog } from './stock/StockSyncDialog'
import { useStockRun } from './stock/useStockRun'
import type { ConnectionWrite } from './useConnectionTest'

interface ConnectionCardProps {
  connection: MarketplaceConnection
  test: ConnectionWrite
  pull: ConnectionWrite
}

type Tool = 'form' | 'logs' | 'mapping' | 'stock' | 'export'

/**
 * One account. The card holds its long runs, not the dialogs that start them: a run continues when its dialog closes,
 * and a second run of the same kind can't start beside it.
 */
export function ConnectionCard({ connection, test, pull }: ConnectionCardProps) {
  const { id, platform, displayName, isActive } = connection
  const [open, setOpen] = useState<Tool | null>(null)
  const matching = useMatchRun(id)
  const stock = useStockRun(id)
  const sending = useExportRun(id)
  /**
   * Collects unsaved changes of the open tool only. The runs aren't part of it, so a tool can be closed while they
   * continue.
   */
  const tools = useClosingPlace()
  const close = (run?: Pick<GroupRun, 'isRunning' | 'reset'>) => {
    setOpen(null)
    // A finished run is cleared: its result was shown in its tool. A run that continues is shown again when the tool is
    // opened.
    if (run && !run.isRunning) run.reset()
  }
  const remove = useWrite({
    send: marketplaceApi.deleteConnection,
    seen: factsIn(connectionsQuery(), all => {
      const now = all.find(one => one.id === id)
      return [now?.displayName, now?.isActive, now?.isSandbox, now?.maskedCredentials]
    }),
    changes: ['store'],
    done: 'Bağlantı silindi',
    failed: 'Silme işlemi başarısız',
  })
  const askAndRemove = () => {
    if (window.confirm(`"${displayName}" bağlantısı silinsin mi?`)) remove.run(id)
  }
  return (
    <li className="flex flex-col gap-3 rounded-lg border border-line bg-surface p-4">
      <div className="flex flex-wrap items-center gap-2">
        <PlatformBadge value={platform} />
        {platform === MarketplacePlatform.Demo ? (
          <ToneBadge tone="sky">Sahte veri</ToneBadge>
        ) : (
          connection.isSandbox && <ToneBadge tone="blue">Sandbox</ToneBadge>
        )}
        <EditAndDelete
          className="ml-auto"
          isDeleting={remove.isPending}
          onEdit={() => setOpen('form')}
          onDelete={askAndRemove}
        />
      </div>
      <h2 className="flex items-baseline justify-between gap-2 font-semibold text-lg wrap-anywhere">
        {displayName}
        {!isActive && <span className="font-normal text-faint text-sm">Pasif</span>}
      </h2>
      <SyncState account={connection} never="Hiç" />
      <div className="mt-auto flex flex-wrap gap-2">
        <Action
          icon={PlugZap}
          label="Test"
          title="Bağlantıyı test et"
          disabled={test.isPending}
          onClick={() => test.run(id)}
        />
        <Action
          icon={RefreshCw}
          label="Senkronize Et"
          title="Stoğu senkronize et (önce önizleme)"
          disabled={!isActive}
          onClick={() => setOpen('stock')}
        />
        {platform === MarketplacePlatform.Trendyol && (
          <Action
            icon={Upload}
            label="Pazaryerine Aktar"
            title="Ürünleri pazaryerine aktar (oluştur/güncelle)"
            disabled={!isActive}
            onClick={() => setOpen('export')}
          />
        )}
        <Action
          icon={Download}
          label="Siparişleri Çek"
          title="Pazaryeri siparişlerini çek (kargoya aktarmaz)"
          disabled={!isActive || pull.isPending}
          onClick={() => pull.run(id)}
        />
        <Action icon={ClipboardList} label="Loglar" title="Loglar" onClick={() => setOpen('logs')} />
        <Action
          icon={Link2}
          label="Ürün Eşleştirmeleri"
          title="Ürün eşleştirmelerini yönet"
          onClick={() => setOpen('mapping')}
        />
      </div>
      <UnsavedChanges value={tools}>
        {open === 'form' && <ConnectionForm connectionId={id} onClose={() => close()} />}
        {open === 'logs' && <SyncHistory query={syncLogsQuery(id)} typeLabel={syncTypeLabel} onClose={() => close()} />}
        {open === 'mapping' && (
          <MappingWindow connection={connection} matching={matching} onClose={() => close(matching.run)} />
        )}
        {open === 'stock' && <StockSyncDialog connection={connection} stock={stock} onClose={() => close(stock.run)} />}
        {open === 'export' && (
          <ExportWizard connection={connection} sending={sending} onClose={() => close(sending.run)} />
        )}
      </UnsavedChanges>
    </li>
  )
}

interface ActionProps {
  icon: LucideIcon
  label: string
  title: string
  disabled?: boolean
  onClick: () => void
}

const Action = ({ label, ...button }: ActionProps) => (
  <Button look="secondary" size="sm" {...button}>
    {label}
  </Button>
)
