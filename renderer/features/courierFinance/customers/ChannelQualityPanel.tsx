/*
 * Shows how well each sales channel lets its orders be tied to a customer. The panel turns the
 * summary into rows, or into one message for loading, failure or a period without orders, and each
 * row works out its own rate, tone and warning through the helpers of channelQuality. Nothing is
 * fetched or kept here: the parent hands in the summary and says whether its request failed.
 */
import type { ChannelQuality, CustomerSummary } from '@/services/api/courierReports'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { formatInteger, formatPercent } from '@/utils/numbers'
import { channelWarning, identificationBreakdownText, identifiedRate, rateTone } from './channelQuality'
import { channelStyle } from './channels'

interface ChannelQualityPanelProps {
  summary?: CustomerSummary
  hasFailed: boolean
}

/** Share of each channel's orders whose customer could be identified. */
export function ChannelQualityPanel({ summary, hasFailed }: ChannelQualityPanelProps) {
  const channels = summary?.channels ?? []
  // Used only while there is no summary. A refetch that fails after an earlier success keeps the
  // rows, because summary is tested first.
  const missing = hasFailed ? 'Kanal bilgileri yüklenemedi.' : 'Yükleniyor…'
  return (
    <Panel
      title="Platformlar müşteri bilgisi gönderiyor mu?"
      note="Her kanalda siparişlerin ne kadarının bir müşteriye bağlanabildiğini gösterir."
      empty={summary ? channels.length === 0 && 'Bu dönemde paket sipariş yok.' : missing}
    >
      <ul className="grid gap-4 cw-md:grid-cols-2">
        {channels.map(row => (
          <Channel key={row.channel} row={row} />
        ))}
      </ul>
    </Panel>
  )
}

function Channel({ row }: { row: ChannelQuality }) {
  const { label } = channelStyle(row.channel, row.label)
  // Null means that there is no rate to show, which is not the same as 0. The bar and the meter
  // need a number and draw null as 0, while the text shows a dash and rateTone gets the null
  // itself.
  const rate = identifiedRate(row)
  const warning = channelWarning(row)
  return (
    <li className="min-w-0">
      <p className="flex justify-between gap-2">
        <span className="font-medium">{label}</span>
        <span className="text-muted">{formatInteger(row.orderCount)} sipariş</span>
      </p>
      <meter className="sr-only" aria-label={`${label} tanınan oran`} min={0} max={100} value={rate ?? 0} />
      <ShareBar percent={rate ?? 0} tone={rateTone(rate)} />
      <p className="mt-1 flex flex-wrap justify-between gap-x-2 text-faint text-sm">
        <span>
          {rate === null ? '—' : `${formatPercent(rate, [0, 1])} tanındı`} · {formatInteger(row.customerCount)} müşteri
        </span>
        <span>{identificationBreakdownText(row)}</span>
      </p>
      {warning && <p className="text-amber-ink text-sm">{warning}</p>}
    </li>
  )
}
