import type { ConsultingCase } from '@/services/api/consulting'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { CaseStatusBadge, OutcomeBadge, PriorityBadge } from '../badges'
import { isClosed } from './caseActions'

export function CaseHeader({ detail }: { detail: ConsultingCase }) {
  const { caseNo, caseTypeName, customerName, customerPhone } = detail
  const money = (amount: number) => formatMoney(amount, { unit: detail.currency })
  const customer = customerPhone ? `${customerName} (${customerPhone})` : customerName
  return (
    <header className="mb-4 flex flex-wrap items-start gap-4 rounded-lg border border-line bg-surface p-4">
      <div className="min-w-0 flex-1 basis-72">
        <h1 className="font-semibold text-2xl wrap-anywhere">{detail.title}</h1>
        <p className="my-2 flex flex-wrap gap-1">
          <CaseStatusBadge value={detail.status} label={detail.statusName} />
          {isClosed(detail) && <OutcomeBadge value={detail.outcome} label={detail.outcomeName} />}
          <PriorityBadge value={detail.priority} label={detail.priorityName} />
          {detail.isInvoiced && <ToneBadge tone="purple">Faturalandı</ToneBadge>}
        </p>
        <p className="text-muted">{joined(' • ', caseNo, caseTypeName, customer)}</p>
      </div>
      <div className="tabular-nums cw-sm:text-right">
        <p className="font-bold text-2xl">{money(detail.netFee)}</p>
        <p className="text-muted text-sm">
          Tahsil: {money(detail.paidAmount)} • Kalan: {money(detail.remainingAmount ?? 0)}
        </p>
      </div>
    </header>
  )
}
