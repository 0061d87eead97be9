import { DOCUMENT_NOTES, isPendingBuyerReturn } from '@/features/documentParts/rules'
import type { StockDocument } from '@/services/api/stock'
import {
  COUNTERPARTY_RETURN_STATUS_LABELS,
  StockDocumentSourceType as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'

/** Green for goods that came, red for goods that went. */
const typeTone = (type: Type): BadgeTone => (type === Type.Transfer ? 'gray' : type < Type.Sale ? 'green' : 'red')

const STATUS_TONES: Partial<Record<Status, BadgeTone>> = {
  [Status.Draft]: 'amber',
  [Status.Confirmed]: 'green',
  [Status.Cancelled]: 'red',
  [Status.Returned]: 'orange',
  [Status.PartiallyReturned]: 'orange',
}

const statusTone = (status: Status): BadgeTone => STATUS_TONES[status] ?? 'gray'

export const DocumentTypeBadge = ({ document }: { document: StockDocument }) => (
  <ToneBadge tone={typeTone(document.documentType)}>{document.documentTypeName}</ToneBadge>
)

/** Where a document was made. */
export function DocumentSourceBadge({ document: { sourceType } }: { document: StockDocument }) {
  if (sourceType === Source.Order) return <ToneBadge tone="purple">Sipariş</ToneBadge>
  if (sourceType === Source.Till) return <ToneBadge tone="sky">POS</ToneBadge>
  return <ToneBadge tone="gray">Manuel</ToneBadge>
}

/** The document's status, and the state of a return between linked businesses. */
export function DocumentStatusBadges({ document }: { document: StockDocument }) {
  const { counterpartyReturnStatus } = document
  const decision = counterpartyReturnStatus != null && COUNTERPARTY_RETURN_STATUS_LABELS[counterpartyReturnStatus]
  return (
    <span className="inline-flex flex-wrap gap-1">
      <ToneBadge tone={statusTone(document.status)}>{document.statusName}</ToneBadge>
      {isPendingBuyerReturn(document) && (
        <ToneBadge tone="amber" wrap>
          {DOCUMENT_NOTES.buyerReturnPending}
        </ToneBadge>
      )}
      {decision && (
        <ToneBadge tone="indigo" wrap>
          {decision}
        </ToneBadge>
      )}
    </span>
  )
}
