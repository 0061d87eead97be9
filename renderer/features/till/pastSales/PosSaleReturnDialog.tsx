import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { readingTimeMs, resultMessage } from '@/features/documentParts/results'
import { documentState } from '@/features/documentParts/rules'
import { formatStock } from '@/features/products/stockTexts'
import { sumReturnLines, toReturnRequest } from '@/features/stock/returns'
import { type StockDocument, type StockReturnRequest, stockDocumentsApi } from '@/services/api/stock'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput, selectNumber } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { allFacts, factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { amountReturnedQuery } from './saleRules'

const DONE = 'İade işlemi başarıyla tamamlandı'

interface PosSaleReturnDialogProps {
  sale: StockDocument
  onClose: () => void
}

export function PosSaleReturnDialog({ sale, onClose }: PosSaleReturnDialogProps) {
  /** Quantities to take back, by line id. Lines without one stay with the customer. */
  const [quantities, setQuantities] = useState<Partial<Record<string, number>>>({})
  const lines = (sale.lines ?? []).map(line => ({
    ...line,
    originalLineId: line.id,
    returnQuantity: quantities[line.id] ?? 0,
  }))
  const amountReturned = amountReturnedQuery(sale.id)
  const { isLoading } = useQuery(amountReturned)
  const takeBack = useWrite({
    send: (request: StockReturnRequest, { idempotencyKey }) =>
      stockDocumentsApi.createReturn(sale.id, request, idempotencyKey),
    seen: allFacts(
      documentState(sale.id),
      factsIn(amountReturned, lira => lira),
    ),
    changes: ['documents', 'stock', 'money'],
    failed: 'İade işlemi başarısız',
    onDone(data) {
      const text = resultMessage(data, DONE)
      toast.success(text, { duration: readingTimeMs(text, DONE) })
    },
    onClose,
  })
  const form = useForm({
    initialValues: { returnDate: toLocalIsoDate(new Date()), returnReason: '', createInvoice: false },
    onSubmit: details => takeBack.run(toReturnRequest(lines, details)),
  })
  const sum = sumReturnLines(lines)
  const columns: Column<(typeof lines)[number]>[] = [
    { header: 'Ürün', cell: ({ productName }) => productName },
    {
      header: 'Satış Miktarı',
      className: 'money',
      cell: ({ quantity, productUnit }) => formatStock(quantity, productUnit ?? ''),
    },
    { header: 'Birim Fiyat', from: 'sm', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
    {
      header: 'İade Miktarı',
      cell: ({ id, productName, quantity, returnQuantity }) => (
        <MoneyInput
          aria-label={`${productName} iade miktarı`}
          className="max-w-28 text-right"
          decimals={3}
          value={returnQuantity}
          onFocus={selectNumber}
          onMouseUp={selectNumber}
          onValueChange={typed => setQuantities({ ...quantities, [id]: Math.min(Math.max(typed ?? 0, 0), quantity) })}
        />
      ),
    },
    {
      header: 'İade Tutarı',
      className: 'money',
      cell: line => (line.returnQuantity > 0 ? formatMoney(sumReturnLines([line]).amount) : '-'),
    },
  ]
  return (
    <RecordDialog
      isFinal
      title="Satış İadesi"
      subtitle={`${sale.documentNo} numaralı satış için iade işlemi yapılacak.`}
      size="4xl"
      submitLabel="İadeyi Tamamla"
      savingLabel="İşleniyor..."
      // Pressed earlier, the sum of earlier returns would look like a colleague's new one.
      canSubmit={sum.lineCount > 0 && !isLoading}
      form={form}
      save={takeBack}
      summary={
        <p className="flex justify-between font-semibold">
          <span>Toplam İade:</span>
          <span className="tabular-nums">{formatMoney(sum.amount)}</span>
        </p>
      }
      onClose={onClose}
    >
      <div className="space-y-5">
        <p className="text-muted">İade edilen ürünler stok miktarına geri eklenecektir.</p>
        <DataTable label="İade edilecekler" rows={lines} columns={columns} />
        <div className="grid gap-4 cw-sm:grid-cols-[12rem_1fr]">
          <FormField label="İade Tarihi" required>
            <DateInput {...form.control('returnDate')} />
          </FormField>
          <FormField label="İade Sebebi">
            <TextInput placeholder="İade sebebi..." {...form.field('returnReason')} />
          </FormField>
        </div>
        <Checkbox checked={form.values.createInvoice} onChange={form.handleChange('createInvoice')}>
          Satış iade faturası da oluştur
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
