/*
 * Shows a paged, filterable table of sent notifications. `useLogs` owns the filters and the
 * paging, and the page passes that one list object to the filter panel, the table's query and the
 * pager, so a change in any of them works on the same state. Filter values are strings throughout,
 * with blank for "not filtered", and blanks are dropped just before the request. The columns are
 * plain data that turn one log entry into cells.
 */
import { CircleCheck, CircleX, Filter, Mail, MessageSquare } from 'lucide-react'
import { useState } from 'react'
import { adminConfigApi, NotificationLogChannel, type NotificationLogEntry } from '@/services/api/platformConfig'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'

/**
 * Used twice: as the size at the start and as the size that the clear button goes back to.
 */
const PAGE_SIZE = 20
/**
 * Its keys also give the filters their type, so a new filter starts here and then needs a place in
 * `load` and in the panel. All values must be falsy, or the page would count as filtered from the
 * start.
 */
const NO_FILTERS = { startDate: '', endDate: '', type: '', channel: '', isSuccess: '' }

const useLogs = () =>
  usePagedList<NotificationLogEntry, typeof NO_FILTERS>({
    queryKey: ['notificationLogs'],
    shows: ['messages'],
    // Blank filters become undefined so that they don't count as a value to search for. The
    // success filter survives this because it is text: 'false' is a non-empty string and therefore
    // truthy, whereas a boolean false would be dropped and failed messages could not be filtered.
    load: ({ pageNumber: page, pageSize, startDate, endDate, type, channel, isSuccess }) =>
      adminConfigApi.getNotificationLogs({
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        type: type || undefined,
        channel: channel || undefined,
        isSuccess: isSuccess || undefined,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    initialPageSize: PAGE_SIZE,
  })

/** SMS and e-mails that the platform sent to businesses. */
export default function AdminNotificationLogsPage() {
  const list = useLogs()
  // Only hides the panel. The filters live in `list` and go on applying while it is closed, which
  // is why the button carries a mark of its own.
  const [showsFilters, setShowsFilters] = useState(false)
  // Choosing "Başarısız" counts as a filter too, since its value is the string 'false'. Page size
  // isn't among the filters, so changing it alone doesn't make the list filtered.
  const isFiltered = Object.values(list.filters).some(Boolean)
  return (
    <>
      <PageHeader title="Bildirim Logları">
        <Button
          icon={Filter}
          look={isFiltered ? 'primary' : 'secondary'}
          aria-expanded={showsFilters}
          onClick={() => setShowsFilters(!showsFilters)}
        >
          Filtreler
          {isFiltered && (
            <span title="Filtre uygulanıyor" className="rounded-full bg-red px-1.5 text-on-tone text-xs">
              !
            </span>
          )}
        </Button>
      </PageHeader>
      {showsFilters && <Filters list={list} isFiltered={isFiltered} />}
      <QueryView query={list.query} errorText="Bildirim logları yüklenemedi." empty="Bildirim logu bulunamadı">
        {({ items }) => <DataTable label="Bildirimler" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * Each `name` must be a key of NO_FILTERS, as the panel reads and writes `list.filters` by it; `as
 * const` keeps the names literal so that TypeScript can check this. The channel values go through
 * `String` because a select yields text.
 */
const CHOICES = [
  {
    name: 'type',
    label: 'Bildirim Türü',
    options: [
      { value: '3', label: 'Ödeme Başarısız' },
      { value: '4', label: 'Hesap Askıya Alma' },
      { value: '5', label: 'Hesap Aktifleştirme' },
      { value: '6', label: 'Hoşgeldin' },
      { value: '99', label: 'Test' },
    ],
  },
  {
    name: 'channel',
    label: 'Kanal',
    options: [
      { value: String(NotificationLogChannel.Sms), label: 'SMS' },
      { value: String(NotificationLogChannel.Email), label: 'Email' },
    ],
  },
  {
    name: 'isSuccess',
    label: 'Durum',
    options: [
      { value: 'true', label: 'Başarılı' },
      { value: 'false', label: 'Başarısız' },
    ],
  },
] as const

/**
 * Takes the page's own list instead of calling `useLogs` again, which would give the panel
 * separate filters that the table doesn't follow.
 */
const Filters = ({ list, isFiltered }: { list: ReturnType<typeof useLogs>; isFiltered: boolean }) => (
  <Panel
    title="Filtreler"
    className="mb-4"
    actions={
      isFiltered && (
        <Button
          size="sm"
          look="quiet"
          onClick={() => {
            list.clear()
            // The page size is no filter, so it is put back to 20 separately.
            list.pager.onPageSizeChange(PAGE_SIZE)
          }}
        >
          Temizle
        </Button>
      )
    }
  >
    <div className="grid gap-3 cw-sm:grid-cols-3 cw-lg:grid-cols-5">
      <PeriodFilter list={list} from="Başlangıç Tarihi" to="Bitiş Tarihi" />
      {CHOICES.map(({ name, label, options }) => (
        <FormField key={name} label={label}>
          <SelectInput
            placeholder="Tümü"
            options={options}
            value={list.filters[name]}
            onChange={event => list.setFilters({ [name]: event.target.value })}
          />
        </FormField>
      ))}
    </div>
  </Panel>
)

const EXCERPT = 50
/**
 * Decides both the icon and which recipient field is read. Any other channel is treated as e-mail.
 */
const isSms = ({ channel }: NotificationLogEntry) => channel === NotificationLogChannel.Sms

/**
 * Kept outside the component, so the table gets the same array on each render. The page above may
 * refer to it because it reads it only when it renders, after the module has loaded.
 */
const COLUMNS: Column<NotificationLogEntry>[] = [
  {
    header: 'Tarih',
    className: 'whitespace-nowrap',
    cell: ({ sentAt }) => formatTime(sentAt, 'dd.MM.yyyy HH:mm'),
  },
  {
    header: 'Tür',
    cell: ({ typeName }) => (
      <ToneBadge tone="blue" title={typeName}>
        {typeName}
      </ToneBadge>
    ),
  },
  {
    header: 'Kanal',
    from: 'md',
    cell(entry) {
      const Icon = isSms(entry) ? MessageSquare : Mail
      return (
        <span className="inline-flex items-center gap-1">
          <Icon size={14} aria-hidden />
          {entry.channelName}
        </span>
      )
    },
  },
  {
    header: 'Alıcı',
    isMain: true,
    // An entry without the phone number or address that fits its channel shows a dash, and so does
    // a blank one.
    cell: entry => (
      <span className="wrap-anywhere">{(isSms(entry) ? entry.recipientPhone : entry.recipientEmail) || '-'}</span>
    ),
  },
  { header: 'İşletme', from: 'lg', cell: ({ tenantName }) => tenantName || '-' },
  {
    header: 'Durum',
    // The reason for a failure is only in the tooltip. Null is turned into undefined because
    // React's `title` type doesn't take null.
    cell: ({ isSuccess, errorMessage }) =>
      isSuccess ? (
        <span className="inline-flex items-center gap-1 text-green-ink">
          <CircleCheck size={14} aria-hidden />
          Başarılı
        </span>
      ) : (
        <span title={errorMessage ?? undefined} className="inline-flex items-center gap-1 text-red-ink">
          <CircleX size={14} aria-hidden />
          Başarısız
        </span>
      ),
  },
  {
    header: 'Mesaj',
    from: 'xl',
    // The cell holds at most the first 50 characters of the message, and the tooltip has the full
    // text. A null message is read as blank text, since `slice` would throw on null.
    cell: ({ message }) => <span title={message ?? undefined}>{(message ?? '').slice(0, EXCERPT)}...</span>,
  },
]
