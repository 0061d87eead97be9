import { Icon, type IconOptions } from 'leaflet'
import pin from 'leaflet/dist/images/marker-icon.png'
import sharpPin from 'leaflet/dist/images/marker-icon-2x.png'
import shadow from 'leaflet/dist/images/marker-shadow.png'

const PIN: IconOptions = {
  iconUrl: pin,
  iconRetinaUrl: sharpPin,
  shadowUrl: shadow,
  iconSize: [25, 41],
  iconAnchor: [12, 41],
  popupAnchor: [1, -34],
  shadowSize: [41, 41],
}

/** A pin for a `Marker`. `className` can add a colour filter, to distinguish several kinds of pins. */
export const mapPin = (className = '') => new Icon({ ...PIN, className })
