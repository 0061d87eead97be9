import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { openChecksQuery, type PosOrder, posApi } from '@/services/api/pos'
import { quiet } from '@/services/http/calls'
import { refreshSubjects } from '@/services/subjects'
import { QUEUED_OFFLINE_TEXT } from '@/ui/useWrite'
import { wait } from '@/utils/wait'
import { applyLineEdit, type LineEdit, lineEditErrorText, readLineEditResult } from './lineEditing'

/** A slow network must not hold a check for long. */
const LONGEST_REFRESH_MS = 8000

const sendLineEdit = ({ orderId, lineId, quantity }: LineEdit, expectedVersion: number | undefined) =>
  quantity > 0
    ? posApi.updateOrderLineQuantity(orderId, lineId, { quantity, expectedVersion }, quiet)
    : posApi.deleteOrderLine(orderId, lineId, expectedVersion, quiet)

/** Changes lines of open checks, one at a time for each check. */
export function useLineEdits() {
  const queryClient = useQueryClient()
  // Not the state below: a second press may come before React has drawn the first one's.
  const running = useRef(new Set<string>())
  const [busyIds, setBusyIds] = useState<readonly string[]>([])

  const refresh = () => Promise.race([refreshSubjects(queryClient, ['floor']), wait(LONGEST_REFRESH_MS)])

  const apply = async (check: PosOrder, edit: LineEdit) => {
    const result = readLineEditResult(await sendLineEdit(edit, check.version))
    if (result.queuedOffline) {
      toast(QUEUED_OFFLINE_TEXT)
      return false
    }
    const { queryKey } = openChecksQuery()
    // A poll that began before the edit would bring the old check back.
    await queryClient.cancelQueries({ queryKey })
    queryClient.setQueryData(queryKey, checks => checks && applyLineEdit(checks, edit, result))
    return result.documentCancelled
  }

  return {
    busyIds,
    refresh,
    /** True when the check was cancelled together with its last line. */
    async edit(check: PosOrder, lineId: string, quantity: number): Promise<boolean> {
      if (running.current.has(check.id)) return false
      running.current.add(check.id)
      setBusyIds([...running.current])
      try {
        return await apply(check, { orderId: check.id, lineId, quantity })
      } catch (error) {
        toast.error(lineEditErrorText(error, 'İşlem tamamlanamadı.'))
        return false
      } finally {
        await refresh()
        running.current.delete(check.id)
        setBusyIds([...running.current])
      }
    },
  }
}
