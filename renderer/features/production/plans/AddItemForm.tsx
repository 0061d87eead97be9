import { useEffect, useState } from 'react'
import {
  allBomsQuery,
  allMachinesQuery,
  type BillOfMaterials,
  type PlanItemInput,
  productionPlansApi,
} from '@/services/api/production'
import { byCode, ChoiceField } from '@/ui/ChoiceField'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { useRecordChoice } from '@/ui/RecordChoice'
import { TextInput } from '@/ui/TextInput'
import { createTryStore } from '@/ui/tries'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { planErrorText } from '../errorText'
import { itemRefusal } from './planRules'

const byProduct = ({ id, name, productName }: BillOfMaterials) => ({
  value: id,
  label: name,
  subLabel: productName ?? undefined,
})

const NOTHING = { billOfMaterialId: '', plannedQuantity: 0, unit: '', machineId: '', priority: 1 }

interface AddItemFormProps {
  planId: string
  /** While the form is closed, it keeps its values. */
  isOpen: boolean
  /** Whether something was entered that the plan doesn't have yet. */
  onBegun: (hasBegun: boolean) => void
  onClose: () => void
}

export function AddItemForm({ planId, isOpen, onBegun, onClose }: AddItemFormProps) {
  // The values outlive the closed form, so their tries must too: otherwise the same item could be added twice.
  const [tries] = useState(createTryStore)
  const add = useWrite({
    about: tries,
    send: (item: PlanItemInput, { idempotencyKey }) => productionPlansApi.addItem(planId, item, idempotencyKey),
    changes: ['production'],
    done: 'Kalem eklendi',
    failed: 'Kalem eklenemedi',
    errorText: planErrorText,
    onClose(): void {
      form.clearSent()
      onClose()
    },
  })
  const form = useForm({
    initialValues: NOTHING,
    refuse: itemRefusal,
    onSubmit({ machineId, priority, ...values }): void {
      const productId = recipes.find(values.billOfMaterialId)?.productId ?? ''
      add.run({ ...values, productId, machineId: machineId || undefined, priority: priority || 1 })
    },
  })
  const { billOfMaterialId, plannedQuantity, machineId } = form.values
  const hasBegun = billOfMaterialId !== '' || plannedQuantity > 0
  useEffect(() => onBegun(hasBegun), [onBegun, hasBegun])
  const recipes = useRecordChoice(allBomsQuery(), billOfMaterialId, byProduct)
  const machines = useRecordChoice(allMachinesQuery(), machineId, byCode)
  if (!isOpen) return null
  return (
    <InlineForm
      title="Yeni Kalem"
      submitLabel="Ekle"
      savingLabel="Ekleniyor..."
      form={form}
      save={add}
      onCancel={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-3">
        <ChoiceField
          label="Reçete"
          required
          placeholder="Reçete ara ve seç..."
          emptyMessage="Reçete bulunamadı"
          choice={recipes}
          onChange={(id, recipe) => {
            form.setValue('billOfMaterialId', id)
            form.setValue('unit', recipe?.outputUnit || recipe?.unit || '')
          }}
          className="col-span-full"
        />
        <FormField label="Miktar" required>
          <MoneyInput decimals={3} emptyWhenZero placeholder="0" {...numberField(form, 'plannedQuantity')} />
        </FormField>
        <FormField label="Birim">
          <TextInput readOnly placeholder="Reçete seçince otomatik gelir" value={form.values.unit} />
        </FormField>
        <FormField label="Öncelik">
          <MoneyInput decimals={0} {...numberField(form, 'priority')} />
        </FormField>
        <ChoiceField
          label="Makine"
          placeholder="Makine ara ve seç (opsiyonel)..."
          emptyMessage="Makine bulunamadı"
          choice={machines}
          onChange={id => form.setValue('machineId', id)}
          className="col-span-full"
        />
      </div>
    </InlineForm>
  )
}
