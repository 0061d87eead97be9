/*
 * Shows one day's activities as a summary and a list, and prints the same page as the end-of-day
 * report. The day and the chosen type select the query, whose answer feeds both `Summary` and
 * `EntryList`. Printing first fetches the data again, lets React render it and then opens the
 * print dialog. At that moment `EntryList` switches from its deferred rows to the complete list.
 * The `print:` classes hide the controls and show a printed heading in their place.
 */
import { useQuery } from '@tanstack/react-query'
import { ClipboardX, Printer, User } from 'lucide-react'
import { useDeferredValue, useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import toast from 'react-hot-toast'
import { type ActivityLogEntry, type ActivityLogSummary, activityLogQuery } from '@/services/api/activityLogs'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge, toneClass } from '@/ui/ToneBadge'
import { useCalendarDay } from '@/ui/useCalendarFilters'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { formatTime } from '@/utils/dates'
import { closingDayOf, formatDay } from '@/utils/days'
import {
  REVERSALS_DEDUCTED_NOTE,
  REVERSALS_ON_REFUND_DAY_NOTE,
  reversalHint,
  signedActivityAmount,
} from '@/utils/incomeSummary'
import { formatLira } from '@/utils/money'
import { wait } from '@/utils/wait'
import { ACTIVITY_FILTERS, ALL_ACTIVITIES, activityIcon, activityTone } from './activities'

/** The business's activities of one day, to read or to print at its end. */
export default function ActivityLogsPage() {
  const { day: date, setDay } = useCalendarDay(closingDayOf)
  const [type, setType] = useState(ALL_ACTIVITIES)
  // The filter for all activities is passed on as undefined, so no type number goes into the
  // query.
  const log = useQuery(activityLogQuery(date, type === ALL_ACTIVITIES ? undefined : type))
  // `printing.run` wraps the whole process, and its busy state gives the button its waiting text.
  const printing = useSingleFlight()
  const print = async () => {
    // The screen may have been open for hours, but the printout must agree with the till.
    const { isSuccess } = await log.refetch()
    // `refetch` doesn't throw by default when the request fails, so the result has to be checked.
    // Earlier data may still be on the screen at this point, but it isn't printed.
    if (!isSuccess) return toast.error('Güncel veriler alınamadı, gün sonu çıktısı yazdırılmadı.')
    // The browser prints the screen, which React renders only after this function has paused.
    await wait(0)
    // Triggers `beforeprint`, on which `EntryList` renders all rows.
    window.print()
  }
  return (
    <>
      <div className="print:hidden">
        <PageHeader title="Günlük Kayıtlar">
          <DateInput aria-label="Tarih" className="w-40!" value={date} onValueChange={setDay} />
          <Button icon={Printer} busy={printing.busy && 'Hazırlanıyor...'} onClick={() => printing.run(print)}>
            Gün Sonu Çıktısı
          </Button>
        </PageHeader>
      </div>
      <div className="mb-6 hidden text-center print:block">
        <p className="font-bold text-xl">Günlük Kayıtlar</p>
        <p>{formatDay(date, 'd MMMM yyyy EEEE')}</p>
      </div>
      {log.data?.summary && <Summary summary={log.data.summary} />}
      <TypeFilter value={type} onChange={setType} />
      <QueryView
        query={log}
        loading={<LoadingState message="Yükleniyor..." />}
        errorTitle="Kayıtlar yüklenirken bir hata oluştu."
      >
        {({ items = [] }) =>
          items.length > 0 ? (
            <EntryList entries={items} />
          ) : (
            <EmptyState
              icon={ClipboardX}
              title="Bu tarihte kayıt bulunamadı"
              description="Farklı bir tarih veya filtre seçin"
            />
          )
        }
      </QueryView>
    </>
  )
}

function Summary({ summary }: { summary: ActivityLogSummary }) {
  // If there is no hint, both the line in the income card and the explanation below the cards are
  // left out.
  const reversals = reversalHint(summary.totalReversals, formatLira)
  // The type of a value decides its size: counts stay numbers and are shown large, while money is
  // already formatted text and gets a smaller font. The labels serve as React keys, so they must
  // differ, and `Gelir` is also compared below to place the reversals. `as const` keeps each row a
  // tuple with its literal label.
  const cards = [
    ['Toplam Randevu', summary.totalAppointments, 'text-blue-ink'],
    ['Tamamlanan', summary.completedAppointments, 'text-green-ink'],
    ['İptal Edilen', summary.cancelledAppointments, 'text-red-ink'],
    ['Paket Satış', summary.packagesSold, 'text-purple-ink'],
    ['Seans Kullanım', summary.sessionsUsed, 'text-purple-ink'],
    ['Fatura', summary.invoicesCreated, 'text-green-ink'],
    ['Gelir', formatLira(summary.totalIncome), 'text-green-ink'],
    ['Gider', formatLira(summary.totalExpense), 'text-red-ink'],
  ] as const
  return (
    <section className="mb-4">
      <dl className="grid grid-cols-4 gap-3 cw-2xl:grid-cols-8">
        {cards.map(([label, value, tone]) => (
          <div key={label} className="rounded-lg border border-line bg-surface p-3 print:break-inside-avoid">
            <dt className="text-faint text-sm">{label}</dt>
            <dd className={`font-bold tabular-nums ${typeof value === 'number' ? 'text-2xl' : 'text-lg'} ${tone}`}>
              {value}
              {label === 'Gelir' && reversals && (
                <span title={REVERSALS_DEDUCTED_NOTE} className="block font-normal text-orange-ink text-xs">
                  {reversals}
                </span>
              )}
            </dd>
          </div>
        ))}
      </dl>
      {reversals && <p className="mt-1 text-faint text-xs">{REVERSALS_ON_REFUND_DAY_NOTE}</p>}
    </section>
  )
}

/**
 * The class names are written out because Tailwind finds them by scanning the source; a name put
 * together from `bg-` and a tone wouldn't be found. Every tone used in `ACTIVITY_FILTERS` needs an
 * entry here.
 */
const CHOSEN = {
  gray: 'bg-gray',
  blue: 'bg-blue',
  purple: 'bg-purple',
  amber: 'bg-amber',
  green: 'bg-green',
  indigo: 'bg-indigo',
  pink: 'bg-pink',
}

/**
 * Holds no state of its own: the pressed button follows `value`, and a click only reports the type
 * to the page, which then changes its query.
 */
const TypeFilter = ({ value, onChange }: { value: number; onChange: (type: number) => void }) => (
  <fieldset aria-label="Kayıt türü" className="mb-4 flex flex-wrap gap-2 print:hidden">
    {ACTIVITY_FILTERS.map(({ value: type, label, tone }) => (
      <button
        key={type}
        type="button"
        aria-pressed={type === value}
        className={`min-h-8 rounded-full border px-3 text-sm ${
          type === value
            ? `border-transparent text-on-tone ${CHOSEN[tone]}`
            : 'border-line-strong bg-surface text-muted hover:bg-sunken'
        }`}
        onClick={() => onChange(type)}
      >
        {label}
      </button>
    ))}
  </fieldset>
)

/**
 * Applies to the first render of the list only; later changes of the entries don't go back to it.
 */
const FIRST_RENDERED = 50

/**
 * A busy day has thousands of entries: the first ones are rendered at once, and the others without blocking the page.
 */
function EntryList({ entries }: { entries: readonly ActivityLogEntry[] }) {
  // The second argument is what the first render returns; React then renders the full list in the
  // background. When the entries change later, the previous rows stay until the new ones are
  // ready.
  const deferred = useDeferredValue(entries, entries.slice(0, FIRST_RENDERED))
  const [isPrinting, setPrinting] = useState(false)
  // Runs once per mounted list, which is enough because the listeners use nothing but the state
  // setter, and that never changes.
  useEffect(() => {
    // One signal removes both listeners on unmounting.
    const listening = new AbortController()
    const { signal } = listening
    // The browser prints what is rendered when these listeners return.
    window.addEventListener('beforeprint', () => flushSync(() => setPrinting(true)), { signal })
    // No `flushSync` is needed here, since nothing waits for the rows once printing has ended.
    window.addEventListener('afterprint', () => setPrinting(false), { signal })
    return () => listening.abort()
  }, [])
  // Printing bypasses the deferred value. Even if the browser's own print command is used while
  // only the first 50 rows are rendered, all entries get onto paper.
  const rendered = isPrinting ? entries : deferred
  return (
    <ul className="divide-y divide-line rounded-lg border border-line bg-surface">
      {rendered.map(entry => (
        <Entry key={entry.id} entry={entry} />
      ))}
    </ul>
  )
}

/** Rows out of sight are neither laid out nor painted, but they are printed. */
const LAZY_ROW = '[contain-intrinsic-size:auto_76px] [content-visibility:auto] print:[content-visibility:visible]'

/**
 * One row of the list. The tone of the activity type colours both the round icon and the badge; in
 * print the icon is dropped and the texts move onto shared lines to save paper.
 */
function Entry({ entry }: { entry: ActivityLogEntry }) {
  const { activityType, activityTypeName, createdAt, customerName, staffName, description, performedByUserName } = entry
  const tone = activityTone(activityType)
  const Icon = activityIcon(activityType)
  // A missing amount counts as 0, and 0 shows no figure at all. Otherwise the sign decides the
  // colour and is written separately, which is why the absolute value is formatted: −50 becomes a
  // red minus followed by 50 in lira.
  const amount = signedActivityAmount(activityType, entry.amount ?? 0)
  return (
    <li
      className={`flex items-start gap-3 px-4 py-3 print:break-inside-avoid print:gap-2 print:px-2 print:py-0.5 print:text-xs ${LAZY_ROW}`}
    >
      <time className="w-12 shrink-0 pt-1 text-faint text-sm tabular-nums print:w-8 print:pt-0 print:text-xs">
        {formatTime(createdAt, 'HH:mm')}
      </time>
      <span className={`flex size-9 shrink-0 items-center justify-center rounded-full print:hidden ${toneClass(tone)}`}>
        <Icon size={16} aria-hidden />
      </span>
      <div className="min-w-0 flex-1 print:flex print:flex-wrap print:gap-x-2">
        <p className="flex flex-wrap items-center gap-2">
          <ToneBadge tone={tone}>{activityTypeName}</ToneBadge>
          {customerName && (
            <span className="flex items-center gap-1 font-medium">
              <User size={14} aria-hidden />
              {customerName}
            </span>
          )}
          {staffName && <span className="text-muted">- {staffName}</span>}
        </p>
        <p className="mt-1 print:mt-0">{description}</p>
        {performedByUserName && <p className="text-faint text-sm print:text-xs">Yapan: {performedByUserName}</p>}
      </div>
      {amount !== 0 && (
        <span className={`shrink-0 font-medium tabular-nums ${amount > 0 ? 'text-green-ink' : 'text-red-ink'}`}>
          {amount > 0 ? '+' : '−'}
          {formatLira(Math.abs(amount))}
        </span>
      )}
    </li>
  )
}
