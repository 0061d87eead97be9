import { useOfflineStatus } from '@/services/offline/status'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Notice } from '@/ui/Notice'
import { joined } from '@/utils/text'

/**
 * Package orders can't be taken or changed offline: only the server knows whether the customer has cancelled, and a new
 * order wouldn't reach the kitchen. `text` says what that means on this screen.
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
