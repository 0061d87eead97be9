/*
 * Lets the user choose which goods of one purchase or sale go back, and sends them as a return.
 * The history comes from the server and is parsed by `parseReturnHistory`; typed quantities are
 * laid over its lines, and the result feeds the table, the summary and the request alike.
 * `RETURN_KINDS` holds the texts and API calls in which the two kinds of return differ. `form`
 * collects date, reason and invoice choice, and its submit starts the write of `useReturnGoods`.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { parseReturnHistory, sumReturn, toReturnRequest } from '../returns'
import type { ReturnKind } from './documentRules'
import { EarlierReturns, ReturnLines } from './ReturnLines'
import { useReturnGoods } from './useDocumentWrites'

/** What tells the two returns apart. */
const RETURN_KINDS = {
  sale: {
    title: 'Müşteri İadesi',
    noun: 'satış',
    invoice: 'Satış iade faturası da oluştur (Kurumsal müşteriler için önerilir)',
    loadHistory: stockDocumentsApi.getReturnHistory,
    send: stockDocumentsApi.createReturn,
  },
  purchase: {
    title: 'Tedarikçiye İade',
    noun: 'alış',
    invoice: 'Alış iade faturası da oluştur (Tedarikçiler için önerilir)',
    loadHistory: stockDocumentsApi.getPurchaseReturnHistory,
    send: stockDocumentsApi.createPurchaseReturn,
  },
} satisfies Record<ReturnKind, object>

interface StockReturnDialogProps {
  document: StockDocument
  /**
   * Has to fit the type of the document, as `returnAs` of `documentActions` does: it picks the
   * endpoints, and nothing here compares it with the document.
   */
  kind: ReturnKind
  onClose: () => void
}

/** Goods of a document that go back, at first all that still can. */
export function StockReturnDialog({ document, kind, onClose }: StockReturnDialogProps) {
  // Texts and calls come from one entry, so they can't be mixed up. `loadHistory` is called
  // without its API object, so it must not rely on `this`.
  const { title, noun, invoice, loadHistory, send } = RETURN_KINDS[kind]
  const history = useQuery({
    queryKey: ['returnHistory', document.id, kind],
    // An answer without lines is parsed to null, which counts as loaded and not as an error.
    // `lines` is then empty and nothing can be submitted.
    queryFn: async () => parseReturnHistory(await loadHistory(document.id)),
    meta: { shows: ['documents'] },
    staleTime: 0,
    // A cached history would offer goods that have gone back since.
    gcTime: 0,
  })
  /** What was typed, by line; any other line goes back whole. */
  const [quantities, setQuantities] = useState<Partial<Record<string, number>>>({})
  // Nobody can return more than is left. With 3 available, an untouched line gives 3, a typed 5
  // gives 3, and a typed 0 stays 0 because `??` skips only missing entries. If a reload lowers the
  // 3 to 2, a typed 3 becomes 2 as well.
  const lines = (history.data?.lines ?? []).map(line => ({
    ...line,
    returnQuantity: Math.min(quantities[line.originalLineId] ?? line.availableForReturn, line.availableForReturn),
  }))
  // Worked out from the capped lines at each render, so that the total on the screen belongs to
  // the very quantities that are sent.
  const sum = sumReturn(lines)
  const returnGoods = useReturnGoods(document.id, send, onClose)
  const form = useForm({
    initialValues: { returnDate: toLocalIsoDate(new Date()), returnReason: '', createInvoice: true },
    // Details come from the form, but quantities live outside it and are joined here.
    // `toReturnRequest` leaves out the lines whose quantity is 0.
    onSubmit: details => returnGoods.run(toReturnRequest(lines, details)),
  })
  // `canSubmit` needs no look at the query: until a history has come there are no lines to count.
  // Choosing all empties `quantities`, as a line without an entry goes back whole; choosing none
  // therefore has to write a 0 for each line.
  return (
    <RecordDialog
      title={title}
      subtitle={`Fiş: ${document.documentNo} - Toplam: ${formatMoney(document.totalAmount)}`}
      size="4xl"
      dismissible={false}
      submitLabel="İadeyi Onayla"
      savingLabel="İşleniyor..."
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
      <QueryView
        query={history}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="İade bilgileri yüklenemedi"
      >
        {data =>
          data?.isFullyReturned ? (
            <p className="py-6 text-center text-muted">Bu {noun} fişinin tamamı iade edilmiş. Başka iade yapılamaz.</p>
          ) : (
            <div className="space-y-5">
              {data && data.returns.length > 0 && <EarlierReturns history={data} />}
              <ReturnLines
                lines={lines}
                onChange={(lineId, quantity) => setQuantities({ ...quantities, [lineId]: quantity })}
                onChooseAll={() => setQuantities({})}
                onChooseNone={() =>
                  setQuantities(Object.fromEntries(lines.map(({ originalLineId }) => [originalLineId, 0])))
                }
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
