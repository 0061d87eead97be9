import { Undo2 } from 'lucide-react'
import { ReceiptStatusBadge } from '@/features/payments/order'
import type { PosOrder } from '@/services/api/pos'
import { ToneBadge } from '@/ui/ToneBadge'

export const ReceiptStatus = ({ receipt }: { receipt: PosOrder }) => (
  <span className="inline-flex flex-wrap gap-1">
    <ReceiptStatusBadge value={receipt.orderStatus ?? 0} />
    {receipt.reversedAt && (
      <ToneBadge tone="red">
        <Undo2 size={12} aria-hidden />
        İptal / İade
      </ToneBadge>
    )}
  </span>
)
