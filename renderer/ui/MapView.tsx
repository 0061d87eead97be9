import 'leaflet/dist/leaflet.css'
import type { LatLngTuple } from 'leaflet'
import { type ReactNode, useEffect } from 'react'
import { AttributionControl, MapContainer, TileLayer, useMap } from 'react-leaflet'

const TILES: string = import.meta.env.VITE_MAP_TILES || 'https://tile.openstreetmap.org/{z}/{x}/{y}.png'

const ATTRIBUTION =
  '© <a href="https://www.openstreetmap.org/copyright" target="_blank" rel="noopener">OpenStreetMap</a> contributors'

interface MapViewProps {
  /** The first centre. A later change has no effect: a child has to move the map with `useMap`. */
  center: LatLngTuple
  zoom: number
  /** Must set the map's height, which would otherwise be 0. */
  className?: string
  /** Markers, shapes and event listeners of react-leaflet. */
  children?: ReactNode
}

export const MapView = ({ center, zoom, className = 'h-96', children }: MapViewProps) => (
  // `isolate`, because the map's own layers reach a `z-index` of 1000 and would cover dialogs.
  <div className={`relative isolate overflow-hidden rounded-lg border border-line ${className}`}>
    <MapContainer center={center} zoom={zoom} scrollWheelZoom attributionControl={false} className="h-full">
      <AttributionControl prefix={false} />
      <TileLayer url={TILES} attribution={ATTRIBUTION} />
      <FollowSize />
      {children}
    </MapContainer>
  </div>
)

/** Leaflet doesn't notice that a hidden tab or an opening dialog gives it more room: the added area would stay grey. */
function FollowSize() {
  const map = useMap()
  useEffect(() => {
    const observer = new ResizeObserver(() => map.invalidateSize())
    observer.observe(map.getContainer())
    return () => observer.disconnect()
  }, [map])
  return null
}
