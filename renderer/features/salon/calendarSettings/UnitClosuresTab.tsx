/*
 * Lists the periods in which units are closed and lets the user add, edit or remove them. `edited`
 * decides which dialog is open: the button in the panel's header sets it to 'new', a row sets it
 * to its own closure, and closing sets it back to null. Removal bypasses that state and runs at
 * once through `remove`. Both writes name 'settings' as what they change.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarX } from 'lucide-react'
import { useState } from 'react'
import { type UnitClosure, unitClosuresApi, unitClosuresQuery } from '@/services/api/calendarSettings'
import { Button } from '@/ui/Button'
import { NewOrEditedRecord } from '@/ui/EditedRecord'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { RowActions } from './RowActions'
import { UnitClosureModal } from './UnitClosureModal'
import { closedTypeName } from './unitClosure'

/**
 * The dialog stands beside the `QueryView`, not inside it, so a first closure can be added while
 * the list is empty and shows its empty state.
 */
export function UnitClosuresTab() {
  const closures = useQuery(unitClosuresQuery())
  // Null means no dialog. For an existing closure, `NewOrEditedRecord` gets a query by id, and the
  // modal is filled with the record handed to its child function rather than with `edited` itself.
  const [edited, setEdited] = useState<UnitClosure | 'new' | null>(null)
  // One write serves the whole list, so while one closure is being removed `isRemoving` is true in
  // every row, not just in the row that was clicked.
  const remove = useWrite({
    send: ({ id }: UnitClosure) => unitClosuresApi.delete(id),
    changes: ['settings'],
    failed: 'İşlem sırasında bir hata oluştu.',
  })
  return (
    <Panel
      title="Birim Kapatma"
      note="Belirli tarihler için birimleri kapatın (koltuk, oda, salon vb.)"
      actions={
        <Button icon={CalendarX} onClick={() => setEdited('new')}>
          Birim Kapat
        </Button>
      }
    >
      <QueryView
        query={closures}
        loading={<LoadingState message="Yükleniyor..." />}
        empty={<EmptyState icon={CalendarX} title="Henüz birim kapatma kaydı yok" />}
      >
        {rows => (
          <ul className="divide-y divide-line">
            {rows.map(closure => (
              <ClosureRow
                key={closure.id}
                closure={closure}
                actions={
                  <RowActions
                    name={closure.chairName}
                    isRemoving={remove.isPending}
                    onEdit={() => setEdited(closure)}
                    onRemove={() => remove.run(closure)}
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
          queryOf={id => recordIn(unitClosuresQuery(), id)}
          title="Kapatma Düzenle"
          errorText="Kapatma kaydı yüklenemedi"
          onClose={() => setEdited(null)}
        >
          {closure => <UnitClosureModal closure={closure} onClose={() => setEdited(null)} />}
        </NewOrEditedRecord>
      )}
    </Panel>
  )
}

/**
 * The buttons come in as `actions`, so the row needs to know nothing of the write or the dialog
 * state that they use.
 */
function ClosureRow({ closure, actions }: { closure: UnitClosure; actions: React.ReactNode }) {
  const { chairName, startDate, endDate, reason } = closure
  // `||` also skips an empty name from the server. The label for the type comes next, and
  // `closedTypeName` ends with 'Birim', so the badge has text in each case.
  const typeName = closure.unitTypeName || closedTypeName(closure.unitType)
  // The end date is shown only if its string differs from the start: a closure of one day shows a
  // single date, a longer one shows both with a dash between them.
  return (
    <li className="flex items-center gap-4 py-3">
      <span
        aria-hidden
        className="flex size-10 shrink-0 items-center justify-center rounded-full bg-red-soft text-red-ink"
      >
        <CalendarX size={18} />
      </span>
      <div className="mr-auto min-w-0">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          {chairName}
          <ToneBadge tone="gray" title={typeName}>
            {typeName}
          </ToneBadge>
        </p>
        <p className="text-muted tabular-nums">
          {formatIsoDateDotted(startDate)}
          {endDate !== startDate && ` - ${formatIsoDateDotted(endDate)}`}
        </p>
        {reason && <p className="text-faint italic wrap-anywhere">"{reason}"</p>}
      </div>
      {actions}
    </li>
  )
}
