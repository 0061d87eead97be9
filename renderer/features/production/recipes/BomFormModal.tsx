import { useMemo } from 'react'
import { useProductChoice, withCode } from '@/features/products/useProductChoice'
import { type BillOfMaterials, type BomInput, billOfMaterialsApi } from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { BOM_STATUS_LABELS, BomStatus } from '@/services/enums/production'
import { ChoiceField } from '@/ui/ChoiceField'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm, useListChange } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { productionErrorText } from '../errorText'
import { BomLines } from './BomLines'
import { recipeRefusal, toBomLines, toDraftLines } from './lines'

const STATUS_OPTIONS = toSelectOptions(BOM_STATUS_LABELS)

const firstValues = (recipe?: BillOfMaterials) => ({
  code: recipe?.code ?? '',
  name: recipe?.name ?? '',
  productId: recipe?.productId ?? '',
  outputQuantity: recipe?.outputQuantity ?? 1,
  outputUnit: recipe?.outputUnit || 'Adet',
  version: recipe?.version || 'v1',
  status: recipe?.status ?? BomStatus.Draft,
  estimatedTime: recipe?.estimatedTime ?? 0,
  laborCost: recipe?.laborCost ?? 0,
  overheadCost: recipe?.overheadCost ?? 0,
  notes: recipe?.notes ?? '',
  lines: toDraftLines(recipe?.lines ?? []),
})

interface BomFormModalProps {
  /** Undefined for a new record. */
  recipe?: BillOfMaterials
  onClose: () => void
}

export function BomFormModal({ recipe, onClose }: BomFormModalProps) {
  const save = useWrite({
    send: (input: BomInput, { idempotencyKey }) =>
      recipe ? billOfMaterialsApi.update(recipe.id, input) : billOfMaterialsApi.create(input, idempotencyKey),
    changes: ['production'],
    done: recipe ? 'Reçete başarıyla güncellendi' : 'Reçete başarıyla oluşturuldu',
    failed: recipe ? 'Reçete güncellenirken bir hata oluştu' : 'Reçete oluşturulurken bir hata oluştu',
    errorText: productionErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: useMemo(() => firstValues(recipe), [recipe]),
    rowNames: { lines: 'productId' },
    units: ['productId', 'outputQuantity', 'outputUnit'],
    refuse: values => recipeRefusal({ ...values, lines: toBomLines(values.lines) }),
    onSubmit: values => save.run({ ...values, lines: toBomLines(values.lines) }),
  })
  const { lines } = form.values
  const products = useProductChoice(form.values.productId, withCode)
  return (
    <RecordDialog
      title={recipe ? 'Reçete Düzenle' : 'Yeni Reçete'}
      size="4xl"
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="mb-6 grid gap-4 cw-xs:grid-cols-2 cw-sm:grid-cols-4">
        <FormField label="Reçete Kodu" required>
          <CodeInput placeholder="Örn: BOM001" {...form.control('code')} />
        </FormField>
        <FormField label="Reçete Adı" required className="cw-sm:col-span-3">
          <TextInput {...form.field('name')} />
        </FormField>
        <ChoiceField
          label="Ürün"
          required
          canClear
          placeholder="Ürün seçin..."
          choice={products}
          ownName={recipe?.productName}
          onChange={id => form.setValue('productId', id)}
          className="cw-sm:col-span-2"
        />
        <FormField label="Çıktı Miktarı" required>
          <MoneyInput decimals={3} {...numberField(form, 'outputQuantity')} />
        </FormField>
        <FormField label="Birim" required>
          <TextInput {...form.field('outputUnit')} />
        </FormField>
        <FormField label="Versiyon">
          <TextInput {...form.field('version')} />
        </FormField>
        <FormField label="Durum">
          <SelectInput
            options={STATUS_OPTIONS}
            {...form.field('status')}
            onChange={form.handleNumberChange('status')}
          />
        </FormField>
        <FormField label="Tahmini Süre (dk)">
          <MoneyInput decimals={0} {...numberField(form, 'estimatedTime')} />
        </FormField>
        <div className="hidden cw-sm:block" />
        <FormField label="İşçilik Maliyeti (TL)" className="cw-sm:col-span-2">
          <MoneyInput {...numberField(form, 'laborCost')} />
        </FormField>
        <FormField label="Genel Gider (TL)" className="cw-sm:col-span-2">
          <MoneyInput {...numberField(form, 'overheadCost')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
      <BomLines lines={lines} products={products} onChange={useListChange(form, 'lines')} />
    </RecordDialog>
  )
}
