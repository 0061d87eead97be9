/*
 * Lets the user choose a bazaar's centre and radius on a map. The dialog works on its own copy of
 * the place, so nothing reaches the caller until it is confirmed, and cancelling discards it. A
 * click on the map, a dragged pin and the slider all update that one copy, from which the marker,
 * circle and figures are drawn. The caller closes the dialog in both cases.
 */
import type { LatLngTuple } from 'leaflet'
import { useEffect, useState } from 'react'
import { Circle, Marker, useMap, useMapEvents } from 'react-leaflet'
import { Button } from '@/ui/Button'
import { MapView } from '@/ui/MapView'
import { DialogActions, Modal } from '@/ui/Modal'
import { mapPin } from '@/ui/mapIcons'
import { Slider } from '@/ui/Slider'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'

/** Latitude and longitude in degrees, the radius in metres. */
interface Place {
  latitude: number
  longitude: number
  radius: number
}

/**
 * Metres. The first two bound the slider as well as the starting value; the last serves a bazaar
 * that has no radius yet.
 */
const RADIUS = { least: 50, most: 2000, usual: 200 }
/** The old centre of Istanbul, for a bazaar without a place. */
const FALLBACK = { latitude: 41.0107, longitude: 28.968 }

interface MapPickerProps {
  start: Place
  onConfirm: (place: Place) => void
  onClose: () => void
}

/**
 * Makes a stored place usable for the map. A coordinate of 0 counts as not set, and each one falls
 * back on its own. A radius of 30 becomes 50, 5000 becomes 2000, and 0 or less becomes 200.
 */
const beginAt = ({ latitude, longitude, radius }: Place): Place => ({
  latitude: latitude || FALLBACK.latitude,
  longitude: longitude || FALLBACK.longitude,
  radius: radius > 0 ? Math.min(RADIUS.most, Math.max(RADIUS.least, radius)) : RADIUS.usual,
})

export default function MapPicker({ start, onConfirm, onClose }: MapPickerProps) {
  // The start is read once, when the dialog mounts. Later changes of the prop do not move the pin.
  const [place, setPlace] = useState(() => beginAt(start))
  useUnsavedSinceOpening(place)
  const { latitude, longitude, radius } = place
  const center: LatLngTuple = [latitude, longitude]
  return (
    <Modal title="Haritadan Konum Seç" size="4xl" onClose={onClose}>
      <p className="mb-3 text-muted text-sm">
        Haritaya tıklayın veya pini sürükleyin. Çarşı yarıçapını kaydırma çubuğu ile ayarlayın.
      </p>
      <MapView center={center} zoom={17} className="h-105 max-h-[40vh]">
        <Pin center={center} radius={radius} onMove={moved => setPlace({ ...place, ...moved })} />
      </MapView>
      <p className="my-3 flex flex-wrap gap-x-6 text-sm">
        <span>Latitude: {latitude.toFixed(6)}</span>
        <span>Longitude: {longitude.toFixed(6)}</span>
        <span>Yarıçap (m): {Math.round(radius)}</span>
      </p>
      <Slider
        label={`Yarıçap: ${Math.round(radius)} m`}
        min={RADIUS.least}
        max={RADIUS.most}
        step={10}
        value={radius}
        onChange={value => setPlace({ ...place, radius: value })}
      />
      <p className="flex justify-between text-faint text-xs">
        <span>{RADIUS.least} m</span>
        <span>{RADIUS.most} m</span>
      </p>
      <DialogActions>
        <Button look="secondary" onClick={onClose}>
          İptal
        </Button>
        <Button onClick={() => onConfirm(place)}>Onayla</Button>
      </DialogActions>
    </Modal>
  )
}

interface PinProps {
  center: LatLngTuple
  radius: number
  /**
   * Reports only the coordinates. The parent spreads them over its place, so the radius survives a
   * move.
   */
  onMove: (place: Pick<Place, 'latitude' | 'longitude'>) => void
}

/**
 * Created once for the module, so the marker gets the same icon object in each render and Leaflet
 * need not replace it.
 */
const PIN = mapPin()

/** The map pans after each move, so that the pin stays in its centre. */
function Pin({ center, radius, onMove }: PinProps) {
  const map = useMap()
  const [latitude, longitude] = center
  // Depends on the two numbers and not on center, which is a new array in each render. With center
  // as the dependency the map would also pan while the radius slider moves.
  useEffect(() => {
    map.panTo([latitude, longitude])
  }, [map, latitude, longitude])
  // A click moves the pin the same way a drag does. The circle is not interactive, so clicks
  // inside it reach the map too.
  useMapEvents({ click: ({ latlng }) => onMove({ latitude: latlng.lat, longitude: latlng.lng }) })
  return (
    <>
      <Circle center={center} radius={radius} interactive={false} />
      <Marker
        position={center}
        icon={PIN}
        draggable
        eventHandlers={{
          // Reports once, when the pin is dropped. The new position then comes back through
          // center.
          dragend({ target }) {
            const { lat, lng } = target.getLatLng()
            onMove({ latitude: lat, longitude: lng })
          },
        }}
      />
    </>
  )
}
