/*
 * Shows a call and collects its result. The details go into one `about` block, which appears above
 * the form if the viewer may set the outcome, and above an explanation if not. Newer data from the
 * exchange leaves through `onUpdate` and returns as a changed `session`. The typed values live in
 * a store outside React's state, kept per call, so that a result left for later is still there
 * when the call is opened again.
 */
import { type ReactNode, useEffect, useState } from 'react'
import type { CallResultPayload } from '@/services/api/callCenter'
import { type CallRecord, callCenterApi } from '@/services/api/callCenter'
import { DialogClose, Modal } from '@/ui/Modal'
import { RecordDialog } from '@/ui/RecordDialog'
import { createFormStore, useForm } from '@/ui/useForm'
import { CallMethodBadge, CallStatusBadge } from '../badges'
import { formatCallDuration } from '../duration'
import { callFallbackReasonText } from '../messages'
import { useCallCenterWrite } from '../useCallCenterWrite'
import { CallPhaseNotice } from './CallPhaseNotice'
import { CallResultFields } from './CallResultFields'
import { emptyResult, validateCallResult } from './callResult'
import { callPhase } from './dialRules'
import { keptResultOf } from './keptResults'
import { useAutomaticSync, useCallSync } from './useCallSync'

/** A call whose result waits to be entered. */
export interface CallSession {
  call: CallRecord
  tenantName?: string | null
  /** The callback that the call answers. */
  callbackId?: string | null
  telUri?: string
  fallbackReason?: string | null
  providerMessage?: string | null
}

interface CallResultDialogProps {
  session: CallSession
  isDialing: boolean
  /** Called when the exchange has sent newer data of the call. */
  onUpdate: (call: CallRecord) => void
  /** Tries the telephone link after the exchange refused. */
  onCallByPhone: () => void
  onSaved: () => void
  /** Leaves the result for later. */
  onClose: () => void
}

const TITLE = 'Arama Sonucu'

export function CallResultDialog({ session, ...actions }: CallResultDialogProps) {
  const { onUpdate, onSaved, onClose } = actions
  // Both ways of syncing report through `onUpdate`: `sync` runs when the agent presses the button,
  // `syncQuietly` is handed to the automatic sync.
  const { isSyncing, sync, syncQuietly } = useCallSync(onUpdate)
  useAutomaticSync(session.call, syncQuietly)
  const about = <AboutCall session={session} isSyncing={isSyncing} onSync={() => sync(session.call.id)} {...actions} />
  // The call's record decides, not the role of the viewer, so no separate check is made here. The
  // details and the sync button stay available in both views.
  if (session.call.canSetOutcome)
    return <ResultForm call={session.call} about={about} onSaved={onSaved} onClose={onClose} />
  return (
    <Modal title={TITLE} size="2xl" onClose={onClose}>
      {about}
      <p className="mt-4 text-muted">
        Bu aramanın sonucunu yalnızca aramayı yapan temsilci veya sistem yöneticisi girebilir.
      </p>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

interface ResultFormProps extends Pick<CallResultDialogProps, 'onSaved' | 'onClose'> {
  call: CallRecord
  about: ReactNode
}

function ResultForm({ call, about, onSaved, onClose }: ResultFormProps) {
  // A mutable holder for this call's ID. Assigning its `store` causes no render, which suits it,
  // since the form reads from the store itself.
  const kept = keptResultOf(call.id)
  // The initialiser runs once per mount, so a render caused by newer call data doesn't replace the
  // store and the agent's typing survives. Input kept from an earlier opening has priority over an
  // empty result.
  const [store] = useState(() => kept.store ?? createFormStore(emptyResult()))
  // Ends the subscription on unmount, because the effect returns what `subscribe` returns.
  useEffect(
    () =>
      store.subscribe(({ values }, before) => {
        // Keeps the store only once the values themselves have changed. A dialog that is opened
        // and closed untouched leaves nothing behind, and changes to other parts of the store
        // don't count.
        if (values !== before.values) kept.store = store
      }),
    [store, kept],
  )
  const save = useCallCenterWrite({
    // `callId` is part of the input: otherwise the same words about the next call would be sent with the same
    // idempotency key.
    send: ({ callId, payload }: { callId: string; payload: CallResultPayload }, { idempotencyKey }) =>
      callCenterApi.setOutcome(callId, payload, idempotencyKey),
    done: 'Arama sonucu kaydedildi',
    failed: 'Sonuç kaydedilemedi.',
    about: store,
    // A saved result is no longer a draft. Without this, opening the call again would bring the
    // old input back.
    onDone: () => {
      kept.store = undefined
    },
    onClose: onSaved,
  })
  // For a kept store, the initial values are still the empty result it was created with, while the
  // typed values are in its current state.
  const form = useForm({
    initialValues: store.getInitialState().values,
    store,
    // The rules depend on how the call was made, so the method goes in with the values. The
    // validation returns either an error or a payload, and here the error alone matters.
    refuse(values) {
      const result = validateCallResult(values, call.method)
      return 'error' in result ? result.error : undefined
    },
    // Validates again to obtain the payload, since `refuse` can return nothing but a text. The
    // `in` test also narrows the type, so a result with an error can't be sent.
    onSubmit(values) {
      const result = validateCallResult(values, call.method)
      if ('payload' in result) save.run({ callId: call.id, payload: result.payload })
    },
  })
  return (
    <RecordDialog
      isFinal
      title={TITLE}
      size="2xl"
      form={form}
      save={save}
      noValidate
      submitLabel="Sonucu kaydet"
      cancelLabel="Sonra gir"
      onClose={onClose}
    >
      {about}
      <CallResultFields form={form} method={call.method} />
    </RecordDialog>
  )
}

interface AboutCallProps extends Omit<CallResultDialogProps, 'onUpdate' | 'onSaved' | 'onClose'> {
  isSyncing: boolean
  onSync: () => void
}

/**
 * Empty parts of the contact line are filtered out, so a call without a contact name shows the
 * number alone, with no stray separator. A duration of 0 is shown here, because just null and
 * undefined are skipped, although the notice below omits it. The reason for falling back to the
 * telephone is hidden in the `failed` phase, where the notice reports the exchange's refusal.
 */
function AboutCall({ session, ...actions }: AboutCallProps) {
  const { call, tenantName, callbackId, fallbackReason } = session
  return (
    <div className="space-y-3">
      <div className="flex flex-wrap items-start gap-2">
        <div className="mr-auto min-w-0">
          <p className="font-semibold wrap-anywhere">{tenantName || 'İşletme'}</p>
          <p className="text-muted">{[call.contactName, call.phoneNumber].filter(Boolean).join(' · ')}</p>
        </div>
        <CallMethodBadge value={call.method} />
        <CallStatusBadge value={call.status} />
        {call.durationSeconds != null && <span>Süre: {formatCallDuration(call.durationSeconds)}</span>}
      </div>
      <CallPhaseNotice session={session} {...actions} />
      {fallbackReason && callPhase(call) !== 'failed' && (
        <p className="text-faint text-sm">{callFallbackReasonText(fallbackReason)}</p>
      )}
      {callbackId && (
        <p className="text-faint text-sm">
          Bu arama bir tekrar arama talebini karşılıyor; “Ulaşılamadı” dışındaki bir sonuç girilince talep otomatik
          kapanır.
        </p>
      )}
    </div>
  )
}
