/*
 * Lists the special days and opens the dialog to add or edit one. `edited` alone decides whether
 * the dialog is there: the buttons set it, and closing sets it back to null. Deleting is a write
 * of its own, and like the dialog's save it names 'settings' as what it changes.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarDays, Plus } from 'lucide-react'
import { useState } from 'react'
import { type SpecialDay, specialDaysApi, specialDaysQuery } from '@/services/api/calendarSettings'
import { Button } from '@/ui/Button'
import { NewOrEditedRecord } from '@/ui/EditedRecord'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { formatDay, formatHourMinute } from '@/utils/days'
import { RowActions } from './RowActions'
import { SpecialDayModal } from './SpecialDayModal'

export function SpecialDaysTab() {
  // The dialog looks up its record through the same `specialDaysQuery`.
  const days = useQuery(specialDaysQuery())
  // Null while no dialog is open, 'new' for a record to be created, otherwise the day whose edit
  // button was pressed.
  const [edited, setEdited] = useState<SpecialDay | 'new' | null>(null)
  // One write serves all rows, so while a deletion is pending the delete buttons of all rows are
  // disabled, not just the one that was pressed.
  const remove = useWrite({
    send: ({ id }: SpecialDay) => specialDaysApi.delete(id),
    changes: ['settings'],
    failed: 'İşlem sırasında bir hata oluştu.',
  })
  // The name given to a row's buttons is the description or, if that is empty, the formatted date,
  // so a day without a description still has labels of its own. In the dialog, the inner `day` is
  // what `NewOrEditedRecord` hands over, not the object kept in `edited`.
  return (
    <Panel
      title="Özel Günler ve Tatiller"
      actions={
        <Button icon={Plus} onClick={() => setEdited('new')}>
          Yeni Özel Gün
        </Button>
      }
    >
      <QueryView
        query={days}
        loading={<LoadingState message="Yükleniyor..." />}
        empty={<EmptyState icon={CalendarDays} title="Henüz özel gün tanımlanmamış" />}
      >
        {rows => (
          <ul className="divide-y divide-line">
            {rows.map(day => (
              <DayRow
                key={day.id}
                day={day}
                actions={
                  <RowActions
                    name={day.description || formatDay(day.date)}
                    isRemoving={remove.isPending}
                    onEdit={() => setEdited(day)}
                    onRemove={() => remove.run(day)}
                  />
                }
              />
            ))}
          </ul>
        )}
      </QueryView>
      {edited && (
        <NewOrEditedRecord
          record={edited}
          queryOf={id => recordIn(specialDaysQuery(), id)}
          title="Özel Gün Düzenle"
          errorText="Özel gün yüklenemedi"
          onClose={() => setEdited(null)}
        >
          {day => <SpecialDayModal day={day} onClose={() => setEdited(null)} />}
        </NewOrEditedRecord>
      )}
    </Panel>
  )
}

/**
 * Gets its buttons ready-made through `actions`, so the row needs to know nothing about editing or
 * deleting. The hours are shown only for a day that isn't closed, and a day without a description
 * gets a general title.
 */
const DayRow = ({ day, actions }: { day: SpecialDay; actions: React.ReactNode }) => (
  <li className="flex items-center gap-4 py-3">
    <time className="w-20 shrink-0 rounded-md bg-accent-soft py-1 text-center text-accent-ink">
      <span className="block font-semibold text-xl">{formatDay(day.date, 'd')}</span>
      <span className="block text-xs">{formatDay(day.date, 'MMM yyyy')}</span>
    </time>
    <div className="mr-auto min-w-0">
      <p className="font-medium wrap-anywhere">{day.description || 'Özel Gün'}</p>
      {day.isClosed ? (
        <p className="text-red-ink">Kapalı</p>
      ) : (
        <p className="text-muted tabular-nums">
          {formatHourMinute(day.openTime)} - {formatHourMinute(day.closeTime)}
        </p>
      )}
    </div>
    {actions}
  </li>
)
