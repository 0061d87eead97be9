import { useQueryClient } from '@tanstack/react-query'
import { use, useEffect, useEffectEvent, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import type { OpenCheck } from '@/features/payments/order'
import { applyLineEdit, type LineEdit } from '@/features/payments/waitingBills'
import { openChecksQuery, posApi } from '@/services/api/pos'
import { type CallOptions, followedUp } from '@/services/http/calls'
import { isOnline } from '@/services/offline/status'
import { beginPayment } from '@/services/offline/sync'
import { refreshSubjects } from '@/services/subjects'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { showApiErrorToast } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'
import { applyResult, lineEditErrorText, ONE_CHANGE_OFFLINE_TEXT, readLineEditResult } from './lineEditing'

/** After the last press on + or −: all presses on a line go out as one change. */
const SENT_AFTER_MS = 500

interface HeldEdit extends LineEdit {
  /** Of the check that the user saw. The server refuses the edit if a colleague has changed the check since. */
  version?: number
  /** Names the user who made the edit: another may sign in before it is sent. */
  options: CallOptions
}

const sendLineEdit = ({ orderId, lineId, quantity, version: expectedVersion, options }: HeldEdit) =>
  quantity > 0
    ? posApi.updateOrderLineQuantity(orderId, lineId, { quantity, expectedVersion }, options)
    : posApi.deleteOrderLine(orderId, lineId, expectedVersion, options)

/** Without a server, a second change of a check would carry its old version, and be refused later. */
const refuseSecondChange = () => void toast.error(ONE_CHANGE_OFFLINE_TEXT, { id: ONE_CHANGE_OFFLINE_TEXT })

/** Changes lines of open checks: on the screen at once, at the server one after the other. */
export function useLineEdits() {
  const queryClient = useQueryClient()
  const place = use(UnsavedChanges)
  const { queryKey } = openChecksQuery()
  const [held, setHeld] = useState<readonly HeldEdit[]>([])
  // Timers and answers need the current edits, not those of the render that started them.
  const latest = useRef(held)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const sending = useRef(Promise.resolve())
  /** Ids of the checks that are being paid. */
  const paying = useRef<readonly string[]>([])

  const hold = (change: (edits: readonly HeldEdit[]) => readonly HeldEdit[]) => {
    latest.current = change(latest.current)
    setHeld(latest.current)
  }
  const refresh = () => refreshSubjects(queryClient, ['floor'])
  const listed = () => queryClient.getQueryData(queryKey) ?? []

  const drop = (isOver: (edit: LineEdit) => boolean) => hold(edits => edits.filter(edit => !isOver(edit)))

  async function send(edit: HeldEdit) {
    const checks = listed()
    const isSameCheck = ({ orderId }: LineEdit) => orderId === edit.orderId
    const isSeen = checks.some(check => check.id === edit.orderId && check.version === edit.version)
    // There were as many presses on + as on −.
    if (isSeen && applyLineEdit(checks, edit) === checks) return drop(other => other === edit)
    try {
      const result = readLineEditResult(await sendLineEdit(edit))
      if (result.queuedOffline) {
        if (latest.current.some(other => other !== edit && isSameCheck(other))) refuseSecondChange()
        return drop(isSameCheck)
      }
      // A poll that began before the edit would bring the old check back.
      await queryClient.cancelQueries({ queryKey })
      queryClient.setQueryData(queryKey, listed => listed && applyResult(applyLineEdit(listed, edit), edit, result))
      drop(other => other === edit)
      hold(edits => edits.map(other => (isSameCheck(other) ? { ...other, version: result.version } : other)))
    } catch (error) {
      drop(isSameCheck)
      showApiErrorToast(error, 'İşlem tamamlanamadı.', { errorText: lineEditErrorText })
    }
    refresh()
  }

  const next = () => latest.current.find(({ orderId }) => !paying.current.includes(orderId))

  /** Settles once the server has answered to everything that the screen shows. */
  function settle(): Promise<void> {
    clearTimeout(timer.current)
    sending.current = sending.current.then(async () => {
      for (let edit = next(); edit; edit = next()) await send(edit)
    })
    return sending.current
  }
  const settleWhenLeft = useEffectEvent(settle)
  useEffect(() => () => void settleWhenLeft(), [])

  const change = (orderId: string, lineId: string, quantity: number) => {
    const isOfOtherLine = (edit: LineEdit) => edit.orderId === orderId && edit.lineId !== lineId
    if (!isOnline() && latest.current.some(isOfOtherLine)) return refuseSecondChange()
    const before = latest.current.find(edit => edit.lineId === lineId) ?? listed().find(({ id }) => id === orderId)
    const edit = { orderId, lineId, quantity, version: before?.version, options: followedUp() }
    hold(edits => [...edits.filter(other => other.lineId !== lineId), edit])
    clearTimeout(timer.current)
    timer.current = setTimeout(settle, SENT_AFTER_MS)
    // Sign-out waits for this write.
    place.noteWrite(wait(SENT_AFTER_MS).then(() => sending.current))
  }

  return {
    change,
    refresh,
    settle,
    /** Edits that are made while `pay` runs are sent after it: the server would book them with the payment. */
    async payAfterEdits<Answer>(checks: readonly OpenCheck[], pay: () => Promise<Answer>) {
      const ids = checks.map(({ id }) => id)
      const endPayment = beginPayment(ids)
      await settle()
      paying.current = [...paying.current, ...ids]
      return pay().finally(() => {
        endPayment()
        paying.current = paying.current.filter(id => !ids.includes(id))
        settle()
      })
    },
    /** True when the check was cancelled together with its last line. */
    async remove(orderId: string, lineId: string) {
      change(orderId, lineId, 0)
      await settle()
      return !queryClient.getQueryData(queryKey)?.some(({ id }) => id === orderId)
    },
    /** The checks with all edits that weren't saved yet. */
    show: (checks: readonly OpenCheck[]) => held.reduce(applyLineEdit<OpenCheck>, checks),
  }
}
