/*
 * Loads the menu of one connection and shows it in a side panel. An answer can take three forms:
 * the platform has no menu support, the menu is empty, or there are items to list. Loading and
 * request errors are left to `QueryView`.
 */
import { useQuery } from '@tanstack/react-query'
import { TriangleAlert, Utensils } from 'lucide-react'
import { type PlatformMenuItem, platformMenuQuery } from '@/services/api/courierIntegrations'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SidePanel } from '@/ui/SidePanel'
import { formatMoney } from '@/utils/money'

interface PlatformMenuPanelProps {
  connectionId: string
  onClose: () => void
}

/** The menu that customers see on the platform. */
export const PlatformMenuPanel = ({ connectionId, onClose }: PlatformMenuPanelProps) => (
  <SidePanel title="Platform Menüsü" onClose={onClose}>
    <QueryView
      query={useQuery(platformMenuQuery(connectionId))}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Menü yüklenirken bir hata oluştu."
    >
      {({ supported, diagnostic, platform, items }) => {
        // Must come before the check for an empty list. Otherwise an unsupported platform that
        // sends no items would be reported as having an empty menu.
        if (!supported) return <Unsupported reason={diagnostic} />
        // Past this line there is at least one item, so the count below is never 0.
        if (items.length === 0) return <p className="py-12 text-center text-faint">Menüde ürün bulunamadı.</p>
        return (
          <>
            <p className="mb-3 text-muted">
              {platform} · {items.length} ürün
            </p>
            <ul className="divide-y divide-line">
              {items.map((item, index) => (
                // Platforms give some items no id, and may list a name twice.
                <Item key={index} item={item} />
              ))}
            </ul>
          </>
        )
      }}
    </QueryView>
  </SidePanel>
)

/**
 * The explanation is always shown, and the diagnostic from the answer is added below it only if
 * there is one.
 */
const Unsupported = ({ reason }: { reason?: string | null }) => (
  <div className="flex flex-col items-center gap-2 py-12 text-center">
    <TriangleAlert size={32} aria-hidden className="text-amber-ink" />
    <p>Bu platform menü görüntülemeyi desteklemiyor.</p>
    {reason && <p className="text-faint text-sm">{reason}</p>}
  </div>
)

/**
 * The image has an empty `alt` because the name stands right beside it. Without an image, an icon
 * in a box of the same size takes its place, which keeps the names aligned. The item keeps no
 * state, so index keys can't carry anything over to another item.
 */
const Item = ({ item: { name, category, price, imageUrl } }: { item: PlatformMenuItem }) => (
  <li className="flex items-center gap-3 py-2">
    {imageUrl ? (
      <img src={imageUrl} alt="" width={48} height={48} loading="lazy" className="size-12 rounded-md object-cover" />
    ) : (
      <span className="flex size-12 shrink-0 items-center justify-center rounded-md bg-sunken text-faint">
        <Utensils size={20} aria-hidden />
      </span>
    )}
    <div className="min-w-0 flex-1">
      <p className="truncate font-medium">{name}</p>
      {category && <p className="truncate text-faint text-sm">{category}</p>}
    </div>
    <span className="tabular-nums">{formatMoney(price)}</span>
  </li>
)
