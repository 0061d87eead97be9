/*
 * Shows a button that leads back to the order screen of a table, or nothing without a table id.
 */
import { ArrowLeft } from 'lucide-react'
import { restoOrdersTableUrl } from '@/services/tableLinks'
import { useWorkspaceNavigate } from '@/tabs/navigation'
import { Button } from '@/ui/Button'

/** The way back for a waiter who came from a table. */
export function BackToTableOrderLink({ tableId }: { tableId: string | undefined }) {
  // Called before the early return, because React needs the same hooks on each render.
  const navigate = useWorkspaceNavigate()
  if (!tableId) return null
  return (
    <Button
      look="secondary"
      icon={ArrowLeft}
      title="Geldiğiniz masa siparişi ekranına dönün"
      onClick={() => navigate(restoOrdersTableUrl(tableId))}
    >
      Masa Siparişine Dön
    </Button>
  )
}
