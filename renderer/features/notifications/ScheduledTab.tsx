import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Ban } from 'lucide-react'
import { useState } from 'react'
import { notificationsApi, type ScheduledNotification } from '@/services/api/notifications'
import {
  NOTIFICATION_CHANNEL_LABELS,
  NOTIFICATION_STATUS_LABELS,
  NOTIFICATION_TYPE_LABELS,
  NotificationStatus,
} from '@/services/enums/notifications'
import { toSelectOptions } from '@/services/enums/options'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { statusPill } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatMoment, MessageText } from './MessageText'

const { Pending, Processing, Sent, Failed, Cancelled } = NotificationStatus

const StatusBadge = statusPill({
  [Pending]: ['amber', NOTIFICATION_STATUS_LABELS[Pending]],
  [Processing]: ['blue', NOTIFICATION_STATUS_LABELS[Processing]],
  [Sent]: ['green', NOTIFICATION_STATUS_LABELS[Sent]],
  [Failed]: ['red', NOTIFICATION_STATUS_LABELS[Failed]],
  [Cancelled]: ['gray', NOTIFICATION_STATUS_LABELS[Cancelled]],
})

const FILTERS = [
  { name: 'status', label: 'Durum', all: 'Tüm Durumlar', options: toSelectOptions(NOTIFICATION_STATUS_LABELS) },
  { name: 'type', label: 'Tip', all: 'Tüm Tipler', options: toSelectOptions(NOTIFICATION_TYPE_LABELS) },
] as const

/** Notifications that the server sends by itself, and their results. */
export function ScheduledTab() {
  const [filter, setFilter] = useState({ status: '', type: '' })
  const asked = { status: filter.status || undefined, type: filter.type || undefined }
  const notifications = useQuery({
    queryKey: ['scheduledNotifications', asked],
    queryFn: () => notificationsApi.getScheduledNotifications(asked),
    meta: { shows: ['messages'] },
    placeholderData: keepPreviousData,
    // Never fresh, because the server sends notifications without any action here.
    staleTime: 0,
  })
  const cancel = useWrite({
    send: (id: string) => notificationsApi.cancelScheduledNotification(id),
    changes: ['messages'],
    failed: 'Bildirim iptal edilemedi',
  })
  const cancellation: Column<ScheduledNotification> = {
    header: 'İşlem',
    isActions: true,
    cell: ({ id, status }) =>
      status === Pending && (
        <IconButton
          icon={Ban}
          label="İptal Et"
          className="text-red-ink"
          disabled={cancel.isPending}
          onClick={() => cancel.run(id)}
        />
      ),
  }
  return (
    <>
      <div className="mb-4 flex flex-wrap gap-3">
        {FILTERS.map(({ name, label, all, options }) => (
          <SelectInput
            key={name}
            aria-label={label}
            className="max-w-60"
            placeholder={all}
            options={options}
            value={filter[name]}
            onChange={event => setFilter({ ...filter, [name]: event.target.value })}
          />
        ))}
      </div>
      <QueryView
        query={notifications}
        errorText="Zamanlanmış bildirimler yüklenemedi."
        empty="Zamanlanmış bildirim bulunamadı"
      >
        {rows => <DataTable label="Zamanlanmış bildirimler" rows={rows} columns={[...COLUMNS, cancellation]} />}
      </QueryView>
    </>
  )
}

const COLUMNS: Column<ScheduledNotification>[] = [
  { header: 'Tip', cell: ({ type }) => NOTIFICATION_TYPE_LABELS[type] ?? 'Özel' },
  { header: 'Kanal', from: 'xl', cell: ({ channel }) => NOTIFICATION_CHANNEL_LABELS[channel] ?? '-' },
  { header: 'Telefon', from: 'lg', cell: ({ phone }) => phone || '-' },
  { header: 'Mesaj', cell: ({ message }) => <MessageText text={message} /> },
  { header: 'Zamanlama', cell: ({ scheduledAt }) => formatMoment(scheduledAt) },
  { header: 'Durum', cell: ({ status }) => <StatusBadge value={status} /> },
]
