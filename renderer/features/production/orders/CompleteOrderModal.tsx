/*
 * Dialog that reports a work order as completed. It starts from the planned or already recorded
 * quantities, shows the costs from the recipe and takes extra costs and notes. On submit a
 * quantity of zero or less is refused, and one far from the plan has to be confirmed. The rates at
 * the bottom are worked out from the current form values, so they follow the typing.
 */
import { formatStock } from '@/features/products/stockTexts'
import { type ProductionCompletion, type ProductionOrder, productionOrdersApi } from '@/services/api/production'
import { FormField } from '@/ui/FormField'
import { LabeledValue } from '@/ui/LabeledValue'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTlPrice } from '@/utils/money'
import { percentOf } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { productionErrorText } from '../errorText'
import { wastePercent } from './orderRules'

/** A cost that couldn't be read must not be shown as 0. */
const costText = (lira: number | null | undefined) => (lira == null ? '-' : formatTlPrice(lira))

interface CompleteOrderModalProps {
  order: ProductionOrder
  onClose: () => void
}

/** Asks for the quantities that were really produced. The server then computes the costs and moves the goods. */
export function CompleteOrderModal({ order, onClose }: CompleteOrderModalProps) {
  // Completion touches more than the order, so 'stock' is named as changed beside 'production';
  // otherwise views of the stock would not be told of it. The idempotency key goes along because
  // completing the same order twice would move goods twice.
  const complete = useWrite({
    send: (completion: ProductionCompletion, { idempotencyKey }) =>
      productionOrdersApi.complete(order.id, completion, idempotencyKey),
    changes: ['production', 'stock'],
    done: 'İş emri başarıyla tamamlandı',
    failed: 'İş emri tamamlanırken bir hata oluştu',
    errorText: productionErrorText,
    onClose,
  })
  // An order without a planned quantity counts as 0, which also turns off the comparison in
  // `doubt`.
  const { plannedQuantity = 0 } = order
  // `||` makes a recorded quantity of 0 fall back to the plan, so an order planned at 100 with
  // nothing recorded yet starts at 100. Waste uses `??`, since 0 is a proper value there.
  const form = useForm({
    initialValues: {
      producedQuantity: order.producedQuantity || plannedQuantity,
      wasteQuantity: order.wasteQuantity ?? 0,
      extraLaborCost: 0,
      extraOverheadCost: 0,
      notes: '',
    },
    // Written as 'greater than 0 or refuse', so NaN is refused as well.
    refuse: ({ producedQuantity }) => (producedQuantity > 0 ? undefined : "Üretilen miktar 0'dan büyük olmalıdır"),
    // Returning nothing lets the submit go on; returning an object describes the question to ask.
    // With 100 planned, 50 to just under 200 passes without a question, while 49 or 200 is asked
    // about. A decimal slip gives 10 or 1000, both well outside. Without a planned quantity there
    // is nothing to compare with.
    doubt({ producedQuantity }) {
      // With a misplaced decimal comma, ten times the goods would be moved, or a tenth.
      const isLikely = producedQuantity * 2 >= plannedQuantity && producedQuantity < plannedQuantity * 2
      if (isLikely || plannedQuantity <= 0) return
      return {
        title: 'Miktarı Kontrol Edin',
        message: `Planlanan ${formatStock(plannedQuantity)}, girilen ${formatStock(producedQuantity)}. Yine de tamamlansın mı?`,
        confirmText: 'Tamamla',
      }
    },
    // Extra costs of 0 and empty notes are turned into undefined, so they count as not given. The
    // produced quantity goes out as it is, since `refuse` has ruled out 0.
    onSubmit: ({ producedQuantity, wasteQuantity, extraLaborCost, extraOverheadCost, notes }) =>
      complete.run({
        producedQuantity,
        wasteQuantity: wasteQuantity || undefined,
        extraLaborCost: extraLaborCost || undefined,
        extraOverheadCost: extraOverheadCost || undefined,
        notes: notes || undefined,
      }),
  })
  // Taken from the form and not from the order, because the yield and waste rates have to match
  // what is about to be sent.
  const { producedQuantity, wasteQuantity } = form.values
  return (
    <RecordDialog
      isFinal
      title="İş Emrini Tamamla"
      subtitle={joined(' · ', `İş Emri: ${order.orderNo}`, order.productName)}
      size="xl"
      showCloseButton={false}
      noValidate
      submitLabel="Tamamla"
      savingLabel="Tamamlanıyor..."
      form={form}
      save={complete}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-3">
        <dl>
          <LabeledValue label="Planlanan Miktar" value={formatStock(plannedQuantity)} />
        </dl>
        <FormField label="Üretilen Miktar" required>
          <MoneyInput decimals={3} data-first-field {...numberField(form, 'producedQuantity')} />
        </FormField>
        <FormField label="Fire Miktarı">
          <MoneyInput decimals={3} {...numberField(form, 'wasteQuantity')} />
        </FormField>
      </div>
      <section className="my-4 rounded-md bg-sunken p-4">
        <h3 className="mb-2 font-medium">Reçeteden Gelen Maliyetler</h3>
        <dl className="grid grid-cols-2 gap-4">
          <LabeledValue label="İşçilik (Reçete)" value={costText(order.bomLaborCost ?? order.laborCost)} />
          <LabeledValue label="Genel Gider (Reçete)" value={costText(order.bomOverheadCost ?? order.overheadCost)} />
        </dl>
      </section>
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ek İşçilik Maliyeti (TL)">
          <MoneyInput emptyWhenZero placeholder="0" {...numberField(form, 'extraLaborCost')} />
        </FormField>
        <FormField label="Ek Genel Gider (TL)">
          <MoneyInput emptyWhenZero placeholder="0" {...numberField(form, 'extraOverheadCost')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={3} placeholder="Tamamlama notları..." {...form.field('notes')} />
        </FormField>
      </div>
      <p className="mt-4 flex flex-wrap gap-x-6">
        <span>
          Verim Oranı: <strong>%{percentOf(producedQuantity, plannedQuantity)}</strong>
        </span>
        <span>
          Fire Oranı: <strong className="text-red-ink">%{wastePercent(producedQuantity, wasteQuantity)}</strong>
        </span>
      </p>
      <p className="mt-1 text-faint text-sm">Hammadde maliyeti ve makine maliyeti otomatik hesaplanır</p>
    </RecordDialog>
  )
}
