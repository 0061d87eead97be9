import { ArrowLeft } from 'lucide-react'
import { useSearchParams } from 'react-router'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { IfCanOpen } from '@/ui/pageAccess'
import { BACK_TABLE_QUERY_PARAM, restoOrdersTableUrl } from '@/utils/tableLinks'

/** Leads a waiter who came from a table's order back to it. Renders nothing on other visits. */
export function BackToTableOrderLink() {
  const tableId = useSearchParams()[0].get(BACK_TABLE_QUERY_PARAM)?.trim()
  const navigate = useWorkspaceNavigate()
  if (!tableId) return null
  return (
    <IfCanOpen page="/resto-orders">
      <Button
        look="secondary"
        icon={ArrowLeft}
        title="Geldiğiniz masa siparişi ekranına dönün"
        onClick={() => navigate(restoOrdersTableUrl(tableId))}
      >
        Masa Siparişine Dön
      </Button>
    </IfCanOpen>
  )
}
