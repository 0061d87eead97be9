import { useOfflineStatus } from '@/services/offline/status'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Notice } from '@/ui/Notice'
import { joined } from '@/utils/text'

/**
 * Package orders don't wait for the server: only it knows whether the customer has cancelled, and no kitchen would hear of
 * a new one. `text` says what that means here.
 */
export function ServerAwayNotice({ text }: { text: string }) {
  const isAway = useOfflineStatus(({ online }) => !online)
  const hasTables = useModuleEnabled('resto_orders')
  const way = hasTables && 'Yeni siparişi “Masa Sipariş”te bir paket masasına girin; fişi mutfakta hemen çıkar.'
  return (
    isAway && (
      <Notice role="status" tone="amber">
        {joined(' ', text, way)}
      </Notice>
    )
  )
}
