import { useState } from 'react'
import { type OnlineOrderRequest, ordersApi } from '@/services/api/orders'
import { Button } from '@/ui/Button'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { BasketStep } from './BasketStep'
import { type BasketLine, orderedLines, toOrderLines } from './basket'
import { CatalogueStep } from './CatalogueStep'
import { OrderDetailsStep } from './OrderDetailsStep'

const STEPS = ['Ürün Seçimi', 'Sepet', 'Sipariş Bilgileri']
const LAST_STEP = STEPS.length - 1

interface SupplierOnlineOrderModalProps {
  linkId: string
  supplierName: string
  onClose: () => void
}

/** Orders from the catalogue of a linked supplier, at its prices. */
export function SupplierOnlineOrderModal({ linkId, supplierName, onClose }: SupplierOnlineOrderModalProps) {
  const [step, setStep] = useState(0)
  const [search, setSearch] = useState('')
  const order = useWrite({
    send: (data: OnlineOrderRequest, { idempotencyKey }) => ordersApi.createOnlineOrder(data, idempotencyKey),
    changes: ['documents'],
    done: 'Online sipariş oluşturuldu',
    failed: 'Sipariş oluşturulamadı',
    onClose,
  })
  const form = useForm({
    initialValues: {
      basket: [] as readonly BasketLine[],
      warehouseId: '',
      expectedDeliveryDate: '',
      description: '',
    },
    onSubmit({ basket, warehouseId, expectedDeliveryDate, description }) {
      if (step < LAST_STEP) return setStep(step + 1)
      order.run({
        supplierLinkId: linkId,
        warehouseId: warehouseId || undefined,
        expectedDeliveryDate: expectedDeliveryDate || undefined,
        description: description || undefined,
        lines: toOrderLines(basket),
      })
    },
  })
  const { basket } = form.values
  const setBasket = (changed: readonly BasketLine[]) => form.setValue('basket', changed)
  return (
    <RecordDialog
      isFinal
      title={`Online Sipariş - ${supplierName}`}
      size="5xl"
      submitLabel={step < LAST_STEP ? 'İleri' : 'Sipariş Ver'}
      savingLabel="Sipariş Oluşturuluyor..."
      canSubmit={orderedLines(basket).length > 0}
      sideAction={
        step > 0 && (
          <Button look="secondary" disabled={order.isPending} onClick={() => setStep(step - 1)}>
            Geri
          </Button>
        )
      }
      form={form}
      save={order}
      noValidate
      onClose={onClose}
    >
      <StepBar current={step} />
      {step === 0 && (
        <CatalogueStep
          linkId={linkId}
          search={search}
          onSearch={setSearch}
          basket={basket}
          onChange={setBasket}
          onShowBasket={() => setStep(1)}
        />
      )}
      {step === 1 && <BasketStep basket={basket} onChange={setBasket} />}
      {step === LAST_STEP && <OrderDetailsStep supplierName={supplierName} form={form} />}
    </RecordDialog>
  )
}

const StepBar = ({ current }: { current: number }) => (
  <ol className="mb-5 flex flex-wrap gap-x-6 gap-y-2">
    {STEPS.map((label, index) => (
      <li
        key={label}
        aria-current={index === current ? 'step' : undefined}
        className={`flex items-center gap-2 ${index <= current ? 'font-medium text-accent-ink' : 'text-faint'}`}
      >
        <span
          className={`flex size-7 items-center justify-center rounded-full text-sm ${index <= current ? 'bg-accent-soft' : 'bg-sunken'}`}
        >
          {index + 1}
        </span>
        {label}
      </li>
    ))}
  </ol>
)
