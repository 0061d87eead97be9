/*
 * Offers one button that approves a store's waiting items of one type, after a question. A click
 * records the type, the time of the list and the number shown; the dialog asks about that record,
 * and confirming sends it. Success and failure both clear it, which closes the dialog.
 */
import { CheckCheck, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { type ApprovalItemType, type ApprovalStore, productApprovalsAdminApi } from '@/services/api/productApprovals'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { useWrite } from '@/ui/useWrite'
import { approveAllQuestion, riskyCount, summarizeApproveAllResult, TYPE_TEXTS } from './decisions'
import { approvalErrorText } from './errorTexts'
import type { ApprovalItemPage } from './serverLists'
import { toastResult } from './toastResult'

interface ApproveAllProps {
  store: ApprovalStore
  type: ApprovalItemType
  page: ApprovalItemPage | undefined
  /** Number of waiting items of this type, as the screen shows it. */
  pending: number
  /**
   * Called after a success, not after a failure.
   */
  onDone: () => void
}

/**
 * Approves all items of a type that were waiting when the list was read. Items that came or changed later keep waiting.
 */
export function ApproveAll({ store, type, page, pending, onDone }: ApproveAllProps) {
  // What the user was asked about, or null while no dialog is open. The list may reload or the
  // type change meanwhile, and the current props would then approve something other than what was
  // confirmed.
  const [asked, setAsked] = useState<{ type: ApprovalItemType; snapshotAt: string; pending: number } | null>(null)
  const approve = useWrite({
    // Reads type and time from the input, not from the props. The idempotency key lets the server
    // recognise a repeated request as the same one.
    send: (input: { type: ApprovalItemType; snapshotAt: string; pending: number }, { idempotencyKey }) =>
      productApprovalsAdminApi.approveAll(
        store.tenantId,
        { snapshotAt: input.snapshotAt, type: input.type },
        idempotencyKey,
      ),
    changes: ['products'],
    failed: 'Toplu onay yapılamadı.',
    errorText: approvalErrorText,
    // The summary needs the number from the question, since the prop may have changed by now.
    onDone(answer, input) {
      toastResult(summarizeApproveAllResult(answer, input.pending))
      setAsked(null)
      onDone()
    },
    // Another try starts from the button again and so takes the snapshot time of the list as it is
    // then.
    onFailed: () => setAsked(null),
  })
  const snapshotAt = page?.snapshotAt?.trim()
  // Without a snapshot time there is no limit to approve up to, so no button is offered; a blank
  // one counts as missing. Either count is enough: with pending at 0 and a totalCount of 3 the
  // button still shows. This return has to stay below the hooks, which React needs in the same
  // order on every render.
  if (!snapshotAt || Math.max(pending, page?.totalCount ?? 0) === 0) return null
  const label = `Mağazanın tüm bekleyen ${TYPE_TEXTS[type].ofStore} onayla`
  return (
    <>
      <Button
        look="secondary"
        size="sm"
        icon={CheckCheck}
        className="mb-2 h-auto whitespace-normal! py-1"
        busy={approve.isPending && label}
        onClick={() => setAsked({ type, snapshotAt, pending })}
      >
        {label}
      </Button>
      {asked && (
        <ConfirmDialog
          title={`Tüm bekleyen ${TYPE_TEXTS[asked.type].plural} onayla`}
          message={approveAllQuestion(store.tenantName, asked.type, { ...asked, risky: riskyCount(page?.items ?? []) })}
          confirmText="Tümünü onayla"
          type="warning"
          icon={TriangleAlert}
          isLoading={approve.isPending}
          lockWhileLoading
          onConfirm={() => approve.run(asked)}
          onClose={() => setAsked(null)}
        />
      )}
    </>
  )
}
