/*
 * Dialog that creates a work order or edits a given one. `useOrderGoods` supplies the choices of
 * products and recipes for the current form values, and also `unitOf`, which finds the unit when
 * the order is saved. Choosing a recipe can fill in the product, as long as the user hasn't picked
 * one. On submit `orderRefusal` checks the values before `save` sends them.
 */
import { useState } from 'react'
import {
  allMachinesQuery,
  type BillOfMaterials,
  type ProductionMachine,
  type ProductionOrder,
  productionOrdersApi,
} from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { MachineStatus, PRODUCTION_PRIORITY_LABELS, ProductionPriority } from '@/services/enums/production'
import { byCode, ChoiceField } from '@/ui/ChoiceField'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { useRecordChoice } from '@/ui/RecordChoice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalTimeInput } from '@/utils/localTimes'
import { productionErrorText } from '../errorText'
import { orderRefusal } from './orderRules'
import { useOrderGoods } from './useOrderGoods'

const PRIORITY_OPTIONS = toSelectOptions(PRODUCTION_PRIORITY_LABELS)

/**
 * A new order starts with a quantity of 1 and normal priority. Ids start as '' when nothing is
 * chosen, and the times pass through `toLocalTimeInput` to fit the datetime inputs.
 */
const firstValues = (order?: ProductionOrder) => ({
  productId: order?.productId ?? '',
  bomId: order?.bomId ?? '',
  machineId: order?.machineId ?? '',
  plannedQuantity: order?.plannedQuantity ?? 1,
  priority: order?.priority ?? ProductionPriority.Normal,
  plannedStartDate: toLocalTimeInput(order?.plannedStartDate),
  plannedEndDate: toLocalTimeInput(order?.plannedEndDate),
  notes: order?.notes ?? '',
})
type Values = ReturnType<typeof firstValues>

/**
 * An order may name a machine that is no longer active and so is filtered out here. The machine
 * field is therefore also given the name stored with the order.
 */
const onlyActive = (machines: ProductionMachine[]) => machines.filter(({ status }) => status === MachineStatus.Active)

interface OrderFormModalProps {
  /** Undefined for a new record. */
  order?: ProductionOrder
  onClose: () => void
}

export function OrderFormModal({ order, onClose }: OrderFormModalProps) {
  const save = useWrite({
    // The unit isn't a form field, so it is looked up first and the request waits for it; if the
    // lookup fails, nothing is sent. The recipe id goes out under both `bomId` and
    // `billOfMaterialId`. `unitOf` is declared further down, which works because this runs after
    // the render has finished.
    async send(values: Values, { idempotencyKey }) {
      const input = { ...values, billOfMaterialId: values.bomId, unit: await unitOf(values) }
      return order ? productionOrdersApi.update(order.id, input) : productionOrdersApi.create(input, idempotencyKey)
    },
    changes: ['production'],
    done: order ? 'İş emri başarıyla güncellendi' : 'İş emri başarıyla oluşturuldu',
    failed: order ? 'İş emri güncellenirken bir hata oluştu' : 'İş emri oluşturulurken bir hata oluştu',
    errorText: productionErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: firstValues(order),
    units: ['productId', 'bomId'],
    refuse: orderRefusal,
    onSubmit: save.run,
  })
  const { productId, bomId, machineId } = form.values
  const { products, recipes, unitOf } = useOrderGoods(form.values)
  // The filter is a function outside the component, so it stays the same from render to render and
  // the query needn't select again each time.
  const machines = useRecordChoice({ ...allMachinesQuery(), select: onlyActive }, machineId, byCode)
  /** The product that came with the recipe. Another recipe replaces it, but not a product that the user has chosen. */
  const [filledProductId, setFilledProductId] = useState('')
  // The recipe is set in any case; the rest decides about the product. In a new order both ids
  // start as '', so a recipe for product P1 fills in P1, and a later one for P2 replaces it.
  const chooseRecipe = (id: string, recipe?: BillOfMaterials) => {
    form.setValue('bomId', id)
    // A product that differs from the last filled one was chosen by the user or came with the
    // edited order, so it stays.
    if (productId !== filledProductId) return
    // Without a recipe, the product that was filled in is cleared again. The value is remembered
    // as well as set, since the next choice compares the two.
    const filled = recipe?.productId ?? ''
    setFilledProductId(filled)
    form.setValue('productId', filled)
  }
  return (
    <RecordDialog
      title={order ? 'İş Emri Düzenle' : 'Yeni İş Emri'}
      size="2xl"
      showCloseButton={false}
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <ChoiceField
          label="Ürün"
          required
          placeholder="Ürün seçin..."
          choice={products}
          ownName={order?.productName ?? recipes.find(bomId)?.productName}
          onChange={id => form.setValue('productId', id)}
        />
        <ChoiceField
          label="Reçete (BOM)"
          required
          placeholder="Reçete seçin..."
          choice={recipes}
          ownName={order?.bomName}
          onChange={chooseRecipe}
        />
        <ChoiceField
          label="Makine"
          placeholder="Makine seçin..."
          choice={machines}
          ownName={order?.machineName}
          onChange={id => form.setValue('machineId', id)}
        />
        <div className="grid grid-cols-2 gap-4">
          <FormField label="Planlanan Miktar" required>
            <MoneyInput decimals={3} emptyWhenZero placeholder="0" {...numberField(form, 'plannedQuantity')} />
          </FormField>
          <FormField label="Öncelik">
            <SelectInput
              options={PRIORITY_OPTIONS}
              {...form.field('priority')}
              onChange={form.handleNumberChange('priority')}
            />
          </FormField>
        </div>
        <FormField label="Planlanan Başlangıç" required>
          <DateInput type="datetime-local" {...form.control('plannedStartDate')} />
        </FormField>
        <FormField label="Planlanan Bitiş" required>
          <DateInput type="datetime-local" {...form.control('plannedEndDate')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={3} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
