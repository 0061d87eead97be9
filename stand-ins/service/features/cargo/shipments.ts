/*
 * Keeps a business's carrier settings and its shipments. A new shipment goes from create to
 * handOver, which gives it a date and a tracking number and adds it to the table. Settings are
 * saved by carrier and leave through viewFirm, which removes the password. At most one setting is
 * marked as the default, and an inactive one can't be; saveFirm and makeDefaultFirm keep this rule
 * together.
 */
import {
  CARGO_PROVIDER_LABELS,
  type CargoProvider,
  ShipmentPaymentType,
  ShipmentStatus,
} from '@/services/enums/shipping'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { overlay, type RowOf, table } from '../../tables'

/** The carriers that a business works with, one setting for each. */
export const cargoFirms = table({
  providerType: 1 as CargoProvider,
  apiUrl: '',
  customerCode: '',
  username: '',
  password: '',
  senderName: '',
  senderPhone: '',
  senderAddress: '',
  senderCity: '',
  senderDistrict: '',
  isActive: true,
  isDefault: false,
})
type Firm = RowOf<typeof cargoFirms>

export const shipments = table({
  trackingNumber: '',
  referenceNo: null as string | null,
  providerType: 1 as CargoProvider,
  recipientName: '',
  recipientPhone: '',
  recipientAddress: '',
  recipientCity: '',
  recipientDistrict: '',
  recipientPostalCode: '',
  paymentType: ShipmentPaymentType.Sender,
  codAmount: 0,
  weight: 0,
  packageCount: 1,
  contentDescription: '',
  notes: '',
  shipmentDate: '',
  status: ShipmentStatus.Waiting,
  /** The marketplace where the goods were sold; empty for other sales. */
  marketplaceName: '',
})
export type Shipment = RowOf<typeof shipments>

const providerName = (provider: CargoProvider) => CARGO_PROVIDER_LABELS[provider]

/** The password never leaves the server. */
const viewFirm = ({ password, ...firm }: Firm) => ({ ...firm, providerName: providerName(firm.providerType) })

function makeDefaultFirm(tenant: Tenant, id: string) {
  const chosen = cargoFirms(tenant).get(id)
  // Refused before the loop below, so the old default stays in place.
  if (!chosen.isActive) throw conflict('Pasif kargo firması varsayılan olamaz.')
  for (const firm of cargoFirms(tenant).all) firm.isDefault = firm === chosen
}

/**
 * There is one setting for each carrier, so the carrier says which one to change. An empty password keeps the stored
 * one.
 */
function saveFirm({ tenant, body }: Call) {
  const table = cargoFirms(tenant)
  const providerType = body.number('providerType')
  // The table of labels doubles as the list of valid carriers, so a new carrier needs a label
  // before its setting can be saved.
  if (!Object.hasOwn(CARGO_PROVIDER_LABELS, providerType)) throw invalid('Kargo firması geçersiz.')
  const known = table.all.find(firm => firm.providerType === providerType)
  // Works on a copy, so neither the stored setting nor the shared blank row changes before the
  // end.
  const firm = overlay({ ...(known ?? table.blank) }, table.blank, body.raw)
  firm.password ||= known?.password ?? ''
  // The first active setting becomes the default, and a second one doesn't because a default
  // exists. A known setting keeps its mark, except that switching it off also takes the mark away.
  firm.isDefault = firm.isActive && (known?.isDefault ?? !table.all.some(({ isDefault }) => isDefault))
  return viewFirm(known ? table.change(known.id, firm) : table.add(firm))
}

/** The carrier for parcels for which no other was chosen. */
export function defaultFirm(tenant: Tenant) {
  // Switching off the default carrier leaves no setting marked. The first active one then steps
  // in, and it is an error only if none is active.
  const active = cargoFirms(tenant).all.filter(({ isActive }) => isActive)
  const firm = active.find(({ isDefault }) => isDefault) ?? active[0]
  if (!firm) throw conflict('Önce aktif bir kargo firması tanımlayın.')
  return firm
}

/** Gives a parcel to a carrier, who gives it a number. */
export const handOver = (tenant: Tenant, { providerType }: Firm, details: Partial<Shipment>) =>
  shipments(tenant).add({
    shipmentDate: new Date().toISOString(),
    trackingNumber: `${providerType}${String(7_340_115 + shipments(tenant).all.length * 13).padStart(10, '0')}`,
    ...details,
    providerType,
  })

function create({ tenant, body }: Call) {
  const draft = shipments(tenant).draft(body.raw)
  // The chosen carrier needs an active setting. There is no switch to the default carrier here.
  const firm = cargoFirms(tenant).all.find(
    ({ providerType, isActive }) => isActive && providerType === draft.providerType,
  )
  if (!firm) throw invalid('Kargo firması seçiniz')
  // handOver lets details override its date and number, so the values from the request are taken
  // out first. The number is the carrier followed by ten digits: for carrier 1 with 2 shipments
  // stored, 7340115 + 26 gives 10007340141.
  const { status, shipmentDate, trackingNumber, ...parcel } = draft
  return handOver(tenant, firm, parcel)
}

feature({
  module: 'cargo',
  routes: [
    get('/cargo/settings', ({ tenant }) => cargoFirms(tenant).all.map(viewFirm)),
    post('/cargo/settings', saveFirm),
    put('/cargo/settings/:id/set-default', ({ tenant }, id) => makeDefaultFirm(tenant, id)),
    get('/cargo/shipments', ({ tenant, query }) => {
      const { items: data, ...page } = pageOf(selectRows(shipments(tenant).all, query, { date: 'shipmentDate' }), query)
      return { ...page, data: data.map(row => ({ ...row, providerName: providerName(row.providerType) })) }
    }),
    post('/cargo/shipments', create),
    post('/cargo/shipments/:id/cancel', ({ tenant }, id) => {
      const shipment = shipments(tenant).get(id)
      // Only a waiting shipment can be cancelled, so a second cancellation is refused as well.
      if (shipment.status !== ShipmentStatus.Waiting) throw conflict('Yola çıkan gönderi iptal edilemez.')
      // The row stays in the table. handOver derives the next number from the count of rows, so
      // removing one would give out a number twice.
      shipment.status = ShipmentStatus.Cancelled
    }),
  ],
})
