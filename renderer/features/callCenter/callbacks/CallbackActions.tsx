/*
 * Shows the call button of a callback together with postponing, completing, cancelling and
 * claiming it. The viewer's rights decide first: without them the other actions are left out and
 * the call button is disabled beside a short reason. Completing and claiming write directly,
 * cancelling asks in a dialog first, and postponing and dialling are handed to the parent through
 * `onReschedule` and `dialer`.
 */
import { CalendarClock, Check, Hand, Phone, X } from 'lucide-react'
import { useState } from 'react'
import { callCenterApi, type ScheduledCallback } from '@/services/api/callCenter'
import { CallbackStatus } from '@/services/enums/calls'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type BarAction, ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import type { SeenFacts } from '@/ui/seenFacts'
import type { CallDialer } from '../call/useCallDialer'
import { callCenterErrorText, DIAL_TEXTS } from '../messages'
import { BUSINESSES, useCallCenterWrite } from '../useCallCenterWrite'
import type { Viewer } from '../useViewer'
import { canClaimCallback, canManageCallback } from './callbackRights'

interface CallbackActionsProps {
  callback: ScheduledCallback
  /** When the callback is due: one that a colleague has postponed isn't closed unseen. */
  seen: SeenFacts<unknown>
  tenantName?: string | null
  /** How often the business was called. Undefined in lists of several businesses. */
  callCount?: number
  /** Whether the business is marked as not to be called. Undefined in lists of several businesses. */
  isMarked?: boolean
  cancelQuestion: string
  /** Moves all buttons except the call into a menu where there is little room. */
  folds?: boolean
  viewer: Viewer
  /**
   * Can be shared by several rows: `isDialing` disables the call button in each of them, while
   * `target` tells which one shows itself as busy.
   */
  dialer: CallDialer
  onReschedule: () => void
}

/**
 * One text for completing, claiming and cancelling, which all update the same record.
 */
const FAILED = 'Tekrar arama güncellenemedi.'

/** The viewer's actions for a callback. Each callback has its own writes, so that none waits for another one. */
export function CallbackActions(props: CallbackActionsProps) {
  const { callback, seen, tenantName, callCount, isMarked = false, cancelQuestion, folds = false } = props
  const { viewer, dialer, onReschedule } = props
  const [isCancelling, setCancelling] = useState(false)
  // Passes `seen` along, as cancelling does, because both close the callback on the strength of
  // the due time on screen.
  const complete = useCallCenterWrite({
    send: (id: string) => callCenterApi.updateCallback(id, { status: CallbackStatus.Done }),
    seen,
    done: 'Tekrar arama tamamlandı',
    failed: FAILED,
  })
  // Changes the assignee only, with no status or due time, and so goes without `seen`. The flag
  // `updateAssignee` is sent with the new id.
  const claim = useCallCenterWrite({
    send: (assignedAgentUserId: string) =>
      callCenterApi.updateCallback(callback.id, { updateAssignee: true, assignedAgentUserId }),
    done: 'Tekrar arama üstlenildi',
    failed: FAILED,
  })
  const mayManage = canManageCallback(callback, viewer)
  // Completing and claiming block each other and the opening of the cancel dialog, so that two
  // updates of one callback don't overlap. Postponing stays available.
  const isBusy = complete.isPending || claim.isPending
  const inlineFrom: BarAction['inlineFrom'] = folds ? 'md' : 'always'
  const actions: BarAction[] = [
    { key: 'postpone', label: 'Ertele', icon: CalendarClock, inlineFrom, onClick: onReschedule },
    {
      key: 'complete',
      label: 'Tamamla',
      icon: Check,
      inlineFrom,
      disabled: isBusy,
      onClick: () => complete.run(callback.id),
    },
    { key: 'cancel', label: 'İptal', icon: X, inlineFrom, disabled: isBusy, onClick: () => setCancelling(true) },
    {
      key: 'claim',
      label: 'Üstlen',
      icon: Hand,
      inlineFrom,
      disabled: isBusy,
      hidden: !canClaimCallback(callback, viewer),
      // Without a user id there is nobody to assign, so nothing is sent.
      onClick: () => viewer.userId && claim.run(viewer.userId),
    },
  ]
  // A business marked as not to be called can be dialled by a system admin only. In lists that
  // leave `isMarked` undefined it counts as false, so the button isn't disabled for that reason
  // there. The call count and due time go to the dialer as the figures this row was showing.
  return (
    <>
      <ResponsiveActionBar
        moreIconOnly
        className={folds && mayManage ? 'flex-nowrap! cw-md:flex-wrap!' : ''}
        actions={mayManage ? actions : []}
        leading={
          <Button
            size="sm"
            icon={Phone}
            busy={dialer.target?.callbackId === callback.id && 'Ara'}
            disabled={dialer.isDialing || !mayManage || (isMarked && !viewer.isSystemAdmin)}
            title={mayManage ? undefined : DIAL_TEXTS.notOwner}
            onClick={() =>
              dialer.dial({ tenantId: callback.tenantId, callbackId: callback.id }, tenantName, {
                callCount,
                dueAt: callback.dueAt,
              })
            }
          >
            Ara
          </Button>
        }
        trailing={!mayManage && <span className="text-faint text-sm">{DIAL_TEXTS.notOwner}</span>}
      />
      {isCancelling && (
        <ConfirmWrite
          type="warning"
          title="Tekrar aramayı iptal et"
          message={cancelQuestion}
          confirmText="İptal et"
          send={() => callCenterApi.updateCallback(callback.id, { status: CallbackStatus.Cancelled })}
          seen={seen}
          changes={BUSINESSES}
          done="Tekrar arama iptal edildi"
          failed={FAILED}
          errorText={callCenterErrorText}
          closesOnFailure
          onClose={() => setCancelling(false)}
        />
      )}
    </>
  )
}
