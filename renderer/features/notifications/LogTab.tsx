import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { CircleCheck, CircleX, Clock, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { notificationsApi, type SmsLog, type SmsLogList } from '@/services/api/notifications'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { formatMoment, MessageText } from './MessageText'
import { smsLogDeliveryState } from './smsDelivery'

const RESULTS = [
  { value: 'true', label: 'Başarılı' },
  { value: 'false', label: 'Başarısız' },
]

/** Every SMS that the business sent. */
export function LogTab() {
  const [{ phone, result }, setFilter] = useState({ phone: '', result: '' })
  const asked = { phone: phone || undefined, isSuccess: result ? result === 'true' : undefined }
  const logs = useQuery({
    queryKey: ['smsLogs', asked],
    queryFn: () => notificationsApi.getSmsLogs(asked),
    meta: { shows: ['messages'] },
    placeholderData: keepPreviousData,
    // Never fresh, because the server also sends messages by itself.
    staleTime: 0,
  })
  return (
    <>
      {logs.data && <LogFigures {...logs.data} />}
      <div className="mb-4 flex flex-wrap gap-3">
        <TextInput
          type="search"
          aria-label="Telefon ara"
          className="max-w-80"
          placeholder="Telefon ara..."
          value={phone}
          onChange={event => setFilter({ phone: event.target.value, result })}
        />
        <SelectInput
          aria-label="Durum"
          className="max-w-60"
          placeholder="Tüm Durumlar"
          options={RESULTS}
          value={result}
          onChange={event => setFilter({ phone, result: event.target.value })}
        />
      </div>
      <QueryView query={logs} errorText="SMS kayıtları yüklenemedi." empty="SMS kaydı bulunamadı">
        {({ items }) => <DataTable label="SMS Geçmişi" rows={items ?? []} columns={COLUMNS} />}
      </QueryView>
    </>
  )
}

const LogFigures = ({ totalCount, totalSent, totalFailed, totalPending }: SmsLogList) => (
  <div className="mb-4 grid grid-cols-2 gap-4 cw-md:grid-cols-4">
    <FigureCard label="Toplam" value={totalCount} />
    <FigureCard label="Başarılı" tone="green" value={totalSent} />
    <FigureCard label="Başarısız" tone="red" value={totalFailed} />
    <div title="Sonucu henüz yazılmamış ya da belirsiz kalmış gönderimler (kotaya sayılır)" className="grid">
      <FigureCard label="Bekliyor / Belirsiz" tone="amber" value={totalPending ?? 0} />
    </div>
  </div>
)

const DELIVERY_LOOKS = {
  sent: { icon: CircleCheck, label: 'Gönderildi', tone: 'text-green-ink' },
  pending: { icon: Clock, label: 'Bekliyor', tone: 'text-amber-ink' },
  unknown: { icon: TriangleAlert, label: 'Belirsiz', tone: 'text-amber-ink' },
  failed: { icon: CircleX, label: 'Başarısız', tone: 'text-red-ink' },
}

function DeliveryState({ log }: { log: SmsLog }) {
  const delivery = smsLogDeliveryState(log)
  const { icon: Icon, label, tone } = DELIVERY_LOOKS[delivery.state]
  return (
    <>
      <span className={`inline-flex items-center gap-1 whitespace-nowrap ${tone}`}>
        <Icon size={16} aria-hidden />
        {label}
      </span>
      {'reason' in delivery && <span className="block text-faint text-sm wrap-anywhere">{delivery.reason}</span>}
    </>
  )
}

const COLUMNS: Column<SmsLog>[] = [
  { header: 'Telefon', className: 'whitespace-nowrap', cell: ({ phone }) => phone },
  { header: 'Mesaj', cell: ({ message }) => <MessageText text={message} /> },
  { header: 'Müşteri', from: 'lg', cell: ({ customerName }) => customerName || '-' },
  { header: 'Tarih', cell: ({ createdAt }) => formatMoment(createdAt) },
  { header: 'Durum', cell: log => <DeliveryState log={log} /> },
]
