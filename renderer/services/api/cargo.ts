import { queryOptions } from '@tanstack/react-query'
import type {
  CargoLabelFormat,
  CargoLabelSize,
  CargoLabelSource,
  CargoProvider,
  ShipmentPaymentType,
  ShipmentStatus,
} from '../enums/shipping'
import { get, getList, getPage, once, path, post, put, remove } from '../http/calls'

/** Form data of one carrier. `providerType` identifies the stored record: a business has one for each carrier. */
export interface CargoSettingInput {
  providerType: CargoProvider
  apiUrl: string
  customerCode: string
  username: string
  /** Empty to keep the stored password. */
  password: string
  senderName: string
  senderPhone: string
  senderAddress: string
  senderCity: string
  senderDistrict: string
  isActive: boolean
}

type SenderFields = Omit<CargoSettingInput, 'providerType' | 'password' | 'isActive'>

export interface CargoSetting extends Partial<Record<keyof SenderFields, string | null>> {
  id: string
  providerType: CargoProvider
  providerName: string
  isActive: boolean
  isDefault: boolean
}

export interface CreateShipmentRequest {
  providerType: CargoProvider
  recipientName: string
  recipientPhone: string
  recipientAddress: string
  recipientCity: string
  recipientDistrict: string
  recipientPostalCode: string
  paymentType: ShipmentPaymentType
  /** Lira that the carrier collects at the door. */
  codAmount: number
  /** Kilograms. */
  weight: number
  packageCount: number
  contentDescription: string
  notes: string
}

export interface CargoShipment {
  id: string
  trackingNumber: string
  referenceNo?: string | null
  providerName: string
  recipientName: string
  recipientCity?: string | null
  recipientDistrict?: string | null
  shipmentDate: string
  status: ShipmentStatus
}

export interface LabelTemplateInput {
  name: string
  isDefault: boolean
  source: CargoLabelSource
  outputFormat: CargoLabelFormat
  size: CargoLabelSize
  showLogo: boolean
  showSenderInfo: boolean
  showRecipientInfo: boolean
  showBarcode: boolean
  showQrCode: boolean
  showOrderNumber: boolean
  showCodAmount: boolean
  showContent: boolean
  showWeight: boolean
  showDate: boolean
  showMarketplaceName: boolean
  headerText: string
  footerText: string
  logoUrl: string
}

type LabelTexts = 'headerText' | 'footerText' | 'logoUrl'

export interface LabelTemplate extends Omit<LabelTemplateInput, LabelTexts> {
  id: string
  headerText?: string | null
  footerText?: string | null
  logoUrl?: string | null
}

/** A label rendered by the server. */
export interface LabelPrintPayload {
  /** "pdf-base64", "png-base64", "zpl" or "escpos-base64". */
  format: string
  content: string
}

interface ShipmentFilter {
  page?: number
  pageSize?: number
  status?: number
  providerType?: number
}

export const cargoApi = {
  getSettings: () => getList<CargoSetting>('/cargo/settings'),
  getSettingsByProvider: (provider: CargoProvider) => get<CargoSetting>(path`/cargo/settings/${provider}`),
  saveSettings: (data: CargoSettingInput) => post('/cargo/settings', data),
  setDefault: (id: string) => put(path`/cargo/settings/${id}/set-default`),
  getProviders: () => getList<unknown>('/cargo/providers'),

  getShipments: (filter?: ShipmentFilter) => getPage<CargoShipment>('/cargo/shipments', filter),
  getShipmentById: (shipmentId: string) => get<CargoShipment>(path`/cargo/shipments/${shipmentId}`),
  createShipment: (data: CreateShipmentRequest, idempotencyKey: string) =>
    post('/cargo/shipments', data, once(idempotencyKey)),
  cancelShipment: (shipmentId: string) => post(path`/cargo/shipments/${shipmentId}/cancel`),

  getLabelTemplates: () => getList<LabelTemplate>('/cargo/label-templates'),
  getLabelTemplate: (templateId: string) => get<LabelTemplate>(path`/cargo/label-templates/${templateId}`),
  /** Updates the template with the given id. Creates a new template if `id` is undefined. */
  saveLabelTemplate: (data: LabelTemplateInput & { id?: string }, idempotencyKey: string) =>
    post('/cargo/label-templates', data, once(idempotencyKey)),
  deleteLabelTemplate: (templateId: string) => remove(path`/cargo/label-templates/${templateId}`),
  setDefaultLabelTemplate: (templateId: string) => put(path`/cargo/label-templates/${templateId}/set-default`),
  /** Renders a label from a template that may not be stored yet. */
  previewLabelTemplate: (data: LabelTemplateInput & { id?: string }) =>
    post<LabelPrintPayload>('/cargo/label-templates/preview', data),
  generateShipmentLabel: (shipmentId: string, templateId?: string) =>
    post<LabelPrintPayload>(path`/cargo/shipments/${shipmentId}/label`, undefined, { params: { templateId } }),
  getShipmentLabel: (shipmentId: string) => get<LabelPrintPayload>(path`/cargo/shipments/${shipmentId}/label`),
}

export const cargoSettingsQuery = () =>
  queryOptions({
    queryKey: ['cargoSettings'],
    queryFn: () => cargoApi.getSettings(),
    meta: { shows: ['documents'] },
  })

export const labelTemplatesQuery = () =>
  queryOptions({
    queryKey: ['cargoLabelTemplates'],
    queryFn: () => cargoApi.getLabelTemplates(),
    meta: { shows: ['documents'] },
  })

export const labelTemplateQuery = (templateId: string) =>
  queryOptions({
    queryKey: ['cargoLabelTemplate', templateId],
    queryFn: () => cargoApi.getLabelTemplate(templateId),
    meta: { shows: ['documents'] },
  })
