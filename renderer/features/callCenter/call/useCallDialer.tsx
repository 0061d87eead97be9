import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type CallRecord, callCenterApi, type DialRequest, type DialResponse } from '@/services/api/callCenter'
import { quiet } from '@/services/http/calls'
import { refreshSubjects } from '@/services/subjects'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { readResponseErrorCode, showApiErrorToast } from '@/utils/apiErrors'
import { answeredCallback, type CallbackViewer } from '../callbacks/callbackRights'
import { callCenterErrorText, DIAL_TEXTS, showWarning } from '../messages'
import { BUSINESSES, useCallCenterWrite } from '../useCallCenterWrite'
import { useViewer } from '../useViewer'
import { CallResultDialog, type CallSession } from './CallResultDialog'
import { callPhase, resolveTelUri } from './dialRules'
import { openTelLink } from './openCallLinks'

interface Wanted {
  request: DialRequest
  tenantName?: string | null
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

/** The request with the callback that it answers, as the business's card says now; null if that was closed meanwhile. */
async function withCallback(request: DialRequest, viewer: CallbackViewer): Promise<DialRequest | null> {
  const card = await callCenterApi.getTenant(request.tenantId, quiet).catch(() => null)
  if (!card) return request
  if (!request.callbackId) return { ...request, callbackId: answeredCallback(card.pendingCallbacks, viewer)?.id }
  return card.pendingCallbacks.some(({ id }) => id === request.callbackId) ? request : null
}

/**
 * Rings up businesses, one at a time. The page draws `dialogs` beside what it loads: what is written during a call must
 * outlive a failed refresh.
 */
export function useCallDialer() {
  const queryClient = useQueryClient()
  const viewer = useViewer()
  const [target, setTarget] = useState<DialRequest>()
  const [session, setSession] = useState<CallSession>()
  const [busyBusiness, setBusyBusiness] = useState<Wanted>()

  const write = useCallCenterWrite({
    send: ({ request }: Wanted, { idempotencyKey }) => callCenterApi.createCall(request, idempotencyKey),
    failed: FAILED,
    showsFailure: true,
    toastsFailure: false,
    async onDone(answer, wanted) {
      setTarget(undefined)
      const opened = sessionOf(wanted, answer)
      setSession(opened)
      if (callPhase(opened.call) === 'tel' && !(await openTelLink(opened.telUri)))
        toast.error('Telefon uygulaması açılamadı. Numarayı kopyalayıp arayabilirsiniz.', {
          id: 'call-center-tel-open',
        })
    },
    onFailed(error, wanted) {
      setTarget(undefined)
      if (readResponseErrorCode(error) === 'TENANT_CALL_IN_PROGRESS' && !wanted.request.force) setBusyBusiness(wanted)
      else showApiErrorToast(error, FAILED, { errorText: callCenterErrorText })
    },
  })
  const isDialing = target !== undefined || write.isPending
  const dialAsItIs = (request: DialRequest, tenantName?: string | null) => {
    if (isDialing) return
    setTarget(request)
    write.run({ request, tenantName })
  }
  const dial = async (wanted: DialRequest, tenantName?: string | null) => {
    if (isDialing) return
    setTarget(wanted)
    const request = await withCallback(wanted, viewer)
    if (request) return write.run({ request, tenantName })
    setTarget(undefined)
    showWarning(DIAL_TEXTS.callbackClosed)
    refreshSubjects(queryClient, BUSINESSES)
  }

  return {
    dial,
    isDialing,
    /** What is being dialled: its button shows it. */
    target,
    /** For a call of earlier. */
    enterResult: (call: CallRecord, tenantName?: string | null) =>
      setSession({
        call,
        tenantName: tenantName ?? call.tenantName,
        callbackId: call.callbackId,
        telUri: resolveTelUri(undefined, call.phoneNumber),
        providerMessage: call.providerMessage,
      }),
    dialogs: (
      <>
        {session && (
          <CallResultDialog
            key={session.call.id}
            session={session}
            isDialing={isDialing}
            onUpdate={call => setSession(now => (now?.call.id === call.id ? { ...now, call } : now))}
            onCallByPhone={() => {
              const { tenantId, phoneNumber } = session.call
              dialAsItIs(
                { tenantId, phoneNumber, callbackId: session.callbackId, forceTelLink: true },
                session.tenantName,
              )
            }}
            onSaved={() => setSession(undefined)}
            onClose={() => {
              setSession(undefined)
              // The exchange may have told meanwhile how the call ended.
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
              dialAsItIs({ ...busyBusiness.request, force: true }, busyBusiness.tenantName)
            }}
          />
        )}
      </>
    ),
  }
}
export type CallDialer = ReturnType<typeof useCallDialer>
