/*
 * Binds the optional product fields to a form object that the caller owns. The exported sections
 * hold no field values: inputs read and write through that form. Tables of names, labels and
 * decimals feed NumberFields, which makes one input per entry; fields that need other inputs or
 * more width are written out by hand. Section folds and unfolds its content, and Group lays fields
 * out in a captioned grid.
 */
import { type ReactNode, useState } from 'react'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import { formatNumber } from '@/utils/numbers'
import type { ProductFormValues } from './productForm'

/** The sections of the product form that most products don't need. */

export interface ProductFieldsProps {
  /**
   * The type argument is fixed before ReturnType reads the hook's result, so field names passed to
   * this form are checked against ProductFormValues.
   */
  form: ReturnType<typeof useForm<ProductFormValues>>
}

/**
 * Gives each key its own name as value, or never if its type doesn't fit, then reads all values as
 * one union, where never disappears. NamesOf<string> thus contains 'brand' but not 'width', so a
 * misspelt or wrongly typed name in the tables below fails to compile.
 */
type NamesOf<Kind> = {
  /**
   * This tests for a fitting type, not an equal one: with number | null as Kind, the plain number
   * salePrice passes as well as width, which may be null.
   */
  [Name in keyof ProductFormValues]: ProductFormValues[Name] extends Kind ? Name : never
}[keyof ProductFormValues]

interface NumberField {
  /**
   * Picks the value in the form and is also the React key, so a name may occur only once in a
   * table.
   */
  name: Extract<NamesOf<number | null>, string>
  label: string
  /**
   * Sets the precision of the input and of its placeholder, which is a zero with the same number
   * of decimals.
   */
  decimals: number
}

const FOREIGN_PRICES: NumberField[] = [
  { name: 'eurPurchasePrice', label: 'EUR Alış Fiyatı (€)', decimals: 4 },
  { name: 'usdPurchasePrice', label: 'USD Alış Fiyatı ($)', decimals: 4 },
  { name: 'eurSalePrice', label: 'EUR Satış Fiyatı (€)', decimals: 4 },
  { name: 'usdSalePrice', label: 'USD Satış Fiyatı ($)', decimals: 4 },
]

/**
 * Weights are in kilograms with three decimals, so single grams can be entered: 125 g is 0.125.
 */
const SIZES: NumberField[] = [
  { name: 'width', label: 'En (cm)', decimals: 2 },
  { name: 'height', label: 'Boy (cm)', decimals: 2 },
  { name: 'length', label: 'Uzunluk (cm)', decimals: 2 },
  { name: 'grossWeight', label: 'Brut Agirlik (kg)', decimals: 3 },
  { name: 'netWeight', label: 'Net Agirlik (kg)', decimals: 3 },
]

/**
 * The first entry counts pieces and so has no decimals; the others are lengths in centimetres.
 */
const CARTON: NumberField[] = [
  { name: 'boxQuantity', label: 'Koli Ici Adet', decimals: 0 },
  { name: 'boxWidth', label: 'Koli En (cm)', decimals: 2 },
  { name: 'boxHeight', label: 'Koli Boy (cm)', decimals: 2 },
  { name: 'boxLength', label: 'Koli Uzunluk (cm)', decimals: 2 },
]

const PACKAGE: NumberField[] = [
  { name: 'packageQuantity', label: 'Kutu Adet', decimals: 0 },
  { name: 'labelCount', label: 'Etiket Adeti', decimals: 0 },
]

/**
 * Names listed here are sent as null when left blank because toProductInput converts each of them.
 * A name added here needs a line there too, or a blank is sent as typed.
 */
const SUPPLIER_TEXTS: { name: NamesOf<string>; label: string; placeholder: string }[] = [
  { name: 'brand', label: 'Marka', placeholder: 'Marka' },
  { name: 'supplierExternalId', label: 'Tedarikçi Ürün ID', placeholder: 'Tedarikçi ürün kodu' },
  { name: 'modelCode', label: 'Model Kodu', placeholder: 'Model kodu' },
  { name: 'supplierBrandId', label: 'Tedarikçi Marka ID', placeholder: 'Marka ID' },
  { name: 'supplierCategoryId', label: 'Tedarikçi Kategori ID', placeholder: 'Kategori ID' },
  { name: 'specCode', label: 'Özellik/Varyant Kodu', placeholder: 'Özellik kodu' },
]

export const ForeignPrices = ({ form }: ProductFieldsProps) => (
  <Section title="Döviz Fiyatları">
    <NumberFields form={form} fields={FOREIGN_PRICES} />
  </Section>
)

export const Measures = ({ form }: ProductFieldsProps) => (
  <Section title="Opsiyonel Bilgiler">
    <Group title="Urun Olculeri">
      <NumberFields form={form} fields={SIZES} />
    </Group>
    <Group title="Koli Bilgileri">
      <NumberFields form={form} fields={CARTON} />
    </Group>
    <Group title="Paket & Diger">
      <NumberFields form={form} fields={PACKAGE} />
      <FormField label="Son Kullanma Tarihi">
        <DateInput {...form.control('expiryDate')} />
      </FormField>
    </Group>
  </Section>
)

export const MarketplaceDetails = ({ form }: ProductFieldsProps) => (
  <Section title="Pazaryeri / Tedarikçi Alanları">
    <Group title="Marka & Tedarikçi">
      {SUPPLIER_TEXTS.map(({ name, label, placeholder }) => (
        <FormField key={name} label={label}>
          <TextInput placeholder={placeholder} {...form.field(name)} />
        </FormField>
      ))}
      <FormField label="Tedarikçi Kategori Yolu" className="col-span-full">
        <TextInput placeholder="Örn: Elektronik > Telefon > Aksesuar" {...form.field('supplierCategoryPath')} />
      </FormField>
    </Group>
    <Group title="Kargo & Para Birimi">
      <NumberFields form={form} fields={[{ name: 'desi', label: 'Desi (kargo)', decimals: 2 }]} />
      <FormField label="Para Birimi">
        <TextInput placeholder="TRY / USD / EUR" {...form.field('currency')} />
      </FormField>
    </Group>
    <Group title="Yayın Ayarları">
      <Checkbox checked={form.values.isDomestic} onChange={form.handleChange('isDomestic')}>
        Yerli Üretim
      </Checkbox>
      <Checkbox checked={form.values.showOnHome} onChange={form.handleChange('showOnHome')}>
        Anasayfada Göster
      </Checkbox>
      <Checkbox checked={form.values.inDiscount} onChange={form.handleChange('inDiscount')}>
        İndirimde
      </Checkbox>
    </Group>
    <Group title="Bağlantı & Açıklama">
      <FormField label="Ürün Linki (URL)" className="col-span-full">
        <TextInput type="url" placeholder="https://..." {...form.field('productUrl')} />
      </FormField>
      <FormField label="Detaylı Açıklama (HTML)" className="col-span-full">
        <TextArea
          rows={5}
          className="font-mono"
          placeholder="<p>Ürün açıklaması...</p>"
          {...form.field('detailHtml')}
        />
      </FormField>
    </Group>
  </Section>
)

/**
 * Folded fields aren't rendered: with an invalid one among them, the browser would refuse to save without showing why.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  // A copy of the state that the browser keeps for the details element, updated by onToggle after
  // each change. Children are mounted on opening and removed on folding, so state inside an input
  // is lost then, while values in the form survive.
  const [isOpen, setOpen] = useState(false)
  return (
    <details className="rounded-md border border-line" onToggle={event => setOpen(event.currentTarget.open)}>
      <summary className="px-4 py-3 font-medium">{title}</summary>
      {isOpen && <div className="space-y-6 px-4 pb-4">{children}</div>}
    </details>
  )
}

/**
 * A fieldset with a legend ties the caption to its inputs for screen readers.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <fieldset>
    <legend className="mb-2 text-faint text-sm">{title}</legend>
    <FieldGrid>{children}</FieldGrid>
  </fieldset>
)

/**
 * Aligning at the bottom keeps the inputs of a row level even if one label wraps. A child with
 * col-span-full takes a whole row.
 */
const FieldGrid = ({ children }: { children: ReactNode }) => (
  <div className="grid items-end gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-3">{children}</div>
)

/**
 * Returns a bare array without a wrapper, so that inside a Group each field is a grid cell of its
 * own.
 */
const NumberFields = ({ form, fields }: ProductFieldsProps & { fields: readonly NumberField[] }) =>
  fields.map(({ name, label, decimals }) => (
    <FormField key={name} label={label}>
      <MoneyInput decimals={decimals} placeholder={formatNumber(0, decimals)} {...form.control(name)} />
    </FormField>
  ))
