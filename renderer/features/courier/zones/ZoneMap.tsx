import { DivIcon, type LatLngTuple, type Polygon as PolygonLayer } from 'leaflet'
import { memo, useCallback, useEffect, useEffectEvent, useRef } from 'react'
import { Marker, Polygon, Polyline, Tooltip, useMapEvents } from 'react-leaflet'
import { MapView } from '@/ui/MapView'
import { type GeoPoint, inWorldRange, ringsBounds, type ZoneBoundary } from './boundary'

export interface DrawnZone {
  id: string
  name: string
  rings: ZoneBoundary['rings']
  color: string
  isActive: boolean
}

interface ZoneDrawing {
  /** In drawing order, without the closing corner. */
  corners: readonly GeoPoint[]
  color: string
  onChange: (corners: readonly GeoPoint[]) => void
}

interface ZoneMapProps {
  /** Must be a stable list: otherwise each change of a corner renders all zones. */
  zones: readonly DrawnZone[]
  /** Lets the user draw a boundary. All other zones are faint then. */
  drawing?: ZoneDrawing
  /** Centre of the map while there are no zones on it. */
  home?: GeoPoint
  /** Sets the map's height. */
  className: string
}

const ISTANBUL: GeoPoint = { lat: 41.0082, lng: 28.9784 }

export const ZoneMap = ({ zones, drawing, home, className }: ZoneMapProps) => (
  <MapView center={place(home ?? ISTANBUL)} zoom={home ? 13 : 12} className={className}>
    <FitOnce rings={[...(drawing ? [drawing.corners] : []), ...zones.flatMap(({ rings }) => rings)]} home={home} />
    <DrawnZones zones={zones} isFaint={drawing !== undefined} />
    {drawing && <Drawing {...drawing} />}
  </MapView>
)

const place = ({ lat, lng }: GeoPoint): LatLngTuple => [lat, lng]

/**
 * Fits the map to the zones or to `home`, as soon as either is known. Only once, and not after a click: the map must not
 * move while the user works on it.
 */
function FitOnce({ rings, home }: { rings: ZoneBoundary['rings']; home?: GeoPoint }) {
  const hasFitted = useRef(false)
  const map = useMapEvents({
    click() {
      hasFitted.current = true
    },
  })
  const hasTarget = rings.some(ring => ring.length > 0)
  const lookAtAll = useEffectEvent(() => {
    const bounds = ringsBounds(rings)
    if (hasFitted.current || (!bounds && !home)) return
    hasFitted.current = true
    if (bounds) map.fitBounds(bounds, { padding: [28, 28], maxZoom: 15, animate: false })
    else if (home) map.setView(place(home), 13, { animate: false })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: whichever comes first
  useEffect(() => lookAtAll(), [hasTarget, home])
  return null
}

const fillOpacity = (isActive: boolean, isFaint: boolean) => (isFaint ? 0.05 : isActive ? 0.18 : 0.08)

const DrawnZones = memo(function DrawnZones({ zones, isFaint }: { zones: readonly DrawnZone[]; isFaint: boolean }) {
  return zones.flatMap(({ id, name, rings, color, isActive }) =>
    rings.map((ring, index) => (
      <Polygon
        key={`${id} ${index}`}
        positions={ring.map(place)}
        pathOptions={{
          color,
          weight: isActive ? 2 : 1,
          dashArray: isActive ? undefined : '5 5',
          fillOpacity: fillOpacity(isActive, isFaint),
          opacity: isFaint ? 0.35 : 0.9,
        }}
        // While a boundary is drawn, a click inside another zone sets a corner. The zone must not look chosen.
        className={isFaint ? 'outline-none' : undefined}
      >
        <Tooltip sticky>
          {name}
          {!isActive && ' (pasif)'}
        </Tooltip>
      </Polygon>
    )),
  )
})

const corner = (shape: string, size: number) =>
  new DivIcon({ className: `border-2 shadow-raised ${shape}`, iconSize: [size, size] })
const FIRST_CORNER = corner('rounded-full border-surface bg-ink', 13)
const CORNER = corner('rounded-[3px] border-ink bg-surface', 11)

function Drawing({ corners, color, onChange }: ZoneDrawing) {
  const shape = useRef<PolygonLayer>(null)
  const latest = useRef({ corners, onChange })
  useEffect(() => {
    latest.current = { corners, onChange }
  })
  useMapEvents({ click: ({ latlng }) => onChange([...corners, inWorldRange(latlng)]) })
  // Stable functions: a boundary may have thousands of corners, and only the moved one must render.
  const preview = useCallback((index: number, moved: GeoPoint) => {
    shape.current?.setLatLngs(latest.current.corners.with(index, moved).map(place))
  }, [])
  const move = useCallback((index: number, moved: GeoPoint) => {
    latest.current.onChange(latest.current.corners.with(index, inWorldRange(moved)))
  }, [])
  const remove = useCallback((index: number) => {
    latest.current.onChange(latest.current.corners.toSpliced(index, 1))
  }, [])
  const path = { color, weight: 2.5, fillOpacity: 0.22 }
  return (
    <>
      {corners.length > 2 && (
        <Polygon ref={shape} positions={corners.map(place)} pathOptions={path} interactive={false} />
      )}
      {corners.length === 2 && <Polyline positions={corners.map(place)} pathOptions={{ ...path, dashArray: '6 6' }} />}
      {corners.map(({ lat, lng }, index) => (
        <Corner key={index} index={index} lat={lat} lng={lng} onPreview={preview} onMove={move} onRemove={remove} />
      ))}
    </>
  )
}

interface CornerProps extends GeoPoint {
  index: number
  /** Called during a drag, when only the polygon's shape follows. */
  onPreview: (index: number, moved: GeoPoint) => void
  onMove: (index: number, moved: GeoPoint) => void
  onRemove: (index: number) => void
}

const Corner = memo(function Corner({ index, lat, lng, onPreview, onMove, onRemove }: CornerProps) {
  return (
    <Marker
      position={[lat, lng]}
      icon={index === 0 ? FIRST_CORNER : CORNER}
      draggable
      eventHandlers={{
        drag: ({ target }) => onPreview(index, target.getLatLng()),
        dragend: ({ target }) => onMove(index, target.getLatLng()),
        contextmenu: () => onRemove(index),
      }}
    >
      <Tooltip direction="top" offset={[0, -8]}>
        {index + 1}. köşe — sürükleyin, sağ tık ile silin
      </Tooltip>
    </Marker>
  )
})
