/*
 * Renders the kit's form controls as live examples in one section. Controls that need state sit in
 * four local components, each with its own `useState` or `useForm`, so a change in one example
 * doesn't reach the others. Within an example, several controls often share one value: changing it
 * in one redraws the rest. The form's submit handler only waits, so nothing typed here is saved.
 */
import { LayoutGrid, Plus, Save, Trash2, Truck } from 'lucide-react'
import { useState } from 'react'
import { wait } from '@/utils/wait'
import { AddNewButton } from '../AddNewButton'
import { Button, IconButton } from '../Button'
import { Checkbox } from '../Checkbox'
import { Chip } from '../Chip'
import { ChoiceButtons } from '../ChoiceButtons'
import { DateInput } from '../DateInput'
import { FoldedSelect } from '../FoldedSelect'
import { FormField } from '../FormField'
import { MoneyInput } from '../MoneyInput'
import { MultiSelect } from '../MultiSelect'
import { PhoneInput } from '../PhoneInput'
import { SearchableSelect } from '../SearchableSelect'
import { SelectInput } from '../SelectInput'
import { TabBar } from '../TabBar'
import { TextArea, TextInput } from '../TextInput'
import { ToggleChips } from '../ToggleChips'
import { ToggleSwitch } from '../ToggleSwitch'
import { useForm } from '../useForm'
import { validators } from '../validators'
import { Example, Section } from './Example'

/**
 * The values are strings on purpose of matching: as a number, `06` would lose its zero and no
 * longer equal the `'06'` that `Selects` starts with. The same list serves single, multiple and
 * folded selects, so a removed entry must also leave their starting values.
 */
const CITIES = [
  { value: '34', label: 'İstanbul', subLabel: 'Marmara' },
  { value: '06', label: 'Ankara', subLabel: 'İç Anadolu' },
  { value: '35', label: 'İzmir', subLabel: 'Ege' },
  { value: '63', label: 'Şanlıurfa', subLabel: 'Güneydoğu Anadolu' },
  { value: '76', label: 'Iğdır', subLabel: 'Doğu Anadolu' },
]
/**
 * Built once when the module loads, so the array stays the same object between renders. Values
 * count from 0 and labels from 1: index 0 gives value `'0'` with "Müşteri 1", and the last entry
 * is `'999'` with "Müşteri 1000".
 */
const MANY = Array.from({ length: 1000 }, (_, index) => ({ value: String(index), label: `Müşteri ${index + 1}` }))

/**
 * Only examples without state are written out here. The others are components of their own, so a
 * keystroke renders just that example again and not the whole section.
 */
export const FormExamples = () => (
  <Section title="Formlar">
    <Example name="Button" wide>
      <div className="flex flex-wrap items-center gap-3">
        <Button icon={Save}>Kaydet</Button>
        <Button look="secondary">Vazgeç</Button>
        <Button look="quiet" icon={Plus}>
          Satır ekle
        </Button>
        <Button look="danger">Sil</Button>
        <Button look="warning">Devam et</Button>
        <Button look="info">Bilgi</Button>
        <Button disabled>Kapalı</Button>
        <Button busy="Kaydediliyor...">Kaydet</Button>
        <Button size="sm">Küçük</Button>
        <Button size="lg">Ödeme Al</Button>
        <IconButton icon={Trash2} label="Sil" />
      </div>
    </Example>
    <Example name="useForm, FormField, TextInput, SelectInput, TextArea">
      <CustomerForm />
    </Example>
    <Example name="SearchableSelect, MultiSelect, AddNewButton, FoldedSelect">
      <Selects />
    </Example>
    <Example name="MoneyInput, PhoneInput, DateInput">
      <SpecialFields />
    </Example>
    <Example name="ToggleSwitch, Checkbox, ChoiceButtons, ToggleChips, Chip, TabBar">
      <Switches />
    </Example>
  </Section>
)

/**
 * One `useForm` holds the values of all the editable fields. Name and phone have rules, so they
 * show `errors` and report `onBlur`; city and note have neither. The disabled field has a fixed
 * text and is no part of the form's values.
 */
function CustomerForm() {
  // The keys of `initialValues` tie everything together: `values`, `errors`, `handleChange` and
  // `handleBlur` are used with the same names below, so rename a key in all these places.
  const form = useForm({
    initialValues: { name: '', phone: '0532', city: '', note: '', isActive: true },
    validationRules: {
      name: [validators.required('Ad zorunludur')],
      phone: [validators.phone()],
    },
    // Returns the result of `wait` instead of dropping it, so the hook can tell when sending is
    // over. The button's busy text hangs on the hook's `isSubmitting`.
    onSubmit: () => wait(1000),
  })
  // `noValidate` turns off the browser's own checks. With them, the browser could stop a submit
  // and show its own message before `handleSubmit` runs.
  return (
    <form noValidate className="space-y-4" onSubmit={form.handleSubmit}>
      <FormField label="Ad Soyad" required error={form.errors.name} hint="Fişte bu ad görünür.">
        <TextInput value={form.values.name} onChange={form.handleChange('name')} onBlur={form.handleBlur('name')} />
      </FormField>
      <FormField label="Telefon" error={form.errors.phone}>
        <TextInput
          type="tel"
          value={form.values.phone}
          onChange={form.handleChange('phone')}
          onBlur={form.handleBlur('phone')}
        />
      </FormField>
      <FormField label="Şehir">
        <SelectInput
          placeholder="Seçiniz"
          options={CITIES}
          value={form.values.city}
          onChange={form.handleChange('city')}
        />
      </FormField>
      <FormField label="Not">
        <TextArea placeholder="Müşterinin istekleri" value={form.values.note} onChange={form.handleChange('note')} />
      </FormField>
      <FormField label="Kapalı alan">
        <TextInput disabled value="Değiştirilemez" />
      </FormField>
      <Button type="submit" busy={form.isSubmitting && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}

/**
 * The first select and the `FoldedSelect` share `city`: choosing `'06'` in one shows Ankara in
 * both. The disabled select has the fixed value `'35'` and doesn't follow them.
 */
function Selects() {
  const [city, setCity] = useState('34')
  // Empty matches no option, as even the first customer has the value `'0'`. The field's error is
  // a fixed text, so it stays after a choice.
  const [customer, setCustomer] = useState('')
  const [branches, setBranches] = useState(['34', '06'])
  return (
    <div className="space-y-4">
      <FormField label="Şehir" hint="Boş bırakılabilir.">
        <SearchableSelect options={CITIES} value={city} onChange={setCity} />
      </FormField>
      <FormField
        label="Müşteri"
        required
        error="Müşteri seçin"
        action={<AddNewButton label="Yeni Müşteri" onClick={() => {}} />}
      >
        <SearchableSelect required options={MANY} value={customer} onChange={setCustomer} />
      </FormField>
      <FormField label="Şubeler">
        <MultiSelect noun="şube" options={CITIES} values={branches} onChange={setBranches} />
      </FormField>
      <FormField label="Kapalı">
        <SearchableSelect disabled options={CITIES} value="35" onChange={setCity} />
      </FormField>
      <FoldedSelect
        title="Teslimat şehri"
        label="Şehir"
        defaultName="Varsayılan: İzmir"
        defaultLabel="Varsayılan (İzmir)"
        options={CITIES}
        value={city}
        onChange={setCity}
      />
    </div>
  )
}

/**
 * Each hint prints the raw state beside its control, which shows the difference between what a
 * field displays and what it reports.
 */
function SpecialFields() {
  // The type is written out because `1250.5` alone would infer `number`, and the setter would then
  // refuse `null`. The hint prints the number without money format: "Değer: 1250.5".
  const [amount, setAmount] = useState<number | null>(1250.5)
  // Text, since a number would drop the leading zero.
  const [phone, setPhone] = useState('05321234567')
  // Year, month and day as text. Without a `Date` in the state, no time zone can shift the day.
  const [date, setDate] = useState('2026-06-15')
  return (
    <div className="space-y-4">
      <FormField label="Tutar" hint={`Değer: ${amount}`}>
        <MoneyInput value={amount} onValueChange={setAmount} />
      </FormField>
      <FormField label="Cep telefonu" hint={`Değer: ${phone}`}>
        <PhoneInput value={phone} onValueChange={setPhone} />
      </FormField>
      <FormField label="Tarih" hint={`Değer: ${date}`}>
        <DateInput value={date} onValueChange={setDate} />
      </FormField>
    </div>
  )
}

/**
 * Five controls follow `isOn`, two of them with the opposite value, so a click on one flips all
 * five. The disabled switch has a fixed value.
 */
function Switches() {
  const [isOn, setOn] = useState(true)
  // Shared by `ChoiceButtons` and `TabBar`, so their values and keys must agree. `'all'` exists
  // only as a tab: after choosing it, `tab` equals none of the choice options.
  const [tab, setTab] = useState('courier')
  // Holds option ids, not names. The note counts them, so it starts as "1 gün seçildi".
  const [days, setDays] = useState(['sat'])
  return (
    <div className="space-y-4">
      <div className="flex items-center gap-4">
        <ToggleSwitch label="Bildirimler" value={isOn} onToggle={() => setOn(!isOn)} />
        <ToggleSwitch label="Karşıtı" value={!isOn} onToggle={() => setOn(!isOn)} />
        <ToggleSwitch disabled label="Kapalı" value onToggle={() => {}} />
        <Checkbox checked={isOn} hint="Her satıra ürünün ilk görseli eklenir." onChange={() => setOn(!isOn)}>
          Ürün görsellerini ekle
        </Checkbox>
      </div>
      <ChoiceButtons
        label="Teslimat"
        options={[
          { value: 'courier', label: 'Kurye', icon: Truck, hint: 'Paket adrese gider.' },
          { value: 'tables', label: 'Masa', icon: LayoutGrid, hint: 'Garson masaya getirir.' },
        ]}
        value={tab}
        onChange={setTab}
      />
      <ToggleChips
        label="Açık günler"
        options={[
          { id: 'fri', name: 'Cuma' },
          { id: 'sat', name: 'Cumartesi' },
          { id: 'sun', name: 'Pazar' },
        ]}
        value={days}
        onChange={setDays}
        note={`${days.length} gün seçildi`}
      />
      <div className="flex gap-2">
        <Chip isChosen={isOn} onClick={() => setOn(!isOn)}>
          Acılı
        </Chip>
        <Chip isLarge isChosen={!isOn} onClick={() => setOn(!isOn)}>
          Çorbalar
        </Chip>
      </div>
      <TabBar
        ariaLabel="Siparişler"
        activeTab={tab}
        onSelect={setTab}
        tabs={[
          { key: 'courier', label: 'Paket Sipariş', icon: Truck, count: 3 },
          { key: 'tables', label: 'Masa Sipariş', icon: LayoutGrid },
          { key: 'all', label: 'Tümü' },
        ]}
      />
    </div>
  )
}
