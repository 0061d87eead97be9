import { escPosEncodingUsesCodePage } from '@bridge/escposEncoding'
import { CONNECTION_BLUETOOTH, CONNECTION_NETWORK, CONNECTION_SYSTEM } from '@bridge/printing'
import { Bluetooth, Check, Languages, type LucideIcon, Network, Pencil, Printer, Trash2, Usb } from 'lucide-react'
import toast from 'react-hot-toast'
import { type PrinterSetting, printerSettingsApi } from '@/services/api/printers'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { connectionLabel, encodingShortLabel, purposeLabel } from './labels'
import { runPrinterTest } from './printerTests'
import { usePrinterWrite } from './usePrinterWrite'

const CONNECTION_ICONS: Partial<Record<number, LucideIcon>> = {
  [CONNECTION_NETWORK]: Network,
  [CONNECTION_SYSTEM]: Usb,
  [CONNECTION_BLUETOOTH]: Bluetooth,
}

function Connection({ connectionType }: PrinterSetting) {
  const Icon = CONNECTION_ICONS[connectionType] ?? Printer
  return (
    <span className="inline-flex items-center gap-2 whitespace-nowrap">
      <Icon size={16} aria-hidden className="shrink-0 text-faint" />
      {connectionLabel(connectionType)}
    </span>
  )
}

function Address({ connectionType, ipAddress, port, bluetoothAddress, systemPrinterName }: PrinterSetting) {
  if (connectionType === CONNECTION_BLUETOOTH) return bluetoothAddress || 'Adres tanimsiz'
  if (connectionType === CONNECTION_SYSTEM) return systemPrinterName || 'Sistem yazicisi secilmemis'
  return ipAddress ? `${ipAddress}:${port || 9100}` : <span className="text-red-ink">IP tanimsiz</span>
}

/** The character set, and the printer's own page for it. */
function characterSet(printer: PrinterSetting) {
  const { characterEncoding, escPosCodePage } = printer
  const hasOwnPage = escPosEncodingUsesCodePage(characterEncoding) && typeof escPosCodePage === 'number'
  return encodingShortLabel(printer) + (hasOwnPage ? ` · t=${escPosCodePage}` : '')
}

const PAPER_TITLE = 'Kagit / Karakter Seti'
const autoPrintTitle = ({ autoPrint }: PrinterSetting) => `Oto Yazdir: ${autoPrint ? 'acik' : 'kapali'}`

const AutoPrint = (printer: PrinterSetting) => (
  <span role="img" aria-label={autoPrintTitle(printer)} title={autoPrintTitle(printer)}>
    {printer.autoPrint ? (
      <Check size={16} className="text-green-ink" />
    ) : (
      <span className="ml-1 block size-2 rounded-full bg-line-strong" />
    )}
  </span>
)

/** The name, with the facts whose columns have no room at this width. */
const NameAndFacts = (printer: PrinterSetting) => (
  <>
    <span className="font-medium">{printer.name}</span>
    <span className="mt-1 flex flex-wrap gap-1 empty:hidden cw-xl:hidden">
      <span className="cw-sm:hidden">
        <ToneBadge tone="blue">{purposeLabel(printer.purpose)}</ToneBadge>
      </span>
      <span className="cw-md:hidden">
        <ToneBadge tone="gray" wrap>
          <Address {...printer} />
        </ToneBadge>
      </span>
      <span className="contents cw-lg:hidden">
        <ToneBadge tone="gray" title={PAPER_TITLE}>
          {printer.paperWidth}mm · {characterSet(printer)}
        </ToneBadge>
        {printer.isDefault && <ToneBadge tone="purple">Varsayilan</ToneBadge>}
      </span>
      <ToneBadge tone={printer.autoPrint ? 'green' : 'gray'} title={autoPrintTitle(printer)}>
        Oto Yazdir
      </ToneBadge>
    </span>
  </>
)

const isOn = ({ isActive }: PrinterSetting) => isActive !== false

function StatusButton({ printer }: { printer: PrinterSetting }) {
  const change = usePrinterWrite({
    async send(shown: PrinterSetting) {
      // The request contains the whole record, which a colleague may have changed.
      const { id, ...record } = (await printerSettingsApi.getAll()).find(({ id }) => id === shown.id) ?? shown
      return printerSettingsApi.update(id, { ...record, isActive: !isOn(shown) })
    },
    failed: 'Durum guncellenemedi',
    onDone: shown => toast.success(isOn(shown) ? 'Yazici pasif yapildi' : 'Yazici aktif yapildi'),
  })
  const isActive = isOn(printer)
  return (
    <button
      type="button"
      disabled={change.isPending}
      className="rounded-full disabled:opacity-60"
      onClick={() => change.run(printer)}
    >
      <ActiveBadge isActive={isActive} offTone="gray" />
    </button>
  )
}

interface PrinterTableProps {
  printers: readonly PrinterSetting[]
  onEdit: (printer: PrinterSetting) => void
}

export function PrinterTable({ printers, onEdit }: PrinterTableProps) {
  const remove = usePrinterWrite({
    send: ({ id }: PrinterSetting) => printerSettingsApi.delete(id),
    done: 'Yazici basariyla silindi',
    failed: 'Yazici silinirken hata olustu',
  })
  const askToRemove = (printer: PrinterSetting) => {
    if (window.confirm(`"${printer.name}" yazicisini silmek istediginize emin misiniz?`)) remove.run(printer)
  }
  const columns: Column<PrinterSetting>[] = [
    { header: 'Yazici Adi', cell: NameAndFacts },
    { header: 'Baglanti', cell: Connection },
    { header: 'Adres', from: 'md', hasNote: false, cell: Address },
    {
      header: 'Amac',
      from: 'sm',
      hasNote: false,
      cell: ({ purpose }) => <ToneBadge tone="blue">{purposeLabel(purpose)}</ToneBadge>,
    },
    {
      header: 'Kagit',
      from: 'lg',
      hasNote: false,
      cell: printer => (
        <span title={PAPER_TITLE}>
          {printer.paperWidth}mm
          <span className="block whitespace-nowrap text-faint text-xs">{characterSet(printer)}</span>
        </span>
      ),
    },
    { header: 'Oto Yazdir', from: 'xl', hasNote: false, cell: AutoPrint },
    {
      header: 'Varsayilan',
      from: 'lg',
      hasNote: false,
      cell: ({ isDefault }) => (isDefault ? <ToneBadge tone="purple">Varsayilan</ToneBadge> : '-'),
    },
    { header: 'Durum', cell: printer => <StatusButton printer={printer} /> },
    {
      header: 'Islemler',
      isActions: true,
      cell: printer => (
        <div className="flex">
          <IconButton icon={Printer} label="Test Yazdir" onClick={() => runPrinterTest(printer, 'connection')} />
          <IconButton
            icon={Languages}
            label="Türkçe Karakter Testi"
            onClick={() => runPrinterTest(printer, 'charset')}
          />
          <IconButton icon={Pencil} label="Duzenle" onClick={() => onEdit(printer)} />
          <IconButton icon={Trash2} label="Sil" onClick={() => askToRemove(printer)} />
        </div>
      ),
    },
  ]
  return <DataTable label="Yazicilar" rows={printers} columns={columns} />
}
