import type { ConnectionKind, FiscalBrandDefinition } from '@bridge/fiscal'
import {
  Cable,
  Calculator,
  CircleCheck,
  CircleX,
  LoaderCircle,
  type LucideIcon,
  Network,
  Pencil,
  Trash2,
  Usb,
} from 'lucide-react'
import toast from 'react-hot-toast'
import { type FiscalRegister, fiscalRegisterApi, fiscalRegistersQuery } from '@/services/api/fiscalRegisters'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { fiscalBridge } from './fiscalBridge'
import {
  addressOf,
  brandOf,
  connectionLabel,
  connectionOf,
  FISCAL_ADAPTER_STATUS_BADGES,
  isIntegrated,
  readTest,
  toConnection,
} from './registerRules'

interface FiscalRegisterTableProps {
  registers: readonly FiscalRegister[]
  brands: readonly FiscalBrandDefinition[]
  onEdit: (register: FiscalRegister) => void
}

export function FiscalRegisterTable({ registers, brands, onEdit }: FiscalRegisterTableProps) {
  const remove = useWrite({
    send: ({ id }: FiscalRegister) => fiscalRegisterApi.delete(id),
    // A colleague may just have put it to use.
    seen: factsIn(fiscalRegistersQuery(), (now, { id }: FiscalRegister) => now.find(register => register.id === id)),
    changes: ['settings'],
    done: 'Yazar kasa basariyla silindi',
    failed: 'Yazar kasa silinirken hata olustu',
  })
  const askToRemove = (register: FiscalRegister) => {
    if (window.confirm(`"${register.name}" yazar kasasini silmek istediginize emin misiniz?`)) remove.run(register)
  }
  const columns: Column<FiscalRegister>[] = [
    {
      header: 'Yazar Kasa Adi',
      cell: ({ name, isDefault }) => (
        <span className="inline-flex items-center gap-2 font-medium">
          <Calculator size={16} aria-hidden className="shrink-0 text-faint" />
          {name}
          {isDefault && (
            <ToneBadge tone="blue" className="cw-xl:hidden">
              Varsayilan
            </ToneBadge>
          )}
        </span>
      ),
    },
    { header: 'Marka / Model', from: 'md', cell: register => <Brand register={register} brands={brands} /> },
    { header: 'Baglanti', from: 'lg', cell: register => <Connection {...register} /> },
    {
      header: 'Mod',
      from: 'xl',
      cell: register =>
        isIntegrated(register) ? (
          <ToneBadge tone="purple">Entegre</ToneBadge>
        ) : (
          <ToneBadge tone="gray">Manuel</ToneBadge>
        ),
    },
    { header: 'Adres', from: 'lg', cell: addressOf },
    {
      header: 'Cihaz Seri No',
      from: '2xl',
      cell: ({ deviceSerial }) => (deviceSerial ? <code>{deviceSerial}</code> : '-'),
    },
    {
      header: 'Varsayilan',
      from: 'xl',
      hasNote: false,
      cell: ({ isDefault }) => (isDefault ? <ToneBadge tone="blue">Varsayilan</ToneBadge> : '-'),
    },
    { header: 'Durum', cell: register => <StatusButton register={register} /> },
    {
      header: 'Islemler',
      isActions: true,
      cell: register => (
        <div className="flex">
          {isIntegrated(register) && <TestButton register={register} />}
          <IconButton icon={Pencil} label="Duzenle" onClick={() => onEdit(register)} />
          <IconButton icon={Trash2} label="Sil" onClick={() => askToRemove(register)} />
        </div>
      ),
    },
  ]
  return (
    <DataTable
      label="Yazar Kasalar"
      rows={registers}
      columns={columns}
      rowClass={({ isEnabled }) => (isEnabled ? '' : 'text-muted')}
    />
  )
}

function Brand({ register, brands }: { register: FiscalRegister; brands: readonly FiscalBrandDefinition[] }) {
  const brand = brandOf(register, brands)
  const [tone, label] = brand ? FISCAL_ADAPTER_STATUS_BADGES[brand.adapterStatus] : []
  return (
    <span className="inline-flex flex-wrap items-center gap-2">
      {register.brand}
      {register.model && ` / ${register.model}`}
      {tone && <ToneBadge tone={tone}>{label}</ToneBadge>}
    </span>
  )
}

const CONNECTION_ICONS: Record<ConnectionKind, LucideIcon> = { network: Network, usb: Usb, serial: Cable }

function Connection(register: FiscalRegister) {
  const connection = connectionOf(register)
  const Icon = connection && CONNECTION_ICONS[connection]
  return (
    <ToneBadge tone="gray">
      {Icon && <Icon size={12} aria-hidden />}
      {connectionLabel(register)}
    </ToneBadge>
  )
}

function StatusButton({ register }: { register: FiscalRegister }) {
  const change = useWrite({
    async send(shown: FiscalRegister) {
      // The server takes a register whole, so it is read again first: a colleague may have changed it.
      const { id, ...record } = (await fiscalRegisterApi.getAll()).find(({ id }) => id === shown.id) ?? shown
      return fiscalRegisterApi.update(id, { ...record, isEnabled: !shown.isEnabled })
    },
    changes: ['settings'],
    done: 'Yazar kasa durumu guncellendi',
    failed: 'Durum guncellenirken hata olustu',
  })
  const { isEnabled } = register
  const Icon = isEnabled ? CircleCheck : CircleX
  return (
    <button
      type="button"
      title={isEnabled ? 'Devre disi birak' : 'Etkinlestir'}
      disabled={change.isPending}
      className="rounded-full disabled:opacity-60"
      onClick={() => change.run(register)}
    >
      <ToneBadge tone={isEnabled ? 'green' : 'red'}>
        <Icon size={12} aria-hidden />
        {isEnabled ? 'Aktif' : 'Pasif'}
      </ToneBadge>
    </button>
  )
}

function TestButton({ register }: { register: FiscalRegister }) {
  const { busy, run } = useSingleFlight()
  const test = async () => {
    const { outcome, text } = readTest(await fiscalBridge.testConnection(toConnection(register)))
    const message = `${register.name}: ${text}`
    if (outcome === 'pending') toast(message, { icon: '⏳', duration: 6000 })
    else if (outcome === 'online') toast.success(`${message} ✓`)
    else toast.error(message)
  }
  return (
    <IconButton
      icon={busy ? LoaderCircle : Network}
      className={busy ? 'animate-spin' : ''}
      label="Baglantiyi Test Et"
      disabled={busy}
      onClick={() => run(test)}
    />
  )
}
