import { Panel } from '@/ui/Panel'
import type { Takings } from './figures'
import { ReversalLines } from './ReversalLines'
import { formatDeductionTl, formatReportTl } from './report'

const BOX = 'rounded-md bg-sunken p-4'
const AMOUNT = 'font-bold text-xl tabular-nums'

/** The day's gross sales, its refunds and its net revenue. */
export const RevenueSummary = ({ takings }: { takings: Takings }) => (
  <Panel
    title="Ciro Özeti"
    note="Brüt satış bu gün tahsil edilen tutardır (ödemenin alındığı an; sonradan iptal/iade edilenler dahil). İptal/iade, işlemin yapıldığı gün düşülür; nakit tutarı kasada olması gereken POS parasıdır. Sipariş sayıları ve ortalama, siparişin açıldığı güne göredir. Gün: 00:00–24:00 (Türkiye saati)."
  >
    <div className="grid items-start gap-4 cw-sm:grid-cols-3">
      <div className={BOX}>
        <p className="text-faint text-sm">Brüt Satış</p>
        <p className={AMOUNT}>{formatReportTl(takings.gross)}</p>
      </div>
      <div className={BOX}>
        <p className="text-faint text-sm">İptal / İade ({takings.reversalCount} fiş)</p>
        <p className={`${AMOUNT} text-orange-ink`}>{formatDeductionTl(takings.reversal)}</p>
        <ReversalLines reversals={takings.reversals} />
      </div>
      <div className={BOX}>
        <p className="text-faint text-sm">Net Ciro</p>
        <p className={`${AMOUNT} ${takings.net < 0 ? 'text-red-ink' : 'text-green-ink'}`}>
          {formatReportTl(takings.net)}
        </p>
      </div>
    </div>
  </Panel>
)
