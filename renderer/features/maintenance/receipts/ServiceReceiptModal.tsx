/*
 * Opens a service receipt in a dialog, where it is written, saved as a draft, completed, cancelled
 * or passed on to an invoice. The wrappers load what the dialog starts from, and ReceiptDialog
 * then watches the stored receipt through its own query. useReceiptDraft holds two drafts, the
 * typed one and the one that edits are compared with, so that edits can be merged into a newer
 * state of the server. Completing works on the stored receipt, so open edits are saved first.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Ban, Check, FileOutput } from 'lucide-react'
import { useCallback, useMemo, useState } from 'react'
import {
  type AppointmentJob,
  appointmentToBillQuery,
  maintenanceApi,
  type ServiceReceipt,
  serviceReceiptQuery,
} from '@/services/api/maintenance'
import { MaintenanceReceiptStatus } from '@/services/enums/maintenance'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord, NewFromRecord } from '@/ui/EditedRecord'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { isOutcomeUnknown } from '@/ui/tries'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { EquipmentChoice } from '../EquipmentChoice'
import { maintenanceErrorText } from '../errorText'
import { ReceiptBadges } from '../statusBadges'
import { WriteFailure } from '../WriteFailure'
import { InvoiceTransferModal } from './InvoiceTransferModal'
import { LaborLines, PartLines } from './ReceiptLines'
import { CancelReceipt, CompleteReceipt } from './ReceiptQuestions'
import { ReceiptTotals } from './ReceiptTotals'
import { receiptActions } from './receiptActions'
import {
  draftOf,
  mergeDraft,
  newDraft,
  type ReceiptDraft,
  receiptTotals,
  refuseDraft,
  toReceiptInput,
} from './receiptForm'

const NEW_TITLE = 'Yeni Servis Fişi'

/** A new receipt, one for an appointment, or one that was saved before. */
export type OpenReceipt = { receiptId?: string; appointmentId?: string; equipmentId?: string }

type ServiceReceiptModalProps = OpenReceipt & { onClose: () => void }

/**
 * The order of the checks matters: a saved receipt comes before an appointment, and an appointment
 * before bare equipment. If both appointmentId and equipmentId are given, the equipment comes from
 * the appointment's data.
 */
export function ServiceReceiptModal({ receiptId, appointmentId, equipmentId, onClose }: ServiceReceiptModalProps) {
  if (receiptId) return <SavedReceipt id={receiptId} onClose={onClose} />
  if (appointmentId) return <AppointmentReceipt appointmentId={appointmentId} onClose={onClose} />
  // Only the id is known here. The name is a text for the screen, and toReceiptInput sends nothing
  // but the id.
  const equipment = equipmentId ? { id: equipmentId, name: 'Seçili ekipman', customerName: '' } : undefined
  // newDraft runs again on each render here, but the dialog's state keeps the draft of its first
  // render, so typed values aren't reset.
  return <ReceiptDialog firstDraft={{ ...newDraft(), equipment }} onClose={onClose} />
}

/**
 * The child function builds a new draft whenever it runs. ReceiptDialog uses the first one as its
 * starting state and learns of later changes through its own query.
 */
const SavedReceipt = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedRecord
    query={serviceReceiptQuery(id)}
    title="Servis Fişi"
    errorText="Servis fişi yüklenemedi"
    onClose={onClose}
  >
    {receipt => (
      <ReceiptDialog
        firstId={id}
        firstDraft={draftOf(receipt)}
        appointmentId={receipt.appointmentId ?? undefined}
        onClose={onClose}
      />
    )}
  </EditedRecord>
)

/** Opens the receipt that an appointment already has, or a new one that starts with the work done there. */
const AppointmentReceipt = ({ appointmentId, onClose }: { appointmentId: string; onClose: () => void }) => (
  <NewFromRecord
    query={appointmentToBillQuery(appointmentId)}
    title={NEW_TITLE}
    errorText="Randevu yüklenemedi"
    onClose={onClose}
  >
    {({ appointment, receipt }) => (
      <ReceiptDialog
        firstId={receipt?.id}
        firstDraft={receipt ? draftOf(receipt) : newDraft(appointment)}
        appointmentId={appointmentId}
        visitJobs={receipt && appointment.jobs}
        onClose={onClose}
      />
    )}
  </NewFromRecord>
)

interface ReceiptDialogProps {
  firstId?: string
  /**
   * Starting values of the form. Later values don't reset it, but equipment given here can't be
   * changed in the dialog.
   */
  firstDraft: ReceiptDraft
  /**
   * Sent along with a save. For a new receipt, it is also used to look for another receipt of the
   * same appointment.
   */
  appointmentId?: string
  /** Work done at the appointment. Given if the user wanted a new receipt, but the appointment already has this one. */
  visitJobs?: readonly AppointmentJob[]
  onClose: () => void
}

type Question = 'complete' | 'cancel' | 'invoice'

function ReceiptDialog({ firstId, firstDraft, appointmentId, visitJobs, onClose }: ReceiptDialogProps) {
  const [savedId, setSavedId] = useState<string>()
  // If a colleague saves a receipt for the same appointment while a new one is written here, the dialog continues with
  // the colleague's.
  const id = savedId ?? firstId
  const [question, setQuestion] = useState<Question | null>(null)
  // Stays idle until there is an id. Once a new receipt is saved, savedId switches the query on.
  const saved = useQuery({ ...serviceReceiptQuery(id ?? ''), enabled: id !== undefined })
  const receipt = saved.data
  // Without loaded data, receiptActions allows editing and nothing else, so a new receipt can be
  // typed but not completed.
  const actions = receiptActions(receipt, useIsOwner())
  const form = useReceiptDraft(firstDraft)
  /**
   * The drafts whose answers got lost. They may be stored: the appointment may have its receipt by now, which must not
   * hold back the retry, and values that are put back must be saved again.
   */
  const [lost, setLost] = useState<readonly ReceiptDraft[]>([])
  const isUnsaved = form.isChanged || lost.length > 0
  // The receipt that the form last took notice of. Starting with the present value keeps a receipt
  // that is already cached from counting as a change on the first render.
  const [followed, follow] = useState(receipt)
  // Setting state during rendering makes React render again at once, before the old values reach
  // the screen. follow must run on every pass through this block, or the condition would stay true
  // and the rendering would never end.
  if (receipt && receipt !== followed) {
    follow(receipt)
    // Three cases. Without unsaved edits, the form takes over the server's values. With edits, and
    // no receipt known until now, the edits made since form.shown are put on top of the receipt.
    // With edits to a receipt that was already known, the form stays as it is, and the merge waits
    // for the next save.
    if (!isUnsaved) form.startFrom(draftOf(receipt))
    else if (!followed) form.keep(draftOf(receipt), form.shown)
  }
  // If the receipt gets completed or cancelled elsewhere, leftover edits can't be saved any more
  // and don't count as unsaved.
  useUnsavedChanges(actions.canEdit && isUnsaved)
  const [refusal, setRefusal] = useState<string>()
  const queryClient = useQueryClient()
  // The seen check below applies to a new receipt for an appointment: it looks at the id of any
  // other receipt there. A draft in lost is exempt, as the receipt found may be its own. The draft
  // is found there by identity, so this holds for a retry of the same object, not for a draft
  // edited since.
  const save = useWrite({
    async send(typed: ReceiptDraft, write) {
      // A staleTime of 0 asks the server even if the receipt is cached, since the merge needs its
      // present state.
      const read = (wantedId: string) => queryClient.fetchQuery({ ...serviceReceiptQuery(wantedId), staleTime: 0 })
      // Undefined for a new receipt, which is then sent as typed. If this read fails, the save
      // fails before anything is written.
      const now = id && (await read(id))
      const merged = now
        ? [form.shown, ...lost].reduce((current, before) => mergeDraft(before, typed, current), draftOf(now))
        : typed
      // Built from the merged draft, so values that a colleague changed and the user left alone go
      // back as they are now. The reduce above runs once per possible baseline. Say a price was
      // shown as 100, was sent as 120 without an answer, and was put back to 100. Compared with
      // 100 nothing was edited, so a stored 120 would stay. Compared with the lost 120 it was, and
      // 100 is sent.
      const input = { id, appointmentId, ...toReceiptInput(merged) }
      const answer = await maintenanceApi.saveReceiptDraft(input, write.idempotencyKey).catch(error => {
        // Only an unknown outcome is remembered. The error is thrown again, so that useWrite still
        // treats the save as failed.
        if (isOutcomeUnknown(error)) setLost([...lost, typed])
        throw error
      })
      // Reads the saved receipt again. Otherwise its completion would be held back, because it has changed.
      await read(answer.id).catch(() => {})
      // The merged draft goes along because onDone needs what was stored, which can differ from
      // what was typed.
      return { merged, ...answer }
    },
    seen:
      appointmentId && !id
        ? factsIn(appointmentToBillQuery(appointmentId), ({ receipt: other }, typed: ReceiptDraft) =>
            lost.includes(typed) ? undefined : other?.id,
          )
        : undefined,
    changes: ['equipment'],
    done: ({ receiptNo }) => `Taslak kaydedildi (${receiptNo})`,
    failed: 'Fiş kaydedilemedi',
    errorText: maintenanceErrorText,
    // From here on the id is known, so the next save updates this receipt. The lost drafts can go,
    // because this save was merged against them. keep then makes the merged draft the new
    // baseline, with typed as the point from which later edits are measured.
    onDone(saved, typed) {
      setSavedId(saved.id)
      setLost([])
      form.keep(saved.merged, typed)
    },
    // complete sets its question before the save has ended. Without this reset, the question would
    // appear after some later save that wasn't meant to complete anything.
    onFailed: () => setQuestion(null),
  })
  // Returns true if a save was started, not if it succeeded. A draft that passes the check also
  // clears the earlier refusal.
  const submit = () => {
    const reason = refuseDraft(form.draft)
    setRefusal(reason)
    if (!reason) save.run(form.draft)
    return !reason
  }
  /** The server completes the receipt as it is stored, so the question is asked only once all edits are saved. */
  const complete = () => {
    // With unsaved edits, the question is set while the save is still running. It is rendered only
    // when there is an id and isUnsaved is false, so it appears after the save, and not while
    // newer edits are open.
    if (!isUnsaved || submit()) setQuestion('complete')
  }
  // A receipt that can still be edited shows the form's values, any other one those of the server.
  const booked = actions.canEdit ? undefined : receipt
  // draftOf gives the lines new keys on each call. Without the memo, each render of a booked
  // receipt would replace its rows.
  const draft = useMemo(() => (booked ? draftOf(booked) : form.draft), [booked, form.draft])
  const closeQuestion = () => setQuestion(null)
  const title = id ? `Servis Fişi ${receipt?.receiptNo ?? ''}` : NEW_TITLE
  return (
    <Modal title={title} size="4xl" isLocked={save.isPending} onClose={onClose}>
      {receipt && <ReceiptBadges {...receipt} />}
      {receipt && visitJobs && <EarlierReceiptNotice receipt={receipt} visitJobs={visitJobs} />}
      <div className="mt-3 space-y-6">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <EquipmentField draft={draft} isFixed={id !== undefined || firstDraft.equipment !== undefined} form={form} />
          <FormField label="Fiş Tarihi" required>
            <DateInput
              disabled={!actions.canEdit}
              value={draft.receiptDate}
              onValueChange={receiptDate => form.change({ receiptDate })}
            />
          </FormField>
        </div>
        <LaborLines lines={draft.labor} isEditable={actions.canEdit} onChange={form.changeLabor} />
        <PartLines lines={draft.parts} isEditable={actions.canEdit} onChange={form.changeParts} />
        <div className="grid items-start gap-4 cw-sm:grid-cols-2">
          <FormField label="Notlar">
            <TextArea
              rows={4}
              disabled={!actions.canEdit}
              value={draft.notes}
              onChange={event => form.change({ notes: event.target.value })}
            />
          </FormField>
          <ReceiptTotals draft={draft} booked={booked} />
        </div>
      </div>
      <DialogActions>
        <div className="w-full empty:hidden">
          {refusal ? <ErrorState variant="inline" message={refusal} /> : <WriteFailure of={save} title={title} />}
          {saved.isError && !receipt && (
            <ErrorState variant="inline" message="Servis fişi yüklenemedi" onRetry={saved.refetch} />
          )}
        </div>
        {actions.canCancel && (
          <Button look="danger" icon={Ban} className="mr-auto" onClick={() => setQuestion('cancel')}>
            İptal Et
          </Button>
        )}
        <CloseButton disabled={save.isPending} onClose={onClose} />
        {actions.canEdit && (
          <Button
            look={actions.canComplete ? 'secondary' : 'primary'}
            busy={save.isPending && 'Kaydediliyor...'}
            onClick={submit}
          >
            Taslağı Kaydet
          </Button>
        )}
        {actions.canComplete && (
          <Button data-sends icon={Check} disabled={save.isPending} onClick={complete}>
            Tamamla (Stok Düşer)
          </Button>
        )}
        {actions.canInvoice && (
          <Button icon={FileOutput} onClick={() => setQuestion('invoice')}>
            Faturaya Aktar
          </Button>
        )}
      </DialogActions>
      {id && question === 'complete' && !isUnsaved && (
        <CompleteReceipt receiptId={id} total={receiptTotals(draft).total} onClose={closeQuestion} />
      )}
      {id && question === 'cancel' && <CancelReceipt receiptId={id} onClose={closeQuestion} />}
      {id && question === 'invoice' && <InvoiceTransferModal receiptId={id} onClose={closeQuestion} />}
    </Modal>
  )
}

interface EarlierReceiptNoticeProps {
  receipt: ServiceReceipt
  visitJobs: readonly AppointmentJob[]
}

/** Names the work that was recorded at the appointment after its draft: nothing else would put it on the bill. */
function EarlierReceiptNotice({ receipt, visitJobs }: EarlierReceiptNoticeProps) {
  const billed = receipt.laborItems.map(({ description }) => description)
  // Compares exact texts with the stored receipt, not with the form. With "A" and "B" done and "A"
  // billed, only "B" is named. A line typed for "B" counts once it is saved and read again.
  const missing = visitJobs.map(({ description }) => description).filter(name => name && !billed.includes(name))
  // A completed receipt gets its notice even if no work is missing, since further work needs
  // another receipt.
  const isCompleted = receipt.status === MaintenanceReceiptStatus.Completed
  if (!isCompleted && missing.length === 0) return null
  return (
    <Notice tone="amber" className="mt-3">
      {isCompleted
        ? 'Bu randevunun fişi var. Ek iş için "Yeni Fiş" açın.'
        : `Randevudaki şu işler bu fişte yok: ${missing.join(', ')}`}
    </Notice>
  )
}

/** The form's values. They follow the server until the user edits them. */
function useReceiptDraft(firstDraft: ReceiptDraft) {
  // Changes go through updater functions, so several changes in one render build on each other.
  // changeLabor and changeParts keep their identity between renders, so they don't cause the line
  // rows to render again by themselves.
  const [draft, setDraft] = useState(firstDraft)
  const [shown, setShown] = useState(firstDraft)
  // isChanged compares what would be sent. Line keys, stock figures and labour lines without a
  // name don't count as edits, nor does an empty price in place of 0.
  return {
    draft,
    /** The values that edits are compared with. */
    shown,
    isChanged: JSON.stringify(toReceiptInput(draft)) !== JSON.stringify(toReceiptInput(shown)),
    change: (changed: Partial<ReceiptDraft>) => setDraft(before => ({ ...before, ...changed })),
    changeLabor: useCallback(
      (change: (lines: ReceiptDraft['labor']) => ReceiptDraft['labor']) =>
        setDraft(before => ({ ...before, labor: change(before.labor) })),
      [],
    ),
    changeParts: useCallback(
      (change: (lines: ReceiptDraft['parts']) => ReceiptDraft['parts']) =>
        setDraft(before => ({ ...before, parts: change(before.parts) })),
      [],
    ),
    startFrom(now: ReceiptDraft) {
      // The draft is both the baseline and the typed version, so no edit is found and the values
      // of now win. Storing the same result twice leaves isChanged false.
      const next = mergeDraft(draft, draft, now)
      setShown(next)
      setDraft(next)
    },
    /** Called after a save. Edits that were made while the request was under way stay. */
    keep(saved: ReceiptDraft, sent: ReceiptDraft) {
      setShown(saved)
      // Merges into the newest draft, not the one from when the save began. If the notes were sent
      // as "A" and read "AB" by now, "AB" stays and still counts as changed against the saved "A".
      setDraft(typed => mergeDraft(sent, typed, saved))
    },
  }
}

interface EquipmentFieldProps {
  draft: ReceiptDraft
  isFixed: boolean
  form: ReturnType<typeof useReceiptDraft>
}

/**
 * The choice is offered only for a new receipt that was opened without equipment. Otherwise the
 * equipment is plain text.
 */
function EquipmentField({ draft: { equipment }, isFixed, form }: EquipmentFieldProps) {
  if (!isFixed) return <EquipmentChoice chosen={equipment} onChoose={chosen => form.change({ equipment: chosen })} />
  return (
    <div>
      <p className="mb-1 font-medium text-sm">Ekipman</p>
      <p className="min-h-10 rounded-md bg-sunken px-3 py-2">
        {equipment?.name} {equipment?.customerName && `— ${equipment.customerName}`}
      </p>
    </div>
  )
}
