/*
 * Lists the bazaars in a table and opens the dialogs that create, edit or delete one or manage its
 * hotspots. A single state says which dialog is open and for which bazaar: the header button and
 * the row buttons set it, the latter through the callback given to actionsColumn, and closing sets
 * it back to null. While a scene in the list is being converted, the list is fetched again at
 * intervals, so progress shows without a manual refresh.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus, Store } from 'lucide-react'
import { useState } from 'react'
import { type Bazaar, bazaarsApi, bazaarsQuery, OWN_SCENE } from '@/services/api/bazaars'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { factsIn } from '@/ui/seenFacts'
import { serverErrorText } from '@/utils/apiErrors'
import { jitteredPollInterval } from '@/utils/polling'
import { EditBazaar } from './EditBazaar'
import { HotspotManager } from './HotspotManager'
import { NewBazaar } from './NewBazaar'
import { SceneProcessingBadge } from './SceneProcessingBadge'

const POLL_MS = 30_000
/**
 * Waiting counts as converting too; any other status, or none, does not keep the polling going.
 */
const isConverting = ({ splatProcessingStatus }: Bazaar) =>
  splatProcessingStatus === 'pending' || splatProcessingStatus === 'processing'

/**
 * The bazaar is missing only for 'new'. Checking the kind first is what lets TypeScript accept
 * opened.bazaar in the dialogs below.
 */
type Opened = { kind: 'new' } | { kind: 'edit' | 'delete' | 'hotspots'; bazaar: Bazaar }

export default function AdminBazaarsPage() {
  const [opened, setOpened] = useState<Opened | null>(null)
  const query = useQuery({
    ...bazaarsQuery(),
    // Worked out again as the query's state changes, so polling starts and stops by itself. One
    // converting bazaar is enough to keep it going; with none, or before the first data, false
    // switches it off.
    refetchInterval: ({ state }) => (state.data?.some(isConverting) ? jitteredPollInterval(POLL_MS) : false),
  })
  const close = () => setOpened(null)
  return (
    <>
      <PageHeader
        title="Çarşılar"
        subtitle="Tüm sistemde tanımlı çarşı konumlarını, görsellerini ve 3D sahnelerini yönetin."
      >
        <RefreshButton query={query} />
        <Button icon={Plus} onClick={() => setOpened({ kind: 'new' })}>
          Yeni Çarşı Oluştur
        </Button>
      </PageHeader>
      <QueryView
        query={query}
        errorTitle="Çarşı listesi yüklenemedi."
        errorText={serverErrorText(query.error, 'Sunucuya ulaşılamadı.')}
        empty={
          <EmptyState
            icon={Store}
            title={'Henüz tanımlı bir çarşı yok. Sağ üstten "Yeni Çarşı Oluştur" ile ekleyin.'}
          />
        }
      >
        {bazaars => (
          <DataTable
            label="Çarşılar"
            rows={bazaars}
            columns={[...COLUMNS, actionsColumn((kind, bazaar) => setOpened({ kind, bazaar }))]}
          />
        )}
      </QueryView>
      {opened?.kind === 'new' && <NewBazaar onClose={close} />}
      {opened?.kind === 'edit' && <EditBazaar bazaarId={opened.bazaar.id} onClose={close} />}
      {opened?.kind === 'hotspots' && <HotspotManager bazaar={opened.bazaar} onClose={close} />}
      {opened?.kind === 'delete' && (
        <ConfirmWrite
          title="Çarşıyı sil"
          message={`'${opened.bazaar.name}' çarşısını silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          send={() => bazaarsApi.adminDelete(opened.bazaar.id)}
          seen={factsIn(bazaarsQuery(), all => all.find(({ id }) => id === opened.bazaar.id)?.isActive)}
          changes={['businesses']}
          done="Çarşı silindi."
          failed="Çarşı silinemedi."
          onClose={close}
        />
      )}
    </>
  )
}

/**
 * Rounds to four decimals, about 11 metres of latitude: 41.00824 becomes 41.0082. Only a missing
 * value gives '-'; 0 is a real coordinate and reads 0.0000.
 */
const coordinate = (degrees?: number) => degrees?.toFixed(4) ?? '-'

/**
 * These need nothing from the component and so are built once. They may stand below it because
 * they are read only when it renders, after the module has run.
 */
const COLUMNS: Column<Bazaar>[] = [
  { header: 'Ad', cell: ({ name }) => name },
  { header: 'Slug', from: 'xl', cell: ({ slug }) => slug || '-' },
  {
    header: 'Konum',
    from: 'md',
    // Missing and empty parts are dropped before joining, so no separator is left over: without a
    // district it reads 'İzmir · Türkiye'.
    cell: ({ district, city, country }) => [district, city, country].filter(Boolean).join(' · ') || '-',
  },
  {
    header: 'Koordinat',
    from: '2xl',
    className: 'tabular-nums',
    cell: ({ latitude, longitude }) => `${coordinate(latitude)}, ${coordinate(longitude)}`,
  },
  { header: 'Yarıçap', from: 'xl', cell: ({ scatterRadiusMeters }) => `${scatterRadiusMeters ?? '-'} m` },
  {
    header: 'Durum',
    // A bazaar that comes without the flag counts as active.
    cell: ({ isActive = true }) => <ActiveBadge isActive={isActive} offTone="gray" />,
  },
  { header: '3D İşlem', cell: bazaar => <SceneProcessingBadge bazaar={bazaar} /> },
]

/**
 * Built by a function because its buttons need the page's state. 'new' isn't among the kinds, as a
 * row always has its bazaar.
 */
const actionsColumn = (onOpen: (kind: 'edit' | 'delete' | 'hotspots', bazaar: Bazaar) => void): Column<Bazaar> => ({
  header: 'İşlem',
  isActions: true,
  // Hotspots are offered only where realSceneType is OWN_SCENE; editing and deleting are there for
  // every row.
  cell: bazaar => (
    <div className="flex flex-wrap gap-1">
      {bazaar.realSceneType === OWN_SCENE && (
        <Button
          look="secondary"
          size="sm"
          title="3D sahnedeki mağaza hotspot'larını yönet"
          onClick={() => onOpen('hotspots', bazaar)}
        >
          Hotspot Yönetimi
        </Button>
      )}
      <Button look="secondary" size="sm" onClick={() => onOpen('edit', bazaar)}>
        Düzenle
      </Button>
      <Button look="quiet" size="sm" onClick={() => onOpen('delete', bazaar)}>
        Sil
      </Button>
    </div>
  ),
})
