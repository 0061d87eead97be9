import { useQueryClient } from '@tanstack/react-query'
import { use, useEffect, useEffectEvent, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import type { OpenCheck } from '@/features/payments/order'
import { applyLineEdit, type LineEdit } from '@/features/payments/waitingBills'
import { openChecksQuery, posApi } from '@/services/api/pos'
import { quiet } from '@/services/http/calls'
import { isOnline } from '@/services/offline/status'
import { refreshSubjects } from '@/services/subjects'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { showApiErrorToast } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'
import { applyResult, lineEditErrorText, ONE_CHANGE_OFFLINE_TEXT, readLineEditResult } from './lineEditing'

/** After the last press on + or −: all presses on a line go out as one change. */
const SENT_AFTER_MS = 500

const sendLineEdit = ({ orderId, lineId, quantity }: LineEdit, expectedVersion: number | undefined) =>
  quantity > 0
    ? posApi.updateOrderLineQuantity(orderId, lineId, { quantity, expectedVersion }, quiet)
    : posApi.deleteOrderLine(orderId, lineId, expectedVersion, quiet)

/** Without a server, a second change of a check would carry its old version, and be refused later. */
const refuseSecondChange = () => void toast.error(ONE_CHANGE_OFFLINE_TEXT, { id: ONE_CHANGE_OFFLINE_TEXT })

/** Changes lines of open checks: on the screen at once, at the server one after the other. */
export function useLineEdits() {
  const queryClient = useQueryClient()
  const place = use(UnsavedChanges)
  const { queryKey } = openChecksQuery()
  const [held, setHeld] = useState<readonly LineEdit[]>([])
  // Timers and answers need the current edits, not those of the render that started them.
  const latest = useRef(held)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const sending = useRef(Promise.resolve())

  const hold = (change: (edits: readonly LineEdit[]) => readonly LineEdit[]) => {
    latest.current = change(latest.current)
    setHeld(latest.current)
  }
  const refresh = () => refreshSubjects(queryClient, ['floor'])

  const drop = (isOver: (edit: LineEdit) => boolean) => hold(edits => edits.filter(edit => !isOver(edit)))

  async function send(edit: LineEdit) {
    const checks = queryClient.getQueryData(queryKey) ?? []
    const isSameCheck = ({ orderId }: LineEdit) => orderId === edit.orderId
    // There were as many presses on + as on −.
    if (applyLineEdit(checks, edit) === checks) return drop(other => other === edit)
    try {
      const version = checks.find(({ id }) => id === edit.orderId)?.version
      const result = readLineEditResult(await sendLineEdit(edit, version))
      if (result.queuedOffline) {
        if (latest.current.some(other => other !== edit && isSameCheck(other))) refuseSecondChange()
        return drop(isSameCheck)
      }
      // A poll that began before the edit would bring the old check back.
      await queryClient.cancelQueries({ queryKey })
      queryClient.setQueryData(queryKey, listed => listed && applyResult(applyLineEdit(listed, edit), edit, result))
      drop(other => other === edit)
    } catch (error) {
      drop(isSameCheck)
      showApiErrorToast(error, 'İşlem tamamlanamadı.', { errorText: lineEditErrorText })
    }
    refresh()
  }

  /** Settles once the server has answered to everything that the screen shows. */
  function settle(): Promise<void> {
    clearTimeout(timer.current)
    sending.current = sending.current.then(async () => {
      for (let [edit] = latest.current; edit; [edit] = latest.current) await send(edit)
    })
    return sending.current
  }
  const settleWhenLeft = useEffectEvent(settle)
  useEffect(() => () => void settleWhenLeft(), [])

  const change = (orderId: string, lineId: string, quantity: number) => {
    const isOfOtherLine = (edit: LineEdit) => edit.orderId === orderId && edit.lineId !== lineId
    if (!isOnline() && latest.current.some(isOfOtherLine)) return refuseSecondChange()
    hold(edits => [...edits.filter(edit => edit.lineId !== lineId), { orderId, lineId, quantity }])
    clearTimeout(timer.current)
    timer.current = setTimeout(settle, SENT_AFTER_MS)
    // Sign-out waits for this write.
    place.noteWrite(wait(SENT_AFTER_MS).then(() => sending.current))
  }

  return {
    change,
    refresh,
    settle,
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
