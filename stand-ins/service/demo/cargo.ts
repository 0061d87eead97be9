/*
 * Gives the restaurant three cargo firms, four label templates and 24 parcels. The firms must be
 * stored first, because the parcels are handed to the first two firms found in the table.
 */
import {
  CargoLabelFormat,
  CargoLabelSize,
  CargoLabelSource,
  CargoProvider,
  ShipmentPaymentType,
} from '@/services/enums/shipping'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { labelTemplates } from '../features/cargo/labels'
import { cargoFirms, handOver } from '../features/cargo/shipments'
import type { Tenant } from '../people'
import type { RowOf } from '../tables'

/**
 * Repeats the restaurant's address from its business row, with the phone number written without
 * spaces.
 */
const SENDER = {
  senderName: 'Ihlamur Lokantası',
  senderPhone: '02160001452',
  senderAddress: 'Moda Caddesi No: 84',
  senderCity: 'İstanbul',
  senderDistrict: 'Kadıköy',
}

function seedTemplates(tenant: Tenant) {
  const add = (name: string, details: Partial<RowOf<typeof labelTemplates>>) =>
    labelTemplates(tenant).add({ name, ...details })
  add('Standart 100x150 Etiket', { isDefault: true, headerText: 'Kırılabilir', footerText: 'Teşekkür ederiz!' })
  add('Termal ZPL', { outputFormat: CargoLabelFormat.ThermalZpl, showQrCode: true })
  add('Küçük Termal', { outputFormat: CargoLabelFormat.ThermalEscPos, size: CargoLabelSize.Size100x100 })
  add('Pazaryeri Etiketi', { source: CargoLabelSource.MarketplaceProvided, size: CargoLabelSize.A6 })
}

const RECIPIENTS = [
  ['Ece Vural', 'İzmir', 'Bornova'],
  ['Umut Şen', 'Ankara', 'Çankaya'],
  ['Nalan Kaya', 'Bursa', 'Nilüfer'],
] as const

/** Parcels in every state. */
function seedShipments(tenant: Tenant) {
  // Relies on the order in which the seed adds the firms: the inactive third one gets no parcel.
  // With fewer than two firms no parcels are added.
  const [first, second] = cargoFirms(tenant).all
  if (!first || !second) return
  // The states 0 to 7 each occur three times. The second firm gets indexes 1, 4, 7 and so on,
  // eight parcels in all.
  for (let index = 0; index < 24; index++) {
    const [recipientName, recipientCity, recipientDistrict] = RECIPIENTS[index % RECIPIENTS.length] ?? RECIPIENTS[0]
    // True for indexes 2, 8, 14 and 20. Only these carry an amount to collect; for the rest it
    // stays 0.
    const isPaidAtDoor = index % 6 === 2
    handOver(tenant, index % 3 === 1 ? second : first, {
      recipientName,
      recipientCity,
      recipientDistrict,
      recipientPhone: `0532000${4400 + index}`,
      recipientAddress: `Çınar Sok. No: ${index + 1}`,
      referenceNo: index % 4 === 3 ? null : `SP-${2040 + index}`,
      paymentType: isPaidAtDoor ? ShipmentPaymentType.CashOnDelivery : ShipmentPaymentType.Sender,
      codAmount: isPaidAtDoor ? 249.9 : 0,
      weight: 1 + (index % 5) / 2,
      shipmentDate: daysAgo(2 + index),
      status: index % 8,
    })
  }
}

feature({
  seed({ restaurant }) {
    // The details come last, so a firm could replace the shared sender.
    const add = (providerType: CargoProvider, details: object) =>
      cargoFirms(restaurant).add({ providerType, ...SENDER, ...details })
    add(CargoProvider.Yurtici, {
      customerCode: '4471820',
      username: 'ihlamur',
      password: 'kargo-2026',
      isDefault: true,
    })
    add(CargoProvider.Aras, { customerCode: '118-204' })
    add(CargoProvider.Ptt, { isActive: false })
    seedTemplates(restaurant)
    seedShipments(restaurant)
  },
})
