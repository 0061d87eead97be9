/*
 * Shows one maintenance appointment in a dialog, where its list of work can be edited and the
 * appointment completed, cancelled, marked as not reached or taken on to a service receipt.
 * `useJobs` holds the edited rows and offers `sendJobs`, which the save button and the receipt
 * button run and which the status change is given too. Before it writes, `sendJobs` fetches the
 * stored list and merges the edits into it.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Pencil, ReceiptText } from 'lucide-react'
import { useState } from 'react'
import {
  type AppointmentJob,
  type MaintenanceAppointmentDetail,
  maintenanceApi,
  maintenanceAppointmentQuery,
} from '@/services/api/maintenance'
import { MaintenanceAppointmentStatus as Status } from '@/services/enums/maintenance'
import { useIsOwner } from '@/services/session'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { useLeaveGuard } from '@/ui/leaving'
import { DialogActions, Modal } from '@/ui/Modal'
import { useIsTabActive } from '@/ui/TabActive'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { joined } from '@/utils/text'
import { maintenanceErrorText } from '../errorText'
import { AppointmentBadge } from '../statusBadges'
import { WriteFailure } from '../WriteFailure'
import { JobRowsEditor } from './JobRowsEditor'
import { changedJobs, type JobRow, mergeJobs, refuseJobs, toJobRows, toJobs } from './jobRows'
import { type FinalStatus, StatusChange } from './StatusChange'

const TITLE = 'Randevu Detayı'

interface AppointmentDetailDialogProps {
  id: string
  onEdit: () => void
  onClose: () => void
}

/**
 * Mounts the detail only with a loaded appointment, so the code below it needs no case for missing
 * data.
 */
export const AppointmentDetailDialog = ({ id, ...actions }: AppointmentDetailDialogProps) => (
  <EditedRecord
    query={maintenanceAppointmentQuery(id)}
    title={TITLE}
    errorText="Randevu yüklenemedi"
    onClose={actions.onClose}
  >
    {appointment => <AppointmentDetail appointment={appointment} {...actions} />}
  </EditedRecord>
)

interface AppointmentDetailProps extends Omit<AppointmentDetailDialogProps, 'id'> {
  appointment: MaintenanceAppointmentDetail
}

function AppointmentDetail({ appointment, onEdit, onClose }: AppointmentDetailProps) {
  const { id, equipmentId, status } = appointment
  // The final status that the user has picked but not yet confirmed. While it is set,
  // `StatusChange` replaces the other buttons, so no receipt can be started alongside; null brings
  // them back.
  const [pending, setPending] = useState<FinalStatus | null>(null)
  const openPage = useWorkspaceNavigate()
  const isTabActive = useIsTabActive()
  const { rows, setRows, sendJobs } = useJobs(appointment)
  const shared = { changes: ['equipment'], errorText: maintenanceErrorText } as const
  const saveJobs = useWrite<void, void>({
    ...shared,
    send: sendJobs,
    done: 'Yapılan işler kaydedildi',
    failed: 'İşler kaydedilemedi',
  })
  // Sends the same work as `saveJobs`, but is a write of its own, so that each button has its own
  // busy text and its own failure. It has no success message, as it goes on to the receipts page.
  const writeReceipt = useWrite<void, void>({
    ...shared,
    send: sendJobs,
    failed: 'İşler kaydedilemedi',
    onClose() {
      // An alert may have led the user to another tab meanwhile: the dialog then stays open for another press.
      if (!isTabActive) return
      // Closes the dialog first, then passes equipment and appointment in the query string, so
      // that the receipts page can tell what the receipt is for.
      onClose()
      openPage(`/maintenance/receipts?equipmentId=${equipmentId}&appointmentId=${id}`)
    },
  })
  return (
    <Modal title={TITLE} size="2xl" onClose={onClose}>
      <Head appointment={appointment} onEdit={onEdit} />
      <section className="mt-6">
        <h3 className="mb-2 font-semibold">Yapılan İşler</h3>
        <JobRowsEditor rows={rows} onChange={setRows} />
        <Button
          look="secondary"
          className="mt-3"
          busy={saveJobs.isPending && 'Kaydediliyor...'}
          onClick={() => saveJobs.run()}
        >
          İşleri Kaydet
        </Button>
      </section>
      <DialogActions>
        <div className="w-full empty:hidden">
          <WriteFailure of={saveJobs} title={TITLE} />
          <WriteFailure of={writeReceipt} title={TITLE} />
        </div>
        {pending ? (
          <StatusChange id={id} status={pending} sendJobs={sendJobs} onClose={() => setPending(null)} />
        ) : (
          <>
            {status === Status.Planned && (
              <>
                <Button look="danger" className="mr-auto" onClick={() => setPending(Status.Cancelled)}>
                  İptal Et
                </Button>
                <Button look="secondary" onClick={() => setPending(Status.NoAccess)}>
                  Ulaşılamadı
                </Button>
              </>
            )}
            <Button
              look="secondary"
              icon={ReceiptText}
              busy={writeReceipt.isPending && 'İşler kaydediliyor...'}
              onClick={() => writeReceipt.run()}
            >
              Servis Fişi Oluştur
            </Button>
            {status === Status.Planned && <Button onClick={() => setPending(Status.Completed)}>Tamamlandı</Button>}
          </>
        )}
      </DialogActions>
    </Modal>
  )
}

interface EditedJobs {
  rows: readonly JobRow[]
  /**
   * The list that the edits are measured against: the loaded jobs at first, and after a successful
   * save the ones that were on screen when it began.
   */
  shown: readonly AppointmentJob[]
  /** The rows of each save since the last success. If an answer got lost, they may be stored. */
  tried: readonly (readonly JobRow[])[]
}

/** The list of work in the dialog, and the function that stores it. */
function useJobs({ id, jobs }: MaintenanceAppointmentDetail) {
  const client = useQueryClient()
  const [edited, setEdited] = useState<EditedJobs | null>(null)
  // Until the first edit there is no copy, so the rows follow `jobs` whenever the record is loaded
  // again. From then on the state wins and newer `jobs` no longer reach the screen, which keeps a
  // refetch from overwriting what was typed.
  const { rows, shown, tried } = edited ?? { rows: toJobRows(jobs), shown: jobs, tried: [] }
  // A save without a confirmed success leaves `tried` filled. The work then counts as changed even
  // if the user has put the rows back, because the server may hold the tried ones and has to be
  // corrected.
  const isChanged = tried.length > 0 || changedJobs(rows, shown) !== undefined
  const refusal = refuseJobs(rows)
  // Rows that would be refused also count as unsaved, even where `changedJobs` reports no
  // difference.
  useUnsavedChanges(isChanged || refusal !== undefined)
  return {
    rows,
    // Replaces only the rows. If `shown` moved along with them, no edit could be recognised any
    // more.
    setRows: (changed: readonly JobRow[]) => setEdited({ rows: changed, shown, tried }),
    async sendJobs() {
      // Comes before the check for changes, so that refused rows end in an error and not in a
      // silent success.
      if (refusal) throw Object.assign(new Error(refusal), { serverMessage: refusal })
      if (!isChanged) return
      // A `staleTime` of 0 forces a request, since a cached list could lack jobs stored elsewhere
      // in the meantime. The merge starts from this answer and runs once against `shown` and once
      // against each tried set, oldest first. With `shown` [A], `tried` [[A, B]] and the rows back
      // at [A], the second pass compares [A, B] with [A], so B counts as removed.
      const now = await client.fetchQuery({ ...maintenanceAppointmentQuery(id), staleTime: 0 })
      // Rows that were put back after a lost answer equal the shown ones, but are edits all the same.
      const merged = toJobs(
        [toJobRows(shown), ...tried].reduce((current, before) => mergeJobs(before, rows, current), toJobRows(now.jobs)),
      )
      // Has to be recorded before the request: if the answer is lost, the next attempt must know
      // that these rows may be stored. The updater form keeps rows that were typed during the
      // fetch.
      setEdited(now => now && { ...now, tried: [...tried, rows] })
      // If this fails, the reset below isn't reached and `tried` stays filled. After a success
      // `shown` takes the rows that were sent, not those on screen now, so edits made during the
      // request still count as changes.
      await maintenanceApi.setAppointmentJobs(id, merged)
      // The rows on the screen stay: with those of `merged`, a field that the user has gone to while the request was under
      // way could become that of another job.
      setEdited(now => now && { rows: now.rows, shown: toJobs(rows), tried: [] })
    },
  }
}

function Head({ appointment, onEdit }: { appointment: MaintenanceAppointmentDetail; onEdit: () => void }) {
  const isOwner = useIsOwner()
  // The edit button goes through `leave` and doesn't call `onEdit` directly, because the list of
  // work in this dialog may hold unsaved rows. `question` must stay in the rendered output for the
  // guard to show anything.
  const { leave, question } = useLeaveGuard()
  const { equipmentBrand, equipmentModel, equipmentSerialNo, equipmentLocation, customerPhone, startTime, endTime } =
    appointment
  const device = joined(' ', equipmentBrand, equipmentModel, equipmentSerialNo)
  const times = joined(' - ', startTime, endTime)
  return (
    <div className="flex items-start gap-3">
      <div className="min-w-0 flex-1 text-muted wrap-anywhere">
        <h3 className="flex flex-wrap items-center gap-2 font-semibold text-ink text-lg">
          {appointment.equipmentName}
          <AppointmentBadge value={appointment.status} label={appointment.statusName} />
        </h3>
        <p>{joined(' • ', appointment.equipmentTypeName, device)}</p>
        <p>
          <strong className="text-ink">{appointment.customerName}</strong>
          {customerPhone && ` (${customerPhone})`}
          {equipmentLocation && ` • ${equipmentLocation}`}
        </p>
        <p>
          {formatIsoDateDotted(appointment.scheduledDate)} {times}
        </p>
        {appointment.notes && <p className="mt-2 whitespace-pre-line">{appointment.notes}</p>}
      </div>
      {isOwner && appointment.status === Status.Planned && (
        <Button look="secondary" size="sm" icon={Pencil} onClick={() => leave(onEdit)}>
          Düzenle
        </Button>
      )}
      {question}
    </div>
  )
}
