/*
 * Shows a page of consulting appointments as a table in which the status can be changed directly.
 * The parent owns the query and the pager, and it also opens the edit dialog through onOpen;
 * changing a status and deleting are done here. Both of these writes carry the start time and
 * status that the row showed, taken from the list's query key. The fixed columns are shared by all
 * renders, while the status and action columns are built inside the component because they need
 * the list and its callbacks.
 */
import { Video } from 'lucide-react'
import { useState } from 'react'
import { type ConsultingAppointment, consultingAppointmentsApi } from '@/services/api/consulting'
import { ConsultingAppointmentStatus, ConsultingMeetingType, MEETING_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import type { ListPage } from '@/services/lists'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { rowFacts, type SeenFacts } from '@/ui/seenFacts'
import type { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { formatLocalDay, formatLocalTime } from '@/utils/localTimes'
import { safeHttpUrl } from '@/utils/webLinks'
import { ConfirmDeletion } from '../ConfirmDeletion'
import type { OpenAppointment } from '../ConsultingAppointmentsPage'
import { consultingErrorText } from '../errorText'

const STATUS_OPTIONS = toSelectOptions(MEETING_STATUS_LABELS)

interface AppointmentListProps {
  /**
   * Only these parts of the paged list are used: the query for the rows, its key for the facts
   * about a row, and the pager for the page controls.
   */
  list: Pick<ReturnType<typeof usePagedList<ConsultingAppointment>>, 'query' | 'queryKey' | 'pager'>
  onOpen: (open: OpenAppointment) => void
}

export function AppointmentList({ list, onOpen }: AppointmentListProps) {
  // Holds the whole appointment and not just its id, so the dialog keeps its title and facts even
  // if the row leaves the page meanwhile. Undefined means that the dialog is closed.
  const [toDelete, setToDelete] = useState<ConsultingAppointment>()
  /** A colleague may have moved the appointment, or changed its status. */
  const factsAbout = (appointment: ConsultingAppointment) =>
    rowFacts(list.queryKey, appointment, ({ startTime, status }) => [startTime, status])
  const state: Column<ConsultingAppointment> = {
    header: 'Durum',
    // The facts are worked out per row and handed down, because StatusSelect does not know the
    // list's query key.
    cell: appointment => <StatusSelect appointment={appointment} seen={factsAbout(appointment)} />,
  }
  const actions: Column<ConsultingAppointment> = {
    header: 'İşlem',
    isActions: true,
    // Editing is passed up to the parent, whereas deleting only marks the row here; nothing is
    // sent until the dialog calls its send function.
    cell: appointment => (
      <EditAndDelete onEdit={() => onOpen({ appointment })} onDelete={() => setToDelete(appointment)} />
    ),
  }
  // COLUMNS is declared further down as a const. That works because it is read only when the
  // component renders, after the module has finished loading; reading it at module level up here
  // would throw.
  return (
    <>
      <QueryView<ListPage<ConsultingAppointment>>
        query={list.query}
        errorText="Randevular yüklenemedi"
        empty="Randevu bulunamadı"
      >
        {({ items }) => <DataTable label="Randevular" rows={items} columns={[...COLUMNS, state, actions]} />}
      </QueryView>
      <Pagination {...list.pager} />
      {toDelete && (
        <ConfirmDeletion
          title="Randevuyu Sil"
          message={`"${toDelete.title}" randevusunu silmek istediğinize emin misiniz?`}
          send={() => consultingAppointmentsApi.delete(toDelete.id)}
          seen={factsAbout(toDelete)}
          done="Randevu silindi"
          failed="Randevu silinemedi"
          onClose={() => setToDelete(undefined)}
        />
      )}
    </>
  )
}

/** Colours of a status badge. They are important (`!`) to override the colours of a form field. */
const STATUS_LOOKS: Partial<Record<ConsultingAppointmentStatus, string>> = {
  [ConsultingAppointmentStatus.Planned]: 'bg-blue-soft! text-blue-ink!',
  [ConsultingAppointmentStatus.Completed]: 'bg-green-soft! text-green-ink!',
  [ConsultingAppointmentStatus.NoShow]: 'bg-amber-soft! text-amber-ink!',
  [ConsultingAppointmentStatus.Cancelled]: 'bg-red-soft! text-red-ink!',
}

interface StatusSelectProps {
  appointment: ConsultingAppointment
  seen: SeenFacts<unknown>
}

/** Each row has its own `useWrite`, so that the statuses of several appointments can be changed at the same time. */
function StatusSelect({ appointment: { id, title, status }, seen }: StatusSelectProps) {
  // The new status is the argument of send, while the appointment's id comes from the props of
  // this row.
  const move = useWrite({
    send: (chosen: ConsultingAppointmentStatus) => consultingAppointmentsApi.updateStatus(id, chosen),
    seen,
    changes: ['cases'],
    done: 'Randevu durumu güncellendi',
    failed: 'Randevu durumu güncellenemedi',
    errorText: consultingErrorText,
  })
  // The field shows the status of the record and not the one just picked. The new status therefore
  // appears once the row itself has changed, and after a failed write the old one is still there.
  // It is disabled while a write runs, so a second change cannot overtake the first. The picked
  // value arrives from the DOM as text and must become a number again to match the enum. A status
  // without an entry in STATUS_LOOKS keeps the normal field colours.
  return (
    <SelectInput
      aria-label={`${title}: durum`}
      className={`w-36! ${STATUS_LOOKS[status] ?? ''}`}
      options={STATUS_OPTIONS}
      value={status}
      disabled={move.isPending}
      onChange={event => move.run(Number(event.target.value))}
    />
  )
}

function Meeting({ appointment }: { appointment: ConsultingAppointment }) {
  const { meetingType, meetingTypeName, meetingUrl } = appointment
  // If safeHttpUrl returns nothing for the stored text, the text is still shown, but not as a
  // link. Without any text this part stays empty.
  const link = safeHttpUrl(meetingUrl)
  return (
    <>
      <span className="inline-flex items-center gap-1">
        {meetingType === ConsultingMeetingType.Online && <Video size={14} aria-hidden />}
        {meetingTypeName}
      </span>
      {link ? (
        <a href={link} target="_blank" rel="noopener noreferrer" className="block text-accent-ink text-sm underline">
          Bağlantı
        </a>
      ) : (
        meetingUrl && <span className="block text-faint text-sm wrap-anywhere">{meetingUrl}</span>
      )}
    </>
  )
}

/**
 * These columns depend on the row alone, so one array serves every render. The component copies it
 * and adds its own columns at the end; it must not push into it.
 */
const COLUMNS: Column<ConsultingAppointment>[] = [
  {
    header: 'Randevu',
    cell: ({ title, location }) => (
      <>
        <span className="font-medium">{title}</span>
        {location && <span className="block text-faint text-sm">{location}</span>}
      </>
    ),
  },
  {
    header: 'Tarih / Saat',
    className: 'whitespace-nowrap',
    // Only the day of the start is shown. An appointment from 23:30 to 00:30 stands under the day
    // on which it begins.
    cell: ({ startTime, endTime }) => (
      <>
        {formatLocalDay(startTime)}
        <span className="block text-faint text-sm">
          {formatLocalTime(startTime, 'HH:mm')} - {formatLocalTime(endTime, 'HH:mm')}
        </span>
      </>
    ),
  },
  {
    header: 'Müşteri / Dosya',
    from: 'md',
    noteLabel: 'Müşteri',
    // Uses || and not ??, so an empty name also becomes a dash. The case number has no such
    // placeholder and simply disappears.
    cell: ({ customerName, caseNo }) => (
      <>
        {customerName || '-'}
        {caseNo && <span className="block text-faint text-sm">{caseNo}</span>}
      </>
    ),
  },
  { header: 'Personel', from: 'lg', cell: ({ staffName }) => staffName || '-' },
  { header: 'Tür', from: 'xl', cell: appointment => <Meeting appointment={appointment} /> },
]
