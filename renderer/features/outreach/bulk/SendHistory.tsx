import { useQuery } from '@tanstack/react-query'
import { type OutreachChannel, outreachLogsQuery } from '@/services/api/bulkOutreach'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { formatTime } from '@/utils/dates'

/** The last sends of one channel. */
export const SendHistory = ({ channel }: { channel: OutreachChannel }) => (
  <Panel title="Geçmiş">
    <QueryView
      query={useQuery(outreachLogsQuery(channel))}
      errorText="Gönderim geçmişi yüklenemedi."
      empty={<p className="py-6 text-center text-faint">Henüz gönderim yok.</p>}
    >
      {entries => (
        <ul aria-label="Gönderimler" className="max-h-96 divide-y divide-line overflow-y-auto">
          {entries.map(entry => (
            <li key={entry.id} className="py-2">
              <p className="flex flex-wrap items-baseline gap-x-3">
                <span className="mr-auto min-w-0 font-medium wrap-anywhere">
                  {entry.templateName || entry.subject || entry.messagePreview}
                </span>
                <time className="text-faint text-xs">{formatTime(entry.createdAt, 'dd.MM.yyyy HH:mm')}</time>
              </p>
              <p className="text-muted text-sm">
                {entry.sentCount} başarılı · {entry.failedCount} başarısız · {entry.recipientCount} hedef
              </p>
            </li>
          ))}
        </ul>
      )}
    </QueryView>
  </Panel>
)
