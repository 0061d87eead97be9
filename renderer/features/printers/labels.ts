import { ESCPOS_CHARACTER_ENCODING_OPTIONS, normalizeEscPosCharacterEncoding } from '@bridge/escposEncoding'
import { CONNECTION_BLUETOOTH, CONNECTION_NETWORK, CONNECTION_SYSTEM } from '@bridge/printing'
import type { PrinterSetting } from '@/services/api/printers'
import { toSelectOptions } from '@/services/enums/options'
import { PRINTER_PURPOSE } from '@/services/enums/printers'

type Labels = Partial<Record<number, string>>

const PRINTER_PURPOSE_LABELS: Labels = {
  [PRINTER_PURPOSE.kitchen]: 'Mutfak',
  [PRINTER_PURPOSE.cashDesk]: 'Kasa',
  [PRINTER_PURPOSE.receipt]: 'Fis',
  [PRINTER_PURPOSE.kitchenAndReceipt]: 'Mutfak+Fis',
}

const PRINTER_CONNECTION_LABELS: Labels = {
  [CONNECTION_NETWORK]: 'Ag',
  [CONNECTION_SYSTEM]: 'USB',
  [CONNECTION_BLUETOOTH]: 'Bluetooth',
}

const labelOf = (labels: Labels) => (value: number) => labels[value] ?? 'Bilinmiyor'
export const purposeLabel = labelOf(PRINTER_PURPOSE_LABELS)
export const connectionLabel = labelOf(PRINTER_CONNECTION_LABELS)

export const PURPOSE_OPTIONS = toSelectOptions(PRINTER_PURPOSE_LABELS)
export const CONNECTION_OPTIONS = toSelectOptions({ ...PRINTER_CONNECTION_LABELS, [CONNECTION_NETWORK]: 'Ag Yazicisi' })
export const PAPER_OPTIONS = [
  { value: '80', label: '80mm' },
  { value: '58', label: '58mm' },
]

/** An unknown character set counts as UTF-8. */
export const printerEncodingOf = ({ characterEncoding }: Pick<PrinterSetting, 'characterEncoding'>) =>
  normalizeEscPosCharacterEncoding(characterEncoding)

export const encodingShortLabel = (printer: PrinterSetting) =>
  ESCPOS_CHARACTER_ENCODING_OPTIONS.find(({ value }) => value === printerEncodingOf(printer))?.short

export const STATION_PRINT_MODE_OPTIONS = [
  { value: 'auto', label: 'Otomatik (bu bilgisayar yazıcıya başarıyla bastıysa)' },
  { value: 'on', label: 'Açık' },
  { value: 'off', label: 'Kapalı' },
] as const
