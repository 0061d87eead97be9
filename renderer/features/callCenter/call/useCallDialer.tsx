import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { type CallRecord, callCenterApi, type DialRequest, type DialResponse } from '@/services/api/callCenter'
import { quiet } from '@/services/http/calls'
import { refreshSubjects } from '@/services/subjects'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { checkSeen } from '@/ui/seenFacts'
import { readResponseErrorCode, showApiErrorToast } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { answeredCallback, type CallbackViewer } from '../callbacks/callbackRights'
import { callCenterErrorText, DIAL_TEXTS } from '../messages'
import { BUSINESSES, useCallCenterWrite } from '../useCallCenterWrite'
import { useViewer } from '../useViewer'
import { CallResultDialog, type CallSession } from './CallResultDialog'
import { callPhase, resolveTelUri } from './dialRules'
import { moveKeptResult } from './keptResults'
import { openTelLink } from './openCallLinks'

interface Wanted {
  request: DialRequest
  tenantName?: string | null
  /** An earlier try has already looked up the request's callback on the business's card. */
  isRepeated?: boolean
  /** Id of a call that could not be started. The result entered for it moves to the new call. */
  insteadOf?: string
}

/** The agent calls because of these facts, as far as the screen shows them. */
interface Shown {
  /** How often the business was called. */
  callCount?: number
  /** When the callback is due that the call answers. */
  dueAt?: string
}

const FAILED = 'Arama başlatılamadı.'

const sessionOf = ({ request, tenantName }: Wanted, answer: DialResponse): CallSession => ({
  call: { ...answer.call, method: answer.method, status: answer.status },
  tenantName: tenantName ?? answer.call.tenantName,
  callbackId: request.callbackId,
  telUri: resolveTelUri(answer.telUri, answer.phoneNumber),
  fallbackReason: answer.fallbackReason,
  providerMessage: answer.providerMessage,
})

/**
 * Adds the callback that the call answers, as the business's card has it now. Fails if the request's own callback was
 * closed, or if a colleague has called the business or postponed the callback since the screen was fetched.
 */
async function withCallback(
  request: DialRequest,
  viewer: CallbackViewer,
  { callCount, dueAt }: Shown,
): Promise<DialRequest> {
  const card = await callCenterApi.getTenant(request.tenantId, quiet).catch(() => null)
  if (!card) return request
  if (callCount !== undefined) checkSeen(callCount, card.callState.callCount)
  if (!request.callbackId) return { ...request, callbackId: answeredCallback(card.pendingCallbacks, viewer)?.id }
  const callback = card.pendingCallbacks.find(({ id }) => id === request.callbackId)
  if (!callback)
    throw Object.assign(new Error('The callback was closed'), { status: 409, errorCode: 'CALLBACK_CLOSED' })
  if (dueAt) checkSeen(formatIstanbulDateTime(dueAt), formatIstanbulDateTime(callback.dueAt))
  return request
}

/**
 * Calls businesses, one at a time. The page must render `dialogs` outside the view of its query: text typed during a
 * call must survive a failed refresh.
 */
export function useCallDialer() {
  const queryClient = useQueryClient()
  const viewer = useViewer()
  const [target, setTarget] = useState<DialRequest>()
  const sent = useRef<DialRequest>(undefined)
  /** Not part of the request: after a lost answer it has grown, and the retry must still count as the same call. */
  const shown = useRef<Shown>({})
  /** A call placed while the agent enters another result waits for it: its dialog would take the words being typed. */
  const [sessions, setSessions] = useState<readonly CallSession[]>([])
  const [session] = sessions
  const closeSession = () => setSessions(([, ...waiting]) => waiting)
  const [busyBusiness, setBusyBusiness] = useState<Wanted>()

  const write = useCallCenterWrite({
    async send({ request, isRepeated }: Wanted, extra) {
      sent.current = isRepeated ? request : await withCallback(request, viewer, shown.current)
      return callCenterApi.createCall(sent.current, extra.idempotencyKey)
    },
    failed: FAILED,
    showsFailure: true,
    toastsFailure: false,
    async onDone(answer, { request, tenantName, insteadOf }) {
      const opened = sessionOf({ request: sent.current ?? request, tenantName }, answer)
      if (insteadOf) moveKeptResult(insteadOf, opened.call.id)
      setSessions(open => [...open.filter(({ call }) => call.id !== insteadOf), opened])
      if (callPhase(opened.call) === 'tel' && !(await openTelLink(opened.telUri)))
        toast.error('Telefon uygulaması açılamadı. Numarayı kopyalayıp arayabilirsiniz.', {
          id: 'call-center-tel-open',
        })
    },
    onFailed(error, wanted) {
      const { request } = wanted
      if (readResponseErrorCode(error) === 'TENANT_CALL_IN_PROGRESS' && !request.force)
        setBusyBusiness({ ...wanted, request: sent.current ?? request })
      else showApiErrorToast(error, FAILED, { errorText: callCenterErrorText })
    },
  })
  const run = (wanted: Wanted) => {
    if (write.isPending) return
    setTarget(wanted.request)
    write.run(wanted)
  }

  return {
    dial(request: DialRequest, tenantName?: string | null, facts: Shown = {}) {
      if (!write.isPending) shown.current = facts
      run({ request, tenantName })
    },
    isDialing: write.isPending,
    /** The request that is being sent: its button shows that. */
    target: write.isPending ? target : undefined,
    /** Opens the result dialog for an earlier call. */
    enterResult: (call: CallRecord, tenantName?: string | null) =>
      setSessions([
        {
          call,
          tenantName: tenantName ?? call.tenantName,
          callbackId: call.callbackId,
          telUri: resolveTelUri(undefined, call.phoneNumber),
          providerMessage: call.providerMessage,
        },
      ]),
    dialogs: (
      <>
        {session && (
          <CallResultDialog
            key={session.call.id}
            session={session}
            isDialing={write.isPending}
            onUpdate={call => setSessions(open => open.map(one => (one.call.id === call.id ? { ...one, call } : one)))}
            onCallByPhone={() => {
              const { id, tenantId, phoneNumber } = session.call
              const request = { tenantId, phoneNumber, callbackId: session.callbackId, forceTelLink: true }
              run({ request, tenantName: session.tenantName, isRepeated: true, insteadOf: id })
            }}
            onSaved={closeSession}
            onClose={() => {
              closeSession()
              // The exchange may have reported meanwhile how the call ended.
              refreshSubjects(queryClient, BUSINESSES)
            }}
          />
        )}
        {busyBusiness && (
          <ConfirmDialog
            type="warning"
            title={DIAL_TEXTS.busyTitle}
            message={DIAL_TEXTS.busy}
            confirmText={DIAL_TEXTS.callAnyway}
            onClose={() => setBusyBusiness(undefined)}
            onConfirm={() => {
              setBusyBusiness(undefined)
              run({ ...busyBusiness, request: { ...busyBusiness.request, force: true }, isRepeated: true })
            }}
          />
        )}
      </>
    ),
  }
}
export type CallDialer = ReturnType<typeof useCallDialer>
