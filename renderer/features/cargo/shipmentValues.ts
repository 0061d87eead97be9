/*
 * Holds the values of the form for a new shipment and turns them into the server's request. The
 * form starts from `newShipment`, is checked by `refuseShipment` and is converted by
 * `toShipmentRequest`, in this order: the conversion itself refuses nothing. The check and the
 * conversion share `isCashOnDelivery`, so an amount is demanded in the same case in which it is
 * sent.
 */
import type { CargoSetting, CreateShipmentRequest } from '@/services/api/cargo'
import { ShipmentPaymentType } from '@/services/enums/shipping'

/** Select fields hold texts. An empty number field is null. */
interface ShipmentValues
  extends Omit<
    CreateShipmentRequest,
    'providerType' | 'paymentType' | 'codAmount' | 'weight' | 'packageCount' | 'recipientPostalCode'
  > {
  providerType: string
  paymentType: string
  codAmount: number | null
  weight: number | null
  packageCount: number | null
}

/**
 * Without a default firm the first one is preselected. Without firms `providerType` is empty,
 * which `refuseShipment` turns down.
 */
export const newShipment = (firms: readonly CargoSetting[]): ShipmentValues => ({
  providerType: String((firms.find(({ isDefault }) => isDefault) ?? firms[0])?.providerType ?? ''),
  recipientName: '',
  recipientPhone: '',
  recipientAddress: '',
  recipientCity: '',
  recipientDistrict: '',
  paymentType: String(ShipmentPaymentType.Sender),
  codAmount: null,
  weight: null,
  packageCount: 1,
  contentDescription: '',
  notes: '',
})

/**
 * Gives the first failure alone, in the order of the checks; undefined means that nothing is
 * refused. An amount of 0 counts as missing.
 */
export function refuseShipment(values: ShipmentValues): string | undefined {
  if (!values.recipientName.trim()) return 'Alıcı adı zorunludur'
  if (!values.recipientPhone) return 'Alıcı telefonu zorunludur'
  if (!values.recipientAddress.trim()) return 'Alıcı adresi zorunludur'
  if (!values.recipientCity.trim()) return 'Alıcı ili zorunludur'
  if (!values.providerType) return 'Kargo firması seçiniz'
  if (isCashOnDelivery(values) && !values.codAmount) return 'Kapıda ödeme tutarını girin'
}

export const isCashOnDelivery = ({ paymentType }: Pick<ShipmentValues, 'paymentType'>) =>
  Number(paymentType) === ShipmentPaymentType.CashOnDelivery

/**
 * An empty weight is sent as 0, but a package count of null or 0 as 1.
 */
export const toShipmentRequest = (values: ShipmentValues): CreateShipmentRequest => ({
  ...values,
  providerType: Number(values.providerType),
  recipientPostalCode: '',
  paymentType: Number(values.paymentType),
  // An amount typed before the payment type changed must not appear on the label of a parcel that is already paid for.
  codAmount: isCashOnDelivery(values) ? (values.codAmount ?? 0) : 0,
  weight: values.weight ?? 0,
  packageCount: values.packageCount || 1,
})
