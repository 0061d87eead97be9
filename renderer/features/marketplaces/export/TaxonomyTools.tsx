/*
 * Shows how old the category list is and offers two server jobs: fetching it anew and mapping
 * categories automatically. Each job is a useWrite that names 'store' as changed, the same word
 * that the status query lists in its meta. While either job runs, both buttons are off, and the
 * caller's own button, drawn through children, is told so. After automatic mapping the caller gets
 * back the edits that were unsaved at the click.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import type { CategoryMapping } from '@/services/api/marketplaceExport'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'
import { toTrDateTimeString } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'

interface TaxonomyToolsProps {
  connectionId: string
  /**
   * The caller's own work, which blocks both buttons here. The value passed to children leaves it
   * out, as the caller knows it already.
   */
  isBusy: boolean
  /** Unsaved choices. */
  edits: readonly CategoryMapping[]
  /** Called after the server has mapped categories automatically, which replaces the choices made before. */
  onMapped: (replaced: readonly CategoryMapping[]) => void
  /** A further button. `isBusy` is true while one of the buttons here is at work. */
  children: (isBusy: boolean) => ReactNode
}

/**
 * Age of the server's copy of the marketplace's categories, with buttons to renew it and to map categories
 * automatically.
 */
export function TaxonomyTools({ connectionId, isBusy, edits, onMapped, children }: TaxonomyToolsProps) {
  // Decides only whether the renew button is drawn; automatic mapping is offered to other users
  // too.
  const isOwner = useIsOwner()
  // The key holds no connection id, and the request sends none: one status serves all connections.
  const { data: status } = useQuery({
    queryKey: ['marketplace', 'taxonomy-status'],
    queryFn: () => marketplaceApi.getTaxonomyStatus(),
    meta: { shows: ['store'] },
    staleTime: 0,
  })
  const refresh = useWrite<void, Awaited<ReturnType<typeof marketplaceApi.syncTaxonomy>>>({
    send: () => marketplaceApi.syncTaxonomy(connectionId),
    changes: ['store'],
    failed: 'Trendyol kategorileri güncellenemedi.',
    // An answer can arrive and still report failure, so success decides between the two toasts.
    onDone({ success, message, categoryCount = 0 }) {
      if (success) toast.success(message || `Trendyol kategorileri güncellendi (${categoryCount} kategori).`)
      else toast.error(message || 'Trendyol kategorileri güncellenemedi.')
    },
  })
  // The edits are not sent. They travel as the argument of the write so that onDone receives the
  // list as it was at the click; a choice made while the request is running is not among the
  // replaced ones.
  const map = useWrite<readonly CategoryMapping[], Awaited<ReturnType<typeof marketplaceApi.autoMapCategories>>>({
    send: () => marketplaceApi.autoMapCategories(connectionId),
    changes: ['store'],
    done: ({ message, appliedCount }) => message || `${appliedCount} kategori otomatik eşleştirildi.`,
    failed: 'Otomatik eşleştirme başarısız.',
    onDone: (_, replaced) => onMapped(replaced),
  })
  const isAtWork = refresh.isPending || map.isPending
  return (
    <div className="my-3 flex flex-wrap items-center gap-2">
      {status && (
        <p className="mr-auto text-faint text-sm">
          {formatNumber(status.categoryCount)} kategori •{' '}
          {status.lastSyncedAt ? `son güncelleme: ${toTrDateTimeString(status.lastSyncedAt)}` : 'henüz güncellenmedi'}
        </p>
      )}
      {isOwner && (
        <Button
          look="secondary"
          size="sm"
          icon={RefreshCw}
          disabled={isBusy || isAtWork}
          busy={refresh.isPending && 'Trendyol Kategorilerini Güncelle'}
          onClick={() => refresh.run()}
        >
          Trendyol Kategorilerini Güncelle
        </Button>
      )}
      <Button
        look="secondary"
        size="sm"
        disabled={isBusy || isAtWork}
        busy={map.isPending && 'Otomatik Eşleştir'}
        onClick={() => map.run(edits)}
      >
        Otomatik Eşleştir
      </Button>
      {children(isAtWork)}
    </div>
  )
}
