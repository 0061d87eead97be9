import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import {
  courierIntegrationsApi,
  type MenuImportRequest,
  type PlatformMenuItem,
  platformMenuQuery,
} from '@/services/api/courierIntegrations'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SentFields } from '@/ui/SentFields'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { PlatformNotice } from './PlatformNotice'
import { formatPlatformPrice, importSummary, UNSUPPORTED_TEXT } from './platformTexts'

interface PlatformMenuImportProps {
  connectionId: string
  onImported: () => void
}

export function PlatformMenuImport({ connectionId, onImported }: PlatformMenuImportProps) {
  const menu = useQuery(platformMenuQuery(connectionId))
  return (
    <QueryView
      query={menu}
      loading={<LoadingState message="Platform menüsü yükleniyor..." />}
      errorText="Platform menüsü yüklenirken bir hata oluştu."
    >
      {({ supported, platform, diagnostic, items }) =>
        supported && items.length > 0 ? (
          <ItemChoice connectionId={connectionId} items={items} onImported={onImported} />
        ) : (
          <PlatformNotice title={`${platform} menüsü alınamadı`} text={diagnostic || UNSUPPORTED_TEXT} />
        )
      }
    </QueryView>
  )
}

interface ItemChoiceProps extends PlatformMenuImportProps {
  items: PlatformMenuItem[]
}

/** Platforms give their items no ids. They are chosen by name, so items of the same name are imported together. */
function ItemChoice({ connectionId, items, onImported }: ItemChoiceProps) {
  const missing = items.filter(({ existsInOurMenu }) => !existsInOurMenu)
  const [chosen, setChosen] = useState<ReadonlySet<string>>()
  const selected = chosen ?? new Set(missing.map(({ name }) => name))
  const [updateExistingPrices, setUpdatePrices] = useState(false)
  const [importImages, setImportImages] = useState(true)
  const transfer = useWrite({
    send: (request: MenuImportRequest) => courierIntegrationsApi.importPlatformMenu(connectionId, request),
    changes: ['products'],
    done: data => importSummary(data),
    failed: 'Menü aktarılamadı.',
    onDone() {
      setChosen(undefined)
      onImported()
    },
  })
  const toggle = (name: string, isChosen: boolean) => {
    const changed = new Set(selected)
    if (isChosen) changed.add(name)
    else changed.delete(name)
    setChosen(changed)
  }
  const choice: Column<PlatformMenuItem> = {
    header: 'Platform Ürünü',
    cell: ({ name, description }) => (
      <Checkbox checked={selected.has(name)} onChange={({ target }) => toggle(name, target.checked)}>
        <span className="font-medium">{name}</span>
        {description && <span className="line-clamp-1 text-faint text-sm">{description}</span>}
      </Checkbox>
    ),
  }
  return (
    <SentFields isSending={transfer.isPending} className="min-w-0 space-y-4">
      <div className="flex flex-wrap items-center gap-2">
        <ToneBadge tone="blue">{items.length} platform ürünü</ToneBadge>
        <ToneBadge tone="gray">{items.length - missing.length} bizde zaten var</ToneBadge>
        <ToneBadge tone="green">{selected.size} seçili</ToneBadge>
        <Button
          look="secondary"
          size="sm"
          className="ml-auto"
          onClick={() => setChosen(new Set(items.map(({ name }) => name)))}
        >
          Tümünü seç
        </Button>
        <Button look="quiet" size="sm" onClick={() => setChosen(new Set())}>
          Seçimi temizle
        </Button>
      </div>
      <DataTable label="Platform ürünleri" rows={items} rowKey={(_, index) => index} columns={[choice, ...COLUMNS]} />
      <div className="space-y-2">
        <Checkbox checked={updateExistingPrices} onChange={({ target }) => setUpdatePrices(target.checked)}>
          Bizde zaten olan ürünlerin fiyatını platformdaki fiyata güncelle
        </Checkbox>
        <Checkbox checked={importImages} onChange={({ target }) => setImportImages(target.checked)}>
          Ürün görsellerini de indir
        </Checkbox>
      </div>
      <Button
        disabled={selected.size === 0 && !updateExistingPrices}
        busy={transfer.isPending && 'Aktarılıyor...'}
        onClick={() => transfer.run({ names: [...selected], updateExistingPrices, importImages })}
      >
        Aktar ({selected.size})
      </Button>
      <p className="text-faint text-sm">
        Aktarılan her ürün için otomatik stok kartı oluşturulur. Bizde aynı adla ürün varsa (kategorisi farklı olsa
        bile) tekrar eklenmez. Görseller platformdan indirilip kendi depomuza kaydedilir; platform adresine bağımlılık
        kalmaz.
      </p>
    </SentFields>
  )
}

const COLUMNS: Column<PlatformMenuItem>[] = [
  { header: 'Kategori', cell: ({ category }) => category || '-' },
  { header: 'Fiyat', className: 'money', cell: ({ price }) => formatPlatformPrice(price) },
  { header: 'Durum', cell: item => <StateBadge item={item} /> },
]

function StateBadge({ item: { existsInOurMenu, isActive } }: { item: PlatformMenuItem }) {
  if (existsInOurMenu) return <ToneBadge tone="gray">Bizde var</ToneBadge>
  return isActive ? (
    <ToneBadge tone="green">Aktarılabilir</ToneBadge>
  ) : (
    <ToneBadge tone="amber">Platformda kapalı</ToneBadge>
  )
}
