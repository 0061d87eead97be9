import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { POS_ORDER_STATUS, type PosOrder, posApi } from '@/services/api/pos'
import { StockDocumentStatus } from '@/services/enums/stock'
import { useAuthStore } from '@/services/session'
import { refreshSubjects } from '@/services/subjects'
import { Chip } from '@/ui/Chip'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { readResponseErrorCode, showApiErrorToast } from '@/utils/apiErrors'
import { formatMoney } from '@/utils/money'
import { PreviewLines } from './PreviewLines'
import {
  isReceiptRefreshError,
  OTHER_REASON,
  QUICK_REASONS,
  REASON_MAX_LENGTH,
  reversalBlockingReason,
  reversalWarnings,
  reverseErrorText,
  reversePreviewLines,
  validateReversalReason,
} from './reversal'

const PREVIEW_FAILED = 'Geri alınacaklar alınamadı; iptal/iade yapılamaz.'
const FAILED = 'Fiş iptal/iade edilemedi'
/** Also 'floor': it refreshes the hotel's room bills, which list receipts too. */
const CHANGES = ['documents', 'money', 'stock', 'floor'] as const

/** Fetched again each time: sessions may have been used and money moved since. */
const reversePreviewQuery = (id: string) =>
  queryOptions({
    queryKey: ['receipt-reverse-preview', id],
    queryFn: () => posApi.getReversePreview(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
    gcTime: 0,
  })

interface ReceiptReverseDialogProps {
  receipt: PosOrder
  onReversed: (receipt: PosOrder, warnings: string[]) => void
  /** The receipt doesn't exist any more. */
  onGone: () => void
  onClose: () => void
}

/** Shows what will be undone, asks why, and reverses the receipt. */
export function ReceiptReverseDialog({ receipt, onReversed, onGone, onClose }: ReceiptReverseDialogProps) {
  const queryClient = useQueryClient()
  // The user agrees to this version. Should the list bring a newer one meanwhile, the server refuses to reverse it.
  const [expectedVersion] = useState(receipt.version)
  const { firstName, lastName } = useAuthStore(session => session.user) ?? {}
  const preview = useQuery(reversePreviewQuery(receipt.id))

  const leaveOutdated = (error: unknown, fallback: string) => {
    if (!isReceiptRefreshError(error)) return
    refreshSubjects(queryClient, CHANGES)
    showApiErrorToast(error, fallback, { errorText: reverseErrorText })
    onClose()
    if (readResponseErrorCode(error) === 'NOT_FOUND') onGone()
  }
  const leaveAfterPreview = useEffectEvent((error: unknown) => leaveOutdated(error, PREVIEW_FAILED))
  useEffect(() => leaveAfterPreview(preview.error), [preview.error])

  const reverse = useWrite({
    send: (reversal: { reason: string; expectedVersion?: number }, { idempotencyKey }) =>
      posApi.reverseReceipt(receipt.id, reversal, idempotencyKey),
    changes: CHANGES,
    done: 'Fiş iptal/iade edildi',
    failed: FAILED,
    errorText: reverseErrorText,
    onDone(data, { reason: reversalReason }) {
      const reversed = {
        ...receipt,
        orderStatus: POS_ORDER_STATUS.cancelled,
        documentStatus: StockDocumentStatus.Cancelled,
        version: data.version ?? receipt.version,
        reversedAt: data.reversedAt ?? new Date().toISOString(),
        reversedByName: [firstName, lastName].filter(Boolean).join(' ') || receipt.reversedByName,
        reversalReason,
      }
      onReversed(reversed, reversalWarnings(data))
    },
    onFailed: error => leaveOutdated(error, FAILED),
  })
  const form = useForm({
    initialValues: { reason: '' },
    refuse: ({ reason }) => validateReversalReason(reason),
    onSubmit: ({ reason }) => reverse.run({ reason: reason.trim(), expectedVersion }),
  })
  const block = preview.data && reversalBlockingReason(preview.data)
  const { documentNo = receipt.documentNo, totalAmount = receipt.totalAmount } = preview.data ?? {}
  return (
    <RecordDialog
      isFinal
      noValidate
      title="Fişi iptal / iade et"
      subtitle={`Fiş No: ${documentNo || '-'} · Toplam: ${formatMoney(totalAmount)}`}
      size="xl"
      submitLabel="İptal / İade Et"
      submitLook="danger"
      savingLabel="İşleniyor..."
      cancelLabel="Vazgeç"
      form={form}
      save={reverse}
      canSubmit={preview.isSuccess && !block}
      error={(form.refusal && validateReversalReason(form.values.reason)) ?? reverse.failure}
      onClose={onClose}
    >
      <div className="space-y-4">
        <section aria-live="polite" className="rounded-md border border-line p-4">
          <h3 className="mb-2 font-semibold">Geri alınacaklar</h3>
          {preview.isError && <p className="text-red-ink">{reverseErrorText(preview.error, PREVIEW_FAILED)}</p>}
          {preview.isPending && <p className="text-faint">Geri alınacaklar hesaplanıyor...</p>}
          {preview.data && <PreviewLines lines={reversePreviewLines(preview.data)} />}
        </section>
        {block && <p className="font-medium text-red-ink">{block}</p>}
        <Notice tone="amber">
          Bu işlem geri alınamaz. Fiş iptal edilir, tahsilatlar kasa/banka/cari'den düşülür, stok geri yüklenir.
        </Notice>
        <ReasonField form={form} disabled={reverse.isPending} />
      </div>
    </RecordDialog>
  )
}

interface ReasonFieldProps {
  form: ReturnType<typeof useForm<{ reason: string }>>
  disabled: boolean
}

function ReasonField({ form, disabled }: ReasonFieldProps) {
  const reason = form.values.reason.trim()
  return (
    <fieldset disabled={disabled}>
      <div className="mb-3 flex flex-wrap gap-2">
        {QUICK_REASONS.map(text => (
          <Chip
            key={text}
            isChosen={text !== OTHER_REASON && text === reason}
            onClick={() => form.setValue('reason', text === OTHER_REASON ? '' : text)}
          >
            {text}
          </Chip>
        ))}
      </div>
      <FormField label="Neden" required action={<LengthCounter length={reason.length} max={REASON_MAX_LENGTH} />}>
        <TextArea
          data-first-field
          maxLength={REASON_MAX_LENGTH}
          placeholder="İptal / iade nedeni (3–200 karakter)"
          {...form.field('reason')}
        />
      </FormField>
    </fieldset>
  )
}
