import 'leaflet/dist/leaflet.css'
import type { LatLngTuple } from 'leaflet'
import { type ReactNode, useEffect } from 'react'
import { AttributionControl, MapContainer, TileLayer, useMap } from 'react-leaflet'

const TILES: string = import.meta.env.VITE_MAP_TILES || 'https://tile.openstreetmap.org/{z}/{x}/{y}.png'

const ATTRIBUTION =
  '© <a href="https://www.openstreetmap.org/copyright" target="_blank" rel="noopener">OpenStreetMap</a> contributors'

interface MapViewProps {
  /** Where the map opens; moving it later is the work of a child (`useMap`). */
  center: LatLngTuple
  zoom: number
  /** Its height, at least. */
  className?: string
  /** Markers, shapes and whatever listens to the map, all of react-leaflet. */
  children?: ReactNode
}

/** A street map. */
export const MapView = ({ center, zoom, className = 'h-96', children }: MapViewProps) => (
  // The map's own layers reach level 1000: dialogs must still lie above them.
  <div className={`relative isolate overflow-hidden rounded-lg border border-line ${className}`}>
    <MapContainer center={center} zoom={zoom} scrollWheelZoom attributionControl={false} className="h-full">
      <AttributionControl prefix={false} />
      <TileLayer url={TILES} attribution={ATTRIBUTION} />
      <FollowSize />
      {children}
    </MapContainer>
  </div>
)

/** A map that was laid out in a hidden tab or an opening dialog would show grey where it grew. */
function FollowSize() {
  const map = useMap()
  useEffect(() => {
    const observer = new ResizeObserver(() => map.invalidateSize())
    observer.observe(map.getContainer())
    return () => observer.disconnect()
  }, [map])
  return null
}
