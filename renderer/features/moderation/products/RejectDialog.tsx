/*
 * Collects and checks the reason for rejecting one or more items, then hands the trimmed text to
 * the parent. It sends nothing itself: `onProceed` only leads to the parent's next step. The check
 * is the same function that later builds the request, so both steps apply the same rules.
 */
import { useState } from 'react'
import toast from 'react-hot-toast'
import type { ApprovalItem } from '@/services/api/productApprovals'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { TextArea } from '@/ui/TextInput'
import { approvalItemNames, buildApprovalDecisions, isUnpublishing, REASON_MAX, REJECTION_NOTICE } from './decisions'

interface RejectDialogProps {
  /**
   * If all of them are already approved, the title speaks of taking them off sale instead of
   * rejecting them.
   */
  items: readonly ApprovalItem[]
  /**
   * Locks the dialog and disables both buttons while the request is under way.
   */
  isSending: boolean
  onProceed: (reason: string) => void
  onClose: () => void
}

/** Asks for the reason. Stays open behind the confirmation that follows, so that a failure doesn't lose the text. */
export function RejectDialog({ items, isSending, onProceed, onClose }: RejectDialogProps) {
  // Lives only as long as the dialog is mounted, so the parent must keep rendering it until the
  // decision has succeeded.
  const [reason, setReason] = useState('')
  const proceed = () => {
    // Built only for its error text, which is a string. A valid body is thrown away, because the
    // parent builds it again when it sends.
    const body = buildApprovalDecisions(items, 'reject', reason)
    if (typeof body === 'string') toast.error(body)
    else onProceed(reason.trim())
  }
  return (
    <Modal
      title={isUnpublishing(items) ? 'Yayından kaldır' : 'Reddet'}
      size="lg"
      isLocked={isSending}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p>
          {items.length} kalem: {approvalItemNames(items)}
        </p>
        <Notice tone="amber">{REJECTION_NOTICE}</Notice>
        <FormField
          label={`Gerekçe (zorunlu — mağaza yetkililerine e-postayla iletilir, en çok ${REASON_MAX} karakter)`}
          hint={`${reason.trim().length} / ${REASON_MAX}`}
        >
          <TextArea
            rows={4}
            maxLength={REASON_MAX}
            placeholder="ör. Alkollü içkilerin internetten satışı yasaktır."
            value={reason}
            onChange={event => setReason(event.target.value)}
          />
        </FormField>
      </div>
      <DialogActions>
        <Button look="secondary" disabled={isSending} onClick={onClose}>
          Vazgeç
        </Button>
        <Button disabled={isSending} onClick={proceed}>
          Devam
        </Button>
      </DialogActions>
    </Modal>
  )
}
