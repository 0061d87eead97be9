/*
 * Collects the data of a new shipment and has the server create it. The form starts with values
 * derived from the given firms. On submit they pass through refuseShipment, and toShipmentRequest
 * turns them into the request. The firms are consulted again at that check, because the list can
 * change while the dialog is open.
 */
import { type CargoSetting, type CreateShipmentRequest, cargoApi } from '@/services/api/cargo'
import { toSelectOptions } from '@/services/enums/options'
import { SHIPMENT_PAYMENT_TYPE_LABELS } from '@/services/enums/shipping'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { PhoneInput } from '@/ui/PhoneInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { isCashOnDelivery, newShipment, refuseShipment, toShipmentRequest } from './shipmentValues'

/**
 * Built once for the module, since the labels depend on neither props nor state.
 */
const PAYMENT_OPTIONS = toSelectOptions(SHIPMENT_PAYMENT_TYPE_LABELS)

interface NewShipmentDialogProps {
  /** Active firms only. */
  firms: readonly CargoSetting[]
  onClose: () => void
}

/**
 * The start values preselect the default firm wherever it stands in the list: with firms 2 and 1,
 * where 1 is the default, the form starts with '1'.
 */
export function NewShipmentDialog({ firms, onClose }: NewShipmentDialogProps) {
  const create = useWrite({
    // Takes the finished request, so the form's texts must be converted before `run`. When an
    // answer gets lost, the form stays open and can be sent again. The idempotency key lets both
    // sendings count as one shipment.
    send: (data: CreateShipmentRequest, { idempotencyKey }) => cargoApi.createShipment(data, idempotencyKey),
    changes: ['documents'],
    done: 'Gönderi oluşturuldu',
    failed: 'Gönderi oluşturulamadı',
    onClose,
  })
  // The firms hold the provider as a number and the form holds it as text, hence String():
  // provider 2 matches the choice '2'. An empty choice matches no firm.
  const isOffered = (chosen: { providerType: string }) =>
    firms.some(({ providerType }) => String(providerType) === chosen.providerType)
  // A firm that is no longer offered is checked as '', so it gets the same refusal as no choice at
  // all. If '1' was chosen and only firm 2 is left, refuseShipment sees ''. The replacement is
  // made in a copy for the check, and the form's own value isn't touched.
  const form = useForm({
    initialValues: newShipment(firms),
    // A colleague may have made the chosen firm passive.
    refuse: values => refuseShipment({ ...values, providerType: isOffered(values) ? values.providerType : '' }),
    // The conversion turns texts into numbers and fills gaps: payment type '2' becomes 2, and a
    // weight of null becomes 0. An amount of 150 is sent as 0 when the payment type is '1'.
    onSubmit: values => create.run(toShipmentRequest(values)),
  })
  // The amount field appears only for cash on delivery. Nothing here clears an amount when the
  // payment type changes, so the conversion on submit has to leave it out. Weight takes three
  // decimals, such as 1,250 kg, and the package count takes whole numbers.
  return (
    <RecordDialog
      isFinal
      title="Yeni Gönderi Oluştur"
      size="2xl"
      noValidate
      submitLabel="Gönderi Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Kargo Firması" required className="col-span-full">
          <SelectInput
            placeholder="Seçiniz..."
            options={firms.map(({ providerType, providerName }) => ({
              value: String(providerType),
              label: providerName,
            }))}
            {...form.field('providerType')}
          />
        </FormField>
        <h3 className="col-span-full font-semibold">Alıcı Bilgileri</h3>
        <FormField label="Alıcı Adı" required>
          <TextInput data-first-field {...form.field('recipientName')} />
        </FormField>
        <FormField label="Telefon" required>
          <PhoneInput {...form.control('recipientPhone')} />
        </FormField>
        <FormField label="Adres" required className="col-span-full">
          <TextArea rows={2} {...form.field('recipientAddress')} />
        </FormField>
        <FormField label="İl" required>
          <TextInput {...form.field('recipientCity')} />
        </FormField>
        <FormField label="İlçe">
          <TextInput {...form.field('recipientDistrict')} />
        </FormField>
        <h3 className="col-span-full font-semibold">Gönderi Detayları</h3>
        <FormField label="Ödeme Tipi">
          <SelectInput options={PAYMENT_OPTIONS} {...form.field('paymentType')} />
        </FormField>
        {isCashOnDelivery(form.values) && (
          <FormField label="Kapıda Ödeme Tutarı" required>
            <MoneyInput placeholder="0,00" emptyWhenZero {...form.control('codAmount')} />
          </FormField>
        )}
        <FormField label="Ağırlık (kg)">
          <MoneyInput decimals={3} placeholder="0,00" emptyWhenZero {...form.control('weight')} />
        </FormField>
        <FormField label="Paket Sayısı">
          <MoneyInput decimals={0} {...form.control('packageCount')} />
        </FormField>
        <FormField label="İçerik Açıklaması" className="col-span-full">
          <TextInput placeholder="Ürün/belge vb." {...form.field('contentDescription')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
