/*
 * Lets the user pick which order lines to refund and how much of each, and shows the resulting
 * estimate. It holds no state: the selection comes in from the dialog, and an edit sends back a
 * complete new selection. Two shortcuts replace the whole selection, while a row's checkbox and
 * buttons change one quantity, which is clamped before it is passed on.
 */
import { Minus, Plus } from 'lucide-react'
import type { ReturnRequest } from '@/services/api/orderReturns'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatLira } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import {
  clampRefundQuantity,
  fullRefundSelection,
  priorRefundLineNote,
  type RefundableOrderLine,
  type RefundSelection,
  refundSelectionSummaryText,
  remainingRefundQuantity,
  requestedRefundSelection,
  selectedRefundLineCount,
} from './partialRefund'
import { hasPriorRefunds, requestedLines } from './returnRules'

interface RefundLinesProps {
  lines: readonly RefundableOrderLine[]
  /**
   * Supplies the lines the customer asked for and whether something was refunded before.
   */
  request: ReturnRequest
  selection: RefundSelection
  /**
   * Decided by the parent together with the approval, so the summary can't disagree with what is
   * sent.
   */
  isFull: boolean
  /** In lira. */
  estimate: number
  /**
   * Gets a new map and never the old one changed in place, because React would not see a change to
   * the same map.
   */
  onChange: (selection: RefundSelection) => void
}

/** Chooses the lines of an order to refund, and the quantity of each. */
export function RefundLines({ lines, request, selection, isFull, estimate, onChange }: RefundLinesProps) {
  // After an earlier refund a full selection means the rest, so the button and the summary speak
  // of what remains.
  const isRest = hasPriorRefunds(request)
  // Used for the second shortcut, which is hidden when no lines were named, and for the badge on
  // each requested row.
  const requested = requestedLines(request)
  return (
    <section>
      <h3 className="mb-2 font-medium">İade edilecek satırlar</h3>
      <div className="mb-2 flex flex-wrap gap-2">
        <Button look="secondary" size="sm" onClick={() => onChange(fullRefundSelection(lines))}>
          {isRest ? 'Kalan tümü (tam iade)' : 'Tümü (tam iade)'}
        </Button>
        {requested.length > 0 && (
          <Button look="secondary" size="sm" onClick={() => onChange(requestedRefundSelection(lines, requested))}>
            Yalnız müşterinin talep ettiği satırlar
          </Button>
        )}
      </div>
      <ul className="max-h-[40vh] divide-y divide-line overflow-y-auto rounded-lg border border-line">
        {lines.map(line => (
          <LineRow
            key={line.id}
            line={line}
            quantity={selection.get(line.id) ?? 0}
            isRequested={requested.some(({ orderLineId }) => orderLineId === line.id)}
            onChange={quantity => onChange(new Map(selection).set(line.id, clampRefundQuantity(line, quantity)))}
          />
        ))}
      </ul>
      <p className="mt-2 flex flex-wrap justify-between gap-2">
        <span>{refundSelectionSummaryText(isFull, selectedRefundLineCount(selection), isRest)}</span>
        <span>
          Tahmini iade: <strong className="tabular-nums">{formatLira(estimate)}</strong>
        </span>
      </p>
    </section>
  )
}

interface LineRowProps {
  line: RefundableOrderLine
  /**
   * Zero for a line that isn't in the selection; the checkbox is ticked for anything above zero.
   */
  quantity: number
  isRequested: boolean
  /**
   * May be given a quantity out of range, since the parent clamps it.
   */
  onChange: (quantity: number) => void
}

/**
 * Ticking the box takes all that remains and unticking sets zero. The buttons move by whole units,
 * and clamping handles fractions: with 1.5 remaining, a step up from 1 asks for 2 and yields 1.5.
 */
const LineRow = ({ line, quantity, isRequested, onChange }: LineRowProps) => {
  // The upper limit for this row. At zero the checkbox is disabled, and so is the plus button,
  // because the quantity can't be below it.
  const remaining = remainingRefundQuantity(line)
  // Undefined for a line without earlier refunds, which then shows no note.
  const note = priorRefundLineNote(line)
  return (
    <li className="flex flex-wrap items-center gap-3 px-4 py-2">
      <Checkbox
        className="mr-auto min-w-0"
        checked={quantity > 0}
        disabled={remaining === 0}
        hint={`${formatNumber(line.quantity, [0, 3])} adet · ${formatLira(line.lineTotal)}`}
        onChange={event => onChange(event.target.checked ? remaining : 0)}
      >
        {line.name} {isRequested && <ToneBadge tone="sky">Müşteri talep etti</ToneBadge>}
        {note && <span className="block text-amber-ink text-xs">{note}</span>}
      </Checkbox>
      <span className="inline-flex items-center gap-1">
        <IconButton
          icon={Minus}
          label={`${line.name} miktarını azalt`}
          disabled={quantity <= 0}
          onClick={() => onChange(quantity - 1)}
        />
        <span className="min-w-10 text-center tabular-nums">{formatNumber(quantity, [0, 3])}</span>
        <IconButton
          icon={Plus}
          label={`${line.name} miktarını artır`}
          disabled={quantity >= remaining}
          onClick={() => onChange(quantity + 1)}
        />
      </span>
    </li>
  )
}
