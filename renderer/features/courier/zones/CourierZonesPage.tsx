/*
 * Lists the delivery zones in a table and on a map, and opens the dialogs that add, edit and
 * delete them. One query feeds the banner, the table and the map. The boundaries are parsed once
 * for each loaded list, and the resulting shapes are shared by the map on the page and the one in
 * the dialogs. The table reads the records themselves, so a zone without a boundary still has its
 * row. Two states decide which dialog is open, and closing a dialog sets its state back to null.
 */
import { useQuery } from '@tanstack/react-query'
import { Clock, Pencil, Plus, Trash2, TriangleAlert, Waypoints } from 'lucide-react'
import { useMemo, useState } from 'react'
import { type DeliveryZone, deliveryZonesApi, deliveryZonesQuery } from '@/services/api/courierSettings'
import { salonProfileQuery } from '@/services/api/salons'
import { useAuthStore } from '@/services/session'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatTlPrice } from '@/utils/money'
import { type GeoPoint, parseZoneBoundary, zoneColor } from './boundary'
import { EditZone, ZoneDialog } from './ZoneDialog'
import { type DrawnZone, ZoneMap } from './ZoneMap'

/**
 * Takes the place of the list until it is loaded, which gives no shapes.
 */
const NONE: readonly DeliveryZone[] = []

/**
 * A zone whose boundary yields no rings is dropped, since flatMap adds nothing for an empty array.
 * The colour is derived from the id, as in the table, so a zone has the same colour in both
 * places.
 */
const drawnZones = (zones: readonly DeliveryZone[]): DrawnZone[] =>
  zones.flatMap(({ id, name, geoJson, isActive }) => {
    const { rings } = parseZoneBoundary(geoJson)
    return rings.length > 0 ? [{ id, name, rings, color: zoneColor(id), isActive }] : []
  })

/** Location of the business. Undefined until it is set in the business's profile. */
function useBusinessLocation(): GeoPoint | undefined {
  const tenantId = useAuthStore(session => session.user?.tenantId ?? '')
  const { data } = useQuery(salonProfileQuery(tenantId))
  // The empty object makes both coordinates undefined while the profile is still being loaded.
  const { latitude: lat, longitude: lng } = data ?? {}
  // The pair 0, 0 counts as not set, but a single 0 is a valid coordinate: 0, 29 gives a location.
  // The memo returns the same object while the numbers are the same, because the map's FitOnce has
  // this object among its effect's dependencies.
  return useMemo(() => (lat != null && lng != null && (lat !== 0 || lng !== 0) ? { lat, lng } : undefined), [lat, lng])
}

/** Edits the delivery zones with their boundaries and fees. */
export default function CourierZonesPage() {
  const zones = useQuery(deliveryZonesQuery())
  // Keeps the same array until the data changes, as ZoneMap demands of its zones. A new array at
  // each render would draw all of them again.
  const drawn = useMemo(() => drawnZones(zones.data ?? NONE), [zones.data])
  const home = useBusinessLocation()
  /** "new" while a zone is being created. */
  const [edited, edit] = useState<DeliveryZone | 'new' | null>(null)
  // Keeps the whole record, since the question shows the zone's name and the request needs its id.
  const [toDelete, setToDelete] = useState<DeliveryZone | null>(null)
  // The shapes shown behind the boundary being edited. The edited zone is left out, or its stored
  // outline would lie under the corners that the user moves. A new zone has nothing to leave out,
  // so all shapes stay. This list must be stable too, as it goes to ZoneMap through the dialog.
  const others = useMemo(() => drawn.filter(({ id }) => edited === 'new' || id !== edited?.id), [drawn, edited])
  const create = () => edit('new')
  return (
    <>
      <PageHeader
        title="Bölgeler"
        subtitle="Teslimat bölgelerinizi harita üzerinde çizin. Her bölge için ekstra ücret, minimum sepet tutarı ve tahmini süre belirleyebilirsiniz."
      >
        <Button icon={Plus} onClick={create}>
          Bölge Ekle
        </Button>
      </PageHeader>
      <QueryView query={zones} loading={<PageLoader />} errorText="Bölgeler yüklenemedi.">
        {rows => (
          <div className="space-y-4">
            <CheckBanner zones={rows} />
            {drawn.length > 0 && <Overview drawn={drawn} home={home} />}
            {rows.length === 0 ? (
              <EmptyState
                icon={Waypoints}
                title="Henüz bölge eklenmemiş"
                description="Teslimat bölgelerinizi harita üzerinde çizin. Bölgelere göre ekstra ücret, minimum sepet tutarı ve tahmini teslimat süresi belirleyebilirsiniz."
                action={{ label: 'Bölge Ekle', onClick: create }}
              />
            ) : (
              <DataTable
                label="Bölgeler"
                rows={rows}
                columns={[...COLUMNS, actionsOf(edit, setToDelete)]}
                rowClass={({ isActive }) => (isActive ? '' : 'text-muted')}
              />
            )}
          </div>
        )}
      </QueryView>
      {edited === 'new' && <ZoneDialog others={others} home={home} onClose={() => edit(null)} />}
      {edited && edited !== 'new' && <EditZone id={edited.id} others={others} home={home} onClose={() => edit(null)} />}
      {toDelete && (
        <ConfirmWrite
          title="Bölgeyi Sil"
          message={`"${toDelete.name}" bölgesini silmek istediğinize emin misiniz?`}
          confirmText="Sil"
          send={() => deliveryZonesApi.deleteZone(toDelete.id)}
          seen={factsIn(deliveryZonesQuery(), all => all.find(({ id }) => id === toDelete.id))}
          changes={['settings']}
          failed="Bölge silinemedi."
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

/** Tells whether the server checks addresses against the zones at all. */
function CheckBanner({ zones }: { zones: readonly DeliveryZone[] }) {
  // One and the same zone must be active and have an area. An active zone without an area next to
  // an inactive one with an area leaves this false.
  const isOn = zones.some(({ isActive, hasArea }) => isActive && hasArea)
  // Counts inactive zones too. With three zones of which one has an area, the green banner
  // mentions 2; the amber one doesn't use the number.
  const undrawn = zones.filter(({ hasArea }) => !hasArea).length
  if (!isOn)
    return (
      <div role="status" className="rounded-lg bg-amber-soft px-4 py-3 text-amber-ink">
        <strong>Servis alanı denetimi şu anda KAPALI.</strong>
        <p>
          Hiçbir <strong>aktif</strong> bölgenin haritada çizilmiş sınırı yok. Bu durumda paket siparişlerde adres
          kontrolü yapılmaz; tüm siparişler kabul edilir ve <strong>işletme varsayılan teslimat ücreti</strong>{' '}
          uygulanır (Paket Sipariş &gt; Kurye ve Sipariş Ayarları &gt; Kurye Ayarları). Bölgeye özel ücret, minimum
          sepet tutarı ve "teslimat alanı dışında" uyarısının devreye girmesi için en az bir aktif bölgeye harita
          üzerinde sınır çizin.
        </p>
      </div>
    )
  return (
    <div role="status" className="rounded-lg bg-green-soft px-4 py-3 text-green-ink">
      <strong>Servis alanı denetimi AÇIK.</strong>
      <p>
        Paket siparişlerde müşterinin konumu çizili bölgelerle karşılaştırılır. Hiçbir bölgeye düşmeyen adresler
        "teslimat alanı dışında" olarak reddedilir.
        {undrawn > 0 && (
          <>
            {' '}
            <strong>{undrawn}</strong> bölgenin sınırı çizilmediği için bu bölgeler denetime KATILMAZ.
          </>
        )}
      </p>
    </div>
  )
}

/**
 * The page shows this only if at least one zone has rings, so undrawn zones are missing from both
 * map and legend. No drawing is passed to ZoneMap, which therefore shows the zones at their normal
 * strength and takes no new corners. The paler squares in the legend match the dashed outlines of
 * inactive zones.
 */
const Overview = ({ drawn, home }: { drawn: readonly DrawnZone[]; home?: GeoPoint }) => (
  <Panel title="Bölge Haritası">
    <p className="mb-3 text-muted text-sm">
      Bölgeler üst üste binebilir. Bir adres birden fazla bölgeye düşerse{' '}
      <strong>önceliği en YÜKSEK olan bölge kazanır</strong> (ücret, minimum sepet ve süre o bölgeden okunur). Kesikli
      çizgiler pasif bölgelerdir; denetime katılmazlar.
    </p>
    <ZoneMap zones={drawn} home={home} className="h-85" />
    <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-sm">
      {drawn.map(({ id, name, color, isActive }) => (
        <li key={id} className="flex items-center gap-2">
          <ColorSquare color={color} opacity={isActive ? 1 : 0.4} /> {name}
        </li>
      ))}
    </ul>
  </Panel>
)

/**
 * Hidden from screen readers because the zone's name stands next to it. The colour is known only
 * at run time, hence the inline style.
 */
const ColorSquare = ({ color, opacity }: { color: string; opacity: number }) => (
  <span
    aria-hidden
    className="inline-block size-3 shrink-0 rounded-[3px]"
    style={{ backgroundColor: color, opacity }}
  />
)

/**
 * Shown where a zone has no fee or minimum of its own, which is not the same as 0.
 */
const OWN_DEFAULT = 'Varsayılan'

/**
 * These columns need nothing from the page and so are built once. The column with the actions
 * needs the page's setters and is appended while rendering.
 */
const COLUMNS: Column<DeliveryZone>[] = [
  { header: 'Öncelik', from: 'xs', cell: ({ priority }) => <ToneBadge tone="gray">{priority ?? 0}</ToneBadge> },
  {
    header: 'Bölge Adı',
    isMain: true,
    // A faint square means that the zone has no area here, whereas in the map's legend it means
    // that the zone is inactive.
    cell: ({ id, name, hasArea }) => (
      <span className="flex items-center gap-2 font-medium">
        <ColorSquare color={zoneColor(id)} opacity={hasArea ? 1 : 0.25} /> {name}
      </span>
    ),
  },
  {
    header: 'Sınır',
    from: 'md',
    // Goes by the record's own flag, while the map goes by the rings parsed from the boundary.
    cell: ({ hasArea }) =>
      hasArea ? (
        <ToneBadge tone="blue">
          <Waypoints size={12} aria-hidden /> Alan çizili
        </ToneBadge>
      ) : (
        <ToneBadge
          tone="amber"
          title="Bu bölgenin harita üzerinde sınırı yok; adres denetimine ve bölgeye özel ücrete katılmaz."
        >
          <TriangleAlert size={12} aria-hidden /> Alan çizilmemiş
        </ToneBadge>
      ),
  },
  {
    header: 'Ekstra Ücret',
    from: 'md',
    className: 'money',
    // Null and 0 must be told apart: without a fee the business's default applies, with 0 delivery
    // is free. The loose comparison also catches undefined.
    cell: ({ extraDeliveryFee: fee }) => {
      if (fee == null)
        return (
          <span className="text-faint" title="Bölgeye özel ücret yok; işletme varsayılanı uygulanır.">
            {OWN_DEFAULT}
          </span>
        )
      if (fee === 0)
        return (
          <span className="text-green-ink" title="Bu bölgede teslimat ücretsiz.">
            Ücretsiz
          </span>
        )
      // The plus sign marks the amount as an extra fee.
      return <span className="text-orange-ink">+{formatTlPrice(fee)}</span>
    },
  },
  {
    header: 'Min. Sepet',
    from: 'lg',
    className: 'money',
    // Unlike the fee, a minimum of 0 has no wording of its own and is formatted as a price.
    cell: ({ minOrderAmount }) =>
      minOrderAmount == null ? (
        <span className="text-faint" title="Bölgeye özel alt limit yok; işletme varsayılanı uygulanır.">
          {OWN_DEFAULT}
        </span>
      ) : (
        formatTlPrice(minOrderAmount)
      ),
  },
  {
    header: 'Tahmini Süre',
    from: 'lg',
    // Tests for truth rather than null, so 0 minutes gives a dash just like a missing time.
    cell: ({ estimatedDeliveryTime: minutes }) =>
      minutes ? (
        <span className="flex items-center gap-1">
          <Clock size={14} aria-hidden /> {minutes} dk
        </span>
      ) : (
        '-'
      ),
  },
  { header: 'Durum', cell: zone => <ZoneSwitch zone={zone} /> },
]

/**
 * A component of its own because each row needs its own useWrite: while one zone is being written,
 * only its switch is disabled.
 */
function ZoneSwitch({ zone: { id, name, isActive } }: { zone: DeliveryZone }) {
  const change = useWrite<void, unknown>({
    // Sends nothing but the opposite of the value on display. The switch itself follows the
    // record, so it turns only when the changed zone arrives as a prop, and being disabled
    // meanwhile keeps a second click from sending the same value again.
    send: () => deliveryZonesApi.updateZone(id, { isActive: !isActive }),
    changes: ['settings'],
    failed: 'Bölge güncellenemedi.',
  })
  return (
    <span className="flex items-center gap-2" title={isActive ? 'Pasife çek' : 'Aktif yap'}>
      <ToggleSwitch
        value={isActive}
        label={`${name}: ${isActive ? 'Pasife çek' : 'Aktif yap'}`}
        disabled={change.isPending}
        onToggle={() => change.run()}
      />
      <ActiveBadge isActive={isActive} />
    </span>
  )
}

/**
 * A function, so that the page can pass its state setters in: choosing an action only stores the
 * zone, and the page then opens the dialog for it.
 */
const actionsOf = (
  onEdit: (zone: DeliveryZone) => void,
  onDelete: (zone: DeliveryZone) => void,
): Column<DeliveryZone> => ({
  header: 'İşlemler',
  isActions: true,
  // The labels contain the zone's name, as otherwise the icon buttons of all rows would sound
  // alike in a screen reader.
  cell: zone => (
    <span className="whitespace-nowrap">
      <IconButton icon={Pencil} label={`${zone.name}: Düzenle`} onClick={() => onEdit(zone)} />
      <IconButton icon={Trash2} label={`${zone.name}: Sil`} onClick={() => onDelete(zone)} />
    </span>
  ),
})
