import type { StockDocument } from '@/services/api/stock'
import { RETURN_DECISION_LABELS } from '@/services/enums/stock'
import { ToneBadge } from '@/ui/ToneBadge'
import { DOCUMENT_NOTES, isPendingBuyerReturn } from '../rules'
import { statusTone, typeTone } from './documentRules'

export const DocumentTypeBadge = ({ document }: { document: StockDocument }) => (
  <ToneBadge tone={typeTone(document.documentType)}>{document.documentTypeName}</ToneBadge>
)

/** The status, and how a return between linked businesses stands. */
export function DocumentStatusBadges({ document }: { document: StockDocument }) {
  const { counterpartyReturnStatus } = document
  const decision = counterpartyReturnStatus != null && RETURN_DECISION_LABELS[counterpartyReturnStatus]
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
