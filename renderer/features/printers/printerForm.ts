import { escPosEncodingUsesCodePage } from '@bridge/escposEncoding'
import { CONNECTION_BLUETOOTH, CONNECTION_NETWORK, CONNECTION_SYSTEM } from '@bridge/printing'
import {
  getPrinterDeviceOverride,
  getPrinterForcePageSize,
  getPrinterRawEscpos,
  setPrinterDeviceOverride,
  setPrinterForcePageSize,
  setPrinterRawEscpos,
} from '@/print/localSettings'
import type { PrinterSetting, PrinterSettingInput } from '@/services/api/printers'
import { PRINTER_PURPOSE } from '@/services/enums/printers'
import type { useForm } from '@/ui/useForm'
import { type ValidationRule, validators } from '@/ui/validators'
import { printerEncodingOf } from './labels'

// The values of the list of connection types.
export const NETWORK = String(CONNECTION_NETWORK)
export const SYSTEM = String(CONNECTION_SYSTEM)
export const BLUETOOTH = String(CONNECTION_BLUETOOTH)

/** As it is typed: numbers are texts here. */
export interface PrinterForm {
  name: string
  connectionType: string
  ipAddress: string
  port: string
  bluetoothAddress: string
  systemPrinterName: string
  purpose: string
  paperWidth: string
  characterEncoding: string
  /** Empty for the character set's usual page. */
  escPosCodePage: string
  autoPrint: boolean
  isDefault: boolean
  isActive: boolean
  // This computer's own, never sent to the server:
  deviceOverride: string
  forcePageSize: boolean
  rawEscpos: boolean
}

export interface PrinterFormProps {
  form: ReturnType<typeof useForm<PrinterForm>>
}

export const EMPTY_PRINTER_FORM: PrinterForm = {
  name: '',
  connectionType: NETWORK,
  ipAddress: '',
  port: '9100',
  bluetoothAddress: '',
  systemPrinterName: '',
  purpose: String(PRINTER_PURPOSE.receipt),
  paperWidth: '80',
  characterEncoding: 'cp857',
  escPosCodePage: '',
  autoPrint: true,
  isDefault: false,
  isActive: true,
  deviceOverride: '',
  forcePageSize: false,
  rawEscpos: false,
}

export const toPrinterForm = (printer: PrinterSetting): PrinterForm => ({
  name: printer.name,
  connectionType: String(printer.connectionType),
  ipAddress: printer.ipAddress ?? '',
  port: String(printer.port || EMPTY_PRINTER_FORM.port),
  bluetoothAddress: printer.bluetoothAddress ?? '',
  systemPrinterName: printer.systemPrinterName ?? '',
  purpose: String(printer.purpose),
  paperWidth: String(printer.paperWidth || EMPTY_PRINTER_FORM.paperWidth),
  characterEncoding: printerEncodingOf(printer),
  escPosCodePage: String(printer.escPosCodePage ?? ''),
  autoPrint: printer.autoPrint !== false,
  isDefault: printer.isDefault === true,
  isActive: printer.isActive !== false,
  deviceOverride: getPrinterDeviceOverride(printer.id) ?? '',
  forcePageSize: getPrinterForcePageSize(printer.id),
  rawEscpos: getPrinterRawEscpos(printer.id),
})

/** The fields that the server stores. Texts are sent as typed. */
export const toPrinterInput = (form: PrinterForm): PrinterSettingInput => ({
  name: form.name,
  connectionType: Number(form.connectionType),
  ipAddress: form.ipAddress,
  port: Number(form.port),
  bluetoothAddress: form.bluetoothAddress,
  systemPrinterName: form.systemPrinterName,
  purpose: Number(form.purpose),
  paperWidth: Number(form.paperWidth),
  characterEncoding: form.characterEncoding,
  escPosCodePage:
    escPosEncodingUsesCodePage(form.characterEncoding) && form.escPosCodePage ? Number(form.escPosCodePage) : null,
  autoPrint: form.autoPrint,
  isDefault: form.isDefault,
  isActive: form.isActive,
})

/** Stores the options that belong to this computer. Only printers of the operating system have any. */
export function storeOwnOptions(printerId: string, form: PrinterForm) {
  const isSystemPrinter = form.connectionType === SYSTEM
  setPrinterDeviceOverride(printerId, isSystemPrinter ? form.deviceOverride : null)
  setPrinterForcePageSize(printerId, isSystemPrinter && form.forcePageSize)
  setPrinterRawEscpos(printerId, isSystemPrinter && form.rawEscpos)
}

const requiredFor = (type: string, field: keyof PrinterForm, message: string): ValidationRule<PrinterForm> => ({
  validate: (_, form) => form.connectionType !== type || String(form[field]).trim() !== '',
  message,
})

export const PRINTER_RULES: { [Name in keyof PrinterForm]?: ValidationRule<PrinterForm>[] } = {
  name: [validators.required('Yazici adi zorunludur')],
  ipAddress: [requiredFor(NETWORK, 'ipAddress', 'Ag yazicisi icin IP adresi zorunludur')],
  systemPrinterName: [requiredFor(SYSTEM, 'systemPrinterName', 'USB yazici icin sistem yazicisi secilmelidir')],
  bluetoothAddress: [requiredFor(BLUETOOTH, 'bluetoothAddress', 'Bluetooth yazici icin cihaz adresi zorunludur')],
  escPosCodePage: [
    {
      validate: (page, form) => !escPosEncodingUsesCodePage(form.characterEncoding) || Number(page) <= 255,
      message: 'Kod sayfası no (ESC t) 0-255 arasında bir tam sayı olmalıdır',
    },
  ],
}
