import { useQuery } from '@tanstack/react-query'
import { type ReactNode, useRef, useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type StockReturnRequest, stockDocumentsApi } from '@/services/api/stock'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { checkSeen } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { isOutcomeUnknown } from '@/ui/tries'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { isSame } from '@/utils/mergeEdits'
import { formatMoney } from '@/utils/money'
import { EarlierReturns, ReturnLines } from './ReturnLines'
import { parseReturnHistory, type ReturnKind, sumReturnLines, toReturnRequest } from './returns'
import { showError, showMessage } from './showResult'

/** The texts and requests in which the two kinds of return differ. */
const RETURN_KINDS = {
  sale: {
    noun: 'satış',
    invoice: 'Satış iade faturası da oluştur (Kurumsal müşteriler için önerilir)',
    loadHistory: stockDocumentsApi.getReturnHistory,
    send: stockDocumentsApi.createReturn,
  },
  purchase: {
    noun: 'alış',
    invoice: 'Alış iade faturası da oluştur (Tedarikçiler için önerilir)',
    loadHistory: stockDocumentsApi.getPurchaseReturnHistory,
    send: stockDocumentsApi.createPurchaseReturn,
  },
} satisfies Record<ReturnKind, object>

interface StockReturnDialogProps {
  /** The stock document that brought or took the goods. */
  documentId: string
  kind: ReturnKind
  title: string
  subtitle?: string
  /** Shown above everything else, for example to name another step that the user has to take. */
  note?: ReactNode
  /** Whether no goods are chosen at first. By default, all returnable goods are. */
  startsEmpty?: boolean
  onReturned?: () => void
  onClose: () => void
}

/** Returns goods of a stock document. */
export function StockReturnDialog({
  documentId,
  kind,
  title,
  subtitle,
  note,
  startsEmpty = false,
  onReturned,
  onClose,
}: StockReturnDialogProps) {
  const { noun, invoice, loadHistory, send } = RETURN_KINDS[kind]
  const history = useQuery({
    queryKey: ['returnHistory', documentId, kind],
    queryFn: async () => parseReturnHistory(await loadHistory(documentId)),
    // Refetched only by `returnGoods`. After a lost answer, the retry must send the same lines: a refreshed history would
    // choose other goods, which would be returned as well.
    meta: { shows: [] },
    staleTime: 0,
    // A cached history would offer goods that have gone back since.
    gcTime: 0,
  })
  /** Typed quantities by line. Every other line is returned whole or not at all, as `isWhole` says. */
  const [quantities, setQuantities] = useState<Partial<Record<string, number>>>({})
  const [isWhole, setWhole] = useState(!startsEmpty)
  const lines = (history.data?.lines ?? []).map(line => ({
    ...line,
    returnQuantity: Math.min(
      quantities[line.originalLineId] ?? (isWhole ? line.availableForReturn : 0),
      line.availableForReturn,
    ),
  }))
  const choose = (whole: boolean) => {
    setQuantities({})
    setWhole(whole)
  }
  const sum = sumReturnLines(lines)
  /** The last request, if it may have been booked. */
  const tried = useRef<StockReturnRequest>(undefined)
  const returnGoods = useWrite({
    async send(request: StockReturnRequest, write) {
      // A colleague may have taken back the same goods. After a lost answer, the newest return may be this one.
      if (!tried.current) {
        const { data: now } = await history.refetch({ throwOnError: true })
        checkSeen(history.data?.returns.length, now?.returns.length)
      }
      tried.current = request
      return send(documentId, request, write.idempotencyKey)
    },
    changes: ['documents', 'stock', 'money'],
    failed: 'İade işlemi sırasında bir hata oluştu',
    notifyFailure: showError,
    onFailed(error) {
      if (isOutcomeUnknown(error)) return
      tried.current = undefined
      history.refetch()
    },
    onDone: answer => showMessage(answer, 'İade işlemi başarıyla tamamlandı!'),
    onClose() {
      onClose()
      onReturned?.()
    },
  })
  const form = useForm({
    initialValues: { returnDate: toLocalIsoDate(new Date()), returnReason: '', createInvoice: true },
    onSubmit(details) {
      const request = toReturnRequest(lines, details)
      if (tried.current && !isSame(tried.current, request)) {
        // Another return is sent only after the user has seen whether the earlier one was booked.
        tried.current = undefined
        history.refetch()
      }
      returnGoods.run(request)
    },
  })
  return (
    <RecordDialog
      isFinal
      title={title}
      subtitle={subtitle}
      size="4xl"
      submitLabel="İadeyi Onayla"
      savingLabel="İşleniyor..."
      cancelLabel={startsEmpty ? 'Vazgeç' : undefined}
      canSubmit={sum.lineCount > 0}
      form={form}
      save={returnGoods}
      summary={
        sum.lineCount > 0 && (
          <p className="flex flex-wrap items-baseline justify-between gap-2">
            <span className="text-muted">
              {sum.lineCount} kalem, toplam {formatStock(sum.quantity)} adet
            </span>
            <span>
              İade Edilecek Toplam: <strong className="text-lg tabular-nums">{formatMoney(sum.amount)}</strong>
            </span>
          </p>
        )
      }
      onClose={onClose}
    >
      {note}
      <QueryView
        query={history}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="İade bilgileri yüklenemedi"
      >
        {data =>
          !data ? (
            <ErrorState message="İade bilgisi okunamadı" onRetry={() => history.refetch()} />
          ) : data.isFullyReturned ? (
            <p className="py-6 text-center text-muted">Bu {noun} fişinin tamamı iade edilmiş. Başka iade yapılamaz.</p>
          ) : (
            <div className="space-y-5">
              {data.returns.length > 0 && <EarlierReturns history={data} />}
              <ReturnLines
                lines={lines}
                onChange={(lineId, quantity) => setQuantities({ ...quantities, [lineId]: quantity })}
                onChooseAll={() => choose(true)}
                onChooseNone={() => choose(false)}
              />
              <div className="grid gap-4 cw-sm:grid-cols-[12rem_1fr]">
                <FormField label="İade Tarihi" required>
                  <DateInput {...form.control('returnDate')} />
                </FormField>
                <FormField label="İade Nedeni (Opsiyonel)">
                  <TextInput placeholder="Örn: Ürün arızalı" {...form.field('returnReason')} />
                </FormField>
              </div>
              <Checkbox checked={form.values.createInvoice} onChange={form.handleChange('createInvoice')}>
                {invoice}
              </Checkbox>
            </div>
          )
        }
      </QueryView>
    </RecordDialog>
  )
}
