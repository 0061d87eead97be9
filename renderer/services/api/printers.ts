import { queryOptions } from '@tanstack/react-query'
import { type CallOptions, followedUp, get, getList, once, path, post, put, remove } from '../http/calls'

/** A printer of the business, the same for all its computers. */
export interface PrinterSetting {
  id: string
  name: string
  /** `CONNECTION_NETWORK`, `CONNECTION_SYSTEM` or `CONNECTION_BLUETOOTH`. */
  connectionType: number
  ipAddress?: string | null
  /** 0 or undefined means 9100. */
  port?: number | null
  bluetoothAddress?: string | null
  systemPrinterName?: string | null
  /** One of `PRINTER_PURPOSE`. */
  purpose: number
  /** In millimetres: 80 or 58. Undefined means 80. */
  paperWidth?: number | null
  characterEncoding?: string | null
  /** Null for the usual code page of the character set. */
  escPosCodePage?: number | null
  /** False if receipts are only printed on request. */
  autoPrint?: boolean
  isDefault?: boolean
  /** Only false switches a printer off. */
  isActive?: boolean
}

export type PrinterSettingInput = Omit<PrinterSetting, 'id'>

export const printerSettingsApi = {
  getAll: (options?: CallOptions) => getList<PrinterSetting>('/printer-settings', undefined, options),
  getByPurpose: (purpose: number) => get<PrinterSetting>(path`/printer-settings/by-purpose/${purpose}`),
  create: (data: PrinterSettingInput, idempotencyKey: string) =>
    post<PrinterSetting>('/printer-settings', data, once(idempotencyKey)),
  update: (id: string, data: PrinterSettingInput) => put(path`/printer-settings/${id}`, data),
  delete: (id: string) => remove(path`/printer-settings/${id}`),
  // For the requests below the server contacts the printer, not this computer.
  test: (id: string) => post(path`/printer-settings/${id}/test`),
  charsetTest: (id: string) => post(path`/printer-settings/${id}/charset-test`),
  discover: () => post('/printer-settings/discover'),
  print: (id: string, data: object) => post(path`/printer-settings/${id}/print`, data, followedUp()),
}

export const printersQuery = () =>
  queryOptions({
    queryKey: ['printerSettings'],
    queryFn: () => printerSettingsApi.getAll(),
    meta: { shows: ['settings'] },
  })
